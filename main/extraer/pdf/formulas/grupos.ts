import type { Altura } from "../../exponentes.ts";
import { LA_MINIMA } from "../signos/elevados.ts";
import { CRECE } from "../signos/signosAltos.ts";
import { ALTURA_DEL_MEDIO } from "../trozo.ts";
import { HUECO_DE_PALABRA } from "./juntarPiezas.ts";
import { LA_MENOR, loQueOcupan, OPERADOR, PEQUENA, type Pieza } from "./pieza.ts";

/** Piezas seguidas a la misma altura respecto a su renglón. */
export interface Grupo {
  readonly altura: Altura;
  /** Cuánto se aparta del renglón, en letras. */
  readonly desvio: number;
  readonly piezas: readonly Pieza[];
}

export function agruparPorAltura(piezas: readonly Pieza[], y: number, tam: number): Grupo[] {
  const grupos: Grupo[] = [];
  let abiertas: Pieza[] = [];
  let abierta: Altura = 0;
  const llevaFormulas = piezas.some(({ cuerpo }) => cuerpo !== undefined);
  for (const [i, pieza] of piezas.entries()) {
    const desvio = (pieza.y - y) / tam;
    // En «e^(−λ_n^2 t)», la «n» llega detrás del «2», y es de la «λ».
    const letra = abiertas.findLast((otra) => pieza.tam < PEQUENA * otra.tam);
    // Una página web redondea el sitio de su frase, que al lado de una fórmula es pequeña y parecería un subíndice.
    const esDeLaFrase = llevaFormulas && pieza.cuerpo === undefined && Math.abs(desvio) < 0.1;
    // Las siglas pequeñas con que empieza una nota no son del número que la llama: «² DOT, 162».
    const empiezaUnaNota =
      i === 1 && pieza.y === y && /^\d{1,3}$/.test(piezas[0]!.texto) && /^\p{Lu}{2}/u.test(pieza.texto);
    const altura: Altura =
      esDeLaFrase || empiezaUnaNota || bajaEnSuNombre(piezas, i)
        ? 0
        : alturaDe(pieza, [piezas[i - 1], letra], abierta, desvio, tam);
    // El cuadrado de un paréntesis y el extremo de la suma que le sigue están a la misma altura.
    const vaAparte = altura === 1 && !vanSeguidas(piezas[i - 1], pieza) && acabaSobreUnaSuma(piezas, i);
    if (altura !== abierta || abiertas.length === 0 || vaAparte) {
      abiertas = [];
      abierta = altura;
      grupos.push({ altura, desvio, piezas: abiertas });
    }
    abiertas.push(pieza);
  }
  return grupos;
}

/**
 * «TEX», «𝒜ℳ𝒮» y otros nombres bajan una de sus letras, tan grande como las demás y pegada a ellas: un subíndice deja algo de
 * hueco detrás.
 */
function bajaEnSuNombre(piezas: readonly Pieza[], i: number): boolean {
  const [anterior, { texto, x, fin, tam }, siguiente] = [piezas[i - 1], piezas[i]!, piezas[i + 1]];
  return (
    /^\p{Lu}$/u.test(texto) &&
    anterior?.tam === tam &&
    siguiente?.tam === tam &&
    /\p{Lu}$/u.test(anterior.texto) &&
    /^\p{Lu}/u.test(siguiente.texto) &&
    Math.max(Math.abs(x - anterior.fin), Math.abs(siguiente.x - fin)) < 0.02 * tam
  );
}

/** Si va en el renglón, por encima o por debajo; lo que sigue a un exponente o a un subíndice abierto puede ser de él. */
function alturaDe(
  pieza: Pieza,
  [anterior, letra]: readonly (Pieza | undefined)[],
  abierta: Altura,
  desvio: number,
  tam: number,
): Altura {
  // El asterisco de un programa va más bajo que sus letras, y no cuelga de ninguna.
  if (pieza.fija && desvio < 0 && pieza.texto.startsWith("*")) return 0;
  // Una suma pequeña es de un exponente.
  const puedeCrecer = OPERADOR.test(pieza.texto) || (CRECE.test(pieza.texto) && Math.abs(desvio) > 0.72);
  // Con las letras de Latin Modern, la de un exponente mide lo mismo que las demás, pero su medio está más arriba.
  const medio = pieza.alto ? (pieza.alto.arriba + pieza.alto.abajo) / 2 - pieza.y : ALTURA_DEL_MEDIO * tam;
  const estaSubida = desvio + medio / tam > ALTURA_DEL_MEDIO + 0.2;
  if (puedeCrecer && pieza.tam > 0.8 * tam && !estaSubida) return 0;
  if (abierta !== 0 && (vanSeguidas(anterior, pieza) || esDeLaPequena(letra, pieza))) return abierta;
  const esPequena = pieza.tam < 0.9 * tam;
  // Debajo de una raíz, el cuadrado de una letra casi no sube.
  const esDeUnaLetra = /^\d\s*$/.test(pieza.texto) && /(?<!\p{L})\p{L}$/u.test(anterior?.texto ?? "");
  // En una página web, que redondea su sitio, sube aún menos, y también el de «10¹⁰» en un quebrado.
  const esDeLaWeb = pieza.cuerpo !== undefined && tam <= LA_MENOR;
  const enLaMenor = esDeLaWeb ? [0.2, 0.2] : [0.25, 0.2];
  const dePequena = esDeLaWeb ? [0.18, 0.14] : [0.22, 0.14];
  const [sube, subeEnUnaLetra] = (esPequena ? dePequena : tam > LA_MENOR ? [0.3, 0.3] : enLaMenor) as [number, number];
  if (desvio > (esDeUnaLetra ? subeEnUnaLetra : sube)) return 1;
  // En la letra más pequeña, el subíndice mide lo mismo y baja menos; pero el acento de «Á» también está más alto que ella.
  const esDeLaMenor =
    tam <= 1.25 * LA_MENOR && /[\p{Lu}\p{Ll}\p{N}]$/u.test(anterior?.texto ?? "") && /^[\p{L}\p{N}]/u.test(pieza.texto);
  // Y en la mínima, casi nada; pero también la «E» de «TEX».
  const baja = tam <= LA_MINIMA && /^[\p{Ll}\p{N}]{1,2}\s*$/u.test(pieza.texto) ? -0.08 : -0.23;
  if (desvio < (esPequena ? -0.06 : esDeLaMenor ? baja : -0.3)) return -1;
  // El subíndice de un exponente puede quedar a la altura del renglón: «e^(z_i)».
  return abierta === 1 && pieza.tam < PEQUENA * tam && sigueA(anterior, pieza) ? 1 : 0;
}

/** El subíndice de un exponente casi llega al renglón, «e^(αu)», y el exponente de un subíndice puede pasarlo: «Z_(p^e)». */
const esDeLaPequena = (anterior: Pieza | undefined, { x, tam, y }: Pieza): boolean =>
  anterior !== undefined &&
  tam < PEQUENA * anterior.tam &&
  Math.abs(y - anterior.y) < 0.6 * anterior.tam &&
  x - anterior.fin < HUECO_DE_PALABRA * tam;

const sigueA = (anterior: Pieza | undefined, { x, tam }: Pieza): boolean =>
  anterior !== undefined && tam < 1.1 * anterior.tam && Math.abs(x - anterior.fin) < HUECO_DE_PALABRA * tam;

/** Los signos de Palatino son algo más grandes que sus letras. */
const vanSeguidas = (una: Pieza | undefined, otra: Pieza | undefined): boolean =>
  una !== undefined &&
  una.y === otra?.y &&
  Math.abs(una.tam - otra.tam) < 0.06 * una.tam &&
  otra.x - una.fin < 0.15 * una.tam;

/** Si lo que empieza aquí es el extremo de la suma que viene detrás: «n» o «n−1». */
function acabaSobreUnaSuma(piezas: readonly Pieza[], desde: number): boolean {
  let ultima = desde;
  while (vanSeguidas(piezas[ultima], piezas[ultima + 1])) ultima += 1;
  const siguiente = piezas[ultima + 1];
  return siguiente !== undefined && OPERADOR.test(siguiente.texto) && siguiente.x < piezas[ultima]!.fin;
}

export const acabaEnSuma = (grupo: Grupo | undefined) => OPERADOR.test(grupo?.piezas.at(-1)?.texto.slice(-1) ?? "");

/** Hay quien escribe «∪_(i=1)^n» con la de dos conjuntos, que no crece. */
export const acabaEnUnion = (grupo: Grupo | undefined) => /[∪∩∧∨⊕⊗×]$/.test(grupo?.piezas.at(-1)?.texto ?? "");

/** Los de una integral van a su derecha: «∫_0^1». */
export const tieneExtremos = (grupos: readonly Grupo[], i: number) =>
  acabaEnSuma(grupos[i - 1]) || (acabaEnSuma(grupos[i - 2]) && grupos[i - 1]!.altura !== 0);

export const finDe = ({ piezas }: Grupo): number => loQueOcupan(piezas).fin;

/** Que uno está encima o debajo del otro, y no a continuación. */
export const sePisan = (uno: Grupo, otro: Grupo, tam: number) =>
  otro.piezas[0]!.x < finDe(uno) - 0.25 * tam && uno.piezas[0]!.x < finDe(otro);
