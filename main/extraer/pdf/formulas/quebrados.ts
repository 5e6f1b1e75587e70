import { agrupar, agruparEnQuebrado, esIgualdad, PRODUCTO } from "../../exponentes.ts";
import type { Raya } from "../dibujos/trazados.ts";
import { ALTURA_DEL_MEDIO, medioDeLetra } from "../trozo.ts";
import { partir, sustituir } from "./cambiarPiezas.ts";
import { deSuRenglon, esSuSubindice, estaDentro, estaEncima, lasDeOtra, pintadasConElla, saleDe } from "./deUnaRaya.ts";
import { enFila } from "./enFila.ts";
import { FUNCION } from "./juntarPiezas.ts";
import { FRASE } from "./palabras.ts";
import { altoDe, letraDe, OPERADOR, PEQUENA, type Pieza } from "./pieza.ts";
import { premisasDe } from "./reglasDeInferencia.ts";
import { escribirPiezas } from "./renglon.ts";
import { type Quebrado, seDividen } from "./seDividen.ts";

/** Más cerca de sus letras, una raya las subraya. */
const SUBRAYA = 0.3;

/**
 * El exponente que va delante de un quebrado está casi a la altura de su numerador, y el subíndice, a la de su denominador:
 * los dos pueden venir en el mismo trozo. «e^−λ», «λ^k».
 */
export function partirEnElBorde(pieza: Pieza, raya: Raya): readonly Pieza[] {
  const { texto, x, fin, y, tam } = pieza;
  const cruza = x < raya.x - 0.25 * tam && fin > raya.x + 0.25 * tam && fin < raya.fin + 0.25 * tam;
  const sube = (y - raya.abajo) / tam;
  if (!cruza || Math.abs(sube) > 1 || FRASE.test(texto)) return [pieza];
  const letras = Array.from(texto.trimEnd());
  const lejos = (corte: number) => Math.abs(x + ((corte + 0.5) * (fin - x)) / letras.length - raya.x);
  const cortes = letras.flatMap((letra, i) => (i > 0 && letra === " " && lejos(i) < 0.5 * tam ? [i] : []));
  if (cortes.length === 0) return [pieza];
  const corte = cortes.reduce((uno, otro) => (lejos(otro) < lejos(uno) ? otro : uno));
  const [delante, suya] = partir(pieza, raya.x, corte) as [Pieza, Pieza];
  // Ningún exponente acaba como «a < b» o «a, b», que son del renglón de encima, y la raya, de la «b̄» que tiene debajo.
  if (sube > SUBRAYA && /[=≠<>≤≥∈⊂⊆,]$/.test(delante.texto.trimEnd())) return [pieza];
  // Nunca en el mismo renglón: lo que se divide no sigue por delante de su raya.
  return [delante, sube < 0 ? suya : { ...suya, y: Math.max(y + 0.01, raya.abajo + 0.2 * tam) }];
}

/** El menos de «−8» puede caer justo encima de la raya de una «z̄» del renglón de debajo. */
const SIGNOS_SOLOS = /^[−+±=<>≤≥·×.,;:\s]*$/;

/** Un quebrado, con lo que hay encima y debajo de su raya: «(a + b)/(2c)». */
export function ponerQuebrado(piezas: readonly Pieza[], raya: Raya, rayas: readonly Raya[]): readonly Pieza[] | null {
  const [encima, debajo] = partesDe(piezas, raya, rayas);
  if ([encima, debajo].some((parte) => parte.every(({ texto }) => SIGNOS_SOLOS.test(texto)))) return null;
  const suyas = [...encima, ...debajo];
  const [anterior, siguiente] = vecinasDe(piezas, suyas, raya, rayas);
  const premisas = premisasDe(encima, debajo, raya, rayas, piezas);
  const quebrado = { raya, encima, debajo, anterior, siguiente, premisas };
  const escritas = seDividen(quebrado, piezas, rayas) ? escribirPartes(quebrado) : null;
  if (!escritas) return null;
  const [arriba, abajo] = escritas;
  const letras = debajo.map((pieza) => (pieza.y === debajo[0]!.y ? pieza.texto.trim() : "")).join("");
  const dividido = `${arriba}/${PRODUCTO.test(letras) && !abajo.startsWith("(") ? `(${abajo})` : abajo}`;
  const exponente = vaCubierto(raya, piezas, suyas, rayas) ? [] : exponenteDe(raya, piezas, suyas);
  const texto = exponente.length > 0 ? `(${dividido})^${agrupar(escribirPiezas(exponente))}` : dividido;
  const vaSuelto =
    FUNCION.test(anterior?.texto ?? "") || (!texto.endsWith(")") && loMultiplica(siguiente, raya, abajo));
  // «1½» es «1 1/2», y no «11/2».
  const esMixto = /\d$/.test(anterior?.texto ?? "") && /^\d+$/.test(arriba);
  const escrito = vaSuelto ? `(${texto})` : (esMixto ? " " : "") + texto;
  const primera = piezas.find((pieza) => suyas.includes(pieza))!;
  const vecina = anterior ?? siguiente;
  const tam = vecina?.tam ?? Math.max(...suyas.map((pieza) => pieza.tam));
  // El signo de una raíz puede ir más alto que lo que lleva dentro.
  const y = vecina && !vecina.texto.endsWith("√") ? vecina.y : raya.abajo - ALTURA_DEL_MEDIO * tam;
  const manda = { ...primera, y, tam, x: raya.x, fin: raya.fin, esQuebrado: true };
  return sustituir(piezas, manda, [...suyas, ...exponente], escrito, primera);
}

/** Lo que hay a cada lado de una raya y no es de otra. */
const partesDe = (piezas: readonly Pieza[], raya: Raya, rayas: readonly Raya[]) => {
  const seguidas = pintadasConElla(piezas, raya);
  return [true, false].map((vaEncima) => {
    const deEseLado = seguidas.filter((pieza) => estaEncima(pieza, raya) === vaEncima && estaDentro(pieza, raya));
    const deOtra = lasDeOtra(deEseLado, raya, rayas, piezas);
    const propias = deEseLado.filter((pieza) => !deOtra.has(pieza));
    return deSuRenglon(propias, vaEncima ? raya.arriba : raya.abajo, piezas);
  }) as [encima: readonly Pieza[], debajo: readonly Pieza[]];
};

function escribirPartes({ encima, debajo, premisas }: Quebrado): readonly [arriba: string, abajo: string] | null {
  const escribir = (parte: readonly Pieza[]) => escribirPiezas(acercarIndices(enFila(parte)));
  const loDeArriba = (premisas.length > 0 ? premisas : [encima]).map(escribir).join("; ");
  const loDeAbajo = escribir(debajo);
  // La raya que hay entre dos ecuaciones o dos reacciones es la de su suma.
  if (premisas.length === 0 && esIgualdad(loDeArriba) && esIgualdad(loDeAbajo)) return null;
  return [agruparEnQuebrado(loDeArriba), agruparEnQuebrado(loDeAbajo)];
}

/** Lo que el subíndice y el exponente de una letra pueden apartarse de ella, en letras. */
const LEJOS_DE_SU_LETRA = 0.8;

/** «V_2^2», con los dos algo apartados de la «V»: si se dividieran, tendrían su raya, como la del quebrado en el que están. */
function acercarIndices(parte: readonly Pieza[]): readonly Pieza[] {
  const acercadas = [...parte];
  for (const [i, letra] of parte.entries()) {
    const [una, otra] = parte.slice(i + 1, i + 3);
    if (!una || !otra || !/^\p{L}$/u.test(letra.texto)) continue;
    const hueco = una.x - letra.fin;
    const sonSuyos =
      [una, otra].every(({ tam, esQuebrado }) => tam < PEQUENA * letra.tam && !esQuebrado) &&
      Math.abs(una.x - otra.x) < 0.1 * letra.tam &&
      una.y > letra.y !== otra.y > letra.y &&
      hueco > 0 &&
      hueco < LEJOS_DE_SU_LETRA * letra.tam;
    if (!sonSuyos) continue;
    for (const [j, indice] of [una, otra].entries()) {
      acercadas[i + 1 + j] = { ...indice, x: indice.x - hueco, fin: indice.fin - hueco };
    }
  }
  return acercadas;
}

/** El «100» de «(U/L) 100» y la «X» de «(1/g) X», que sin paréntesis parecerían dividir. */
const loMultiplica = (factor: Pieza | undefined, { fin }: Raya, divisor: string): boolean =>
  factor !== undefined &&
  !factor.esQuebrado &&
  (/^\d/.test(factor.texto) || (/\p{L}/u.test(divisor) && /^\p{L}(?!\p{L})/u.test(factor.texto))) &&
  factor.x - fin < 0.3 * factor.tam;

/** El exponente del conjugado de un quebrado es de todo lo que cubre su otra raya. */
const vaCubierto = (raya: Raya, piezas: readonly Pieza[], suyas: readonly Pieza[], rayas: readonly Raya[]): boolean => {
  const [tam, arriba] = [letraDe(suyas), Math.max(...suyas.map((pieza) => altoDe(pieza).arriba))];
  return rayas.some(
    (otra) =>
      Math.abs(otra.abajo - arriba) < 0.4 * tam &&
      Math.abs(otra.x - raya.x) + Math.abs(otra.fin - raya.fin) < 0.4 * tam &&
      !piezas.some((signo) => saleDe(signo, otra)),
  );
};

/** El de «(1/2)^9» puede ir sin sus paréntesis, pegado a la raya y a la altura del numerador. */
function exponenteDe(raya: Raya, piezas: readonly Pieza[], suyas: readonly Pieza[]): readonly Pieza[] {
  const grande = letraDe(suyas);
  // Lo que se pintó antes, como el extremo de una integral, es del renglón de encima.
  const desde = raya.orden === undefined ? 0 : Math.max(...suyas.map((pieza) => piezas.indexOf(pieza)));
  const posibles = piezas.slice(desde).filter((pieza) => {
    const sube = (pieza.y - raya.arriba) / grande;
    const estaEnSuSitio = sube > 0.35 && sube < 1.1 && pieza.x > raya.fin - 0.1 * grande;
    // El subíndice del renglón de encima, o el extremo de la suma que sigue, pueden caer ahí.
    const esDeOtra = (otra: Pieza) =>
      esSuSubindice(pieza, otra) || vaEncimaDeSuma(pieza, otra) || estaEntreMedias(otra, raya, pieza);
    return pieza.tam < PEQUENA * grande && estaEnSuSitio && !piezas.some(esDeOtra);
  });
  let fin = raya.fin + 0.15 * grande;
  const exponente: Pieza[] = [];
  for (const pieza of posibles.toSorted((una, otra) => una.x - otra.x)) {
    if (pieza.x > fin + 0.1 * grande) break;
    exponente.push(pieza);
    fin = pieza.fin;
  }
  return exponente;
}

/** El «1» de «x³/3|₀¹» es de su barra, por delgada que sea. */
const estaEntreMedias = (barra: Pieza, raya: Raya, { x, tam }: Pieza): boolean =>
  barra.alto !== undefined &&
  /^ ?[|∣‖)\]}]$/.test(barra.texto) &&
  barra.x > raya.fin - 0.2 * tam &&
  barra.x < x &&
  barra.alto.arriba > raya.arriba &&
  barra.alto.abajo < raya.abajo;

const vaEncimaDeSuma = (pieza: Pieza, suma: Pieza): boolean =>
  OPERADOR.test(suma.texto) &&
  suma.x < pieza.fin &&
  suma.fin > pieza.x &&
  Math.abs(altoDe(pieza).abajo - altoDe(suma).arriba) < 0.5 * pieza.tam;

/** A un quebrado de un ejercicio puede faltarle una parte, «2/3 = ____/12»: su raya va en medio de lo que tiene delante. */
export function ponerIncompleto(piezas: readonly Pieza[], raya: Raya): readonly Pieza[] | null {
  const delante = piezas.find((pieza) => {
    const hueco = (raya.x - pieza.fin) / pieza.tam;
    return (
      /=\s*$/.test(pieza.texto) &&
      hueco > 0 &&
      hueco < 0.7 &&
      Math.abs(medioDeLetra(pieza) - raya.abajo) < 0.1 * pieza.tam
    );
  });
  if (!delante) return null;
  const suyas = piezas.filter((pieza) => {
    const { arriba, abajo } = altoDe(pieza);
    return estaDentro(pieza, raya) && Math.max(abajo - raya.arriba, raya.abajo - arriba) < 0.6 * pieza.tam;
  });
  const encima = suyas.filter((pieza) => estaEncima(pieza, raya)).length;
  const estaEntero = encima > 0 && encima < suyas.length;
  if (suyas.length === 0 || estaEntero || suyas.some(({ y }) => y === delante.y)) return null;
  const escrito = agruparEnQuebrado(escribirPiezas(enFila(suyas)));
  const { y, tam } = delante;
  const manda = { ...suyas[0]!, y, tam, x: raya.x, fin: raya.fin, fija: false, esQuebrado: true };
  return sustituir(piezas, manda, suyas, encima > 0 ? `${escrito}/____` : `____/${escrito}`, suyas[0]);
}

/** Un quebrado con letras así de pequeñas, al lado de las de otro, está en un exponente o en un extremo. */
const DE_EXTREMO = 0.62;

/** Lo que un quebrado lleva delante y lo que lo sigue: su raya va en medio de ello, y la de un exponente, por encima. */
function vecinasDe(piezas: readonly Pieza[], suyas: readonly Pieza[], raya: Raya, rayas: readonly Raya[]) {
  const letra = letraDe(suyas);
  const subidaDe = ({ y, tam }: Pieza) => (raya.abajo - y) / tam;
  // En «e^(a/b)», lo que hay antes de la «e» no está en su exponente.
  const base = piezas.find(
    (pieza) =>
      letra < PEQUENA * pieza.tam &&
      /[\p{L}\p{N})\]}]$/u.test(pieza.texto) &&
      Math.abs(raya.x - pieza.fin) < 0.3 * pieza.tam &&
      subidaDe(pieza) > 0.6 &&
      subidaDe(pieza) < 1.3,
  );
  const enMedio = piezas.filter((pieza) => {
    const subida = subidaDe(pieza);
    const cabe = subida > 0.1 && subida < (letra < 0.6 * pieza.tam ? 0.35 : 0.45);
    // Una raíz cuelga de su sitio, y el extremo de la integral que tiene delante va por encima de ella.
    const cuelga = raya.abajo > altoDe(pieza).arriba;
    return cabe && !cuelga && !pieza.alto?.crecido && !suyas.includes(pieza);
  });
  const cerca = ({ tam }: Pieza, hueco: number) => hueco > -0.3 * tam && hueco < 4 * tam;
  // El extremo de una integral puede estar a la altura de lo que divide al quebrado de al lado.
  const divideAOtra = (pieza: Pieza) =>
    letra < DE_EXTREMO * pieza.tam &&
    rayas.some((otra) => {
      const baja = otra.abajo - altoDe(pieza).arriba;
      return otra.x > raya.fin && estaDentro(pieza, otra) && baja > 0 && baja < 0.6 * pieza.tam;
    });
  // Lo que acaba delante de una integral, en pequeño, es el extremo de la de antes.
  const esDeOtraSuma = ({ fin, tam }: Pieza) =>
    piezas.some((suma) => suma.x > fin && suma.fin < raya.x && tam < PEQUENA * suma.tam && OPERADOR.test(suma.texto));
  return [
    enMedio
      .filter((pieza) => cerca(pieza, raya.x - pieza.fin) && !(base && pieza.fin < base.fin) && !esDeOtraSuma(pieza))
      .toSorted((a, b) => b.fin - a.fin)[0],
    enMedio.filter((pieza) => cerca(pieza, pieza.x - raya.fin) && !divideAOtra(pieza)).toSorted((a, b) => a.x - b.x)[0],
  ] as const;
}
