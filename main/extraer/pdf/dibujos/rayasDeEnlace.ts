import { Cuadricula } from "./cuadricula.ts";
import type { Dibujado } from "./dibujos.ts";
import { puntaDe } from "./puntas.ts";
import { esFina, estaInclinada, type Punto, type Raya, sitioDeRaya } from "./trazados.ts";

/** El que une dos átomos, con las rayas que lo dibujan: una, dos o tres. */
export interface Enlace {
  readonly cabos: readonly [Punto, Punto];
  readonly rayas: readonly Raya[];
}

const MAS_RAYAS = 3;
/** Lo que mide un enlace, y lo más que se separan las rayas de uno doble, en puntos. */
const LARGO = [1, 60] as const;
const SEPARADAS = 5;

export const largoDe = ({ cabos: [[x, y], [fin, suY]] }: Enlace): number => Math.hypot(fin - x, suY - y);

/** Las rayas de una página que pueden ser enlaces, con las de uno doble o triple juntas. */
export function buscarEnlaces({ rayas, inclinadas, flechas }: Dibujado): readonly Enlace[] {
  const enlaces: { cabos: Enlace["cabos"]; rayas: Raya[] }[] = [];
  const porSuMedio = new Cuadricula<(typeof enlaces)[number]>(SEPARADAS + 1);
  const rectas = [...flechas.keys()];
  const esDeUnaFlecha = (raya: Raya) =>
    flechas.has(raya) || (estaInclinada(raya) && rectas.some((recta) => puntaDe(recta, sitioDeRaya(raya))));
  const todas = [...rayas.filter((raya) => !esDeUnaFlecha(raya)), ...inclinadas.filter((una) => !esFina(una))];
  for (const raya of todas) {
    const nuevo = { cabos: cabosDe(raya), rayas: [raya] };
    const largo = largoDe(nuevo);
    if (largo < LARGO[0] || largo > LARGO[1]) continue;
    const medio = medioDe(nuevo);
    const otro = porSuMedio
      .cercaDe(medio)
      .find(
        (uno) =>
          uno.rayas.length < MAS_RAYAS && vanJuntas(uno, nuevo) && !uno.rayas.some((una) => esLaMisma(una, raya)),
      );
    if (!otro) {
      enlaces.push(nuevo);
      porSuMedio.poner(nuevo, { x: medio[0], fin: medio[0], abajo: medio[1], arriba: medio[1] });
    } else {
      // En un anillo, la más larga es la que llega a los átomos.
      if (largo > largoDe(otro) + 0.5) otro.cabos = nuevo.cabos;
      otro.rayas.push(raya);
    }
  }
  return enlaces;
}

function cabosDe(raya: Raya): Enlace["cabos"] {
  const { x, fin, abajo, arriba, baja } = raya;
  const cabos = (uno: Punto, otro: Punto): Enlace["cabos"] => [uno, otro];
  if (!esFina(raya)) return baja ? cabos([x, arriba], [fin, abajo]) : cabos([x, abajo], [fin, arriba]);
  const [medioX, medioY] = [(x + fin) / 2, (abajo + arriba) / 2];
  return fin - x > arriba - abajo ? cabos([x, medioY], [fin, medioY]) : cabos([medioX, abajo], [medioX, arriba]);
}

const medioDe = ({ cabos: [[x, y], [fin, suY]] }: Enlace): Punto => [(x + fin) / 2, (y + suY) / 2];

const esLaMisma = (una: Raya, otra: Raya): boolean =>
  Math.max(Math.abs(una.x - otra.x), Math.abs(una.abajo - otra.abajo), Math.abs(una.fin - otra.fin)) < 0.3;

function vanJuntas(uno: Enlace, otro: Enlace): boolean {
  const [[x, y], [fin, suY]] = uno.cabos;
  const [[deX, deY], [aX, aY]] = otro.cabos;
  const [largo, suLargo] = [largoDe(uno), largoDe(otro)];
  const giro = ((fin - x) * (aY - deY) - (suY - y) * (aX - deX)) / (largo * suLargo);
  const [medio, suMedio] = [medioDe(uno), medioDe(otro)];
  const [lejosX, lejosY] = [suMedio[0] - medio[0], suMedio[1] - medio[1]];
  const corrida = Math.abs(lejosX * (fin - x) + lejosY * (suY - y)) / largo;
  return (
    Math.abs(giro) < 0.1 &&
    Math.hypot(lejosX, lejosY) < SEPARADAS &&
    corrida < 0.2 * largo &&
    Math.min(largo, suLargo) > 0.55 * Math.max(largo, suLargo)
  );
}
