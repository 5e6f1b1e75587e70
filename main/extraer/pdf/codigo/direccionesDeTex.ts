import { SIGUE_PEGADA } from "../renglones/partidas.ts";
import { type Trozo, type TrozoConLetra, yDe } from "../trozo.ts";
import { DE_LO_DEMAS } from "./codigo.ts";

/** Hasta donde llega: detrás de un espacio sólo sigue si al lado hay un signo suyo, «com / es», «el- hacker», y no «es. Y luego». */
const LO_DEMAS = String.raw`\S+(?: (?:[-/.:?=&%_#]+(?= |$)|(?<=[-/:?=&%_#] | \. )[\p{L}\d]\S*))*`;
const SIGUE = new RegExp(`^${LO_DEMAS}`, "u");
/** De la que empieza al final de un renglón puede no haber más que «https:». */
const EMPIEZA = new RegExp(String.raw`(?<![\p{L}\d])(?=(?:https?|ftp) ?:(?: ?\/|$)|www ?\.)${LO_DEMAS}`, "gu");

const SU_PRINCIPIO_APARTADO = /^(?:https?|ftp)(?: :|: \/)|^www \./;
/** En una frase no hay tantos seguidos entre palabras y signos. */
const HUECOS_DE_UNA_APARTADA = 3;

const sinHuecos = (direccion: string): string => direccion.replaceAll(" ", "");

/** Una frase con las que empiezan en ella, y lo que queda de la que empezó antes, sin los huecos que les puso TeX. */
function juntarEnSuFrase(str: string, vieneDeAntes: boolean): string {
  const texto = str.replace(EMPIEZA, (una) => (SU_PRINCIPIO_APARTADO.test(una) ? sinHuecos(una) : una));
  return vieneDeAntes
    ? texto.replace(SIGUE, (resto) => (resto.split(" ").length > HUECOS_DE_UNA_APARTADA ? sinHuecos(resto) : resto))
    : texto;
}

/** Entre los renglones de casi todos los párrafos, en letras, y entre los que van a doble espacio. */
const [INTERLINEA, A_DOBLE_ESPACIO] = [1.35, 2.5];

/** Los renglones que acaban en el mismo sitio, si es el margen. */
const EN_EL_MARGEN = 3;
const finDe = ({ transform, width }: Trozo): number => Math.round(transform[4]! + width);

/** Si lo que hay hasta el primer signo de un trozo, que es por donde se parte una dirección, no cabía detrás de otro. */
function margenesDe(trozos: readonly Trozo[]): (trozo: Trozo, anterior: Trozo) => boolean {
  const acaban = new Map<number, number>();
  for (const fin of trozos.flatMap((trozo) => (trozo.str.trim() ? [finDe(trozo)] : []))) {
    for (const cerca of [fin - 1, fin, fin + 1]) acaban.set(cerca, (acaban.get(cerca) ?? 0) + 1);
  }
  // En una página con pocos renglones, el más largo.
  const elDeMasLejos = Math.max(...acaban.keys()) - 1;
  return ({ str, width }, anterior) => {
    const [fin, letras] = [finDe(anterior), /^.[^-/.:?=&_]*/su.exec(str)![0].length];
    const hasta = fin + (width * letras) / str.length;
    return [...acaban].some(
      ([margen, cuantos]) => (cuantos >= EN_EL_MARGEN || margen === elDeMasLejos) && margen >= fin && margen <= hasta,
    );
  };
}

/** «https:» dice por sí solo que lo que sigue es de una dirección. */
const SU_PRINCIPIO_CORTADO = /^(?:h|ht|htt|https?|f|ft|ftp)$/;

/** «ht» y, debajo, «tp://www.ine.es»: si se parte por su principio, baja entera. */
function bajarPrincipios<T extends TrozoConLetra>(
  trozos: readonly T[],
  vanEnLaMisma: (una: T, otra: T) => boolean,
): readonly T[] {
  let cortado = "";
  return trozos.map((trozo, i) => {
    if (!trozo.str.trim()) return trozo;
    const str = cortado + trozo.str;
    const siguiente = SU_PRINCIPIO_CORTADO.test(str) && trozos.slice(i + 1, i + 3).find((otro) => otro.str.trim());
    const sigueDebajo =
      siguiente &&
      vanEnLaMisma(trozo, siguiente) &&
      yDe(siguiente) < yDe(trozo) &&
      /^(?:https?|ftp):\/\/\w/.test(str + siguiente.str);
    cortado = sigueDebajo ? str : "";
    if (sigueDebajo) return { ...trozo, str: "" };
    return str === trozo.str ? trozo : { ...trozo, str };
  });
}

/**
 * Para justificar una dirección, TeX aparta sus signos como si fueran palabras: «http : / / www . ine . es». En una bibliografía
 * va además en letra de máquina, y sus renglones parecerían los de un programa; si empieza en una frase, es de ella.
 */
export function juntarDireccionesDeTex<T extends TrozoConLetra>(
  trozos: readonly T[],
  esFija: (letra: string) => boolean,
): readonly T[] {
  const noCabia = margenesDe(trozos);
  let anterior: T | undefined;
  let [sigue, interlinea] = [false, 0];
  // La que se estira hasta el margen puede parecer escrita letra a letra.
  const vanEnLaMisma = (una: T, otra: T) =>
    una.fontName === otra.fontName || [una, otra].every(({ fontName }) => esFija(fontName));
  return bajarPrincipios(trozos, vanEnLaMisma).map((trozo) => {
    const { str, fontName, transform } = trozo;
    if (str.trim() === "") return trozo;
    const baja = anterior ? (anterior.transform[5]! - transform[5]!) / transform[3]! : Infinity;
    const esDelParrafo = baja > -0.1 && baja < Math.max(INTERLINEA, 1.05 * interlinea);
    if (baja > 0.5 && baja < A_DOBLE_ESPACIO) interlinea = baja;
    const vieneDeAntes =
      sigue && esDelParrafo && vanEnLaMisma(anterior!, trozo) && (baja < 0.5 || noCabia(trozo, anterior!));
    const vaEnUnaFrase = esDelParrafo && !esFija(anterior!.fontName);
    anterior = trozo;
    const escrito = str.trimEnd();
    const suyas = [...((vieneDeAntes && SIGUE.exec(str)) || []), ...(escrito.match(EMPIEZA) ?? [])];
    sigue = suyas.some((una) => escrito.endsWith(una));
    if (!esFija(fontName)) return { ...trozo, str: juntarEnSuFrase(str, vieneDeAntes) };
    sigue = (vieneDeAntes || vaEnUnaFrase) && suyas.includes(escrito);
    // BibTeX las parte por cualquier letra.
    const marca = vieneDeAntes && baja > 0.5 && !/^(?:https?|ftp) ?:/.test(str) ? SIGUE_PEGADA : "";
    return sigue ? { ...trozo, str: marca + sinHuecos(str), fontName: DE_LO_DEMAS } : trozo;
  });
}
