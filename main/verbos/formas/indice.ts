import { setImmediate as cederElTurno } from "node:timers/promises";
import { recordando } from "../../../comun/recordar.ts";
import type { LenguaDeVerbos } from "../../../comun/verbos/lenguas.ts";
import { palabrasDelVerbo, sentidosDe, verbosDeLasTablas } from "../motor/conjugar.ts";
import { sinAcentos } from "../motor/letras.ts";

interface VerboConSentido {
  readonly verbo: string;
  readonly sentido: number;
}

/** De cada palabra, los verbos de las tablas que tienen alguna forma acabada en ella. */
type IndiceDeFormas = ReadonlyMap<string, readonly VerboConSentido[]>;

interface EnObras {
  readonly verbosDe: Map<string, VerboConSentido[]>;
  readonly faltan: Iterator<VerboConSentido>;
}

/** Lo que el núcleo puede estar sin atender a nadie más. */
const TURNO = 5;

/** Entero, aunque haya que acabarlo de una vez. */
export function indiceDeFormas(lengua: LenguaDeVerbos): IndiceDeFormas {
  const indice = empezado(lengua);
  avanzar(lengua, indice, Infinity);
  return indice.verbosDe;
}

/** Lo mismo, dejando pasar entretanto a quien pida otra cosa. */
export async function prepararIndice(lengua: LenguaDeVerbos): Promise<void> {
  const indice = empezado(lengua);
  for (let acabado = false; !acabado;) {
    acabado = avanzar(lengua, indice, TURNO);
    await cederElTurno(); // también después del último: quien lo pide tiene aún trabajo por hacer
  }
}

/** Los de las tablas que tienen alguna forma acabada en esa palabra. */
export const verbosConLaPalabra = (lengua: LenguaDeVerbos, palabra: string): string[] =>
  (indiceDeFormas(lengua).get(palabra) ?? []).map(({ verbo }) => verbo);

/** Las mismas palabras sin sus acentos. */
export const formasSinAcentos = recordando(
  (lengua: LenguaDeVerbos): ReadonlySet<string> => new Set([...indiceDeFormas(lengua).keys()].map(sinAcentos)),
);

const empezado = recordando((lengua: LenguaDeVerbos): EnObras => ({
  verbosDe: new Map(),
  faltan: conSusSentidos(lengua),
}));

function* conSusSentidos(lengua: LenguaDeVerbos): Generator<VerboConSentido, undefined> {
  for (const verbo of verbosDeLasTablas(lengua)) {
    for (let sentido = 0; sentido < sentidosDe(lengua, verbo); sentido++) yield { verbo, sentido };
  }
}

/** Si ha llegado al final. */
function avanzar(lengua: LenguaDeVerbos, { verbosDe, faltan }: EnObras, turno: number): boolean {
  const empieza = performance.now();
  while (performance.now() - empieza < turno) {
    const { value: uno, done } = faltan.next();
    if (done || !uno) return true;
    for (const palabra of [uno.verbo, ...palabrasDelVerbo(lengua, uno.verbo, uno.sentido)]) {
      const suya = palabra.slice(palabra.lastIndexOf(" ") + 1);
      const verbos = verbosDe.get(suya);
      if (!verbos) verbosDe.set(suya, [uno]);
      else if (verbos.at(-1) !== uno) verbos.push(uno);
    }
  }
  return false;
}
