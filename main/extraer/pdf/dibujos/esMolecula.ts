import { enlacesEntre, type Nodo, type Union } from "./moleculas.ts";
import { largoDe } from "./rayasDeEnlace.ts";
import type { Punto, Sitio } from "./trazados.ts";

/** «OH», «CH3», «Br», y no «SI», «NO», «H1» o «PC1». */
const SEGURO = /[CNOS]H|H\d?[CNOS]|C[OlN]|Br|[NS]O\d/u;

/**
 * Si un dibujo es de química: sus letras son de átomos, y no las de un triángulo, un circuito o un árbol; o es un anillo con sus
 * dobles enlaces.
 */
export function esMolecula<T>(nodos: readonly Nodo<T>[], redondeles: readonly Sitio[]): boolean {
  const textos = nodos.flatMap(({ atomo }) => atomo?.texto ?? []);
  const carbonos = nodos.filter(({ atomo }) => !atomo);
  const tieneDobles = enlacesEntre(nodos).some(({ rayas }) => rayas.length > 1);
  // El de un cuadro con los bordes dobles tiene cuatro lados.
  if (textos.length === 0) return nodos.length > 4 && esAnillo(nodos) && (tieneDobles || esBenceno(nodos, redondeles));
  const seguros = textos.filter((texto) => SEGURO.test(texto));
  const cumplen = nodos.every(({ atomo, uniones }) => enlacesDe(uniones) <= (ENLACES[atomo?.texto ?? ""] ?? Infinity));
  if (seguros.length < 2 && !cumplen) return false;
  // «polietileno –CH2–CH2–», «grupo –OH»: lo de delante no es suyo.
  const ajenos = nodos.filter(({ esAjeno }) => esAjeno);
  if (ajenos.length > 0) return seguros.length > 0 && ajenos.every(estaEnSuRenglon);
  if ((seguros.length > 0 || tieneDobles) && midenLoMismo(carbonos)) return true;
  if (textos.length === 1) return false;
  const seTocan = enlacesEntre(nodos.filter(({ atomo }) => atomo)).length > 0;
  const llevaHidrogeno = textos.includes("H") && textos.some((texto) => /^[CNOS]$/.test(texto));
  return seguros.length > 0 || (seTocan && (tieneDobles || llevaHidrogeno));
}

const estaEnSuRenglon = ({ uniones }: Nodo<unknown>): boolean =>
  uniones.every(({ enlace: { cabos } }) => cabos[0][1] === cabos[1][1]);

/** Los enlaces que puede tener lo que va solo: en un árbol o en un circuito no se cumplen. */
const ENLACES: Readonly<Record<string, number>> = { H: 1, F: 1, Cl: 1, Br: 1, I: 1, O: 2, C: 4, N: 4 };

export const enlacesDe = (uniones: readonly Union<unknown>[]): number =>
  uniones.reduce((suma, { enlace }) => suma + enlace.rayas.length, 0);

/** Uno de rayas solas, que al lado de otras moléculas también lo es: un anillo o una cadena en zigzag. */
export const esDeCarbonos = <T>(nodos: readonly Nodo<T>[]): boolean =>
  nodos.every(({ atomo }) => !atomo) &&
  midenLoMismo(nodos) &&
  (esAnillo(nodos) || (nodos.length > 2 && abrenLoSuyo(nodos)));

/** Lo menos que mide el lado de un anillo, en puntos: una marca de una gráfica es más pequeña. */
const LADO = 9;

function midenLoMismo<T>(carbonos: readonly Nodo<T>[]): boolean {
  const largos = enlacesEntre(carbonos).map(largoDe);
  return largos.length > 0 && Math.min(...largos) > LADO && Math.max(...largos) < 1.2 * Math.min(...largos);
}

/** Un polígono regular. */
function esAnillo<T>(nodos: readonly Nodo<T>[]): boolean {
  return nodos.every(({ uniones }) => uniones.length === 2) && midenLoMismo(nodos) && estanEnCorro(nodos);
}

function estanEnCorro<T>(nodos: readonly Nodo<T>[]): boolean {
  const [medioX, medioY] = medioDe(nodos);
  const radios = nodos.map(({ sitio: [x, y] }) => Math.hypot(x - medioX, y - medioY));
  return Math.max(...radios) < 1.15 * Math.min(...radios);
}

/** Los enlaces de un carbono se separan cuanto pueden, y las rayas de una tabla o de una gráfica van de cualquier manera. */
const abrenLoSuyo = <T>(nodos: readonly Nodo<T>[]): boolean =>
  nodos.every(({ sitio: [x, y], uniones }) => {
    const hacia = uniones
      .map(({ otro }) => Math.atan2(otro.sitio[1] - y, otro.sitio[0] - x))
      .toSorted((una, otra) => una - otra);
    const giros = hacia.map((uno, i) => (hacia[i + 1] ?? hacia[0]! + 2 * Math.PI) - uno);
    return uniones.length < 2 || (Math.min(...giros) > 1.7 && Math.min(...giros) < 2.3);
  });

/** La circunferencia de un anillo no llega a tocar sus lados, como la inscrita de un hexágono. */
function estaDentro({ x, y, ancho, alto }: Sitio, nodos: readonly Nodo<unknown>[]): boolean {
  const [medioX, medioY] = medioDe(nodos);
  const lejos = Math.hypot(x + ancho / 2 - medioX, y + alto / 2 - medioY);
  const radio = Math.min(...nodos.map(({ sitio }) => Math.hypot(sitio[0] - medioX, sitio[1] - medioY)));
  return lejos < 0.1 * radio && ancho / 2 < 0.8 * radio && ancho / 2 > 0.4 * radio;
}

const medioDe = (nodos: readonly Nodo<unknown>[]): Punto => {
  const sumar = (cual: 0 | 1) => nodos.reduce((suma, { sitio }) => suma + sitio[cual], 0) / nodos.length;
  return [sumar(0), sumar(1)];
};

/** Seis lados iguales con su circunferencia dentro o con tres dobles, uno sí y otro no. */
export function esBenceno<T>(carbonos: readonly Nodo<T>[], redondeles: readonly Sitio[]): boolean {
  const enlaces = enlacesEntre(carbonos);
  const dentro = new Set(carbonos);
  const suyos = carbonos.map(({ uniones }) => uniones.filter(({ otro }) => dentro.has(otro)));
  if (carbonos.length !== 6 || enlaces.length !== 6 || suyos.some((dos) => dos.length !== 2)) return false;
  if (!estanEnCorro(carbonos)) return false;
  const alternan = suyos.every(
    (dos) =>
      dos.filter(({ enlace }) => enlace.rayas.length === 2).length === 1 &&
      dos.some(({ enlace }) => enlace.rayas.length === 1),
  );
  const todosSimples = enlaces.every(({ rayas }) => rayas.length === 1);
  return alternan || (todosSimples && redondeles.some((redondel) => estaDentro(redondel, carbonos)));
}
