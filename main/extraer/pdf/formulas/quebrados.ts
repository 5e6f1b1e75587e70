import { CRECE } from "../signos/signosAltos.ts";
import { agrupar, agruparEnQuebrado, PRODUCTO } from "../../exponentes.ts";
import type { Raya } from "../dibujos/trazados.ts";
import { crecer, sustituir } from "./extremos.ts";
import { FUNCION } from "./juntarPiezas.ts";
import {
  altoDe,
  enFila,
  escribirPiezas,
  FRASE,
  IMPORTE,
  LA_MENOR,
  letraDe,
  mandaSobre,
  OPERADOR,
  PEQUENA,
  type Pieza,
  TUMBADA,
} from "./renglon.ts";
import { esDelRenglonDeEncima } from "./renglonDeEncima.ts";
import { ALTURA_DEL_MEDIO, medioDeLetra } from "../trozo.ts";

/** El espacio del final de un trozo puede salirse. */
export const estaDentro = ({ texto, x, fin, tam }: Pieza, raya: Raya): boolean =>
  x > raya.x - 0.25 * tam &&
  fin < raya.fin + (texto.endsWith(" ") ? 0.4 : 0.25) * tam &&
  x + fin > 2 * raya.x &&
  x + fin < 2 * raya.fin;

/** Un subíndice del numerador puede bajar algo más que su raya. */
export const estaEncima = (pieza: Pieza, raya: Raya): boolean => medioDeLetra(pieza) > raya.abajo;

/** Una raíz que ya tiene la suya acaba en lo que lleva dentro. */
const saleDe = (signo: Pieza, raya: Raya): boolean => {
  const { texto, x, fin, y, tam, alto } = signo;
  const empieza = texto.includes("√") && x < raya.x && fin > raya.x - 0.15 * tam;
  if (!empieza || (texto.endsWith("√") ? fin > raya.x + 0.35 * tam : alto)) return false;
  return alto
    ? Math.abs(alto.arriba - raya.arriba) < 0.25 * tam
    : y < raya.arriba + 0.4 * tam && y > raya.abajo - 1.2 * tam;
};

/** La raya de un quebrado empieza cerca de la raíz que lo lleva dentro, pero la de la raíz va por encima de las dos. */
const esLaDeFuera = (signo: Pieza, otra: Raya, raya: Raya): boolean =>
  !signo.alto &&
  otra.abajo > raya.arriba + 0.3 * signo.tam &&
  otra.x <= raya.x &&
  otra.fin >= raya.fin &&
  saleDe(signo, otra);

/** Una raíz con lo que tiene debajo de su raya: «√(x + 1)». */
export function ponerRaiz(piezas: readonly Pieza[], raya: Raya, rayas: readonly Raya[]): readonly Pieza[] | null {
  const entera = piezas
    .filter((pieza) => saleDe(pieza, raya) && !rayas.some((otra) => esLaDeFuera(pieza, otra, raya)))
    .toSorted((a, b) => Math.abs(a.fin - raya.x) - Math.abs(b.fin - raya.x))[0];
  if (!entera) return null;
  // Lo que va bajo la raíz puede llegar en el mismo trozo que ella o que lo que la sigue: «r = √x», «+ 1) dA».
  const corte = Array.from(entera.texto).lastIndexOf("√") + 1;
  const [signo, resto] = partir(entera, raya.x, corte);
  const cortar = (pieza: Pieza): readonly Pieza[] => {
    const seSale = pieza.x > raya.x - 0.25 * pieza.tam && pieza.x < raya.fin && pieza.fin > raya.fin + 0.12 * pieza.tam;
    if (!seSale || !estaDebajo(pieza, signo!, raya)) return [pieza];
    const letras = Array.from(pieza.texto).length;
    return partir(pieza, raya.fin, Math.round((letras * (raya.fin - pieza.x)) / (pieza.fin - pieza.x)));
  };
  const sueltas = piezas.flatMap((pieza) => {
    if (pieza !== entera) return cortar(pieza);
    return resto ? [signo!, ...cortar(resto)] : [signo!];
  });
  const esSuya = (pieza: Pieza) => pieza !== signo && estaDentro(pieza, raya) && estaDebajo(pieza, signo!, raya);
  // LaTeX pinta seguidos su signo, su raya y lo que lleva dentro.
  const desde = dondeSePinta(raya, sueltas);
  const debajo = sueltas[desde - 1] === signo ? lasSeguidas(sueltas, desde, 1, esSuya) : sueltas.filter(esSuya);
  const dentro = signo!.alto ? debajo : deSuRenglon(debajo, raya.abajo, sueltas);
  // Quien escribe «\sqrt(6)» sólo mete bajo la raya el paréntesis que abre.
  const soloAbre = dentro.length === 1 && dentro[0]!.texto.trim() === "(" && !dentro[0]!.alto;
  // Y quien escribe «√, sen», la coma.
  if (!soloAbre && dentro.every(({ texto }) => CRECE.test(texto) || /^[,;.]\s*$/.test(texto))) return null;
  const { y, tam } = dentro.reduce((manda, pieza) => (mandaSobre(pieza, manda) ? pieza : manda));
  const entran = sueltas.filter((pieza) => esSuIndice(pieza, signo!, raya));
  const seguidas = sueltas.filter((pieza) => entran.some((una) => una.tam === pieza.tam && una.y === pieza.y));
  const indice = crecer(entran, seguidas, HUECO_DE_INDICE);
  const numero = indice.length > 0 ? escribirPiezas(enFila(indice)) : "";
  const raiz = signo!.texto.replace(/√$/, RAICES[numero] ?? ` ^${agrupar(numero)}√`);
  const suyo = escribirPiezas(enFila(dentro));
  // «√ab» sería la de «a», por «b».
  const texto = raiz + (soloAbre ? "(" : /^\p{L}{2,}$/u.test(suyo) ? `(${suyo})` : agrupar(suyo));
  const alto = { arriba: raya.arriba, abajo: altoDe(signo!).abajo };
  return sustituir(sueltas, { ...signo!, fin: raya.fin, y, tam, alto }, [...indice, ...dentro], texto, signo);
}

const estaDebajo = (pieza: Pieza, signo: Pieza, raya: Raya): boolean =>
  pieza.y < raya.abajo && (signo.alto ? medioDeLetra(pieza) > signo.alto.abajo : pieza.y > raya.abajo - 4 * signo.tam);

const RAICES: Readonly<Record<string, string>> = { "": "√", 3: "∛", 4: "∜" };

/** Lo que separa a un signo del siguiente en «^(n+2)√3», en letras. */
const HUECO_DE_INDICE = 0.35;

/**
 * El «3» de una raíz cúbica va dentro de su signo, de la mitad para arriba; más abajo hay un exponente de otro renglón. Uno
 * más ancho que él, como «np», acaba dentro.
 */
function esSuIndice({ x, fin, y, tam }: Pieza, signo: Pieza, raya: Raya): boolean {
  const { arriba, abajo } = altoDe(signo);
  const entra = x > signo.x - 0.15 * signo.tam || fin > signo.x + 0.3 * signo.tam;
  return tam < PEQUENA * signo.tam && entra && fin < raya.x && y < raya.arriba && y > abajo + 0.4 * (arriba - abajo);
}

/** En dos trozos, con tantas letras en el primero; en uno si no hay por dónde. */
export function partir(pieza: Pieza, x: number, cuantas: number): Pieza[] {
  const letras = Array.from(pieza.texto.trimEnd());
  if (cuantas < 1 || cuantas >= letras.length) return [pieza];
  return [
    { ...pieza, texto: letras.slice(0, cuantas).join(""), fin: x },
    { ...pieza, texto: letras.slice(cuantas).join(""), x },
  ];
}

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
  // Nunca en el mismo renglón: lo que se divide no sigue por delante de su raya.
  return [delante, sube < 0 ? suya : { ...suya, y: Math.max(y + 0.01, raya.abajo + 0.2 * tam) }];
}

/** El menos de «−8» puede caer justo encima de la raya de una «z̄» del renglón de debajo. */
const SIGNOS_SOLOS = /^[−+±=<>≤≥·×.,;:\s]*$/;

/** Un quebrado, con lo que hay encima y debajo de su raya: «(a + b)/(2c)». */
export function ponerQuebrado(piezas: readonly Pieza[], raya: Raya, rayas: readonly Raya[]): readonly Pieza[] | null {
  const seguidas = pintadasConElla(piezas, raya);
  const [encima, debajo] = [1, -1].map((lado) => {
    const deEseLado = seguidas.filter((pieza) => estaEncima(pieza, raya) === (lado === 1) && estaDentro(pieza, raya));
    const deOtra = lasDeOtra(deEseLado, raya, rayas, piezas);
    return deSuRenglon(
      deEseLado.filter((pieza) => !deOtra.has(pieza)),
      lado === 1 ? raya.arriba : raya.abajo,
      piezas,
    );
  }) as [readonly Pieza[], readonly Pieza[]];
  if ([encima, debajo].some((parte) => parte.every(({ texto }) => SIGNOS_SOLOS.test(texto)))) return null;
  if (seSuma(encima, piezas) || esRotulo(debajo, encima)) return null;
  const suyas = [...encima, ...debajo];
  if (sigueAUnaIgualdad(suyas, raya, piezas)) return null;
  const [anterior, siguiente] = vecinasDe(piezas, suyas, raya, rayas);
  // La que sigue a un «=» no es de una tabla, y puede sobresalir más.
  const sigueAUnIgual = /=\s*$/.test(anterior?.texto ?? "") && raya.x - anterior!.fin < 0.5 * anterior!.tam;
  // MathJax alarga más la de un quebrado con otros dentro.
  const holgura = suyas.every(({ cuerpo }) => cuerpo !== undefined) ? 0.7 : 0.6;
  if (!raya.esDeFormula && !esQuebrado(encima, debajo, raya, sigueAUnIgual ? 1.2 : holgura)) return null;
  if (!raya.esDeFormula && sigueLaFrase(encima, piezas, raya)) return null;
  const { tam } = suyas.reduce((una, otra) => (otra.tam > una.tam ? otra : una));
  // Entre las rayas de una tabla o de un recuadro cabe un solo renglón, y entre las de dos quebrados, dos.
  const esDeUnaTabla =
    !raya.esDeFormula &&
    rayas.some((otra) => {
      const { abajo } = otra;
      const salto = Math.abs(abajo - raya.abajo);
      const estaEntreLasDos = (pieza: Pieza) =>
        altoDe(pieza).arriba > Math.min(abajo, raya.abajo) + 1 && altoDe(pieza).abajo < Math.max(abajo, raya.abajo) - 1;
      return (
        salto > 0.5 * tam &&
        salto < 2 * tam &&
        mide(otra, raya) &&
        !piezas.some((pieza) => saleDe(pieza, otra)) &&
        !piezas.some((pieza) => !suyas.includes(pieza) && estaDentro(pieza, raya) && estaEntreLasDos(pieza))
      );
    });
  if (esDeUnaTabla || vaDebajoDeOtra(raya, rayas, tam)) return null;
  const vecina = anterior ?? siguiente;
  // En una página web se sabe qué letras son de fórmulas.
  const esDeLetra =
    suyas.some(({ texto, cuerpo }) => FRASE.test(texto) && cuerpo === undefined) &&
    !suyas.some(({ texto }) => DE_CUENTA.test(texto));
  if (!raya.esDeFormula && !vecina && (esDeLetra || sonFilasConNombre(encima, debajo, piezas))) return null;
  const [arriba, abajo] = [encima, debajo].map((parte) => agruparEnQuebrado(escribirPiezas(enFila(parte)))) as [
    string,
    string,
  ];
  const letras = debajo.map((pieza) => (pieza.y === debajo[0]!.y ? pieza.texto.trim() : "")).join("");
  const dividido = `${arriba}/${PRODUCTO.test(letras) && !abajo.startsWith("(") ? `(${abajo})` : abajo}`;
  const exponente = exponenteDe(raya, piezas, suyas);
  const texto = exponente.length > 0 ? `(${dividido})^${agrupar(escribirPiezas(exponente))}` : dividido;
  // «1½» es «1 1/2», y no «11/2».
  const esMixto = /\d$/.test(anterior?.texto ?? "") && /^\d+$/.test(arriba);
  const primera = piezas.find((pieza) => suyas.includes(pieza))!;
  // El signo de una raíz puede ir más alto que lo que lleva dentro.
  const enSuRenglon = vecina && !vecina.texto.endsWith("√") ? vecina.y : undefined;
  const letra = vecina?.tam ?? tam;
  const manda = {
    ...primera,
    y: enSuRenglon ?? raya.abajo - ALTURA_DEL_MEDIO * letra,
    tam: letra,
    x: raya.x,
    fin: raya.fin,
    esQuebrado: true,
  };
  const escrito = FUNCION.test(anterior?.texto ?? "") ? `(${texto})` : (esMixto ? " " : "") + texto;
  return sustituir(piezas, manda, [...suyas, ...exponente], escrito, primera);
}

/** «+ 789», debajo de «3456» y encima de una raya tan larga como él: lo que hay debajo es lo que da la suma. */
function seSuma(encima: readonly Pieza[], piezas: readonly Pieza[]): boolean {
  const [signo, ...resto] = encima.toSorted((a, b) => a.x - b.x);
  if (!signo || !resto[0] || !/^[+×]\s*$/.test(signo.texto)) return false;
  const fin = Math.max(...resto.map((una) => una.fin));
  return piezas.some(
    (otra) =>
      Math.abs(otra.fin - fin) < 0.1 * signo.tam &&
      otra.y > signo.y + 0.9 * signo.tam &&
      otra.y < signo.y + 2 * signo.tam,
  );
}

/** «Sujeto», en letra menor debajo de «El niño» subrayado, dice lo que es. */
const esRotulo = (debajo: readonly Pieza[], encima: readonly Pieza[]): boolean =>
  debajo.every(({ texto, alto, esQuebrado }) => /\p{L}{3}/u.test(texto) && !alto && !esQuebrado) &&
  letraDe(debajo) < PEQUENA * letraDe(encima);

/** Ninguna parte de un quebrado está a la altura del «=» que tiene delante: ese renglón lleva su raya encima, o está subrayado. */
const sigueAUnaIgualdad = (suyas: readonly Pieza[], raya: Raya, piezas: readonly Pieza[]): boolean =>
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
    const esMayor = [...encima, ...seguidas.slice(0, i)].every(({ tam }) => tam < PEQUENA * pieza.tam);
    return anterior && esMayor && pieza.x < anterior.x && !CRECE.test(pieza.texto);
  });
  const debajo = vuelve === -1 ? seguidas : seguidas.slice(0, vuelve);
  return encima.length > 0 && debajo.length > 0 ? [...encima.toReversed(), ...debajo] : piezas;
}

/** Cuántas piezas van delante de una raya según se pintan, o −1 si no se sabe. */
const dondeSePinta = ({ orden }: Raya, piezas: readonly Pieza[]): number =>
  orden === undefined ? -1 : piezas.findIndex((pieza) => pieza.orden! >= orden);

/** Las que van seguidas desde una, hacia delante o hacia atrás. */
function lasSeguidas(
  piezas: readonly Pieza[],
  desde: number,
  paso: 1 | -1,
  cuales: (pieza: Pieza) => boolean,
): readonly Pieza[] {
  const suyas: Pieza[] = [];
  for (let i = desde; piezas[i] && cuales(piezas[i]!); i += paso) suyas.push(piezas[i]!);
  return suyas;
}

/** Lo que mide como mucho cada parte de un quebrado, en letras. */
const LO_MAS_ALTO = 15;

/**
 * Las de un lado de una raya que no son suyas. En una tabla apretada, el numerador de una fila llega a la altura del
 * denominador de la de encima, pero toca su raya; y un quebrado entero, si es del denominador, no va por debajo de lo demás
 * que hay en él.
 */
function lasDeOtra(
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
    const tocaOtra = otras.some(
      (otra) =>
        lejosDe(pieza, otra) < lejos && estaEncima(pieza, otra) !== estaEncima(pieza, raya) && estaDentro(pieza, otra),
    );
    const vaAparte = mandan.some(({ y, tam }) => Math.abs(y - pieza.y) > 0.3 * tam);
    return pieza.tam >= grande && tocaOtra && vaAparte && !cuelgaDeUna(pieza, mandan, vecinas);
  };
  return new Set(vecinas.filter(esDeOtra));
}

/** Las letras más pequeñas llevan exponentes y subíndices de su mismo tamaño. */
function cuelgaDeUna(pieza: Pieza, letras: readonly Pieza[], vecinas: readonly Pieza[]): boolean {
  const fila = vecinas.filter(({ y, tam }) => y === pieza.y && tam === pieza.tam);
  const primera = primeraDeSuFila(pieza, fila);
  return letras.some(({ x, fin, y, tam }) => {
    const baja = (y - pieza.y) / tam;
    const vaDelante = baja > -0.5 && fila.some((una) => Math.abs(x - una.fin) < 0.1 * tam);
    return baja < 0.5 && (vaDelante || Math.abs((baja > 0 ? primera : pieza).x - fin) < 0.1 * tam);
  });
}

/** «Bancos | 75» y, debajo de la raya, «Total | 100»: cada cifra va en el renglón de su nombre, y la raya es la de una suma. */
const sonFilasConNombre = (encima: readonly Pieza[], debajo: readonly Pieza[], piezas: readonly Pieza[]): boolean =>
  [encima, debajo].every(([cifra, otra]) => {
    const estaConEl = ({ texto, fin, y, tam }: Pieza) =>
      /\p{L}{3}/u.test(texto) && fin < cifra!.x - 0.5 * tam && Math.abs(y - cifra!.y) < 0.05 * tam;
    return !otra && IMPORTE.test(cifra!.texto.trim()) && piezas.some(estaConEl);
  });

/** El de «(1/2)^9» puede ir sin sus paréntesis, pegado a la raya y a la altura del numerador. */
function exponenteDe(raya: Raya, piezas: readonly Pieza[], suyas: readonly Pieza[]): readonly Pieza[] {
  const grande = letraDe(suyas);
  // Lo que se pintó antes, como el extremo de una integral, es del renglón de encima.
  const desde = raya.orden === undefined ? 0 : Math.max(...suyas.map((pieza) => piezas.indexOf(pieza)));
  const posibles = piezas.slice(desde).filter((pieza) => {
    const sube = (pieza.y - raya.arriba) / grande;
    const estaEnSuSitio = sube > 0.35 && sube < 1.1 && pieza.x > raya.fin - 0.1 * grande;
    // El subíndice del renglón de encima, o el extremo de la suma que sigue, pueden caer ahí.
    const esDeOtra = (otra: Pieza) => esSuSubindice(pieza, otra) || vaEncimaDeSuma(pieza, otra);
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

const vaEncimaDeSuma = (pieza: Pieza, suma: Pieza): boolean =>
  OPERADOR.test(suma.texto) &&
  suma.x < pieza.fin &&
  suma.fin > pieza.x &&
  Math.abs(altoDe(pieza).abajo - altoDe(suma).arriba) < 0.5 * pieza.tam;

const mide = (una: Raya, otra: Raya): boolean => Math.abs(una.x - otra.x) < 1 && Math.abs(una.fin - otra.fin) < 1;

/** Una palabra encima de una raya es una cabecera si no lleva al lado nada que calcular. */
const DE_CUENTA = /[−+·×∆∑√|=]/u;

/** La de una media, en un denominador, está pegada a la del quebrado. */
const vaDebajoDeOtra = (raya: Raya, rayas: readonly Raya[], tam: number): boolean =>
  rayas.some(
    ({ x, fin, abajo }) =>
      abajo > raya.arriba && abajo < raya.arriba + 0.4 * tam && x < raya.x + 0.5 && fin > raya.fin - 0.5,
  );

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

/** En «X̄/p», la raya del quebrado es tan larga como la de la media, y no por eso hacen un recuadro: lleva algo centrado debajo. */
const divideAlgo = (raya: Raya, piezas: readonly Pieza[]): boolean =>
  piezas.some((pieza) => {
    const { x, fin, tam } = pieza;
    const baja = raya.abajo - altoDe(pieza).arriba;
    return estaDentro(pieza, raya) && Math.abs(x + fin - raya.x - raya.fin) < 0.4 * tam && baja > 0 && baja < 0.5 * tam;
  });

/** En «nx̄», las dos letras pueden venir en el mismo trozo. */
function soltarCubierta(pieza: Pieza, raya: Raya): readonly Pieza[] {
  const { texto, x, fin, tam } = pieza;
  const corte = (raya.x - x) / (fin - x);
  const cubreLaSegunda = corte > 0.3 && corte < 0.7 && Math.abs(raya.fin - fin) < 0.1 * tam;
  return cubreLaSegunda && /^\p{L}{2}$/u.test(texto) ? partir(pieza, raya.x, 1) : [pieza];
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
  const altura = (raya.abajo - manda.y) / manda.tam;
  const sigueAlIgual = sigueAUnaIgualdad(suyas, raya, piezas);
  // La de «A̅·̅B̅ + C̅» pasa por encima de las de dentro.
  const llevaOtra = /[\u0304\u0305]/.test(escrito);
  const soloBajas = !/[^aceg-jm-su-z\s]/.test(escrito);
  const techo = llevaOtra ? 1.2 : escrito.includes("^") ? 1.05 : soloBajas ? 0.72 : sigueAlIgual ? 1 : 0.95;
  // «Aisl(U)» es de una fórmula; una palabra con una raya encima, de una tabla, o de debajo del techo de un árbol.
  const esDeTexto = (FRASE.test(escrito) && !/\p{L}\(.+\)$/u.test(escrito)) || /\p{Ll}{3} \p{Ll}{3}/u.test(escrito);
  if (altura < 0.5 || altura > techo || esDeTexto || !/[\p{L}\d∂]/u.test(escrito)) return null;
  const [x, fin] = [Math.min(...suyas.map((una) => una.x)), Math.max(...suyas.map((una) => una.fin))];
  // Una página web deja un poco de sitio detrás de cada subíndice.
  const subindices = suyas.filter(({ tam }) => tam < PEQUENA * manda.tam).length;
  if (Math.abs(raya.x - x) + Math.abs(raya.fin - fin) > (0.32 + 0.05 * subindices) * manda.tam) return null;
  const estaEnUnRecuadro =
    !raya.cubre &&
    rayas.some(
      (otra) =>
        otra.abajo < manda.y && otra.abajo > manda.y - 0.6 * manda.tam && mide(otra, raya) && !divideAlgo(otra, piezas),
    );
  if (estaEnUnRecuadro) return null;
  const esSuya = raya.cubre || vaDebajoDeOtra(raya, rayas, manda.tam) || sigueAlIgual;
  const encima = delLado(true);
  const ajenas = lasDeOtra(encima, raya, rayas, piezas);
  const propias = encima.filter((una) => !ajenas.has(una));
  const encimaDeElla = esSuya ? [] : deSuRenglon(propias, raya.arriba, piezas);
  const divididas = esDelRenglonDeEncima(encimaDeElla, raya, piezas, rayas) ? [] : encimaDeElla;
  // Lo que se divide está tan cerca de su raya como lo que lo divide; el renglón de encima, más lejos que la letra de debajo.
  const hueco = Math.min(...divididas.map((una) => altoDe(una).abajo)) - raya.arriba;
  if (divididas.length > 0 && (!soloBajas || hueco < 0.35 * manda.tam)) return null;
  // Con su exponente es la media del cuadrado, y no el cuadrado de la media.
  const esSuyo = ({ tam, y }: Pieza) => tam < PEQUENA * manda.tam && y < manda.y;
  const esUna = /^\p{L}$/u.test(manda.texto.trim()) && suyas.every((una) => una === manda || esSuyo(una));
  const conRaya = esUna
    ? escrito.replace(/^./u, "$&\u0304")
    : llevaOtra || escrito.includes("_")
      ? `(${escrito})\u0305`
      : escrito.replace(/[^\p{M}]\p{M}*/gu, "$&\u0305");
  return sustituir(piezas, suyas[0]!, suyas, /^l[íi]m$/u.test(escrito) ? `${escrito} sup` : conRaya);
}

/** La raya de «x̲_i», la cota de abajo de «x_i», va justo debajo de su letra; la de una palabra o una respuesta, sin una fórmula al lado, la subraya. */
export function ponerCota(piezas: readonly Pieza[], raya: Raya): readonly Pieza[] | null {
  const cual = piezas.findIndex((pieza) => {
    const baja = (pieza.y - raya.arriba) / pieza.tam;
    // En «p·x̲_i», la «x» puede venir en el mismo trozo que la «p».
    const letras = pieza.texto.trimEnd().length;
    const empieza = pieza.fin - (pieza.fin - pieza.x) / letras;
    const laCubre =
      Math.abs(raya.x - empieza) < (letras > 1 ? 0.15 * pieza.tam : 1) && Math.abs(raya.fin - pieza.fin) < 1;
    return /^\p{L}{1,2}\s*$/u.test(pieza.texto) && !pieza.fija && laCubre && baja > 0.05 && baja < 0.35;
  });
  const letra = piezas[cual];
  const detras = piezas[cual + 1];
  if (!letra || !detras || !(esSuSubindice(detras, letra) || /^\s*[=<>≤≥∈]/.test(detras.texto))) return null;
  return piezas.with(cual, { ...letra, texto: `${letra.texto.trimEnd()}\u0332` });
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

const esSuSubindice = (pieza: Pieza, letra: Pieza): boolean =>
  vaPegada(pieza, letra) && pieza.y < letra.y && pieza.y > letra.y - 0.4 * letra.tam;

function esSuExponente(pieza: Pieza, letra: Pieza): boolean {
  if (!vaPegada(pieza, letra)) return false;
  const { arriba, abajo } = altoDe(letra);
  // El de un paréntesis alto o el de una raíz va en su esquina.
  if (letra.alto) return pieza.y > (arriba + abajo) / 2 && pieza.y < arriba;
  return pieza.y > letra.y + 0.25 * letra.tam && pieza.y < letra.y + 0.6 * letra.tam;
}

/** Las del renglón que toca una raya, por encima o por debajo. */
function deSuRenglon(deEseLado: readonly Pieza[], raya: number, todas: readonly Pieza[]): readonly Pieza[] {
  // Las puntas de la llave de debajo pueden ser más que las letras.
  const posibles = deEseLado.filter(({ texto }) => !TUMBADA.test(texto));
  const lejos = (pieza: Pieza) => {
    const { arriba, abajo } = altoDe(pieza);
    return medioDeLetra(pieza) > raya ? abajo - raya : raya - arriba;
  };
  const altas = posibles.filter(({ alto }) => alto);
  const vaEnUnaEsquina = (pieza: Pieza) => altas.some((alta) => esSuExponente(pieza, alta));
  const cercana = posibles
    .filter(({ texto }) => !CRECE.test(texto))
    .toSorted((una, otra) => lejos(una) - lejos(otra))
    .find((pieza) => !vaEnUnaEsquina(pieza));
  if (!cercana) return [];
  // Un exponente está más cerca de la raya que su letra.
  const vaConElla = (pieza: Pieza) => {
    if (pieza.alto) return Math.abs(pieza.y - cercana.y) < 0.5 * cercana.tam;
    const [una, otra] = [altoDe(pieza), altoDe(cercana)];
    return Math.min(una.arriba, otra.arriba) - Math.max(una.abajo, otra.abajo) > 0.15 * cercana.tam;
  };
  // En un exponente son todas del mismo tamaño, también los subíndices: manda el renglón en el que hay más y, si no, la letra
  // de la que cuelgan.
  const juntas = posibles.filter(vaConElla);
  const cuantas = ({ y, tam }: Pieza) =>
    juntas.filter((otra) => otra.y === y && otra.tam === tam && !CRECE.test(otra.texto)).length;
  const manda = juntas.reduce((una, otra) => {
    const sobran = cuantas(otra) - cuantas(una);
    const cuelga = Math.abs(una.x - otra.fin) < 0.1 * una.tam;
    const vaPorDelante = otra.tam === una.tam && (sobran > 0 || (sobran === 0 && cuelga));
    return vaPorDelante || mandaSobre(otra, una) ? otra : una;
  }, cercana);
  const loCruza = (pieza: Pieza) => {
    const { arriba, abajo } = altoDe(pieza);
    const medio = medioDeLetra(manda);
    // Los paréntesis de un exponente empiezan más arriba: «e^((a/b))».
    return arriba > medio && abajo < (pieza.tam < PEQUENA * manda.tam ? altoDe(manda).arriba : medio);
  };
  const altasSuyas = altas.filter(loCruza);
  const suyas = posibles.filter((pieza) => {
    // Una suma mucho más grande lleva encima el quebrado, de extremo.
    const esOtra = OPERADOR.test(pieza.texto) && pieza.tam > 1.5 * manda.tam;
    // Un exponente del renglón de debajo queda más lejos que los suyos.
    const sube = (pieza.y - manda.y) / manda.tam;
    const cabe = pieza.tam > PEQUENA * manda.tam ? sube > -0.6 && sube < 0.5 : sube > -0.55 && sube < 0.85;
    // Los signos altos cuelgan de donde se pintan, que puede ser a la altura del renglón de encima; una letra con su gorro, no.
    const cuelga = pieza.alto && !/^\p{L}\p{M}+$/u.test(pieza.texto);
    return !esOtra && (cuelga ? loCruza(pieza) : cabe || altasSuyas.some((alta) => esSuExponente(pieza, alta)));
  });
  const estan = new Set(suyas);
  const esDeFuera = (letra: Pieza) => !estan.has(letra);
  // En una tabla con miles de letras, mirarlas todas por cada una tardaría minutos.
  const cerca = todas.filter(({ y, tam, alto }) => alto || Math.abs(y - manda.y) < 3 * Math.max(tam, manda.tam));
  // El subíndice del renglón de encima está a la altura de un exponente, y el exponente del de debajo, a la de un
  // subíndice, pero van detrás de una letra que no es de éste, y que casi siempre se ha pintado justo antes.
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
  const propias = suyas.filter((pieza) => !esAjena(pieza));
  // Unos corchetes altos levantan lo que llevan dentro.
  return Math.min(...propias.map(lejos)) > 0.6 * manda.tam ? [] : propias;
}

/** La raya de un subrayado toca su palabra, y la de una tabla es más larga que lo que hay en sus celdas. */
function esQuebrado(encima: readonly Pieza[], debajo: readonly Pieza[], raya: Raya, holgura: number): boolean {
  const tam = Math.max(...encima.map((pieza) => pieza.tam), ...debajo.map((pieza) => pieza.tam));
  // Una suma cuelga de más arriba que lo que lleva detrás.
  const techo = Math.max(...debajo.map((pieza) => (CRECE.test(pieza.texto) ? -Infinity : altoDe(pieza).arriba)));
  const anchos = [encima, debajo].map((parte) => {
    const [x, fin] = [Math.min(...parte.map((pieza) => pieza.x)), Math.max(...parte.map((pieza) => pieza.fin))];
    return { ancho: fin - x, centro: (x + fin) / 2 };
  });
  // Las premisas de una demostración y las celdas de una fila están separadas.
  const estanSeparadas = (parte: readonly Pieza[], hueco: number) => {
    const fila = parte.toSorted((a, b) => a.x - b.x);
    return fila.some((pieza, i) => i > 0 && pieza.x - fila[i - 1]!.fin > hueco * tam);
  };
  // «Control», subrayado encima de «Media» y «Desviación»: ninguna cuenta deja tanto entre dos palabras.
  const sonNombres = debajo.every(({ texto }) => /\p{L}{3}/u.test(texto)) && estanSeparadas(debajo, 0.9);
  const hayHuecos = sonNombres || estanSeparadas(encima, 1.5);
  // En una página web se sabe qué letras son de fórmulas, y su sitio se redondea: ahí no hay nada subrayado.
  const loQueSeAparta = tam > LA_MENOR && encima.some(({ cuerpo }) => cuerpo === undefined) ? 0.165 : 0.1;
  return (
    !hayHuecos &&
    Math.max(...encima.map(({ y }) => y)) - raya.abajo > loQueSeAparta * tam &&
    raya.abajo - techo > -0.3 * tam &&
    Math.max(...anchos.map(({ ancho }) => ancho)) > raya.fin - raya.x - holgura * tam &&
    anchos.every(({ centro }) => Math.abs(centro - (raya.x + raya.fin) / 2) < 0.4 * tam)
  );
}

/** El borde de un recuadro puede medir lo que el principio de la frase que tiene encima, y ella sigue más allá. */
function sigueLaFrase(encima: readonly Pieza[], piezas: readonly Pieza[], raya: Raya): boolean {
  const ultima = encima.reduce((una, otra) => (otra.fin > una.fin ? otra : una));
  const sigue = ({ x, y, tam }: Pieza) => y === ultima.y && x > raya.fin - 0.5 * tam && x - ultima.fin < 0.5 * tam;
  return FRASE.test(ultima.texto) && piezas.some((pieza) => !encima.includes(pieza) && sigue(pieza));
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
    return cabe && !pieza.alto?.crecido && !suyas.includes(pieza);
  });
  const cerca = ({ tam }: Pieza, hueco: number) => hueco > -0.3 * tam && hueco < 4 * tam;
  // El extremo de una integral puede estar a la altura de lo que divide al quebrado de al lado.
  const divideAOtra = (pieza: Pieza) =>
    letra < DE_EXTREMO * pieza.tam &&
    rayas.some((otra) => {
      const baja = otra.abajo - altoDe(pieza).arriba;
      return otra.x > raya.fin && estaDentro(pieza, otra) && baja > 0 && baja < 0.6 * pieza.tam;
    });
  return [
    enMedio
      .filter((pieza) => cerca(pieza, raya.x - pieza.fin) && !(base && pieza.fin < base.fin))
      .toSorted((a, b) => b.fin - a.fin)[0],
    enMedio.filter((pieza) => cerca(pieza, pieza.x - raya.fin) && !divideAOtra(pieza)).toSorted((a, b) => a.x - b.x)[0],
  ] as const;
}
