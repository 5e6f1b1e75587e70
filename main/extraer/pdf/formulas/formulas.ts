import { type Raya, RAYAS_DE_UNA_PAGINA } from "../dibujos/trazados.ts";
import { CRECE } from "../signos/signosAltos.ts";
import { asentar } from "./asentar.ts";
import { acercarRayas } from "./cubiertas.ts";
import { estaDentro, estaEncima, mide, pintadasConElla, subraya } from "./deUnaRaya.ts";
import { encogerFlechas, encogerLimites } from "./encoger.ts";
import { ponerErrores } from "./errores.ts";
import { ponerExtremos, vaSeguida } from "./extremos.ts";
import { ponerInclinados } from "./inclinados.ts";
import { ponerLlaves, ponerLlavesDeQuebrado, sinRayasDeLlaves } from "./llaves.ts";
import { juntarMatrices, juntarPuntos } from "./matrices.ts";
import { ponerMedia } from "./medias.ts";
import { altoDe, OPERADOR, PEQUENA, type Pieza } from "./pieza.ts";
import { partirEnElBorde, ponerIncompleto, ponerQuebrado } from "./quebrados.ts";
import { ponerRaiz } from "./raices.ts";
import { esDeFila, estaTumbada } from "./rayaDeFila.ts";
import { ponerRotulos } from "./rotulos.ts";
import { llevaExtremos } from "./signosConExtremos.ts";
import { conSignosEnteros, juntarRaices, quitarBarras } from "./signosEnteros.ts";
import { ponerSinLlave } from "./sinLlave.ts";
import { ponerNombresDeSustancias } from "./sustanciasConNombre.ts";
import { ponerTildes } from "./tildes.ts";

/**
 * Lo que en una fórmula va encima y debajo de otra cosa, hecho uno con ella y puesto en su renglón: quebrados, raíces,
 * sumas con sus extremos y matrices. Se mira dónde está cada pieza y lo que ocupa, y no en qué orden se pintó.
 */
export function juntarFormulas(desordenadas: readonly Pieza[], todas: readonly Raya[]): readonly Pieza[] {
  const sueltas = desordenadas.map((pieza, orden) => ({ ...pieza, orden }));
  const rayas = todas.map((raya) => ({ ...raya, orden: ordenDe(raya, sueltas) }));
  const tumbadas = sinRayasDeLlaves(sinBordes(rayas.filter(estaTumbada)), sueltas);
  const dePie = rayas.length > RAYAS_DE_UNA_PAGINA ? [] : rayas.filter((raya) => !estaTumbada(raya));
  const enteras = encogerFlechas(conSignosEnteros(encogerLimites(acercarRayas(sueltas), tumbadas)));
  const conTildes = ponerTildes(quitarBarras(juntarRaices(ponerErrores(enteras))));
  const conSusRayas = ponerRayas(juntarPuntos(asentar(conTildes)), tumbadas, dePie);
  const conLlaves = ponerLlaves(ponerSinLlave(ponerInclinados(juntar(conSusRayas, () => true, dePie))));
  return ponerRotulos(ponerNombresDeSustancias(conLlaves)).map(escribirLargas);
}

/** Los quebrados, las raíces y las medias. Primero los de dentro: para el de fuera ya son una sola cosa. */
function ponerRayas(sueltas: readonly Pieza[], tumbadas: readonly Raya[], dePie: readonly Raya[]): readonly Pieza[] {
  const largo = ({ x, fin }: Raya) => Math.round(10 * (fin - x));
  const porLargo = (tumbadas.length > RAYAS_DE_UNA_PAGINA ? [] : tumbadas)
    .filter((raya) => !esBorde(raya, dePie) && !esDeFila(raya, tumbadas, dePie))
    .toSorted((una, otra) => largo(una) - largo(otra) || una.abajo - otra.abajo);
  let piezas = sueltas;
  let sinRaices = tumbadas;
  for (const raya of porLargo) {
    const conSuRaya = rayarIntegral(piezas, raya);
    if (conSuRaya) piezas = conSuRaya;
    if (conSuRaya || subraya(raya, piezas)) continue;
    const listas = juntarLoDeCadaLado(piezas, raya, dePie);
    const conSuRaiz = ponerRaiz(listas, raya, sinRaices);
    // La de una raíz ya puesta no parece la de una tabla.
    if (conSuRaiz) sinRaices = sinRaices.filter((otra) => otra !== raya);
    piezas =
      conSuRaiz ??
      ponerIncompleto(listas, raya) ??
      ponerMedia(listas, raya, sinRaices) ??
      ponerQuebrado(listas, raya, sinRaices) ??
      listas;
  }
  return piezas;
}

/** Las llaves, las sumas y las matrices que hay encima de una raya, y las que hay debajo, cada una hecha ya una sola cosa. */
function juntarLoDeCadaLado(sueltas: readonly Pieza[], raya: Raya, dePie: readonly Raya[]): readonly Pieza[] {
  const cortadas = ponerLlavesDeQuebrado(sueltas, raya).flatMap((pieza) => partirEnElBorde(pieza, raya));
  return [true, false].reduce<readonly Pieza[]>((piezas, lado) => {
    // Una suma que no se pintó con él puede ser del renglón de debajo.
    const seguidas = pintadasConElla(piezas, raya);
    const seguida = seguidas === piezas ? () => true : (pieza: Pieza) => seguidas.includes(pieza);
    const estaAhi = (pieza: Pieza) => estaEncima(pieza, raya) === lado && estaDentro(pieza, raya) && seguida(pieza);
    return juntar(piezas, estaAhi, dePie, raya);
  }, cortadas);
}

/** Hay páginas web que pintan una raya y luego sus dos bordes, y no son tres. */
function sinBordes(rayas: readonly Raya[]): readonly Raya[] {
  const gruesas = rayas.length > RAYAS_DE_UNA_PAGINA ? [] : rayas.filter(({ abajo, arriba }) => arriba > abajo);
  const estaEnElBorde = ({ abajo }: Raya, gruesa: Raya) =>
    Math.min(Math.abs(gruesa.arriba - abajo), Math.abs(gruesa.abajo - abajo)) < 0.01;
  return rayas.filter(
    (raya) => raya.arriba > raya.abajo || !gruesas.some((otra) => estaEnElBorde(raya, otra) && mide(otra, raya)),
  );
}

/** La de encima de un recuadro, con una de pie en cada punta, no divide lo que hay dentro. */
const esBorde = ({ x, fin, abajo }: Raya, dePie: readonly Raya[]): boolean => {
  const tocan = dePie.filter((otra) => otra.arriba > abajo - 1 && otra.abajo < abajo + 1);
  return [x, fin].every((punta) => tocan.some((otra) => Math.abs(otra.x - punta) < 1));
};

/** Una flecha larga puede llegar hecha, a trozos en una sola pieza. En un programa, «x←−1» es otra cosa. */
const LARGAS: readonly (readonly [RegExp, string])[] = [
  [/−+→/g, "⟶"],
  [/←−(?![\d\p{L}])/gu, "⟵"],
  [/←→/g, "⟷"],
  [/⇐⇒/g, "⟺"],
  // La unión de dos tablas es un triángulo y otro.
  [/▷◁/g, "⋈"],
  // «1 N ≙ 1 cm», a qué equivale algo en un dibujo a escala, es un igual con una cuña encima.
  [/=\^\(∧\)/g, "≙"],
];
const escribirLargas = (pieza: Pieza): Pieza =>
  pieza.fija || !/[←⇐−][→⇒−]|▷◁|=\^/.test(pieza.texto)
    ? pieza
    : { ...pieza, texto: LARGAS.reduce((texto, flecha) => texto.replace(...flecha), pieza.texto) };

/** Cuántas piezas se pintaron antes que una raya. De LibreOffice y de las páginas web, que no siguen ningún orden, no vale de nada. */
function ordenDe({ sigue, esDeFormula }: Raya, piezas: readonly Pieza[]): number | undefined {
  if (!sigue || esDeFormula) return undefined;
  const [suX, suY] = sigue;
  const siguiente = piezas.find(({ x, fin, y }) => Math.abs(y - suY) < 0.1 && x < suX + 0.1 && fin > suX);
  return siguiente?.cuerpo === undefined ? siguiente?.orden : undefined;
}

/** La integral superior de Riemann lleva una raya encima, y la inferior, debajo: no valen lo mismo. */
function rayarIntegral(piezas: readonly Pieza[], raya: Raya): readonly Pieza[] | null {
  const toca = (uno: number, otro: number, tam: number) => Math.abs(uno - otro) < 0.5 * tam;
  const integral = piezas.find(
    ({ texto, x, fin, tam, alto }) =>
      texto.trim() === "∫" &&
      alto &&
      Math.abs(raya.x - x) < 0.3 * tam &&
      raya.fin - fin < 1.5 * tam &&
      (toca(raya.abajo, alto.arriba, tam) || toca(raya.arriba, alto.abajo, tam)),
  );
  if (!integral) return null;
  // La del conjugado de una integral cubre también lo que integra.
  const estaEnSuRenglon = ({ y, tam }: Pieza) => Math.abs(y - integral.y) < 0.1 * tam && tam > PEQUENA * integral.tam;
  const loCubre = (pieza: Pieza) => pieza !== integral && estaDentro(pieza, raya) && estaEnSuRenglon(pieza);
  if (piezas.some(loCubre)) return null;
  const esSuperior = raya.abajo > integral.y;
  // La de un quebrado tiene algo al otro lado.
  const esDeQuebrado = piezas.some(
    (pieza) =>
      estaDentro(pieza, raya) &&
      estaEncima(pieza, raya) === esSuperior &&
      Math.abs(pieza.y - raya.abajo) < 1.2 * pieza.tam,
  );
  const texto = esSuperior ? "⨛" : "⨜";
  return esDeQuebrado ? null : piezas.map((pieza) => (pieza === integral ? { ...pieza, texto } : pieza));
}

/** Entre una suma y la raya de su quebrado cabe su extremo, y no otro renglón. */
const CERCA_DE_LA_RAYA = 1.4;

/** Las sumas y las matrices de un sitio. */
function juntar(
  piezas: readonly Pieza[],
  estaAhi: (pieza: Pieza) => boolean,
  dePie: readonly Raya[],
  raya?: Raya,
): readonly Pieza[] {
  const dentro = piezas.filter(estaAhi);
  const estaCerca = (pieza: Pieza) => {
    const { arriba, abajo } = altoDe(pieza);
    // Lo que sigue en su renglón a algo que sobresale de una raya tampoco es de su quebrado.
    return (
      !raya ||
      (Math.max(abajo - raya.arriba, raya.abajo - arriba) < CERCA_DE_LA_RAYA * pieza.tam &&
        !piezas.some((otra) => vaSeguida(otra, pieza) && !estaDentro(otra, raya)))
    );
  };
  if (!dentro.some((pieza) => (llevaExtremos(pieza) || CRECE.test(pieza.texto)) && estaCerca(pieza))) return piezas;
  // Una suma que está en un quebrado lleva ahí lo que suma; si no, el quebrado es uno de sus extremos.
  const sumaAlgo = (suma: Pieza) =>
    !raya ||
    !OPERADOR.test(suma.texto) ||
    dentro.some(({ texto, y, x, tam }) => x > suma.x && Math.abs(y - suma.y) < 0.25 * tam && !CRECE.test(texto));
  const conExtremos = ponerExtremos(piezas, (pieza) => estaCerca(pieza) && sumaAlgo(pieza), estaAhi);
  return juntarMatrices(conExtremos, (pieza) => estaAhi(pieza) && estaCerca(pieza), dePie);
}
