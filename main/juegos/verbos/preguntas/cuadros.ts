import { leerTablas, type TablaMarkdown } from "../../../../comun/texto/tablas.ts";
import type { LenguaDeVerbos } from "../../../../comun/verbos/lenguas.ts";
import { citasDe } from "../../../verbos/index.ts";
import { aplicarCorrecciones, cuadroExcluido, filaExcluida, MINIMO_DE_OPCIONES } from "../curacion/curar.ts";
import { PATRON_DE_USO_DISCUTIDO } from "../temario/apartadosEstudiables.ts";
import type { ItemDelTemario } from "../temario/item.ts";
import { sinCorrecciones } from "../temario/tachado.ts";
import { quitarCorchetes, textoPlano } from "../temario/textoPlano.ts";
import { type Cantera, crearItem, esColumnaDeFuente, estaEnBlanco, fuentesDeLaFila } from "./apartado.ts";
import { delataLaRespuesta } from "./delatar.ts";
import { infinitivosNombrados } from "./familias.ts";
import { idDeItem, normalizarParaId } from "./idDeItem.ts";

const COLUMNA_DE_ERROR = /^(?:incorrecto|error|typical error|interferencia|error en castellà|english habit)$/i;
const COLUMNA_DE_EJEMPLOS = /(?<!\p{L})(?:ejemplos?|exemples?|examples?)(?!\p{L})/iu;
const EN_CURSIVA = /\*[^*\n]+\*/;

type ClaseDeFila = "vacia" | "tachado" | "descripcion" | "verbos" | "ejemplo" | "nexo";

/** De qué clase es lo que da nombre a una fila. Sólo compiten entre sí las de la misma: un ejemplo entre usos se ve. */
function claseDeFila(lengua: LenguaDeVerbos, primera: string): ClaseDeFila {
  const celda = quitarCorchetes(primera).trim();
  if (/^[—–-]*$/.test(celda)) return "vacia";
  if (celda.includes("~~")) return "tachado";
  if (celda.startsWith("**") || !celda.startsWith("*")) return "descripcion";
  const cursiva = /^\*([^*\n]+)\*/.exec(celda)?.[1]?.trim() ?? "";
  if (/\+\s*(?:inf|ger)/i.test(celda) || infinitivosNombrados(lengua, cursiva).length > 0) return "verbos";
  const esFrase =
    /[.!?…]$/.test(cursiva) || cursiva.split(/[,;/]/).some((parte) => parte.trim().split(/\s+/).length >= 4);
  return esFrase ? "ejemplo" : "nexo";
}

/** Una pregunta de un cuadro, con el rótulo que ese cuadro lleva encima, si lleva alguno. */
export interface PreguntaDeCuadro {
  readonly item: ItemDelTemario;
  readonly rotulo: string | null;
}

const rotuloEncima = (encima: string): string | null =>
  /^\*\*([^*]{1,60})\*\*:?$/.exec(quitarCorchetes(encima).trim())?.[1]?.trim() ?? null;

export const preguntasDeCuadro = (cantera: Cantera): PreguntaDeCuadro[] =>
  leerTablas(cantera.apartado.texto).flatMap((tabla) => preguntasDeLaTabla(cantera, tabla));

function preguntasDeLaTabla(cantera: Cantera, tabla: TablaMarkdown): PreguntaDeCuadro[] {
  const { lengua, apartado, curacion } = cantera;
  const { filas, encima } = tabla;
  const cabecera = tabla.cabecera.map(textoPlano);
  const titulo = cabecera[0] ?? "";
  const rotulos = filas.map(([primera = ""]) => textoPlano(primera));
  const descripciones = filas.map((fila) => describirFila(cabecera, fila));
  const pregunta =
    titulo !== "" &&
    !COLUMNA_DE_ERROR.test(titulo) &&
    !cuadroExcluido(curacion, apartado.numero, cabecera) &&
    filas.length > 1 &&
    !rotulos.some(estaEnBlanco) &&
    sonDistintos(rotulos) &&
    sonDistintos(descripciones.map((lineas) => textoPlano(lineas.map(({ linea }) => linea).join(" ")))) &&
    ![cabecera.join(" "), encima].some((texto) => PATRON_DE_USO_DISCUTIDO.test(texto));
  if (!pregunta) return [];

  const clases = filas.map(([primera = ""]) => claseDeFila(lengua, primera));
  return filas.flatMap((fila, i) => {
    const lineas = descripciones[i] ?? [];
    const compiten = filas.flatMap((_, otra) => (clases[otra] === clases[i] ? [otra] : []));
    const sePregunta =
      !PATRON_DE_USO_DISCUTIDO.test(fila.join(" ")) &&
      !filaExcluida(curacion, apartado.numero, rotulos[i] ?? "") &&
      lineas.some(({ dice }) => dice) &&
      !["vacia", "tachado"].includes(clases[i] ?? "vacia") &&
      compiten.length >= MINIMO_DE_OPCIONES;
    if (!sePregunta) return [];
    const descripcion = lineas.map(({ linea }) => linea).join("\n");
    const suyas = fuentesDeLaFila(cabecera, fila);
    const item = crearItem(cantera, {
      tipo: "cuadro",
      enunciado: `${descripcion}\n\n¿Qué va en «${titulo}»?`,
      solucion: `**${titulo}**: ${fila[0]}\n${descripcion}`,
      fuentes: suyas.length > 0 ? suyas : citasDe(encima),
      opciones: compiten.map((otra) => sinAviso(rotulos[otra] ?? "")),
      correcta: compiten.indexOf(i),
    });
    return aplicarCorrecciones(curacion, [item])
      .filter((curado) => !seDelata(curado))
      .map((curado) => ({ item: curado, rotulo: rotuloEncima(encima) }));
  });
}

/** «Rumor (uso discutido)» diría de sí misma que nunca es la buena. */
const sinAviso = (rotulo: string): string =>
  rotulo.replace(/\s*\(([^)]*)\)$/, (parentesis, dentro) => (PATRON_DE_USO_DISCUTIDO.test(dentro) ? "" : parentesis));

const sonDistintos = (textos: readonly string[]): boolean =>
  new Set(textos.map((texto) => texto.toLowerCase())).size === textos.length;

/** Lo que dicen de la fila sus otras columnas. Una de ejemplos que no trae ninguno no dice nada. */
const describirFila = (cabecera: readonly string[], fila: readonly string[]) =>
  fila.flatMap((celda, i) => {
    const titulo = cabecera[i] ?? "";
    if (i === 0 || esColumnaDeFuente(titulo) || estaEnBlanco(celda)) return [];
    const texto = sinCorrecciones(quitarCorchetes(celda));
    return { linea: `- **${titulo}**: ${texto}`, dice: !COLUMNA_DE_EJEMPLOS.test(titulo) || EN_CURSIVA.test(texto) };
  });

const sinPreguntaFinal = (enunciado: string): string => enunciado.replace(/\n\n¿[^\n]*$/, "");

export const seDelata = ({ lengua, enunciado, opciones, correcta }: ItemDelTemario): boolean =>
  opciones !== null && correcta !== null && delataLaRespuesta(lengua, sinPreguntaFinal(enunciado), opciones, correcta);

/** Dos cuadros que preguntan lo mismo con distinta respuesta: vale el que se distingue por su rótulo. */
export function desempatarCuadros(preguntas: readonly PreguntaDeCuadro[]): ItemDelTemario[] {
  const repetidas = (items: readonly ItemDelTemario[]) => {
    const veces = new Map<string, number>();
    for (const { enunciado } of items) {
      const clave = normalizarParaId(enunciado);
      veces.set(clave, (veces.get(clave) ?? 0) + 1);
    }
    return ({ enunciado }: ItemDelTemario) => (veces.get(normalizarParaId(enunciado)) ?? 0) > 1;
  };
  const seRepite = repetidas(preguntas.map(({ item }) => item));
  const distinguidas = preguntas.flatMap(({ item, rotulo }) => {
    if (!seRepite(item)) return item;
    return rotulo === null ? [] : conRotulo(item, rotulo);
  });
  const sigueRepetida = repetidas(distinguidas);
  return distinguidas.filter((item) => !sigueRepetida(item));
}

function conRotulo(item: ItemDelTemario, rotulo: string): ItemDelTemario {
  const enunciado = `**${rotulo}**\n\n${item.enunciado}`;
  return { ...item, enunciado, id: idDeItem("cuadro", item.lengua, item.apartados[0] ?? "", enunciado, item.solucion) };
}
