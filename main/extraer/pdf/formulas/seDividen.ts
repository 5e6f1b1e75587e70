import type { Raya } from "../dibujos/trazados.ts";
import { CRECE } from "../signos/signosAltos.ts";
import { estaDentro, mide, saleDe, sigueAUnaIgualdad, vaDebajoDeOtra } from "./deUnaRaya.ts";
import { FRASE, IMPORTE } from "./palabras.ts";
import { altoDe, LA_MENOR, letraDe, loQueOcupan, PEQUENA, type Pieza } from "./pieza.ts";
import { LO_QUE_SOBRA, seDeduce, separarPorHuecos, sonCeldas } from "./reglasDeInferencia.ts";
import { esDelRenglonDeEncima } from "./renglonDeEncima.ts";

/** Una raya que puede dividir lo que tiene encima entre lo que tiene debajo, con lo que hay a sus lados. */
export interface Quebrado {
  readonly raya: Raya;
  readonly encima: readonly Pieza[];
  readonly debajo: readonly Pieza[];
  readonly anterior: Pieza | undefined;
  readonly siguiente: Pieza | undefined;
  readonly premisas: readonly (readonly Pieza[])[];
}

/** Si se dividen de verdad: la raya también puede ser la de una suma, la de una tabla o la de un subrayado. */
export function seDividen(quebrado: Quebrado, piezas: readonly Pieza[], rayas: readonly Raya[]): boolean {
  const { raya, encima, debajo, anterior, siguiente, premisas } = quebrado;
  const suyas = [...encima, ...debajo];
  const tam = Math.max(...suyas.map((pieza) => pieza.tam));
  if (seSuma(encima, piezas) || esRotulo(debajo, encima) || sigueAUnaIgualdad(suyas, raya, piezas)) return false;
  if (vaDebajoDeOtra(raya, rayas, tam)) return false;
  if (raya.esDeFormula) return true;
  const esRegla = premisas.length > 0 && !sonCeldas(debajo, raya, piezas);
  const esDeduccion = esRegla && premisas.length === 1 && seDeduce(encima, debajo, raya);
  if (!esDeduccion && !laLlenan(quebrado, esRegla)) return false;
  // La de «x + y» subrayado o la de «f̅(̅x̅)̅» puede medir lo que lleva al otro lado, que es de otro renglón.
  if (sigueLaFrase(encima, piezas, raya) || esDelRenglonDeEncima(encima, raya, piezas, rayas)) return false;
  if (esDeUnaTabla(raya, suyas, tam, piezas, rayas)) return false;
  const tieneVecina = anterior !== undefined || siguiente !== undefined;
  return tieneVecina || !(sonPalabras(suyas, tam) || sonFilasConNombre(encima, debajo, piezas));
}

/** Entre las rayas de una tabla o de un recuadro cabe un solo renglón, y entre las de dos quebrados, dos. */
const esDeUnaTabla = (
  raya: Raya,
  suyas: readonly Pieza[],
  tam: number,
  piezas: readonly Pieza[],
  rayas: readonly Raya[],
): boolean =>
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

/** «MAG VAR», subrayado encima de «5W», es el nombre de un dato. */
const DE_TEXTO = new RegExp(`${FRASE.source}|\\p{L}{3} \\p{L}{3}`, "u");

/** Una palabra encima de una raya es una cabecera si no lleva al lado nada que calcular. */
const DE_CUENTA = /[−+·×∆∑√|=]/u;

/** En una página web se sabe qué letras son de fórmulas, y el subíndice de «P_total» no es una frase. */
const sonPalabras = (suyas: readonly Pieza[], tam: number): boolean =>
  suyas.some((pieza) => DE_TEXTO.test(pieza.texto) && pieza.cuerpo === undefined && pieza.tam > PEQUENA * tam) &&
  !suyas.some(({ texto }) => DE_CUENTA.test(texto));

/** La raya de un subrayado toca su palabra, y la de una tabla es más larga que lo que hay en sus celdas. */
function laLlenan({ encima, debajo, anterior, premisas, raya }: Quebrado, esRegla: boolean): boolean {
  const suyas = [...encima, ...debajo];
  const tam = Math.max(...suyas.map((pieza) => pieza.tam));
  // Una suma cuelga de más arriba que lo que lleva detrás.
  const techo = Math.max(...debajo.map((pieza) => (CRECE.test(pieza.texto) ? -Infinity : altoDe(pieza).arriba)));
  const anchos = [encima, debajo].map((parte) => {
    const { x, fin } = loQueOcupan(parte);
    return { ancho: fin - x, centro: (x + fin) / 2 };
  });
  // Las celdas de una fila están separadas.
  const estanSeparadas = (parte: readonly Pieza[], hueco: number) => separarPorHuecos(parte, hueco * tam).length > 1;
  // «Control», subrayado encima de «Media» y «Desviación»: ninguna cuenta deja tanto entre dos palabras.
  const sonNombres = debajo.every(({ texto }) => /\p{L}{3}/u.test(texto)) && estanSeparadas(debajo, 0.9);
  const sonPremisas = premisas.length > 0 && !estanSeparadas(debajo, 0.9);
  const hayHuecos = sonNombres || (estanSeparadas(encima, 1.5) && !sonPremisas);
  // La que sigue a un «=» no es de una tabla, y puede sobresalir más.
  const sigueAUnIgual = /=\s*$/.test(anterior?.texto ?? "") && raya.x - anterior!.fin < 0.5 * anterior!.tam;
  // MathJax alarga más la de un quebrado con otros dentro.
  const deMas = suyas.every(({ cuerpo }) => cuerpo !== undefined) ? 0.7 : 0.6;
  const holgura = sigueAUnIgual ? 1.2 : esRegla ? LO_QUE_SOBRA : deMas;
  // En una página web se sabe qué letras son de fórmulas, y su sitio se redondea: ahí no hay nada subrayado.
  const puedeSubrayar = !sigueAUnIgual && tam > LA_MENOR && encima.some(({ cuerpo }) => cuerpo === undefined);
  return (
    !hayHuecos &&
    Math.max(...encima.map(({ y }) => y)) - raya.abajo > (puedeSubrayar ? 0.165 : 0.1) * tam &&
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
