import { OPS, type PDFPageProxy } from "unpdf/pdfjs";

export interface Sitio {
  readonly x: number;
  readonly y: number;
  readonly ancho: number;
  readonly alto: number;
}

/** Lo que se pinta en una página: cuántos trazos, y dónde va cada imagen. */
export interface Dibujado {
  readonly trazos: number;
  readonly imagenes: readonly Sitio[];
  readonly papel: number;
}

type Matriz = readonly [number, number, number, number, number, number];
const SIN_MOVER: Matriz = [1, 0, 0, 1, 0, 0];

const mover = ([a, b, c, d, e, f]: Matriz, [g, h, i, j, k, l]: Matriz): Matriz => [
  a * g + c * h,
  b * g + d * h,
  a * i + c * j,
  b * i + d * j,
  a * k + c * l + e,
  b * k + d * l + f,
];

/** Las imágenes no se abren: de cada una queda el hueco que se le había hecho, sin nada pintado dentro. */
export async function mirarDibujos(pagina: PDFPageProxy): Promise<Dibujado> {
  const { fnArray, argsArray } = await pagina.getOperatorList();
  const imagenes: Sitio[] = [];
  const guardadas: Matriz[] = [];
  let matriz = SIN_MOVER;
  for (const [i, orden] of fnArray.entries()) {
    const datos = argsArray[i] as readonly unknown[] | null;
    if (orden === OPS.save || orden === OPS.paintFormXObjectBegin) guardadas.push(matriz);
    if (orden === OPS.restore && fnArray[i - 1] === OPS.transform) imagenes.push(sitioDe(matriz));
    if (orden === OPS.restore || orden === OPS.paintFormXObjectEnd) matriz = guardadas.pop() ?? SIN_MOVER;
    if (orden === OPS.transform) matriz = mover(matriz, datos as unknown as Matriz);
    if (orden === OPS.paintFormXObjectBegin && datos?.[0]) matriz = mover(matriz, datos[0] as Matriz);
  }
  const [izquierda = 0, abajo = 0, derecha = 0, arriba = 0] = pagina.view;
  return { trazos: fnArray.length, imagenes, papel: (derecha - izquierda) * (arriba - abajo) };
}

const sitioDe = ([a, b, c, d, e, f]: Matriz): Sitio => ({
  x: e + Math.min(0, a, c, a + c),
  y: f + Math.min(0, b, d, b + d),
  ancho: Math.abs(a) + Math.abs(c),
  alto: Math.abs(b) + Math.abs(d),
});

interface Trozo {
  readonly str: string;
  readonly width: number;
  readonly transform: readonly number[];
}

const HUECO_DE_PALABRA = 15;
const ALTO_DE_FORMULA = 4;

/** Las que van detrás de una palabra, en su renglón: «la varianza [imagen] es menor». */
export const imagenesEntreLetras = (imagenes: readonly Sitio[], trozos: readonly Trozo[]): Sitio[] =>
  imagenes.filter(({ x, y, alto }) =>
    trozos.some(({ str, width, transform: [, , , tam = 0, desde = 0, base = 0] }) => {
      const hueco = x - desde - width;
      return (
        /\p{L}/u.test(str) &&
        Math.abs(hueco) < HUECO_DE_PALABRA &&
        base > y - tam / 4 &&
        base < y + alto &&
        alto < ALTO_DE_FORMULA * tam
      );
    }),
  );

const TAMANOS_DE_FORMULA = 3;

/** Cuántas fórmulas de cada página son una imagen. Un icono ocupa siempre lo mismo, y una fórmula lo que ocupen sus letras. */
export function formulasDibujadas(entreLetras: readonly (readonly Sitio[])[]): number[] {
  const tamanos = new Set(entreLetras.flat().map(({ ancho }) => Math.round(ancho)));
  return entreLetras.map((suyas) => (tamanos.size < TAMANOS_DE_FORMULA ? 0 : suyas.length));
}

const POCAS_LETRAS = 150;
const PARTE_DEL_PAPEL = 0.25;
const FONDO = 0.95;
const VECES_DE_UN_FONDO = 3;

/** Las páginas con poco más que un título y una imagen grande, que no es la portada ni el fondo de todas. */
export function paginasDeImagen(paginas: readonly { readonly plano: string; readonly dibujado: Dibujado }[]): number[] {
  const rastro = ({ x, y, ancho, alto }: Sitio) => [x, y, ancho, alto].map(Math.round).join(" ");
  const veces = new Map<string, number>();
  for (const { dibujado } of paginas) {
    for (const sitio of new Set(dibujado.imagenes.map(rastro))) veces.set(sitio, (veces.get(sitio) ?? 0) + 1);
  }
  return paginas.flatMap(({ plano, dibujado: { imagenes, papel } }, i) => {
    const propias = imagenes.filter(
      (imagen) => veces.get(rastro(imagen))! < VECES_DE_UN_FONDO && imagen.ancho * imagen.alto < FONDO * papel,
    );
    const ocupan = propias.reduce((suma, { ancho, alto }) => suma + ancho * alto, 0);
    return i > 0 && plano.length < POCAS_LETRAS && ocupan > PARTE_DEL_PAPEL * papel ? [i + 1] : [];
  });
}
