import type { PDFPageProxy } from "unpdf/pdfjs";
import type { Trozo } from "./trozo.ts";

export type Contenido = Awaited<ReturnType<PDFPageProxy["getTextContent"]>>["items"];
export type Matriz = readonly [number, number, number, number, number, number];

export const mover = ([a, b, c, d, e, f]: Matriz, [g, h, i, j, k, l]: Matriz): Matriz => [
  a * g + c * h,
  b * g + d * h,
  a * i + c * j,
  b * i + d * j,
  a * k + c * l + e,
  b * k + d * l + f,
];

/** Un mapa tiene cientos de miles: hacerlos como una matriz tardaría el doble. */
export const moverPunto = ([a, b, c, d, e, f]: Matriz, x: number, y: number): [x: number, y: number] => [
  a * x + c * y + e,
  b * x + d * y + f,
];

/** Un documento estropeado puede no decir dónde va algo, ni lo que ocupa: se queda donde lo de antes. */
export function ponerDondeLoDeAntes(trozos: Contenido): Contenido {
  let sitio: unknown[] = [1, 0, 0, 1, 0, 0];
  return trozos.map((trozo) => {
    if (!("str" in trozo)) return trozo;
    const tieneSitio = trozo.transform.every(Number.isFinite);
    if (tieneSitio) sitio = trozo.transform;
    return tieneSitio && Number.isFinite(trozo.width) ? trozo : { ...trozo, transform: sitio, width: 0 };
  });
}

const CUARTO_DE_VUELTA = Math.PI / 2;

/** Cómo girar una página para que casi todas sus letras queden derechas: muchas apaisadas están escritas de lado. */
export function giroDe([izquierda = 0, abajo = 0, derecha = 0, arriba = 0]: readonly number[], trozos: Contenido) {
  const letras = [0, 0, 0, 0];
  for (const trozo of trozos) {
    if (!("str" in trozo)) continue;
    const [a = 0, b = 0] = trozo.transform as readonly number[];
    letras[Math.round(Math.atan2(b, a) / CUARTO_DE_VUELTA) & 3]! += trozo.str.trim().length;
  }
  const giros: readonly Matriz[] = [
    [1, 0, 0, 1, 0, 0],
    [0, -1, 1, 0, -abajo, derecha],
    [-1, 0, 0, -1, derecha, arriba],
    [0, 1, -1, 0, arriba, -izquierda],
  ];
  return giros[letras.indexOf(Math.max(...letras))]!;
}

/** En la página apaisada de un documento derecho, el número de página se queda de lado: no es de lo que lleva. */
export function girar(trozos: Contenido, giro: Matriz): Contenido {
  const girados = trozos.map((trozo) =>
    "str" in trozo ? { ...trozo, transform: [...mover(giro, trozo.transform as unknown as Matriz)] } : trozo,
  );
  const [numero, otro] = girados.filter((trozo) => "str" in trozo && trozo.str.trim() !== "" && estaDeLado(trozo));
  const esElDePagina = numero && !otro && "str" in numero && /^\s*\d{1,4}\s*$/.test(numero.str);
  return giro[0] !== 1 && esElDePagina ? girados.filter((trozo) => trozo !== numero) : girados;
}

export const estaDeLado = ({ transform: [a = 0, b = 0] }: Trozo): boolean => Math.abs(b) > Math.abs(a);

/** Ni derecho ni de lado. */
export const estaInclinado = ([a = 0, b = 0]: readonly number[]): boolean =>
  Math.min(Math.abs(a), Math.abs(b)) > 0.25 * Math.hypot(a, b);
