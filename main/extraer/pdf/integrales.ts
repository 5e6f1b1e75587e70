import { agrupar } from "../exponentes.ts";
import { escribirRenglon, FRASE, type Pieza } from "./renglon.ts";

/**
 * Los extremos de una integral van en pequeño a su derecha, uno muy arriba y otro muy abajo: parecerían renglones
 * distintos. Las de TeX, que cuelgan de más arriba, las coloca quien arma el renglón.
 */
export function ponerExtremos(piezas: readonly Pieza[]): readonly Pieza[] {
  const puestas: Pieza[] = [];
  for (let i = 0; i < piezas.length; i++) {
    const pieza = piezas[i]!;
    const suma = leerSuma(piezas.slice(i, i + 9));
    if (suma) {
      puestas.push(suma.pieza);
      i += suma.detras;
      continue;
    }
    const ancha = leerSumaAncha(puestas, pieza, piezas.slice(i + 1, i + 13));
    if (ancha) {
      puestas.splice(-ancha.delante, ancha.delante, ancha.pieza);
      i += ancha.detras;
      continue;
    }
    const extremos = CON_EXTREMOS.test(pieza.texto) ? extremosDe(pieza, piezas.slice(i + 1, i + 13)) : [];
    const abajo = escribir(extremos.filter(({ y }) => y < pieza.y));
    const arriba = escribir(extremos.filter(({ y }) => y > pieza.y));
    if ((abajo && arriba) || ((abajo || arriba) && !/[\])|∣]$/u.test(pieza.texto))) {
      const texto = `${pieza.texto}${abajo && `_${abajo}`}${arriba && `^${arriba}`} `;
      puestas.push({ ...pieza, texto, fin: Math.max(pieza.fin, ...extremos.map(({ fin }) => fin)) });
      i += extremos.length;
    } else puestas.push(pieza);
  }
  return puestas;
}

/** Los de una integral ya resuelta van detrás de su corchete: «[x²]₀¹». */
const CON_EXTREMOS = /[∫∬∭∮\])|∣]$/u;

function extremosDe({ texto, y: suya, fin, tam }: Pieza, detras: readonly Pieza[]): readonly Pieza[] {
  const y = texto.endsWith("∣") ? suya - 0.3 * tam : suya; // la barra alta de TeX cuelga de su sitio
  const hasta = detras.findIndex((pieza) => {
    const altura = (pieza.y - y) / tam;
    const estaLejos = (altura > 0.7 && altura < 2) || (altura < -0.35 && altura > -1.5);
    return pieza.tam > 0.8 * tam || !estaLejos || pieza.x < fin - 0.7 * tam || pieza.x > fin + 3 * tam;
  });
  return hasta === -1 ? detras : detras.slice(0, hasta);
}

const SUMA = /^[∑∏∐⨁⨂⋀⋁⋃⋂]$/;

/** Lo que una suma de TeX cuelga de su renglón, en letras, cuando lleva los extremos a la derecha. */
const CUELGA = 0.75;

/** En medio de un texto o de un quebrado, los extremos de una suma también van a su derecha. */
function leerSuma([suma, ...detras]: readonly Pieza[]): { pieza: Pieza; detras: number } | null {
  if (!suma || !SUMA.test(suma.texto)) return null;
  const { fin, tam } = suma;
  const y = suma.y - CUELGA * tam;
  const hasta = detras.findIndex(
    (pieza) => pieza.tam > 0.8 * tam || pieza.x < fin - 0.1 * tam || pieza.x > fin + 2.5 * tam,
  );
  const extremos = hasta === -1 ? detras : detras.slice(0, hasta);
  const [arriba, abajo] = [extremos.filter((pieza) => pieza.y > y), extremos.filter((pieza) => pieza.y < y)];
  const estanEnSuSitio =
    arriba.every((pieza) => pieza.y > y + 0.3 * tam && pieza.y < suma.y) && abajo.every((pieza) => pieza.y > y - tam);
  if (!arriba[0] || !abajo[0] || Math.abs(arriba[0].x - abajo[0].x) > 0.1 * tam || !estanEnSuSitio) return null;
  const texto = `${suma.texto}_${escribir(abajo)}^${escribir(arriba)} `;
  const pieza = { ...suma, texto, y, fin: Math.max(...extremos.map((extremo) => extremo.fin)) };
  return { pieza, detras: extremos.length };
}

/** El extremo de arriba va centrado, pero si es un quebrado o mucho más ancho que la suma parecería otro renglón. */
function leerSumaAncha(antes: readonly Pieza[], suma: Pieza, detras: readonly Pieza[]) {
  const esIntegral = /^[∫∬∭∮]$/.test(suma.texto);
  if (!esIntegral && !SUMA.test(suma.texto)) return null;
  const { x, fin, y, tam } = suma;
  const noEsExtremo = (pieza: Pieza) =>
    pieza.tam > 0.8 * tam || Math.abs(pieza.y - y) > 3.3 * tam || FRASE.test(pieza.texto);
  const arriba = antes.slice(antes.findLastIndex((pieza) => noEsExtremo(pieza) || pieza.y <= y) + 1);
  const hasta = detras.findIndex((pieza) => noEsExtremo(pieza) || pieza.y > y - tam);
  const abajo = hasta === -1 ? detras : detras.slice(0, hasta);
  const estaCentrado = (extremo: readonly Pieza[]) => {
    const [desde, acaba] = [Math.min(...extremo.map((una) => una.x)), Math.max(...extremo.map((una) => una.fin))];
    return Math.abs(desde + acaba - x - fin) < (esIntegral ? 1.2 : 0.4) * tam;
  };
  const noCabe =
    esIntegral ||
    arriba.some((pieza) => pieza.x >= fin || pieza.texto.includes("/") || pieza.tam < 0.9 * arriba[0]!.tam) ||
    (abajo[0] !== undefined && abajo[0].x < x - 0.5 * tam);
  if (!noCabe || !estaCentrado(arriba) || !estaCentrado(abajo)) return null;
  const extremos = [...arriba, ...abajo];
  const pieza = {
    ...suma,
    texto: `${suma.texto}_${escribir(abajo)}^${escribir(arriba)} `,
    x: Math.min(x, ...extremos.map((una) => una.x)),
    fin: Math.max(fin, ...extremos.map((una) => una.fin)),
    y: (arriba[0]!.y + abajo[0]!.y) / 2,
  };
  return { pieza, delante: arriba.length, detras: abajo.length };
}

function escribir(piezas: readonly Pieza[]): string {
  const [primera] = piezas;
  return primera ? agrupar(escribirRenglon(piezas, primera.y, primera.tam, false)) : "";
}
