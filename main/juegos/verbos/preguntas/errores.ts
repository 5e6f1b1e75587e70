import { lineasDe } from "../../../../comun/texto/lineas.ts";
import { leerTablas, type TablaMarkdown } from "../../../../comun/texto/tablas.ts";
import { citasDe } from "../../../verbos/index.ts";
import { tachadoDescartado } from "../curacion/curar.ts";
import { PATRON_DE_USO_DISCUTIDO } from "../temario/apartadosEstudiables.ts";
import type { ItemDelTemario } from "../temario/item.ts";
import {
  correccionesDeFlecha,
  destacharOrigen,
  resumenDeLoTachado,
  sinCorrecciones,
  textosTachados,
} from "../temario/tachado.ts";
import { textoPlano } from "../temario/textoPlano.ts";
import { type Cantera, crearItem, estaEnBlanco, fuentesDeLaFila, sinVinneta } from "./apartado.ts";
import { delataLaCorreccion } from "./delatar.ts";

export const ENCABEZADO_DE_ERROR = "Lo tachado es lo que el temario dice que no se escriba:";
const PREGUNTA_CON_CORRECCION = "¿Qué falla, y qué se dice en su lugar?";
const PREGUNTA_DE_ERROR = "¿Qué falla?";

const COLUMNA_DE_FORMA_BUENA = /^(?:correct[aeo]?$|forma correcta|registre formal$)/i;
const COLUMNA_QUE_EXPLICA = /^(?:why|por qu[eé]|per qu[eè]|source|fuente|font|nota normativa)$/i;

export const preguntasDeError = (cantera: Cantera): ItemDelTemario[] => [
  ...leerTablas(cantera.apartado.texto).flatMap((tabla) => erroresDeLaTabla(cantera, tabla)),
  ...lineasDe(cantera.apartado.texto).flatMap((linea) => errorDeLaLinea(cantera, linea)),
];

const sePuedePreguntar = ({ curacion }: Cantera, texto: string): boolean =>
  textosTachados(texto).length > 0 && !PATRON_DE_USO_DISCUTIDO.test(texto) && !tachadoDescartado(curacion, texto);

const enunciadoDeError = (resumen: string, correcciones: readonly string[]): string =>
  [ENCABEZADO_DE_ERROR, resumen, correcciones.length > 0 ? PREGUNTA_CON_CORRECCION : PREGUNTA_DE_ERROR].join("\n\n");

function erroresDeLaTabla(cantera: Cantera, tabla: TablaMarkdown): ItemDelTemario[] {
  const cabecera = tabla.cabecera.map(textoPlano);
  if (PATRON_DE_USO_DISCUTIDO.test(cabecera.join(" "))) return [];
  return tabla.filas.flatMap((fila) => {
    const celdas = fila.map((celda, i) => ({ titulo: cabecera[i] ?? "", texto: destacharOrigen(celda) }));
    if (!sePuedePreguntar(cantera, celdas.map(({ texto }) => texto).join(" | "))) return [];
    const escritas = celdas.filter(({ texto }) => !estaEnBlanco(texto));
    const aLaVista = escritas.filter(
      ({ titulo }) => !COLUMNA_DE_FORMA_BUENA.test(titulo) && !COLUMNA_QUE_EXPLICA.test(titulo),
    );
    const correcciones = [
      ...escritas.filter(({ titulo }) => COLUMNA_DE_FORMA_BUENA.test(titulo)).map(({ texto }) => texto),
      ...aLaVista.flatMap(({ texto }) => correccionesDeFlecha(texto)),
    ];
    const mostrado = aLaVista.map(({ titulo, texto }) => `- **${titulo}**: ${sinCorrecciones(texto)}`).join("\n");
    const resumen = aLaVista
      .filter(({ texto }) => texto.includes("~~"))
      .map(({ texto }) => resumenDeLoTachado(texto))
      .join("; ");
    if (resumen === "" || delataLaCorreccion(mostrado, correcciones) || delataLaCorreccion(resumen, correcciones)) {
      return [];
    }
    return crearItem(cantera, {
      tipo: "error",
      enunciado: enunciadoDeError(resumen, correcciones),
      solucion: escritas.map(({ titulo, texto }) => `- **${titulo}**: ${texto}`).join("\n"),
      fuentes: fuentesDeLaFila(cabecera, fila),
    });
  });
}

function errorDeLaLinea(cantera: Cantera, escrita: string): ItemDelTemario[] {
  const entera = destacharOrigen(escrita.trim());
  if (entera.startsWith("|") || !sePuedePreguntar(cantera, entera)) return [];
  const linea = sinVinneta(entera);
  const correcciones = correccionesDeFlecha(linea);
  const resumen = resumenDeLoTachado(linea);
  if (delataLaCorreccion(sinCorrecciones(linea), correcciones) || delataLaCorreccion(resumen, correcciones)) return [];
  const enunciado = enunciadoDeError(resumen, correcciones);
  return [crearItem(cantera, { tipo: "error", enunciado, solucion: linea, fuentes: citasDe(linea) })];
}
