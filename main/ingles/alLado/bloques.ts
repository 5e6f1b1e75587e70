import type { ParteTraducida, PlanDelDocumento } from "../../../bridge/contrato/ingles.ts";

/** Un párrafo, un título, una lista: lo que se enseña enfrente de su traducción. */
export interface BloqueDeTexto {
  /** Su lugar en todo el documento, desde 0. */
  readonly n: number;
  readonly texto: string;
  readonly clase: ParteTraducida["parejas"][number]["clase"];
}

export type ParteDelDocumento = Pick<PlanDelDocumento["partes"][number], "desde" | "hasta" | "caracteres">;

const CARACTERES_POR_PARTE = 3500;
const PARTE_MAS_PEQUENA = 200;
/**
 * Los subtítulos de una clase llegan en un solo párrafo, y de uno tan largo la traducción no cabe en una respuesta: se
 * pagaría entera para no poder leerla. Se corta en trozos que además se puedan seguir con la vista.
 */
const PARRAFO_MAS_LARGO = 12_000;
const LARGO_DE_TROZO = 1000;

const VALLA = /^\s{0,3}(`{3,}|~{3,})/;
const TITULO = /^\s{0,3}#{1,6}\s/;
const CITA = /^\s{0,3}>/;
const PUNTO_DE_LISTA = /^\s{0,3}(?:[-*+]|\d+[.)])\s/;

export function partirEnBloques(texto: string): BloqueDeTexto[] {
  const bloques: BloqueDeTexto[] = [];
  let lineas: string[] = [];
  let valla: string | null = null;
  const cerrar = () => {
    const entero = lineas.join("\n").trimEnd();
    lineas = [];
    if (entero.trim() === "") return;
    const clase = claseDeBloque(entero);
    for (const trozo of cortarSiHaceFalta(entero, clase)) bloques.push({ n: bloques.length, texto: trozo, clase });
  };

  for (const linea of texto.split(/\r\n?|\n/)) {
    const suya = VALLA.exec(linea)?.[1];
    if (valla !== null) {
      lineas.push(linea);
      if (suya === undefined || suya[0] !== valla[0] || suya.length < valla.length) continue;
      valla = null;
      cerrar();
    } else if (suya !== undefined) {
      cerrar();
      valla = suya;
      lineas.push(linea);
    } else if (linea.trim() === "") {
      cerrar();
    } else if (TITULO.test(linea)) {
      cerrar();
      lineas.push(linea);
      cerrar();
    } else {
      lineas.push(linea);
    }
  }
  cerrar();
  return bloques;
}

function claseDeBloque(bloque: string): BloqueDeTexto["clase"] {
  if (VALLA.test(bloque)) return "codigo";
  if (TITULO.test(bloque)) return "titulo";
  if (CITA.test(bloque)) return "cita";
  return PUNTO_DE_LISTA.test(bloque) ? "lista" : "parrafo";
}

function cortarSiHaceFalta(bloque: string, clase: BloqueDeTexto["clase"]): string[] {
  if (bloque.length <= PARRAFO_MAS_LARGO) return [bloque];
  if (clase !== "codigo") return cortar(bloque, dondeAcabaLaFrase);
  // Cada trozo de un programa lleva su valla, o dejaría de verse como código.
  const [apertura = ""] = bloque.split("\n", 1);
  const cierre = VALLA.exec(apertura)![1]!;
  const dentro = bloque.slice(apertura.length + 1).replace(new RegExp(`\n?\\s{0,3}${cierre}+\\s*$`), "");
  return cortar(dentro, dondeAcabaLaLinea).map((trozo) => `${apertura}\n${trozo}\n${cierre}`);
}

function cortar(texto: string, dondeAcaba: (trozo: string) => number): string[] {
  const trozos: string[] = [];
  let desde = 0;
  while (texto.length - desde > LARGO_DE_TROZO) {
    const trozo = texto.slice(desde, desde + LARGO_DE_TROZO);
    const hasta = dondeAcaba(trozo);
    trozos.push(trozo.slice(0, hasta).trim());
    desde += hasta;
  }
  return [...trozos, texto.slice(desde).trim()].filter(Boolean);
}

/** Hay subtítulos sin un solo punto: entonces, por el último blanco. */
function dondeAcabaLaFrase(trozo: string): number {
  const frases = [...trozo.matchAll(/[.?!…]["'”’)\]]*\s+/g)].map(({ 0: final, index }) => index + final.length);
  const ultima = frases.at(-1) ?? 0;
  return ultima > LARGO_DE_TROZO / 2 ? ultima : dondeHayUnBlanco(trozo);
}

const dondeAcabaLaLinea = (trozo: string): number => trozo.lastIndexOf("\n") + 1 || dondeHayUnBlanco(trozo);

function dondeHayUnBlanco(trozo: string): number {
  const blanco = trozo.search(/\s\S*$/);
  if (blanco > 0) return blanco + 1;
  // Una letra que ocupa dos sitios no se parte por la mitad.
  return /[\uD800-\uDBFF]$/.test(trozo) ? trozo.length - 1 : trozo.length;
}

/** Junta bloques seguidos en partes que se traducen de una vez. Un bloque no se reparte entre dos. */
export function repartirBloques(
  bloques: readonly BloqueDeTexto[],
  caracteresPorParte = CARACTERES_POR_PARTE,
): ParteDelDocumento[] {
  const limite = Math.max(caracteresPorParte, PARTE_MAS_PEQUENA);
  const partes: ParteDelDocumento[] = [];
  let desde = 0;
  let caracteres = 0;
  bloques.forEach(({ texto }, n) => {
    if (n > desde && caracteres + texto.length > limite) {
      partes.push({ desde, hasta: n, caracteres });
      desde = n;
      caracteres = 0;
    }
    caracteres += texto.length;
  });
  if (bloques.length > 0) partes.push({ desde, hasta: bloques.length, caracteres });
  return partes;
}

export const bloquesDeLaParte = (
  bloques: readonly BloqueDeTexto[],
  { desde, hasta }: Pick<ParteDelDocumento, "desde" | "hasta">,
): readonly BloqueDeTexto[] => bloques.slice(desde, hasta);
