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
import { altoDe, mandaSobre, PEQUENA, type Pieza } from "./pieza.ts";
import { escribirPiezas } from "./renglon.ts";
import { esDelRenglonDeEncima } from "./renglonDeEncima.ts";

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
  const altura = (raya.abajo - manda.y) / manda.tam;
  const sigueAlIgual = sigueAUnaIgualdad(suyas, raya, piezas);
  // La de «A̅·̅B̅ + C̅» pasa por encima de las de dentro.
  const llevaOtra = /[\u0304\u0305]/.test(escrito);
  const soloBajas = !/[^aceg-jm-su-z\s]/.test(escrito);
  const techoDeUna = escrito.includes("^") ? 1.05 : soloBajas && !vaJusta(raya, suyas) ? 0.72 : sigueAlIgual ? 1 : 0.95;
  const techo = llevaOtra ? techoDeOtra(raya, rayas, manda) : techoDeUna;
  const abajo = Math.min(...suyas.map((una) => altoDe(una).abajo));
  // Una suma, un quebrado o un paréntesis que ha crecido la suben lo que ellos pasan de las letras.
  const techoDeSuLetra = altoDe({ ...manda, alto: undefined }).arriba;
  const sobresale = Math.max(0, ...suyas.map(({ alto }) => (alto ? alto.arriba - techoDeSuLetra : 0))) / manda.tam;
  // Entre lo que tiene encima y lo que tiene debajo, es la de un quebrado de otros.
  const divide = sobresale > 0 && seguidas !== piezas;
  const cabe = altura > Math.max(0.5, sobresale) && altura < techo + sobresale && !divide;
  // «Aisl(U)» es de una fórmula; una palabra con una raya encima, de una tabla, o de debajo del techo de un árbol.
  const esDeTexto = (FRASE.test(escrito) && !/\p{L}\(.+\)$/u.test(escrito)) || /\p{Ll}{3} \p{Ll}{3}/u.test(escrito);
  if (!cabe || esDeTexto || esIgualdad(escrito) || !/[\p{L}\d∂]/u.test(escrito)) return null;
  const [x, fin] = [Math.min(...suyas.map((una) => una.x)), Math.max(...suyas.map((una) => una.fin))];
  // Una página web deja un poco de sitio detrás de cada subíndice.
  const subindices = suyas.filter(({ tam }) => tam < PEQUENA * manda.tam).length;
  if (Math.abs(raya.x - x) + Math.abs(raya.fin - fin) > (0.32 + 0.05 * subindices) * manda.tam) return null;
  const estaEnUnRecuadro =
    !raya.cubre &&
    rayas.some(
      (otra) =>
        otra.abajo < manda.y && otra.abajo > abajo - 0.4 * manda.tam && mide(otra, raya) && !divideAlgo(otra, piezas),
    );
  if (estaEnUnRecuadro) return null;
  const esSuya = raya.cubre || vaDebajoDeOtra(raya, rayas, manda.tam) || sigueAlIgual;
  const encima = delLado(true);
  const ajenas = lasDeOtra(encima, raya, rayas, piezas);
  const propias = encima.filter((una) => !ajenas.has(una));
  const encimaDeElla = esSuya ? [] : deSuRenglon(propias, raya.arriba, piezas);
  const esDeOtroRenglon = esDelRenglonDeEncima(encimaDeElla, raya, piezas, rayas);
  if (esDeOtroRenglon && encimaDeElla.some((una) => loSubraya(raya, una))) return null;
  const divididas = esDeOtroRenglon ? [] : encimaDeElla;
  // Lo que se divide está tan cerca de su raya como lo que lo divide; el renglón de encima, más lejos que la letra de debajo.
  const hueco = Math.min(...divididas.map((una) => altoDe(una).abajo)) - raya.arriba;
  if (divididas.length > 0 && (!soloBajas || hueco < 0.35 * manda.tam)) return null;
  // Con su exponente es la media del cuadrado, y no el cuadrado de la media.
  const esSuyo = ({ tam, y }: Pieza) => tam < PEQUENA * manda.tam && y < manda.y;
  const esUna = /^\p{L}$/u.test(manda.texto.trim()) && suyas.every((una) => una === manda || esSuyo(una));
  const conRaya = esUna ? escrito.replace(/^./u, "$&\u0304") : ponerRaya(escrito);
  const primera = suyas[0]!;
  // Una tercera raya queda lejos de las letras, pero pegada a la segunda.
  const conSuAlto = llevaOtra ? { ...primera, alto: { ...altoDe(primera), arriba: raya.arriba } } : primera;
  const texto = /^l[íi]m$/u.test(escrito) ? `${escrito} sup` : conRaya;
  return sustituir(piezas, conSuAlto, suyas, texto, primera);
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
