import type { Dibujado } from "../dibujos/dibujos.ts";
import { cabeEn, seTocan } from "../dibujos/torcidos.ts";
import { type Raya, type Sitio, sitioDeRaya } from "../dibujos/trazados.ts";
import type { Trozo } from "../trozo.ts";
import type { DibujoConRotulos } from "./juntarDibujos.ts";

const estaDePie = ({ abajo, arriba }: Raya): boolean => arriba - abajo > 1;

/** La raya de un quebrado mide lo que sus letras, que están justo encima y justo debajo; la de una caja acaba en otra de pie. */
function esDeUnRotulo(raya: Raya, trozos: readonly Trozo[], dePie: readonly Sitio[]): boolean {
  const { x, fin, abajo, arriba } = raya;
  if (estaDePie(raya) || dePie.some((otra) => seTocan(otra, sitioDeRaya(raya), 0.5))) return false;
  const cerca = trozos.filter(({ str, width, transform: [, , , tam = 0, suX = 0, y = 0] }) => {
    const entra = suX > x - 0.3 * tam && suX + width < fin + 0.3 * tam;
    return str.trim() && entra && y > abajo - 1.2 * tam && y < arriba + 0.6 * tam;
  });
  const ancho = cerca.reduce((suma, { width }) => Math.max(suma, width), 0);
  return ancho > 0.5 * (fin - x);
}

/** Lo que se pinta en una página sin los trazos de sus dibujos, que no son flechas, quebrados ni bordes de su texto. */
export function sinSusTrazos(
  dibujado: Dibujado,
  trozos: readonly Trozo[],
  dibujos: readonly DibujoConRotulos[],
): Dibujado {
  if (dibujos.length === 0) return dibujado;
  const estaEnUno = (uno: Sitio) => dibujos.some(({ sitio }) => cabeEn(uno, sitio));
  const dePie = dibujado.rayas.filter(estaDePie).map(sitioDeRaya);
  const fuera = <T extends Raya>(rayas: readonly T[]) =>
    rayas.filter((raya) => !estaEnUno(sitioDeRaya(raya)) || esDeUnRotulo(raya, trozos, dePie));
  return {
    ...dibujado,
    rayas: fuera(dibujado.rayas),
    inclinadas: fuera(dibujado.inclinadas),
    cajas: fuera(dibujado.cajas),
    flechas: new Map([...dibujado.flechas].filter(([raya]) => !estaEnUno(sitioDeRaya(raya)))),
    puntos: dibujado.puntos.filter((punto) => !estaEnUno(punto)),
  };
}
