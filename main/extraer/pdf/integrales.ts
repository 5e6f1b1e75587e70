import { agrupar } from "../exponentes.ts";
import { escribirRenglon, type Pieza } from "./renglon.ts";

/**
 * Los extremos de una integral van en pequeño a su derecha, uno muy arriba y otro muy abajo: parecerían renglones
 * distintos. Las de TeX, que cuelgan de más arriba, las coloca quien arma el renglón.
 */
export function ponerExtremos(piezas: readonly Pieza[]): readonly Pieza[] {
  const puestas: Pieza[] = [];
  for (let i = 0; i < piezas.length; i++) {
    const pieza = piezas[i]!;
    const extremos = CON_EXTREMOS.test(pieza.texto) ? extremosDe(pieza, piezas.slice(i + 1, i + 9)) : [];
    const abajo = escribir(extremos.filter(({ y }) => y < pieza.y));
    const arriba = escribir(extremos.filter(({ y }) => y > pieza.y));
    if ((abajo && arriba) || ((abajo || arriba) && !/[\])|]$/.test(pieza.texto))) {
      const texto = `${pieza.texto}${abajo && `_${abajo}`}${arriba && `^${arriba}`} `;
      puestas.push({ ...pieza, texto, fin: Math.max(pieza.fin, ...extremos.map(({ fin }) => fin)) });
      i += extremos.length;
    } else puestas.push(pieza);
  }
  return puestas;
}

/** Los de una integral ya resuelta van detrás de su corchete: «[x²]₀¹». */
const CON_EXTREMOS = /[∫∬∭∮\])|]$/;

function extremosDe({ y, fin, tam }: Pieza, detras: readonly Pieza[]): readonly Pieza[] {
  const hasta = detras.findIndex((pieza) => {
    const altura = (pieza.y - y) / tam;
    const estaLejos = (altura > 0.7 && altura < 2) || (altura < -0.35 && altura > -1.5);
    return pieza.tam > 0.8 * tam || !estaLejos || pieza.x < fin - 0.7 * tam || pieza.x > fin + 3 * tam;
  });
  return hasta === -1 ? detras : detras.slice(0, hasta);
}

function escribir(piezas: readonly Pieza[]): string {
  const [primera] = piezas;
  return primera ? agrupar(escribirRenglon(piezas, primera.y, primera.tam, false)) : "";
}
