import { PESO_MINIMO, PESO_SIN_DATOS } from "../../comun/examen/limites.ts";

interface ParteDelReparto {
  /** El tema; 0 para lo que no tiene ninguno. */
  readonly clave: number;
  /** Las que como mucho pueden tocarle. */
  readonly disponibles: number;
  readonly peso: number;
}

/** Cuanto menos se acierta un tema, más pesa; del que aún no se sabe, la mitad. */
export const pesoDeTema = (dominio: number | null): number =>
  dominio === null ? PESO_SIN_DATOS : Math.max(PESO_MINIMO, 1 - dominio);

/** Cuántas le tocan a cada parte: una a cada una antes de repetir, y lo demás según el peso, hasta llenar su sitio. */
export function repartirPorPeso(partes: readonly ParteDelReparto[], cuantas: number): Map<number, number> {
  const conSitio = partes.filter(({ disponibles }) => disponibles > 0).toSorted(porPeso);
  const reparto = new Map(conSitio.map(({ clave }) => [clave, 0]));
  const sitio = ({ clave, disponibles }: ParteDelReparto) => disponibles - reparto.get(clave)!;
  const dar = (parte: ParteDelReparto, mas: number) => reparto.set(parte.clave, reparto.get(parte.clave)! + mas);

  const total = conSitio.reduce((suma, { disponibles }) => suma + disponibles, 0);
  let quedan = Math.max(0, Math.min(Math.trunc(cuantas), total));
  for (const parte of conSitio.slice(0, quedan)) dar(parte, 1);
  quedan -= Math.min(quedan, conSitio.length);
  while (quedan > 0) {
    const abiertas = conSitio.filter((parte) => sitio(parte) > 0);
    const ideales = repartoIdeal(abiertas, quedan);
    for (const { parte, ideal } of ideales) {
      const entero = Math.min(Math.floor(ideal), sitio(parte));
      dar(parte, entero);
      quedan -= entero;
    }
    for (const { parte } of ideales.toSorted((a, b) => (b.ideal % 1) - (a.ideal % 1) || porPeso(a.parte, b.parte))) {
      if (quedan === 0 || sitio(parte) === 0) continue;
      dar(parte, 1);
      quedan -= 1;
    }
  }
  return reparto;
}

const porPeso = (a: ParteDelReparto, b: ParteDelReparto) => b.peso - a.peso || a.clave - b.clave;

function repartoIdeal(partes: readonly ParteDelReparto[], cuantas: number) {
  const pesos = partes.reduce((suma, { peso }) => suma + peso, 0);
  return partes.map((parte) => ({
    parte,
    ideal: pesos === 0 ? cuantas / partes.length : (cuantas * parte.peso) / pesos,
  }));
}
