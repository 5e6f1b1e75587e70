import type { Raya } from "../dibujos/trazados.ts";
import { CRECE } from "../signos/signosAltos.ts";
import { medioDeLetra } from "../trozo.ts";
import { altoDe, LA_MENOR, letraDe, mandaSobre, OPERADOR, PEQUENA, type Pieza, TUMBADA } from "./pieza.ts";

/*
 * Qué piezas son de una raya, y a qué lado: lo mismo vale para la de un quebrado, la de una raíz y la de una media.
 */

/** El espacio del final de un trozo puede salirse. */
export const estaDentro = ({ texto, x, fin, tam }: Pieza, raya: Raya): boolean =>
  x > raya.x - 0.25 * tam &&
  fin < raya.fin + (texto.endsWith(" ") ? 0.4 : 0.25) * tam &&
  x + fin > 2 * raya.x &&
  x + fin < 2 * raya.fin;

/** Un subíndice del numerador puede bajar algo más que su raya. */
export const estaEncima = (pieza: Pieza, raya: Raya): boolean => medioDeLetra(pieza) > raya.abajo;

/**
 * Si una raya subraya lo que tiene encima, aunque toque el renglón de debajo: una palabra se subraya nada más escribirla, y la
 * frase sigue a su altura.
 */
export function subraya(raya: Raya, piezas: readonly Pieza[]): boolean {
  const { x, fin, arriba, hueco = 0, sigue } = raya;
  const sigueAhi = sigue !== undefined && sigue[0] >= fin - 1 && sigue[1] >= arriba && Math.abs(hueco + fin - x) <= 1;
  const estaEscrita = (pieza: Pieza) =>
    sigueAhi && Math.abs(pieza.y - sigue[1]) < 0.1 && pieza.x < fin && pieza.fin > x;
  return piezas.some((pieza) => estaEscrita(pieza) || esUnAnuncio(pieza, raya));
}

/** «Sugerencia:» y «Solución:» no se dividen entre nada, aunque lo de debajo empiece donde ellas y mida lo mismo. */
const esUnAnuncio = (pieza: Pieza, raya: Raya): boolean =>
  pieza.y > raya.abajo &&
  pieza.y - raya.arriba < 0.5 * pieza.tam &&
  pieza.fin > raya.fin - 0.3 * pieza.tam &&
  estaDentro(pieza, raya) &&
  /\p{L}{4,}\s*:\s*$/u.test(pieza.texto);

/** Una raíz que ya tiene la suya acaba en lo que lleva dentro. */
export const saleDe = (signo: Pieza, raya: Raya): boolean => {
  const { texto, x, fin, y, tam, alto } = signo;
  const empieza = texto.includes("√") && x < raya.x && fin > raya.x - 0.15 * tam;
  if (!empieza || (texto.endsWith("√") ? fin > raya.x + 0.35 * tam : alto)) return false;
  return alto
    ? Math.abs(alto.arriba - raya.arriba) < 0.25 * tam
    : y < raya.arriba + 0.4 * tam && y > raya.abajo - 1.2 * tam;
};

/** Ninguna parte de un quebrado está a la altura del «=» que tiene delante: ese renglón lleva su raya encima, o está subrayado. */
export const sigueAUnaIgualdad = (suyas: readonly Pieza[], raya: Raya, piezas: readonly Pieza[]): boolean =>
  piezas.some(({ texto, fin, y, tam }) => {
    const estaDelante = /=\s*$/.test(texto) && fin < raya.x + 0.1 * tam && raya.x - fin < 0.6 * tam;
    return estaDelante && suyas.some((pieza) => pieza.tam === tam && Math.abs(pieza.y - y) < 0.1 * tam);
  });

/**
 * LaTeX pinta seguidos el numerador, la raya y el denominador: lo que se pinta en otro momento es de otra fila, aunque esté a
 * la misma altura. Si no se pintó así, pueden ser todas.
 */
export function pintadasConElla(piezas: readonly Pieza[], raya: Raya): readonly Pieza[] {
  const desde = dondeSePinta(raya, piezas);
  const deSuLado = (lado: boolean) => (pieza: Pieza) => estaEncima(pieza, raya) === lado && estaDentro(pieza, raya);
  const encima = lasSeguidas(piezas, desde - 1, -1, deSuLado(true));
  const seguidas = lasSeguidas(piezas, desde, 1, deSuLado(false));
  // Detrás de un exponente, LaTeX vuelve atrás a pintar el subíndice, más grande que el quebrado: «κ_u^((n−1)/2)».
  const vuelve = seguidas.findIndex((pieza, i) => {
    const anterior = seguidas[i - 1];
    const esMayor = () => [...encima, ...seguidas.slice(0, i)].every(({ tam }) => tam < PEQUENA * pieza.tam);
    return anterior && pieza.x < anterior.x && !CRECE.test(pieza.texto) && esMayor();
  });
  const debajo = vuelve === -1 ? seguidas : seguidas.slice(0, vuelve);
  return encima.length > 0 && debajo.length > 0 ? [...encima.toReversed(), ...debajo] : piezas;
}

/** Cuántas piezas van delante de una raya según se pintan, o −1 si no se sabe. */
export const dondeSePinta = ({ orden }: Raya, piezas: readonly Pieza[]): number =>
  orden === undefined ? -1 : piezas.findIndex((pieza) => pieza.orden! >= orden);

/** Las que van seguidas desde una, hacia delante o hacia atrás. */
export function lasSeguidas(
  piezas: readonly Pieza[],
  desde: number,
  paso: 1 | -1,
  cuales: (pieza: Pieza) => boolean,
): readonly Pieza[] {
  const suyas: Pieza[] = [];
  for (let i = desde; piezas[i] && cuales(piezas[i]!); i += paso) suyas.push(piezas[i]!);
  return suyas;
}

export const mide = (una: Raya, otra: Raya): boolean =>
  Math.abs(una.x - otra.x) < 1 && Math.abs(una.fin - otra.fin) < 1;

/** Lo que hay como mucho entre la raya de una media y la que la cubre, en letras. */
export const ENTRE_DOS_MEDIAS = 0.4;

/** La segunda raya de una doble negación, o la que cubre varias, está justo encima de la otra y llega al menos hasta donde ella. */
export const vaJustoEncima = ({ x, fin, abajo }: Raya, otra: Raya, tam: number): boolean =>
  abajo > otra.arriba && abajo < otra.arriba + ENTRE_DOS_MEDIAS * tam && x < otra.x + 0.5 && fin > otra.fin - 0.5;

/** La de una media, en un denominador, está pegada a la del quebrado. */
export const vaDebajoDeOtra = (raya: Raya, rayas: readonly Raya[], tam: number): boolean =>
  rayas.some((otra) => vaJustoEncima(otra, raya, tam));

/** Lo que mide como mucho cada parte de un quebrado, en letras. */
const LO_MAS_ALTO = 15;

/**
 * Las de un lado de una raya que no son suyas. En una tabla apretada, el numerador de una fila llega a la altura del
 * denominador de la de encima, pero toca su raya; y un quebrado entero, si es del denominador, no va por debajo de lo demás
 * que hay en él.
 */
export function lasDeOtra(
  deEseLado: readonly Pieza[],
  raya: Raya,
  rayas: readonly Raya[],
  piezas: readonly Pieza[],
): ReadonlySet<Pieza> {
  const lejosDe = (una: Pieza, { abajo }: Raya) => Math.abs(medioDeLetra(una) - abajo);
  // La raya de una tabla tiene a cada lado media página.
  const vecinas = deEseLado.filter((una) => lejosDe(una, raya) < LO_MAS_ALTO * una.tam);
  const esLetra = (una: Pieza) =>
    !una.esQuebrado && !CRECE.test(una.texto) && !vecinas.some((letra) => vaPegada(una, letra));
  const cercana = vecinas.toSorted((una, otra) => lejosDe(una, raya) - lejosDe(otra, raya)).find(esLetra);
  if (!cercana) return new Set();
  // Un exponente ya va con su letra.
  const enSuRenglon = vecinas.filter((una) => !una.esQuebrado && Math.abs(una.y - cercana.y) < 0.6 * cercana.tam);
  const grande = PEQUENA * letraDe(enSuRenglon);
  const mandan = enSuRenglon.filter(({ tam }) => tam >= grande);
  const raices = piezas.filter(({ texto }) => texto.includes("√"));
  // La de una tabla es mucho más larga, y la de una raíz va encima de todo lo suyo.
  const otras = rayas.filter(
    (otra) =>
      otra.fin - otra.x < 4 * (raya.fin - raya.x) &&
      Math.abs(otra.abajo - raya.abajo) < 2 * LO_MAS_ALTO * cercana.tam &&
      !raices.some((signo) => saleDe(signo, otra)),
  );
  const esDeOtra = (pieza: Pieza): boolean => {
    const lejos = lejosDe(pieza, raya);
    if (lejosDe(cercana, raya) >= lejos) return false;
    if (pieza.esQuebrado) {
      // Las premisas de una demostración llevan la suya justo encima.
      const suRaya = medioDeLetra(pieza);
      return mandan.some(({ y, tam }) => (y > raya.abajo ? suRaya - y > 1.25 * tam : y - suRaya > 0.5 * tam));
    }
    const tocaOtra = (otra: Raya) =>
      lejosDe(pieza, otra) < lejos && estaEncima(pieza, otra) !== estaEncima(pieza, raya) && estaDentro(pieza, otra);
    const vaAparte = ({ y, tam }: Pieza) => Math.abs(y - pieza.y) > 0.3 * tam;
    return pieza.tam >= grande && mandan.some(vaAparte) && otras.some(tocaOtra) && !cuelgaDeUna(pieza, mandan, vecinas);
  };
  return new Set(vecinas.filter(esDeOtra));
}

/** Las letras más pequeñas llevan exponentes y subíndices de su mismo tamaño. */
function cuelgaDeUna(pieza: Pieza, letras: readonly Pieza[], vecinas: readonly Pieza[]): boolean {
  const fila = vecinas.filter(({ y, tam }) => y === pieza.y && tam === pieza.tam);
  const primera = primeraDeSuFila(pieza, fila);
  return letras.some(({ x, fin, y, tam }) => {
    const baja = (y - pieza.y) / tam;
    if (baja >= 0.5) return false;
    const vaDetras = Math.abs((baja > 0 ? primera : pieza).x - fin) < 0.1 * tam;
    return vaDetras || (baja > -0.5 && fila.some((una) => Math.abs(x - una.fin) < 0.1 * tam));
  });
}

const vaPegada = ({ x, tam }: Pieza, letra: Pieza): boolean =>
  tam < PEQUENA * letra.tam && Math.abs(x - letra.fin) < 0.15 * letra.tam && /[\p{L}\p{M}\p{N})\]]$/u.test(letra.texto);

/** El exponente de «x^(2n+1)» llega en trozos, y sólo el primero toca su letra. */
function primeraDeSuFila(pieza: Pieza, todas: readonly Pieza[]): Pieza {
  const anterior = todas.find(
    ({ x, fin, y, tam }) =>
      y === pieza.y && tam === pieza.tam && x < pieza.x && Math.abs(pieza.x - fin) < 0.1 * pieza.tam,
  );
  return anterior ? primeraDeSuFila(anterior, todas) : pieza;
}

export const esSuSubindice = (pieza: Pieza, letra: Pieza): boolean =>
  vaPegada(pieza, letra) && pieza.y < letra.y && pieza.y > letra.y - 0.4 * letra.tam;

export function esSuExponente(pieza: Pieza, letra: Pieza): boolean {
  if (!vaPegada(pieza, letra)) return false;
  const { arriba, abajo } = altoDe(letra);
  // El de un paréntesis alto o el de una raíz va en su esquina.
  if (letra.alto) return pieza.y > (arriba + abajo) / 2 && pieza.y < arriba;
  return pieza.y > letra.y + 0.25 * letra.tam && pieza.y < letra.y + 0.6 * letra.tam;
}

/** Las del renglón que toca una raya, por encima o por debajo. */
export function deSuRenglon(deEseLado: readonly Pieza[], raya: number, todas: readonly Pieza[]): readonly Pieza[] {
  // Las puntas de la llave de debajo pueden ser más que las letras.
  const posibles = deEseLado.filter(({ texto }) => !TUMBADA.test(texto));
  const lejos = (pieza: Pieza) => {
    const { arriba, abajo } = altoDe(pieza);
    return medioDeLetra(pieza) > raya ? abajo - raya : raya - arriba;
  };
  const altas = posibles.filter(({ alto }) => alto);
  const cercana = posibles
    .filter(({ texto }) => !CRECE.test(texto))
    .toSorted((una, otra) => lejos(una) - lejos(otra))
    .find((pieza) => !altas.some((alta) => esSuExponente(pieza, alta)));
  if (!cercana) return [];
  const manda = laQueManda(cercana, posibles);
  const propias = sinLasDeOtras(lasDeSuAltura(manda, posibles, altas), manda, todas);
  // Unos corchetes altos levantan lo que llevan dentro.
  return Math.min(...propias.map(lejos)) > 0.6 * manda.tam ? [] : propias;
}

/** La letra que dice a qué altura va el renglón: un exponente está más cerca de la raya que ella. */
function laQueManda(cercana: Pieza, posibles: readonly Pieza[]): Pieza {
  const juntas = posibles.filter((pieza) => {
    if (pieza.alto) return Math.abs(pieza.y - cercana.y) < 0.5 * cercana.tam;
    const [una, otra] = [altoDe(pieza), altoDe(cercana)];
    return Math.min(una.arriba, otra.arriba) - Math.max(una.abajo, otra.abajo) > 0.15 * cercana.tam;
  });
  // En un exponente son todas del mismo tamaño, también los subíndices: manda el renglón en el que hay más y, si no, la letra
  // de la que cuelgan. En Charter, las cifras son algo más grandes que las letras.
  const midenIgual = (una: Pieza, otra: Pieza) => Math.abs(una.tam - otra.tam) <= 0.1 * Math.min(una.tam, otra.tam);
  const cuantas = (una: Pieza) =>
    juntas.filter((otra) => otra.y === una.y && midenIgual(una, otra) && !CRECE.test(otra.texto)).length;
  return juntas.reduce((una, otra) => {
    const sobran = cuantas(otra) - cuantas(una);
    const cuelga = Math.abs(una.x - otra.fin) < 0.1 * una.tam;
    const vaPorDelante = midenIgual(una, otra) && (sobran > 0 || (sobran === 0 && cuelga));
    return vaPorDelante || mandaSobre(otra, una) ? otra : una;
  }, cercana);
}

/** Las que van a la altura de la que manda, con sus exponentes, sus subíndices y los signos altos que la abarcan. */
function lasDeSuAltura(manda: Pieza, posibles: readonly Pieza[], altas: readonly Pieza[]): readonly Pieza[] {
  const loCruza = (pieza: Pieza) => {
    const { arriba, abajo } = altoDe(pieza);
    const medio = medioDeLetra(manda);
    // Los paréntesis de un exponente empiezan más arriba: «e^((a/b))».
    return arriba > medio && abajo < (pieza.tam < PEQUENA * manda.tam ? altoDe(manda).arriba : medio);
  };
  const altasSuyas = altas.filter(loCruza);
  return posibles.filter((pieza) => {
    // Una suma mucho más grande lleva encima el quebrado, de extremo.
    const esOtra = OPERADOR.test(pieza.texto) && pieza.tam > 1.5 * manda.tam;
    // Un exponente del renglón de debajo queda más lejos que los suyos.
    const sube = (pieza.y - manda.y) / manda.tam;
    // En «e^(1/(2σ_i^2))», el subíndice es tan grande como su letra y, con un exponente encima, baja más.
    const loQueBaja = pieza.tam > LA_MENOR ? 0.6 : 0.7;
    const cabe = pieza.tam > PEQUENA * manda.tam ? sube > -loQueBaja && sube < 0.5 : sube > -0.55 && sube < 0.85;
    // Los signos altos cuelgan de donde se pintan, que puede ser a la altura del renglón de encima; una letra con su gorro, no.
    const cuelga = pieza.alto && !/^\p{L}\p{M}+$/u.test(pieza.texto);
    return !esOtra && (cuelga ? loCruza(pieza) : cabe || altasSuyas.some((alta) => esSuExponente(pieza, alta)));
  });
}

/**
 * El subíndice del renglón de encima está a la altura de un exponente, y el exponente del de debajo, a la de un subíndice, pero
 * van detrás de una letra que no es de éste, y que casi siempre se ha pintado justo antes.
 */
function sinLasDeOtras(suyas: readonly Pieza[], manda: Pieza, todas: readonly Pieza[]): readonly Pieza[] {
  const estan = new Set(suyas);
  const esDeFuera = (letra: Pieza) => !estan.has(letra);
  // En una tabla con miles de letras, mirarlas todas por cada una tardaría minutos.
  const cerca = todas.filter(({ y, tam, alto }) => alto || Math.abs(y - manda.y) < 3 * Math.max(tam, manda.tam));
  const esAjena = (pieza: Pieza) => {
    const sube = (pieza.y - manda.y) / manda.tam;
    const anterior = sube > 0.3 ? todas[todas.indexOf(pieza) - 1] : undefined;
    if (anterior && esDeFuera(anterior) && esSuSubindice(pieza, anterior)) return true;
    if (sube < 0) {
      const exponente = primeraDeSuFila(pieza, cerca);
      const loEs = cerca.some((letra) => esSuExponente(exponente, letra) && esDeFuera(letra));
      return loEs && !suyas.some((letra) => esSuSubindice(pieza, letra));
    }
    if (sube <= 0.5) return false;
    const cuelgaDeOtra = cerca.some(
      (letra) => (esSuSubindice(pieza, letra) || esSuExponente(pieza, letra)) && esDeFuera(letra),
    );
    const tieneDelante = suyas.some(({ fin, tam }) => tam > PEQUENA * manda.tam && fin < pieza.x + 0.3 * manda.tam);
    return cuelgaDeOtra || !tieneDelante;
  };
  return suyas.filter((pieza) => !esAjena(pieza));
}
