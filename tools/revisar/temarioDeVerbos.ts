import type { LenguaDeVerbos } from "../../comun/verbos/lenguas.ts";
import { lineasDe } from "../../comun/texto/lineas.ts";
import { contar } from "../../comun/texto/textos.ts";
import { apartadosEstudiables, capitulosDeBanco } from "../../main/juegos/verbos/temario/apartadosEstudiables.ts";
import { correccionesDeFlecha, destacharOrigen } from "../../main/juegos/verbos/temario/tachado.ts";
import { type Trozo, apartadosDelTemario, leerTrozo, trozosNumerados } from "../../main/verbos/teoria/apartados.ts";
import { APARTADO_DE_CADA_TIEMPO } from "../../main/verbos/teoria/apartadoDeCadaTiempo.ts";
import { esCita, leyendaDeFuentes } from "../../main/verbos/teoria/fuentes.ts";
import { erroresTipicos, esRotuloDeErrores, limpiarMarcas, usosDelTemario } from "../../main/verbos/teoria/usos.ts";
import { APARTADOS_DE_CADA_EJERCICIO } from "../../main/juegos/verbos/temario/apartadosDeCadaEjercicio.ts";
import { revisarBanco } from "./bancoDeVerbos.ts";
import { type Hallazgo, type Revision, revisarMarcas, revisarTablas } from "./marcas.ts";

const OBRAS: Readonly<Record<LenguaDeVerbos, readonly string[]>> = {
  es: ["NGLE", "DPD", "GTG"],
  ca: ["GIEC", "OIEC", "Optimot"],
  en: ["CGT", "BC", "OALD"],
};
/** Los que cuentan algo que ninguna de las obras dice. */
const SIN_FUENTE: Readonly<Record<LenguaDeVerbos, readonly string[]>> = { es: ["15.3"], ca: ["14.3"], en: [] };
const APARTADOS: Readonly<Record<LenguaDeVerbos, number>> = { es: 57, ca: 54, en: 47 };

export function revisarTemarioDeVerbos(lengua: LenguaDeVerbos, texto: string): Revision {
  const lineas = lineasDe(texto);
  const trozos = trozosNumerados(texto);
  const banco = revisarBanco(lengua, texto);
  const hallazgos = [
    ...lineas.flatMap((linea, i) => revisarMarcas(linea).map((frase) => ({ linea: i + 1, frase }))),
    ...revisarTablas(lineas),
    ...revisarLeyenda(lengua, lineas, texto),
    ...revisarEncabezados(lengua, lineas, trozos),
    ...trozos.flatMap((trozo) => revisarApartado(lengua, trozo, trozos)),
    ...banco.hallazgos,
  ];
  return {
    hallazgos: hallazgos.toSorted((a, b) => a.linea - b.linea),
    porEscribir: [...apartadosPorEscribir(lengua, trozos), ...banco.porEscribir],
    sale: contarLoQueSale(lengua, texto, banco.sale),
  };
}

function revisarLeyenda(lengua: LenguaDeVerbos, lineas: readonly string[], texto: string): Hallazgo[] {
  const leyenda = leyendaDeFuentes(texto);
  const faltan = OBRAS[lengua].filter((obra) => !(obra in leyenda));
  const donde = lineas.findIndex((linea) => linea.startsWith("## ")) + 1;
  return faltan.map((obra) => ({
    linea: Math.max(1, donde),
    frase: `la leyenda no explica ${obra}: una línea «- **[${obra} …]** = qué obra es»`,
  }));
}

/** Un encabezado que no abre un apartado cierra el de antes, y lo que lleva debajo no lo lee nadie. */
function revisarEncabezados(lengua: LenguaDeVerbos, lineas: readonly string[], trozos: readonly Trozo[]): Hallazgo[] {
  const hallazgos: Hallazgo[] = [];
  const numerados = new Map(trozos.map((trozo) => [trozo.linea, trozo]));
  const vistos = new Set<string>();
  let capitulo = "";
  for (const [i, linea] of lineas.entries()) {
    const trozo = numerados.get(i + 1);
    const avisar = (frase: string) => hallazgos.push({ linea: i + 1, frase });
    if (trozo) {
      if (vistos.has(trozo.numero)) avisar(`el apartado ${trozo.numero} está dos veces: sólo vale el último`);
      vistos.add(trozo.numero);
      if (linea.startsWith("## ")) capitulo = trozo.numero;
      else if (trozo.numero.split(".")[0] !== capitulo) {
        avisar(`el ${trozo.numero} está dentro del capítulo ${capitulo}`);
      }
    } else if (/^#{1,3}\s/.test(linea) && capitulo !== "" && capitulo !== capitulosDeBanco[lengua].banco) {
      avisar("este encabezado no lleva número («### 3.1 Título»): lo que tiene debajo no se lee");
    }
  }
  return hallazgos;
}

function revisarApartado(lengua: LenguaDeVerbos, trozo: Trozo, todos: readonly Trozo[]): Hallazgo[] {
  const { numero, linea, lineas } = trozo;
  const { banco, fuentes: obras } = capitulosDeBanco[lengua];
  const capitulo = numero.split(".")[0] ?? "";
  if (capitulo === banco || capitulo === obras) return [];
  const { texto, fuentes } = leerTrozo(trozo);
  const hallazgos: Hallazgo[] = [];
  const avisar = (frase: string) => hallazgos.push({ linea, frase: `${numero}: ${frase}` });
  const conApartados = todos.some((otro) => otro.numero.startsWith(`${numero}.`));
  if (texto === "" && !conApartados) avisar("está vacío");
  if (texto !== "" && fuentes.length === 0 && !conApartados && !SIN_FUENTE[lengua].includes(numero)) {
    avisar("no cita ninguna fuente, y sin fuente no se enseña ni se pregunta");
  }
  const errores = erroresTipicos(texto);
  let enLosErrores = false;
  for (const [i, escrita] of lineas.entries()) {
    const enSuLinea = (frase: string, aviso?: true) =>
      hallazgos.push({ linea: linea + i + 1, frase, ...(aviso && { aviso }) });
    if (esRotuloDeErrores(escrita)) enLosErrores = true;
    else if (enLosErrores && escrita.startsWith("- ")) {
      if (!errores.includes(limpiarMarcas(escrita.slice(2)))) {
        enSuLinea("este error típico no se lee: sobra la línea vacía de antes");
      }
    } else if (escrita.trim() !== "") enLosErrores = false;
    revisarLinea(escrita, enSuLinea);
  }
  return hallazgos;
}

function revisarLinea(linea: string, avisar: (frase: string, aviso?: true) => void): void {
  for (const [, dentro = ""] of linea.matchAll(/\[([^\][\n]+)\](?!\()/g)) {
    if (!esCita(dentro)) avisar(`«[${dentro}]» no se lee como fuente, y los juegos quitan lo que va entre corchetes`);
  }
  if (/^\*\*\s*(?:errore?s|typical)/i.test(linea.trim()) && !esRotuloDeErrores(linea)) {
    avisar(
      "el rótulo de los errores es «**Errores típicos**», «**Errors típics**» o «**Typical errors**», con los dos puntos fuera",
    );
  }
  if (esCabeceraEnPlural(linea)) avisar("las columnas se llaman «Ejemplo» y «Fuente», en singular");
  if (/~~.*→/.test(linea) && correccionesDeFlecha(destacharOrigen(linea)).length === 0) {
    avisar("lo que sigue a la flecha no va en cursiva ni en negrita, y no se lee como corrección");
  }
  if (/(?:^|[\s(,;:])(?:no cabe|no|not|nunca|never|en lloc de|instead of|rather than)\s+\*{0,2}~~/i.test(linea)) {
    avisar("con la negación delante de lo tachado, los juegos no preguntan este error", true);
  }
}

const esCabeceraEnPlural = (linea: string): boolean =>
  linea.startsWith("|") &&
  linea.split("|").some((celda) => /^(?:ejemplos|exemples|examples|fuentes|fonts|sources)$/i.test(celda.trim()));

function apartadosPorEscribir(lengua: LenguaDeVerbos, trozos: readonly Trozo[]): string[] {
  const hay = new Set(trozos.map(({ numero }) => numero));
  const nombrados = [
    ...Object.values(APARTADO_DE_CADA_TIEMPO[lengua]),
    ...Object.values(APARTADOS_DE_CADA_EJERCICIO[lengua]).flat(),
  ];
  const faltan = [...new Set(nombrados)].filter((numero) => !hay.has(numero));
  const escritos = trozos.filter(({ numero }) => numero.includes(".")).length;
  return [
    ...(escritos < APARTADOS[lengua] ? [`${escritos} de ${APARTADOS[lengua]} apartados`] : []),
    ...(faltan.length > 0
      ? [`de los que piden los tiempos y los ejercicios faltan ${ordenar(faltan).join(", ")}`]
      : []),
  ];
}

const ordenar = (numeros: readonly string[]): string[] =>
  numeros.toSorted((a, b) => a.localeCompare(b, "es", { numeric: true }));

function contarLoQueSale(lengua: LenguaDeVerbos, texto: string, ejercicios: string): string {
  const usos = [...usosDelTemario(lengua, texto).values()];
  const errores = apartadosDelTemario(texto).flatMap((apartado) => erroresTipicos(apartado.texto)).length;
  return [
    contar(apartadosEstudiables(lengua, texto).length, "apartado que se estudia", "apartados que se estudian"),
    `teoría de ${contar(usos.length, "tiempo", "tiempos")} con ${contar(usos.flatMap((uso) => uso.ejemplos).length, "ejemplo", "ejemplos")}`,
    contar(errores, "error típico", "errores típicos"),
    ejercicios,
  ].join(", ");
}
