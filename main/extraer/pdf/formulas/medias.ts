import { esIgualdad, ponerRaya } from "../../exponentes.ts";
import type { Raya } from "../dibujos/trazados.ts";
import { sustituir } from "./cambiarPiezas.ts";
import { soltarCubierta } from "./cubiertas.ts";
import {
  deSuRenglon,
  ENTRE_DOS_MEDIAS,
  estaDentro,
  estaEncima,
  lasDeOtra,
  mide,
  pintadasConElla,
  sigueAUnaIgualdad,
  vaDebajoDeOtra,
  vaJustoEncima,
} from "./deUnaRaya.ts";
import { enFila } from "./enFila.ts";
import { FRASE } from "./palabras.ts";
import { altoDe, loQueOcupan, mandaSobre, PEQUENA, type Pieza } from "./pieza.ts";
import { escribirPiezas } from "./renglon.ts";
import { esDelRenglonDeEncima } from "./renglonDeEncima.ts";

/** Lo que hay debajo de una raya que puede ser suya. */
interface Cubierto {
  readonly suyas: readonly Pieza[];
  readonly escrito: string;
  /** La letra que dice a qué altura va. */
  readonly manda: Pieza;
}

/** La raya de «x̄» o de «A̅∪̅B̅» puede estar pintada: es tan larga como lo que cubre, y no tiene nada encima. */
export function ponerMedia(todas: readonly Pieza[], raya: Raya, rayas: readonly Raya[]): readonly Pieza[] | null {
  const piezas = todas.flatMap((pieza) => soltarCubierta(pieza, raya));
  const seguidas = pintadasConElla(piezas, raya);
  const delLado = (lado: boolean) =>
    seguidas.filter((pieza) => estaDentro(pieza, raya) && estaEncima(pieza, raya) === lado);
  const suyas = deSuRenglon(delLado(false), raya.abajo, piezas);
  if (suyas.length === 0 || suyas.some(({ fija, texto }) => fija && /[\p{L}\d]/u.test(texto))) return null;
  const escrito = escribirPiezas(enFila(suyas)).trim();
  const manda = suyas.reduce((una, otra) => (mandaSobre(otra, una) ? otra : una));
  const cubierto = { suyas, escrito, manda };
  const sigueAlIgual = sigueAUnaIgualdad(suyas, raya, piezas);
  const altura = alturasDeSuRaya(cubierto, raya, rayas, sigueAlIgual);
  const sube = (raya.abajo - manda.y) / manda.tam;
  // Entre lo que tiene encima y lo que tiene debajo, es la de un quebrado de otros.
  const divide = altura.sobresale > 0 && seguidas !== piezas;
  const cabe = sube > altura.desde && sube < altura.hasta && !divide;
  if (!cabe || !seCubre(escrito) || !esTanLarga(raya, cubierto)) return null;
  if (!raya.cubre && hacenUnRecuadro(raya, cubierto, rayas, piezas)) return null;
  const esSuya = raya.cubre || vaDebajoDeOtra(raya, rayas, manda.tam) || sigueAlIgual;
  if (!esSuya && esDeLoDeEncima(raya, delLado(true), cubierto, piezas, rayas)) return null;
  const primera = suyas[0]!;
  // Una tercera raya queda lejos de las letras, pero pegada a la segunda.
  const conSuAlto = CON_RAYA.test(escrito)
    ? { ...primera, alto: { ...altoDe(primera), arriba: raya.arriba } }
    : primera;
  return sustituir(piezas, conSuAlto, suyas, escribirCubierto(cubierto), primera);
}

const CON_RAYA = /[\u0304\u0305]/;

const sonBajas = (escrito: string): boolean => !/[^aceg-jm-su-z\s]/.test(escrito);

/** Entre qué alturas puede estar la de unas letras, y lo que sube algo que sobresale de ellas. */
function alturasDeSuRaya(
  { suyas, escrito, manda }: Cubierto,
  raya: Raya,
  rayas: readonly Raya[],
  sigueAlIgual: boolean,
) {
  const esBaja = sonBajas(escrito) && !vaJusta(raya, suyas);
  const techoDeUna = escrito.includes("^") ? 1.05 : esBaja ? 0.72 : sigueAlIgual ? 1 : 0.95;
  // La de «A̅·̅B̅ + C̅» pasa por encima de las de dentro.
  const techo = CON_RAYA.test(escrito) ? techoDeOtra(raya, rayas, manda) : techoDeUna;
  // Una suma, un quebrado o un paréntesis que ha crecido la suben lo que ellos pasan de las letras.
  const techoDeSuLetra = altoDe({ ...manda, alto: undefined }).arriba;
  const sobresale = Math.max(0, ...suyas.map(({ alto }) => (alto ? alto.arriba - techoDeSuLetra : 0))) / manda.tam;
  return { desde: Math.max(0.5, sobresale), hasta: techo + sobresale, sobresale };
}

/** «Aisl(U)» es de una fórmula; una palabra con una raya encima, de una tabla, o de debajo del techo de un árbol. */
function seCubre(escrito: string): boolean {
  const esDeTexto = (FRASE.test(escrito) && !/\p{L}\(.+\)$/u.test(escrito)) || /\p{Ll}{3} \p{Ll}{3}/u.test(escrito);
  return !esDeTexto && !esIgualdad(escrito) && /[\p{L}\d∂]/u.test(escrito);
}

/** Si una raya mide lo que tiene debajo. */
function esTanLarga(raya: Raya, { suyas, manda }: Cubierto): boolean {
  const { x, fin } = loQueOcupan(suyas);
  // Una página web deja un poco de sitio detrás de cada subíndice.
  const subindices = suyas.filter(({ tam }) => tam < PEQUENA * manda.tam).length;
  return Math.abs(raya.x - x) + Math.abs(raya.fin - fin) <= (0.32 + 0.05 * subindices) * manda.tam;
}

/** Con otra igual debajo de las letras. */
function hacenUnRecuadro(
  raya: Raya,
  { suyas, manda }: Cubierto,
  rayas: readonly Raya[],
  piezas: readonly Pieza[],
): boolean {
  const abajo = Math.min(...suyas.map((una) => altoDe(una).abajo)) - 0.4 * manda.tam;
  return rayas.some(
    (otra) => otra.abajo < manda.y && otra.abajo > abajo && mide(otra, raya) && !divideAlgo(otra, piezas),
  );
}

/** Si subraya lo que tiene encima, o lo divide. */
function esDeLoDeEncima(
  raya: Raya,
  encima: readonly Pieza[],
  { escrito, manda }: Cubierto,
  piezas: readonly Pieza[],
  rayas: readonly Raya[],
): boolean {
  const ajenas = lasDeOtra(encima, raya, rayas, piezas);
  const propias = encima.filter((una) => !ajenas.has(una));
  const laTocan = deSuRenglon(propias, raya.arriba, piezas);
  if (esDelRenglonDeEncima(laTocan, raya, piezas, rayas)) return laTocan.some((una) => loSubraya(raya, una));
  // Lo que se divide está tan cerca de su raya como lo que lo divide; el renglón de encima, más lejos que la letra de debajo.
  const hueco = Math.min(...laTocan.map((una) => altoDe(una).abajo)) - raya.arriba;
  return laTocan.length > 0 && (!sonBajas(escrito) || hueco < 0.35 * manda.tam);
}

function escribirCubierto({ suyas, escrito, manda }: Cubierto): string {
  if (/^l[íi]m$/u.test(escrito)) return `${escrito} sup`;
  // Con su exponente es la media del cuadrado, y no el cuadrado de la media.
  const esSubindice = ({ tam, y }: Pieza) => tam < PEQUENA * manda.tam && y < manda.y;
  const esUna = /^\p{L}$/u.test(manda.texto.trim()) && suyas.every((una) => una === manda || esSubindice(una));
  return esUna ? escrito.replace(/^./u, "$&\u0304") : ponerRaya(escrito);
}

/**
 * Una página web la pone a la altura de una mayúscula, aunque sea la de una «x», justo antes de pintarla y tan larga como ella. En
 * LaTeX, que también puede subirla, llega hasta donde se inclina la letra: «y».
 */
const vaJusta = ({ x, fin, cubre }: Raya, [letra, otra]: readonly Pieza[]): boolean =>
  cubre === true &&
  !otra &&
  Math.abs(letra!.x - x) < 0.1 &&
  fin > letra!.fin - 0.1 &&
  fin - letra!.fin < Math.max(0.1, 0.05 * letra!.tam);

/** En una columna apretada, la raya de un nombre subrayado llega al de debajo, pero casi toca el suyo. */
const loSubraya = ({ arriba }: Raya, { y, tam }: Pieza): boolean => y > arriba && y - arriba < 0.2 * tam;

/** En «X̄/p», la raya del quebrado es tan larga como la de la media, y no por eso hacen un recuadro: lleva algo centrado debajo. */
const divideAlgo = (raya: Raya, piezas: readonly Pieza[]): boolean =>
  piezas.some((pieza) => {
    const { x, fin, tam } = pieza;
    const baja = raya.abajo - altoDe(pieza).arriba;
    return (
      estaDentro(pieza, raya) &&
      Math.abs(x + fin - raya.x - raya.fin) < 0.4 * tam &&
      Math.abs(baja - 0.15 * tam) < 0.35 * tam
    );
  });

/** La de una doble negación está justo encima de la primera, por muchas que haya ya debajo. */
function techoDeOtra(raya: Raya, rayas: readonly Raya[], { y, tam }: Pieza): number {
  const debajo = rayas.filter((otra) => vaJustoEncima(raya, otra, tam)).map(({ arriba }) => (arriba - y) / tam);
  return Math.max(1.2, ...debajo.map((altura) => altura + ENTRE_DOS_MEDIAS));
}
