import { sustituir } from "./extremos.ts";
import { altoDe, CRECE, enRenglones, escribirPiezas, letraDe, type Pieza } from "./renglon.ts";

const ABRE = /^ ?[([{|∣‖]$/;
/** Puede llevar ya su exponente. */
const CIERRA = /^[)\]}|∣‖](?:[_^].+)?$/;
const NUMERO_DE_FORMULA = /^\(\d+(?:\.\d+)*\)\s*$/;
const PALABRA = /\p{L}{4}/u;
/** Entre dos columnas de una matriz hay más que entre los signos de una fórmula. */
const HUECO = 0.45;
/** Menos que esto no es otra fila, sino algo que no está justo a su altura. */
const ENTRE_FILAS = 0.9;

/**
 * Una matriz, un determinante o un sistema ocupan varios renglones en medio de uno solo. Se escriben seguidos, con sus
 * filas separadas por «;», y quedan en su sitio de la fórmula: «A = (1 2; 3 4)».
 */
export function juntarMatrices(piezas: readonly Pieza[], cuales: (pieza: Pieza) => boolean): readonly Pieza[] {
  // Primero las que van dentro de otra.
  const abren = piezas.filter((pieza) => ABRE.test(pieza.texto) && cuales(pieza)).toSorted((a, b) => b.x - a.x);
  let juntas = piezas;
  for (const abre of abren) if (juntas.includes(abre)) juntas = leerMatriz(juntas, abre, cuales) ?? juntas;
  return juntas;
}

function leerMatriz(piezas: readonly Pieza[], abre: Pieza, cuales: (pieza: Pieza) => boolean): readonly Pieza[] | null {
  const { arriba, abajo } = altoDe(abre);
  const aSuAltura = (pieza: Pieza) => pieza.y > abajo - 0.3 * pieza.tam && pieza.y + 0.4 * pieza.tam < arriba;
  const cierra = parejaDe(abre, piezas);
  if (cierra && !cuales(cierra)) return null;
  const dentro = cierra
    ? piezas.filter(
        (pieza) => aSuAltura(pieza) && pieza.x + pieza.fin > 2 * abre.x && pieza.x + pieza.fin < 2 * cierra.fin,
      )
    : abre.texto.trim() === "{" && !abre.fija
      ? seguidas(
          piezas.slice(piezas.indexOf(abre) + 1),
          (pieza) => aSuAltura(pieza) && pieza.x > abre.x && !NUMERO_DE_FORMULA.test(pieza.texto),
        )
      : [];
  const filas = enFilas(
    sinLoQueSigue(
      abre,
      dentro.filter((pieza) => pieza !== abre && pieza !== cierra),
    ),
  );
  if (filas.length < 2 || filas.some((fila) => fila.every(({ texto }) => CRECE.test(texto)))) return null;
  if (cierra && filas.flat().some(({ texto }) => PALABRA.test(texto))) return null;
  const escritas = filas.map((fila) => separarCeldas(fila).map(escribirPiezas).join(" ").replace(/[,;]$/, ""));
  return sustituir(
    piezas,
    abre,
    [...filas.flat(), ...(cierra ? [cierra] : [])],
    abre.texto + escritas.join("; ") + (cierra?.texto ?? "}"),
  );
}

/** Lo que va detrás de dos casos está por en medio de ellos. */
function sinLoQueSigue({ y, tam }: Pieza, piezas: readonly Pieza[]): readonly Pieza[] {
  const casos = piezas.filter((pieza) => Math.abs(pieza.y - y) > 0.3 * tam);
  const fin = Math.max(...casos.map((caso) => caso.fin));
  return piezas.every((pieza) => casos.includes(pieza) || pieza.x > fin) ? casos : piezas;
}

function seguidas(piezas: readonly Pieza[], vale: (pieza: Pieza) => boolean): readonly Pieza[] {
  const hasta = piezas.findIndex((pieza) => !vale(pieza));
  return hasta === -1 ? piezas : piezas.slice(0, hasta);
}

/** El que la cierra mide lo mismo y está a su altura. */
function parejaDe(abre: Pieza, piezas: readonly Pieza[]): Pieza | undefined {
  const [suyo, alto] = [altoDe(abre), altoDe(abre).arriba - altoDe(abre).abajo];
  return piezas
    .filter((pieza) => {
      const { arriba, abajo } = altoDe(pieza);
      const sobra = [arriba - suyo.arriba, suyo.abajo - abajo];
      const miden = sobra.every((cuanto) => cuanto > -0.1 * alto && cuanto < 0.4 * alto);
      return CIERRA.test(pieza.texto) && pieza.x > abre.x + 0.1 * abre.tam && miden;
    })
    .toSorted((a, b) => a.x - b.x)[0];
}

/** Ninguna si están más juntas que dos renglones. */
function enFilas(piezas: readonly Pieza[]): readonly (readonly Pieza[])[] {
  const filas = enRenglones(piezas);
  const alturas = filas.map(([primera]) => primera!.y);
  return alturas.some((y, i) => i > 0 && alturas[i - 1]! - y < ENTRE_FILAS * letraDe(piezas)) ? [] : filas;
}

function separarCeldas(fila: readonly Pieza[]): Pieza[][] {
  const celdas: Pieza[][] = [];
  let fin = -Infinity;
  for (const pieza of fila) {
    if (pieza.x - fin > HUECO * pieza.tam) celdas.push([]);
    celdas.at(-1)!.push(pieza);
    fin = Math.max(fin, pieza.fin);
  }
  return celdas;
}

/** Los puntos suspensivos de una columna o de la diagonal son tres, cada uno más abajo. */
export function juntarPuntos(piezas: readonly Pieza[]): readonly Pieza[] {
  const bajan = (una: Pieza | undefined, otra: Pieza | undefined) =>
    una?.texto.trim() === "." && otra?.texto.trim() === "." && una.y - otra.y > 1 && una.y - otra.y < 0.6 * una.tam;
  return piezas.flatMap((pieza, i) => {
    const [, segundo, tercero] = piezas.slice(i, i + 3);
    if (bajan(pieza, segundo) && bajan(segundo, tercero)) {
      return [{ ...pieza, texto: tercero!.x - pieza.x < 1 ? "⋮" : "⋱", fin: tercero!.fin, y: segundo!.y }];
    }
    return bajan(piezas[i - 1], pieza) ? [] : [pieza];
  });
}
