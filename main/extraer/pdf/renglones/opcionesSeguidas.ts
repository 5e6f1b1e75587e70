import { signoDeDestacado } from "../../destacado.ts";
import type { Dibujado } from "../dibujos/dibujos.ts";
import type { Raya } from "../dibujos/trazados.ts";
import type { LineaDePdf } from "./linea.ts";

/** «a) Lyon  b) París»: lo que dice cada una, sin su letra. */
const OPCIONES = /(?<=(?:^|\s)\(?[a-h][).]\s)(?:(?!\s\(?[a-h][).]\s).)+/gi;
/** «V / F», «Verdadero o falso». */
const VERDADERO_O_FALSO = /(?<![\p{L}\d])(V|Verdader[oa])(?:\s*[/|–-]\s*|\s+(?:[ou]\s+)?)(F|Fals[oa])(?![\p{L}\d])/giu;

interface Parte {
  readonly desde: number;
  readonly hasta: number;
}

/** La respuesta buena de las que van en un mismo renglón, si es la única en negrita, subrayada, en un color o encima de él. */
export function destacarSeguida(linea: LineaDePdf, dibujado: Dibujado): LineaDePdf {
  const partes = partesDe(linea.texto);
  if (partes.length < 2) return linea;
  const letras = letrasDe(linea, dibujado);
  const deAntes = (hasta: number) => linea.texto.slice(0, hasta).replace(/\s/g, "").length;
  if (letras.length !== deAntes(linea.texto.length)) return linea;
  const [buena, otra] = partes.filter(({ desde, hasta }) =>
    letras.slice(deAntes(desde), deAntes(hasta)).every(Boolean),
  );
  if (!buena || otra) return linea;
  const [abre, cierra] = [true, false].map((uno) => signoDeDestacado("negrita", uno));
  const { texto } = linea;
  const dicho = texto.slice(buena.desde, buena.hasta);
  return { ...linea, texto: texto.slice(0, buena.desde) + abre + dicho + cierra + texto.slice(buena.hasta) };
}

function partesDe(texto: string): readonly Parte[] {
  const opciones = Array.from(texto.matchAll(OPCIONES), ({ 0: dicho, index }) => {
    return { desde: index, hasta: index + dicho.trimEnd().length };
  });
  if (opciones.length > 1) return opciones;
  const pareja = [...texto.matchAll(VERDADERO_O_FALSO)].at(-1);
  if (!pareja) return [];
  const fin = pareja.index + pareja[0].length;
  return [
    { desde: pareja.index, hasta: pareja.index + pareja[1]!.length },
    { desde: fin - pareja[2]!.length, hasta: fin },
  ];
}

type Altura = Pick<LineaDePdf, "y" | "tam">;

/** Las rayas que van justo debajo de un renglón. */
export const lasQueSubrayan = (rayas: readonly Raya[], { y, tam }: Altura): readonly Raya[] =>
  rayas.filter(({ abajo }) => abajo < y && abajo > y - 0.35 * tam);

/** Los fondos de color que lleva detrás un renglón, y no varios. */
export const losDeDetras = (fondos: readonly Raya[], { y, tam }: Altura): readonly Raya[] =>
  fondos.filter(({ abajo, arriba }) => abajo < y && arriba > y && arriba < y + 2 * tam);

/** De cada signo del renglón, si se distingue de los demás. */
export function letrasDe(
  { x, fin, y, tam, piezas = [] }: LineaDePdf,
  { letras, rayas, fondos }: Dibujado,
): readonly boolean[] {
  const marcas = [...lasQueSubrayan(rayas, { y, tam }), ...losDeDetras(fondos, { y, tam })].filter(
    (una) => una.fin - una.x < 0.8 * (fin - x),
  );
  const negritas = piezas.filter(({ negrita }) => negrita);
  return letras
    .filter(
      ({ str, transform }) =>
        str.trim() && Math.abs(transform[5]! - y) < 1 && transform[4]! > x - 1 && transform[4]! < fin,
    )
    .toSorted((una, otra) => una.transform[4]! - otra.transform[4]!)
    .flatMap(({ str, transform, width, enColor }) => {
      const medio = transform[4]! + width / 2;
      const estaEn = (sitio: { readonly x: number; readonly fin: number }) => sitio.x < medio && medio < sitio.fin;
      return Array<boolean>(str.length).fill(Boolean(enColor) || marcas.some(estaEn) || negritas.some(estaEn));
    });
}
