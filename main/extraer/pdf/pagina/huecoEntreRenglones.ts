import type { LineaDePdf } from "../renglones/linea.ts";
import { anchoDeLaPrimera } from "../renglones/primeraPalabra.ts";
import { FALTA_ALGO } from "../renglones/frase.ts";

/** En letras. El texto pequeño de un recuadro puede guardar la separación del grande, y su frase sigue debajo. */
const [HUECO, HUECO_EN_RECUADRO] = [1.8, 2.6];

export const hayHueco = (anterior: LineaDePdf, linea: LineaDePdf, interlinea: number) =>
  Math.abs(anterior.y - linea.y) >
    Math.max((llenaSuRecuadro(anterior, linea) ? HUECO_EN_RECUADRO : HUECO) * linea.tam, 1.2 * interlinea, 1.8) &&
  !cambiaDeColumna(anterior, linea) &&
  !losSeparaUnDibujo(anterior, linea) &&
  !losSeparaUnQuebrado(anterior, linea);

/** Si la primera palabra del de debajo ya no le cabía, y no es el nombre de otra opción. */
const llenaSuRecuadro = (anterior: LineaDePdf, linea: LineaDePdf): boolean =>
  anterior.borde !== undefined &&
  !linea.piezas?.[0]?.fija &&
  anterior.fin + anchoDeLaPrimera(linea) > anterior.borde - linea.tam;

/** Una frase que se queda a medias al pie de una columna sigue en lo alto de la siguiente. */
const cambiaDeColumna = (anterior: LineaDePdf, linea: LineaDePdf) =>
  linea.y > anterior.y &&
  linea.x > anterior.x &&
  (/^\p{Ll}/u.test(linea.texto) || FALTA_ALGO.test(anterior.texto)) &&
  /[\p{L},-]$/u.test(anterior.texto);

/** Un dibujo en medio de un punto de lista aparta sus renglones, y la frase sigue debajo de su primera letra. */
function losSeparaUnDibujo(anterior: LineaDePdf, linea: LineaDePdf): boolean {
  const entra = (linea.x - anterior.x) / linea.tam;
  return (
    /^[•▪◦‣] .*(?:\p{L}{3}|[ ,]\p{L}+)$/u.test(anterior.texto) &&
    /^\p{Ll}{2}/u.test(linea.texto) &&
    anterior.tam === linea.tam &&
    entra > 0.5 &&
    entra < 2 &&
    anterior.y > linea.y &&
    anterior.y - linea.y < 4 * linea.tam
  );
}

/** Un quebrado, «a/b», o varias filas, «(1; 2)». */
const VA_ALTO = /[\p{L}\d)]\/[(\p{L}\d]|[([{|][^.;]*; /u;

/** Una llave con su rótulo, «(a · a)_n», sale de su renglón por arriba o por abajo. */
const seSale = ({ piezas = [], y, tam }: LineaDePdf): boolean =>
  piezas.some(
    ({ texto, alto }) =>
      alto && /\)(?:_|⏞?\^)/.test(texto) && (y - alto.abajo > 0.9 * tam || alto.arriba - y > 1.4 * tam),
  );

/** «molesA·(x)/(y) = molesB»: entre signo y signo no hay dos palabras, y nada la continúa. */
const SOLO_FORMULA = /^[^ ]+(?: [=+−⋅·×] [^ ]*[\p{L}\d)])+$/u;

const EMPIEZA_UNA_FORMULA = /^\S{1,8} [=<>≤≥≈] /;

/** Lo que sigue a uno de éstos es de la misma fórmula. */
const QUEDA_A_MEDIAS = /[,=≈<>≤≥+−·⋅×∥∈→⇒]$/;

/** «E = mc²», centrada debajo de su título y más alta que un renglón. */
export const ES_UNA_FORMULA = /^(?!.*\p{L}{5}).*=/u;

/** «a = b =» y, debajo, «= c»: quien repite el signo pone cada igualdad en su renglón. */
const repiteElSigno = (anterior: string, texto: string): boolean =>
  /[=≈<>≤≥→⇒]$/.test(anterior) && texto.startsWith(`${anterior.at(-1)} `);

/** El de «CO2» baja el renglón siguiente de una página web. */
const llevaSubindice = ({ piezas = [], y, tam }: LineaDePdf): boolean =>
  piezas.some((pieza) => pieza.tam < 0.9 * tam && pieza.y < y - 0.05 * tam);

/** Lo alto de un párrafo puede apartar mucho su renglón de los otros, y la frase sigue. */
export function losSeparaUnQuebrado(anterior: LineaDePdf, linea: LineaDePdf): boolean {
  if (repiteElSigno(anterior.texto, linea.texto)) return false;
  // «interfranja» y, debajo, «Δy = λD/d»: ninguna frase acaba ahí.
  const sigueEnFormula = /\p{Ll}{3}$/u.test(anterior.texto) && EMPIEZA_UNA_FORMULA.test(linea.texto);
  const aMedias = QUEDA_A_MEDIAS.test(anterior.texto) || sigueEnFormula;
  // «e_o = R·I», sin ninguna palabra, va en su renglón.
  const sigue =
    /^(?:\p{Ll}[\p{Ll}_]|[yeou] |\((?!\S{1,3}\)))/u.test(linea.texto) &&
    /[\p{L}\d),-]$/u.test(anterior.texto) &&
    !ES_UNA_FORMULA.test(linea.texto) &&
    !SOLO_FORMULA.test(anterior.texto);
  // Un párrafo puede llevar sangría, y una fórmula no la tiene; y los demás renglones de un punto van más adentro.
  const sangria = /[\p{L}_]{4}/u.test(anterior.texto) ? 3 : 0.15;
  const entra = /^\S{1,5}\s/.test(anterior.texto) ? 3 : 0.15;
  return (
    [anterior, linea].some(
      (una) => VA_ALTO.test(una.texto) || seSale(una) || (anterior.y - linea.y < 2.2 * una.tam && llevaSubindice(una)),
    ) &&
    (aMedias || sigue || FALTA_ALGO.test(anterior.texto)) &&
    linea.x > anterior.x - sangria * linea.tam &&
    linea.x < anterior.x + entra * linea.tam &&
    anterior.y - linea.y < (seSale(anterior) && seSale(linea) ? 4.5 : 3) * linea.tam &&
    anterior.fin > linea.x + 20 * linea.tam
  );
}
