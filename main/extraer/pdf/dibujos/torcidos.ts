import { moverPunto, type Matriz } from "../giro.ts";
import { NUMEROS } from "../signos/signosAltos.ts";
import { type Punto, SE_VE, type Sitio, sitioDeCaja, type Trazado } from "./trazados.ts";

/** Lo que ocupa lo que se pinta torcido o con curvas: lo derecho es de una tabla, un recuadro o un subrayado. */
export function torcidoDe([orden, [trazado], caja]: Trazado, matriz: Matriz): Sitio | undefined {
  return SE_VE.includes(orden) && trazado && caja && estaTorcido(trazado, matriz)
    ? sitioDeCaja(caja, matriz)
    : undefined;
}

function estaTorcido(trazado: ArrayLike<number>, matriz: Matriz): boolean {
  let anterior: Punto = [0, 0];
  for (let i = 0; i < trazado.length; i += 1 + NUMEROS[trazado[i]!]!) {
    const paso = trazado[i]!;
    if (paso === 4) continue;
    if (paso > 1) return true;
    const punto = moverPunto(matriz, trazado[i + 1]!, trazado[i + 2]!);
    const [ancho, alto] = [Math.abs(punto[0] - anterior[0]), Math.abs(punto[1] - anterior[1])];
    if (paso === 1 && Math.min(ancho, alto) > 0.5) return true;
    anterior = punto;
  }
  return false;
}

/** Lo que puede faltar entre dos trozos de un mismo dibujo. */
const HOLGURA = 2;

export const seTocan = (una: Sitio, otra: Sitio, holgura = HOLGURA): boolean =>
  una.x < otra.x + otra.ancho + holgura &&
  otra.x < una.x + una.ancho + holgura &&
  una.y < otra.y + otra.alto + holgura &&
  otra.y < una.y + una.alto + holgura;

export function juntar(una: Sitio, otra: Sitio): Sitio {
  const [x, y] = [Math.min(una.x, otra.x), Math.min(una.y, otra.y)];
  return {
    x,
    y,
    ancho: Math.max(una.x + una.ancho, otra.x + otra.ancho) - x,
    alto: Math.max(una.y + una.alto, otra.y + otra.alto) - y,
  };
}

/** Dos trazos del mismo dibujo no dejan más hueco. */
const ENTRE_TRAZOS = 10;
const TRAZOS_DE_UN_DIBUJO = 4;
/** Un dibujo no se deja a medias mientras se pintan otros muchos. */
const A_MEDIAS = 50;

/** Los dibujos de una página, cada uno con todos sus trazos, que se pintan seguidos. */
export function juntarTrazados(trazados: readonly Sitio[]): readonly Sitio[] {
  const acabados: Dibujo[] = [];
  let abiertos: Dibujo[] = [];
  for (const sitio of trazados) {
    const [suyos, otros] = [true, false].map((es) =>
      abiertos.filter((uno) => seTocan(uno.sitio, sitio, ENTRE_TRAZOS) === es),
    );
    const dibujo = suyos!.reduce(
      (uno, otro) => ({ sitio: juntar(uno.sitio, otro.sitio), trazos: uno.trazos + otro.trazos }),
      { sitio, trazos: 1 },
    );
    abiertos = [...otros!, dibujo];
    if (abiertos.length > A_MEDIAS) acabados.push(abiertos.shift()!);
  }
  return [...acabados, ...abiertos].flatMap(({ sitio, trazos }) => (trazos < TRAZOS_DE_UN_DIBUJO ? [] : [sitio]));
}

interface Dibujo {
  readonly sitio: Sitio;
  readonly trazos: number;
}
