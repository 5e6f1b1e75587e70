import { agrupar, agruparEnQuebrado, esIgualdad, PRODUCTO } from "../../exponentes.ts";
import type { Raya } from "../dibujos/trazados.ts";
import { CRECE } from "../signos/signosAltos.ts";
import { ALTURA_DEL_MEDIO, medioDeLetra } from "../trozo.ts";
import { partir, sustituir } from "./cambiarPiezas.ts";
import {
  deSuRenglon,
  esSuSubindice,
  estaDentro,
  estaEncima,
  lasDeOtra,
  mide,
  pintadasConElla,
  saleDe,
  sigueAUnaIgualdad,
  vaDebajoDeOtra,
} from "./deUnaRaya.ts";
import { FUNCION } from "./juntarPiezas.ts";
import { esDelRenglonDeEncima } from "./renglonDeEncima.ts";
import { LO_QUE_SOBRA, premisasDe, seDeduce, separarPorHuecos, sonCeldas } from "./reglasDeInferencia.ts";
import { enFila } from "./enFila.ts";
import { FRASE, IMPORTE } from "./palabras.ts";
import { altoDe, LA_MENOR, letraDe, OPERADOR, PEQUENA, type Pieza } from "./pieza.ts";
import { escribirPiezas } from "./renglon.ts";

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
  const deMas = suyas.every(({ cuerpo }) => cuerpo !== undefined) ? 0.7 : 0.6;
  const premisas = premisasDe(encima, debajo, raya, rayas, piezas);
  const holgura = premisas.length > 0 && !sonCeldas(debajo, raya, piezas) ? LO_QUE_SOBRA : deMas;
  const esDeduccion = premisas.length === 1 && !sonCeldas(debajo, raya, piezas) && seDeduce(encima, debajo, raya);
  const parteAlgo = () => esDeduccion || esQuebrado(encima, debajo, raya, { holgura, premisas, sigueAUnIgual });
  if (!raya.esDeFormula && !parteAlgo()) return null;
  // La de «x + y» subrayado o la de «f̅(̅x̅)̅» puede medir lo que lleva al otro lado, que es de otro renglón.
  const esDeOtroRenglon = () => esDelRenglonDeEncima(encima, raya, piezas, rayas);
  if (!raya.esDeFormula && (sigueLaFrase(encima, piezas, raya) || esDeOtroRenglon())) return null;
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
  // En una página web se sabe qué letras son de fórmulas, y el subíndice de «P_total» no es una frase.
  const esDeLetra =
    suyas.some((pieza) => DE_TEXTO.test(pieza.texto) && pieza.cuerpo === undefined && pieza.tam > PEQUENA * tam) &&
    !suyas.some(({ texto }) => DE_CUENTA.test(texto));
  if (!raya.esDeFormula && !vecina && (esDeLetra || sonFilasConNombre(encima, debajo, piezas))) return null;
  const loDeArriba = (premisas.length > 0 ? premisas : [encima])
    .map((premisa) => escribirPiezas(acercarIndices(enFila(premisa))))
    .join("; ");
  const loDeAbajo = escribirPiezas(acercarIndices(enFila(debajo)));
  // La raya que hay entre dos ecuaciones o dos reacciones es la de su suma.
  if (premisas.length === 0 && esIgualdad(loDeArriba) && esIgualdad(loDeAbajo)) return null;
  const [arriba, abajo] = [loDeArriba, loDeAbajo].map(agruparEnQuebrado) as [string, string];
  const letras = debajo.map((pieza) => (pieza.y === debajo[0]!.y ? pieza.texto.trim() : "")).join("");
  const dividido = `${arriba}/${PRODUCTO.test(letras) && !abajo.startsWith("(") ? `(${abajo})` : abajo}`;
  const exponente = vaCubierto(raya, piezas, suyas, rayas) ? [] : exponenteDe(raya, piezas, suyas);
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
  const vaSuelto =
    FUNCION.test(anterior?.texto ?? "") || (!texto.endsWith(")") && loMultiplica(siguiente, raya, abajo));
  const escrito = vaSuelto ? `(${texto})` : (esMixto ? " " : "") + texto;
  return sustituir(piezas, manda, [...suyas, ...exponente], escrito, primera);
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

/** «Bancos | 75» y, debajo de la raya, «Total | 100»: cada cifra va en el renglón de su nombre, y la raya es la de una suma. */
const sonFilasConNombre = (encima: readonly Pieza[], debajo: readonly Pieza[], piezas: readonly Pieza[]): boolean =>
  [encima, debajo].every(([cifra, otra]) => {
    const estaConEl = ({ texto, fin, y, tam }: Pieza) =>
      /\p{L}{3}/u.test(texto) && fin < cifra!.x - 0.5 * tam && Math.abs(y - cifra!.y) < 0.05 * tam;
    return !otra && IMPORTE.test(cifra!.texto.trim()) && piezas.some(estaConEl);
  });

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

/** «MAG VAR», subrayado encima de «5W», es el nombre de un dato. */
const DE_TEXTO = new RegExp(`${FRASE.source}|\\p{L}{3} \\p{L}{3}`, "u");

/** Una palabra encima de una raya es una cabecera si no lleva al lado nada que calcular. */
const DE_CUENTA = /[−+·×∆∑√|=]/u;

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

interface AlrededorDeRaya {
  /** Lo que puede sobrarle, en letras. */
  readonly holgura: number;
  readonly premisas: readonly (readonly Pieza[])[];
  readonly sigueAUnIgual: boolean;
}

/** La raya de un subrayado toca su palabra, y la de una tabla es más larga que lo que hay en sus celdas. */
function esQuebrado(
  encima: readonly Pieza[],
  debajo: readonly Pieza[],
  raya: Raya,
  { holgura, premisas, sigueAUnIgual }: AlrededorDeRaya,
): boolean {
  const tam = Math.max(...encima.map((pieza) => pieza.tam), ...debajo.map((pieza) => pieza.tam));
  // Una suma cuelga de más arriba que lo que lleva detrás.
  const techo = Math.max(...debajo.map((pieza) => (CRECE.test(pieza.texto) ? -Infinity : altoDe(pieza).arriba)));
  const anchos = [encima, debajo].map((parte) => {
    const [x, fin] = [Math.min(...parte.map((pieza) => pieza.x)), Math.max(...parte.map((pieza) => pieza.fin))];
    return { ancho: fin - x, centro: (x + fin) / 2 };
  });
  // Las celdas de una fila están separadas.
  const estanSeparadas = (parte: readonly Pieza[], hueco: number) => separarPorHuecos(parte, hueco * tam).length > 1;
  // «Control», subrayado encima de «Media» y «Desviación»: ninguna cuenta deja tanto entre dos palabras.
  const sonNombres = debajo.every(({ texto }) => /\p{L}{3}/u.test(texto)) && estanSeparadas(debajo, 0.9);
  const esRegla = premisas.length > 0 && !estanSeparadas(debajo, 0.9);
  const hayHuecos = sonNombres || (estanSeparadas(encima, 1.5) && !esRegla);
  // En una página web se sabe qué letras son de fórmulas, y su sitio se redondea: ahí no hay nada subrayado.
  const puedeSubrayar = !sigueAUnIgual && tam > LA_MENOR && encima.some(({ cuerpo }) => cuerpo === undefined);
  return (
    !hayHuecos &&
    Math.max(...encima.map(({ y }) => y)) - raya.abajo > (puedeSubrayar ? 0.165 : 0.1) * tam &&
    raya.abajo - techo > -0.3 * tam &&
    Math.max(...anchos.map(({ ancho }) => ancho)) > raya.fin - raya.x - (sigueAUnIgual ? 1.2 : holgura) * tam &&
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
