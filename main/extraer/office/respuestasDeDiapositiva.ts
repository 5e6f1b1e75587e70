import { coloresDeQueHabla } from "../coloresDelTexto.ts";
import { canalesDe } from "../tinte.ts";
import { quitarDestacado } from "../destacado.ts";
import { buscarLasBuenas, destacarOpcion, esOpcion, sinSuLetra } from "../respuestas.ts";
import { buscar, type Nodo, primero, textoSeguidoDe } from "./xml.ts";

const hijoDe = (nodo: Nodo | undefined, nombre: string) => nodo?.hijos.find((hijo) => hijo.nombre === nombre);

/** El de lo que no lleva ninguno, aunque lo diga, como lo que se pega de otro sitio. */
const NEGRO = /^(?:tx1|dk1|0{6})$/;

function colorDe(nodo: Nodo | undefined): string {
  const { val = "" } = hijoDe(nodo, "a:solidFill")?.hijos[0]?.atributos ?? {};
  return NEGRO.test(val) ? "" : val;
}

const DICE_ALGO = /[\p{L}\d]/u;

/** Cómo se ve lo que pone un párrafo, si todo él se ve igual: en negrita, subrayado, de un color o encima de otro. */
export function aspectoDe(parrafo: Nodo): string {
  const trozos = [...buscar(parrafo, "a:r")].filter((trozo) =>
    DICE_ALGO.test(sinSuLetra(primero(trozo, "a:t")?.texto ?? "")),
  );
  const aspectos = new Set(
    trozos.map((trozo) => {
      const letra = hijoDe(trozo, "a:rPr");
      const { b = "0", u = "none" } = letra?.atributos ?? {};
      const rotulador = hijoDe(letra, "a:highlight")?.hijos[0]?.atributos.val ?? "";
      return [b === "1" ? "b" : "", u === "none" ? "" : "u", colorDe(letra), rotulador].join("");
    }),
  );
  return aspectos.size === 1 ? [...aspectos][0]! : "";
}

const LETRA = /<a:rPr\b([^>]*)(?<!\/)>((?:(?!<\/a:rPr>).)*)<\/a:rPr>/gs;

/** Lo repasado con el rotulador, o escrito en un color del que se habla, es como si fuera en negrita. */
export function resaltarLoQueDiceAlgo(xml: string): string {
  const diceAlgo = coloresDeQueHabla(textoSeguidoDe(xml));
  return xml.replace(LETRA, (escrita, atributos: string, dentro: string) => {
    const [, color = ""] =
      /<a:solidFill>\s*<a:srgbClr val="(\w+)"/.exec(dentro.replace(/<a:ln\b.*?<\/a:ln>/s, "")) ?? [];
    return dentro.includes("<a:highlight>") || diceAlgo(canalesDe(color))
      ? `<a:rPr${atributos.replace(/\sb="[^"]*"/, "")} b="1">${dentro}</a:rPr>`
      : escrita;
  });
}

/** De qué color es el cuadro. */
export const fondoDe = (forma: Nodo): string => colorDe(hijoDe(forma, "p:spPr"));

/** En un test resuelto, la respuesta buena es la opción que no se ve como las demás. */
export function destacarLaDistinta(escritos: readonly string[], aspectos: readonly string[]): readonly string[] {
  const opciones = escritos.flatMap((escrito, i) => (esOpcion(escrito) ? [i] : []));
  const veces = Map.groupBy(opciones, (i) => aspectos[i]!);
  if (veces.size < 2) return escritos;
  // De dos que se ven distintas, la corriente es la que no lleva nada.
  const [corriente] = [...veces].toSorted(
    ([uno, suyas], [otro, otras]) => otras.length - suyas.length || uno.length - otro.length,
  )[0]!;
  const buenas = buscarLasBuenas(escritos, new Set(opciones.filter((i) => aspectos[i] !== corriente)));
  return escritos.map((escrito, i) => (buenas.has(i) ? destacarOpcion(quitarDestacado(escrito)) : escrito));
}
