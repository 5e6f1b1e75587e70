import type { PDFPageProxy } from "unpdf/pdfjs";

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

export const girar = (trozos: Contenido, giro: Matriz): Contenido =>
  trozos.map((trozo) =>
    "str" in trozo ? { ...trozo, transform: [...mover(giro, trozo.transform as unknown as Matriz)] } : trozo,
  );
