import type { Trozo } from "../trozo.ts";

const ENTRE_PALABRAS = 0.3;
const HUECO_DE_COLUMNA = 3;
/** El tamaño de la letra también es a ojo, y cambia de una página a otra: sólo cuenta el de los títulos. */
const CUERPO = 10;
const DE_TITULO = 1.4;
/** Con menos no se sabe cuánto miden de menos. */
const PALABRAS = 20;

/**
 * El texto de un libro escaneado está debajo de su imagen, cada palabra en su sitio pero con una letra más estrecha que la
 * de verdad: los huecos parecerían columnas. Cada palabra pasa a ocupar lo que ocupa en la imagen.
 */
export function ensancharPalabras<T extends Trozo>(trozos: readonly T[]): readonly T[] {
  const escritos = trozos.filter(({ str }) => str.trim());
  /** Hasta dónde puede llegar cada palabra sin tocar la siguiente. */
  const sitio = new Map<T, number>();
  for (const [i, trozo] of escritos.entries()) {
    const [, , , tam = 0, x = 0, y = 0] = trozo.transform;
    const [, , , , suX = 0, suY = 0] = escritos[i + 1]?.transform ?? [];
    if (suX > x && Math.abs(suY - y) < ENTRE_PALABRAS * tam) sitio.set(trozo, suX - x - ENTRE_PALABRAS * tam);
  }
  const veces = [...sitio]
    .filter(
      ([{ str, width, transform }, ancho]) =>
        !/\s/.test(str.trim()) && ancho - width < HUECO_DE_COLUMNA * transform[3]!,
    )
    .map(([{ width }, ancho]) => ancho / width)
    .toSorted((a, b) => a - b);
  const estira = veces[Math.floor(0.8 * veces.length)] ?? 1;
  if (veces.length < PALABRAS || estira < 1) return trozos;
  const tamanos = escritos.map(({ transform }) => transform[3]!).toSorted((a, b) => a - b);
  const medio = tamanos[tamanos.length >> 1]!;
  return trozos.map((trozo) => {
    const width = Math.max(trozo.width, Math.min(estira * trozo.width, sitio.get(trozo) ?? Infinity));
    const veces = trozo.transform[3]! / medio;
    return { ...trozo, width, cuerpo: CUERPO * (veces > DE_TITULO ? veces : 1) };
  });
}

/** Cuántas letras de las escritas puede haberse saltado el lector. */
const SALTADAS = 40;

/**
 * Si una palabra ocupa algo más de lo que le toca, el lector no ve el espacio que la separa de la siguiente: «plaisirque».
 * Lo escrito en la página sí lo lleva.
 */
export function ponerSusEspacios<T extends Trozo>(trozos: readonly T[], escrito: string): readonly T[] {
  const sitios = [...escrito.matchAll(/\S/g)].map(({ index }) => index);
  const seguido = escrito.replace(/\s+/g, "");
  const escritos = trozos.filter(({ str }) => str.trim());
  const conLosSuyos = new Map<T, T>();
  let van = 0;
  for (const [i, trozo] of escritos.entries()) {
    const letras = trozo.str.replace(/\s+/g, "");
    const salto = seguido.slice(van, van + letras.length + SALTADAS).indexOf(letras);
    if (salto === -1) {
      van += letras.length;
      continue;
    }
    van += salto;
    const detras = vanPegados(trozo, escritos[i + 1]) ? seguido[van + letras.length] : " ";
    const str = trozo.str.replace(/\S/g, (letra, sitio: number) => {
      van++;
      const siguiente = trozo.str[sitio + 1] ?? detras ?? " ";
      const faltaUno = siguiente.trim() && sitios[van]! - sitios[van - 1]! > 1;
      // «1 963» es un solo número, reconocido en dos trozos.
      return faltaUno && !/\d\d/.test(letra + siguiente) ? `${letra} ` : letra;
    });
    conLosSuyos.set(trozo, { ...trozo, str });
  }
  return trozos.map((trozo) => conLosSuyos.get(trozo) ?? trozo);
}

function vanPegados(uno: Trozo, otro: Trozo | undefined): boolean {
  const [, , , tam = 0, x = 0, y = 0] = uno.transform;
  const [, , , , suX = 0, suY = 0] = otro?.transform ?? [];
  return suX > x && suX - x - uno.width < ENTRE_PALABRAS * tam && Math.abs(suY - y) < VAIVEN * tam;
}

/** Lo que sube o baja una palabra sin salirse de su renglón, y lo que sube un exponente, que además va en pequeño. */
const VAIVEN = 0.65;
const EN_PEQUENO = 0.8;
const MAS_ALTA = 2;

/**
 * La altura de cada palabra también es a ojo, y un renglón puede ir torcido: la que sigue a otra está en su mismo renglón, si no es
 * un número o una letra en pequeño. «Avec grand plaisir que nous» no tiene subíndices.
 */
export function asentarPalabras<T extends Trozo>(trozos: readonly T[]): readonly T[] {
  let [anterior, altura]: [T | undefined, number] = [undefined, 0];
  return trozos.map((trozo) => {
    const { str, transform } = trozo;
    const [, , , tam = 0, x = 0, y = 0] = transform;
    const [, , , suTam = 0, suX = 0, suY = 0] = anterior?.transform ?? [];
    // Una mancha de la hoja puede haberse reconocido como un signo enorme.
    const letra = Math.min(Math.max(tam, suTam), MAS_ALTA * Math.min(tam, suTam));
    const hueco = x - suX - (anterior?.width ?? 0);
    const sigue = x > suX && hueco < HUECO_DE_COLUMNA * letra && Math.abs(y - suY) < VAIVEN * letra;
    const esPalabra = /\p{L}{3}|^\s*$/u.test(str) || (tam > EN_PEQUENO * suTam && suTam > EN_PEQUENO * tam);
    const asentado = sigue && esPalabra ? { ...trozo, transform: transform.with(5, altura) } : trozo;
    if (str.trim() && (!sigue || esPalabra)) [anterior, altura] = [trozo, asentado.transform[5]!];
    return asentado;
  });
}
