import { buscarEn } from "../../../../comun/objetos.ts";
import { anchoEnLetras, type TrozoConLetra } from "../trozo.ts";
import { empiezaRenglon, esGuionDeLista } from "./guionesDeLista.ts";
import { ahuecarLetras } from "./letrasHuecas.ts";
import { juntarMontados, ponerRayas } from "./signosMontados.ts";
import { DE_AMS, DE_LISTAS, DE_SIMBOLOS, DE_TEX, DE_TEXTO, POR_NOMBRE, type Tabla, tablaDe } from "./tablasDeSignos.ts";
import { ES_DE_WINGDINGS, leerZonaPrivada } from "./zonaPrivada.ts";

interface Letra {
  /** El nombre de la fuente: «CMSY10». */
  readonly nombre?: string | undefined;
  readonly ascent: number;
  readonly descent: number;
}

/** Los de los artículos de Elsevier. De los demás sólo se sabe que en un exponente son el signo menos. */
const DE_ELSEVIER: Tabla = { "¼": "=", þ: "+", ð: "(", Þ: ")", "½": "[" };
// oxlint-disable-next-line no-control-regex
const SOLO_DE_ELSEVIER = /^[¼þðÞ½\s\u0001-\u001f±·×÷\u2190-\u22ff]+$/;

/** El punto de una lista puede llegar por un signo que no se ve o por media letra japonesa, «ｲ», que ahí solos no dicen nada. */
// oxlint-disable-next-line no-control-regex
const PUNTO_POR_OTRO = /^\s*[\u0080-\u0084\u0086-\u009f\uff66-\uff9f]\s*$/;

/** Los de Wingdings que un Mac da por las letras que están en su sitio, que ahí no son otra cosa. */
const DE_WINGDINGS: Tabla = Object.fromEntries(
  Array.from("lnoquv¨§Øàûüýþ", (letra, i) => [letra, "●■□□◆❖□▪➢→✗✓☒☑"[i]!]),
);

/** Los que LaTeX saca de la fuente de signos sueltos, que puede ir dibujada y sin nombre. Ahí no hay ninguna otra letra. */
const SUELTOS_DE_LATEX: Tabla = tablaDe(0x80, "˘ˇ˝˵†‡‖‰•℃$¢ƒ₡₩₦₲₱₤℞‽⸘₫™‱¶฿№※℮◦");
/** Las de las notas, que también empiezan renglón, no son puntos de una lista. */
const LLAMADA = /^[†‡‖]$/;

/** No tienen ninguna letra minúscula: en sus sitios están los paréntesis y las barras. */
const ES_DE_SIGNOS_DE_TEX = /(?:^|\+)cmb?sy\d+$/i;

/** Las llaves y la barra de algunas fuentes, que se llaman como otros signos más anchos. */
const DE_LLAVES: Tabla = { "♣": "|", "♢": "}", "¶": "{" };

const ES_DE_SYMBOL = /(?:^|\+)Symbol(?:MT)?$/;
const NO_ES_DE_SYMBOL = /[A-Za-z"$'@\\^`~¢£¥§¨ª«¯²³´¶¸-ÖØ-öø-ÿ]/;

/** Los puntos de PowerPoint y la flecha de Symbol, en letras que al hacer el PDF perdieron su nombre. */
const DE_PUNTOS: Tabla = { "§": "▪", w: "▪", Þ: "⇒" };
const SIN_SU_NOMBRE = /(?:^|\+)TT\w+00$/;

/** Ninguna cifra lo es tanto: un «6» más ancho es «≤», y un «1», «∞». */
const ANCHO_DE_CIFRA = 0.7;
const [ANCHO_DEL_INFINITO, ANCHO_MAYOR] = [0.95, 1.1];

/** De las minúsculas, las distintas que hay al menos en unas frases. */
const LETRAS_DE_UN_TEXTO = 12;
const escribeUnTexto = (suyos: readonly TrozoConLetra[]): boolean =>
  new Set(suyos.flatMap(({ str }) => str.match(/[a-z]/g) ?? [])).size >= LETRAS_DE_UN_TEXTO;

/** En una fuente hecha de dibujos, unos «2» y «4» tan anchos, y ninguna otra letra, son las casillas de un test. */
const DE_CASILLAS: Tabla = { "2": "□", "4": "☒" };
const esCasilla = ({ str, width }: TrozoConLetra): boolean =>
  str === "" || (Object.hasOwn(DE_CASILLAS, str) && width > 7);

/** La tabla de una fuente que dice mal sus signos, si lo es. A las de TeX se las conoce por lo que suben y lo que cuelgan. */
function tablaDeSuFuente(suyos: readonly TrozoConLetra[], { ascent, descent, nombre = "" }: Letra): Tabla | null {
  const sonLlaves = suyos.some((trozo) => /^[♣♢]$/.test(trozo.str) && anchoEnLetras(trozo) < 0.6);
  const suya = POR_NOMBRE.find(([patron]) => patron.test(nombre))?.[1];
  if (suya) return suya === DE_TEX && sonLlaves ? { ...DE_TEX, ...DE_LLAVES } : suya;
  const mide = (sube: number, cuelga: number) => Math.abs(ascent - sube) < 0.001 && Math.abs(descent - cuelga) < 0.001;
  // De una dibujada no se sabe el tamaño, y en la que escribe un texto, una cifra puede llegar con el hueco de al lado.
  const mideMas = (cifra: string, ancho: number) =>
    !Number.isNaN(ascent) &&
    suyos.some((trozo) => trozo.str === cifra && anchoEnLetras(trozo) > ancho && anchoEnLetras(trozo) < ANCHO_MAYOR) &&
    !escribeUnTexto(suyos);
  if (mide(0.75, -0.194) || mideMas("1", ANCHO_DEL_INFINITO)) return DE_TEX;
  if (mide(0.692, 0) || mideMas("6", ANCHO_DE_CIFRA)) return DE_AMS;
  if (sonLlaves) return DE_LLAVES;
  if (Number.isNaN(ascent) && suyos.length > 1 && suyos.every(esCasilla)) return DE_CASILLAS;
  const esEstrecho = (trozo: TrozoConLetra) => /^[×÷]$/.test(trozo.str) && anchoEnLetras(trozo) < 0.45;
  if (ES_DE_SYMBOL.test(nombre) && suyos.some((trozo) => NO_ES_DE_SYMBOL.test(trozo.str) || esEstrecho(trozo))) {
    return DE_SIMBOLOS;
  }
  const escritos = suyos.map(({ str }) => str).filter((str) => str.trim());
  if (SIN_SU_NOMBRE.test(nombre) && escritos.every((str) => Object.hasOwn(DE_PUNTOS, str))) return DE_PUNTOS;
  return escritos.some((str) => /¼|þ/.test(str)) && escritos.every((str) => SOLO_DE_ELSEVIER.test(str))
    ? DE_ELSEVIER
    : null;
}

/** Lo que dice de verdad un trozo escrito con una letra, si ella tiene una tabla. */
function leer(
  trozos: readonly TrozoConLetra[],
  i: number,
  { nombre = "", ascent }: Letra,
  tabla: Tabla | null,
): string {
  const trozo = trozos[i]!;
  const { str } = trozo;
  const deSuZona = leerZonaPrivada(trozo, nombre);
  if (deSuZona !== str) return deSuZona;
  const dibujo = ES_DE_WINGDINGS.test(nombre) ? buscarEn(DE_WINGDINGS, str.trim()) : undefined;
  if (dibujo) return str.replace(/\S/, dibujo);
  const suelto = Number.isNaN(ascent) ? buscarEn(SUELTOS_DE_LATEX, str) : undefined;
  if (PUNTO_POR_OTRO.test(str) && !LLAMADA.test(suelto ?? "") && empiezaRenglon(trozos, i)) {
    return str.replace(/\S/, "•");
  }
  if (suelto) return suelto;
  if (esGuionDeLista(trozos, i)) return str.replace("−", "–");
  if (!tabla || diceLoQueEs(trozo, nombre, tabla) || (tabla === DE_LISTAS && !empiezaRenglon(trozos, i))) return str;
  const esExponente = trozo.transform[3]! < 0.8 * (trozos[i - 1]?.transform[3] ?? 0);
  return traducir(str, tabla, esExponente);
}

/** Con otra letra dentro, el documento sí dice cuáles son, aunque sea con su nombre de LaTeX. «nf» es «\\{». */
function diceLoQueEs(trozo: TrozoConLetra, nombre: string, tabla: Tabla): boolean {
  if (trozo.str === "'" && anchoEnLetras(trozo) < ANCHO_DE_CIFRA) return true;
  const sonSignos = ES_DE_SIGNOS_DE_TEX.test(nombre) && /^[b-kn\s]{2,4}$/.test(trozo.str);
  return !DE_TEXTO.has(tabla) && /[A-Za-z]{2}/.test(trozo.str) && !sonSignos;
}

function traducir(str: string, tabla: Tabla, esExponente: boolean): string {
  const sinNombre = tabla !== DE_ELSEVIER ? "$&" : esExponente ? "−" : "\ufffd";
  const uno = (signo: string) => tabla[signo] ?? signo;
  // oxlint-disable-next-line no-control-regex
  const suyo = buscarEn(tabla, str) ?? str.replace(/[^]/g, uno).replace(/[\u0001-\u001f]/g, sinNombre);
  return ponerRayas(suyo).replace(/↦\s*−?→/g, "↦");
}

/** Los trozos de una página, con los signos que llegan por otros: «x 6 y» por «x ≤ y», «a 6= b» o «a ¼ b». */
export function nombrarSignos<T extends TrozoConLetra>(
  trozos: readonly T[],
  letras: Readonly<Record<string, Letra>>,
): T[] {
  const tablas = new Map(
    [...Map.groupBy(trozos, ({ fontName }) => fontName)].map(([letra, suyos]) => [
      letra,
      tablaDeSuFuente(suyos, letras[letra]!),
    ]),
  );
  const nombrados = trozos.map((trozo, i) => {
    const letra = letras[trozo.fontName]!;
    const tabla = anchoEnLetras(trozo) > 0 ? tablas.get(trozo.fontName)! : null;
    const str = ahuecarLetras(leer(trozos, i, letra, tabla), letra.nombre ?? "");
    return str === trozo.str ? trozo : { ...trozo, str };
  });
  return juntarMontados(nombrados);
}
