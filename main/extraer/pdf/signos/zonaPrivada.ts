import { anchoEnLetras, type TrozoConLetra } from "../trozo.ts";
import { DE_SIMBOLOS, type Tabla, tablaDe } from "./tablasDeSignos.ts";

/** Las de «fi» y «fl», que un Mac da por los sitios que tienen en sus fuentes: en Symbol serían dos flechas, mucho más anchas. */
const DE_MAC: Tabla = { "\uf0de": "fi", "\uf0df": "fl" };
const ANCHO_DE_UNIDAS = 0.7;

const ponerUnidas = (trozo: TrozoConLetra, nombre: string): string =>
  /[\uf0de\uf0df]/.test(trozo.str) &&
  !/symbol|ding/i.test(nombre) &&
  anchoEnLetras(trozo) < ANCHO_DE_UNIDAS * trozo.str.length
    ? trozo.str.replace(/[\uf0de\uf0df]/g, (unidas) => DE_MAC[unidas]!)
    : trozo.str;

/** Los de la fuente de los acentos y los puntos suspensivos del editor de ecuaciones de Word. La flecha de «AB» tiene su raya aparte. */
const DEL_EDITOR: Tabla = {
  ...tablaDe(0x23, "ˋˆ˜˙"),
  "(": "˘",
  I: "⋂",
  U: "⋃",
  ...tablaDe(0x4b, "…⋯⋮⋰⋱"),
  h: "ħ",
  l: "ℓ",
  r: "→",
  u: "−",
};

/**
 * Los de Wingdings que no son puntos de lista y en Symbol serían otra cosa: la casilla de «□ Sí» sería una «θ». Los demás se
 * dejan, que en la zona privada se sabe que lo son.
 */
const DE_CASILLAS_DE_WORD: Tabla = {
  ...tablaDe(0x6c, "●○■□□□□"),
  ...tablaDe(0x81, "①②③④⑤⑥⑦⑧⑨⑩"),
  ...tablaDe(0x8c, "❶❷❸❹❺❻❼❽❾❿"),
  ...tablaDe(0xe3, "↖↗↙↘"),
  K: "😐",
  L: "☹",
  x: "☒",
  "«": "★",
  ý: "☒",
};
const DE_WINGDINGS_2: Tabla = { ...tablaDe(0x4f, "✗✓☒☑☒☒"), "£": "□" };

/** Los de las fórmulas de los OpenOffice antiguos, que sólo tienen sitio en la zona privada de su fuente. */
const DE_OPEN_OFFICE: Tabla = {
  ...tablaDe(0xe083, "+<>≤≥"),
  ...tablaDe(0xe089, "∈ƒ…→√√"),
  ...tablaDe(0xe09e, "()"),
  ...tablaDe(0xe0ac, "ΓΔΘΛΞΠΣΥΦΨΩαβγδϵζηθικλμνξοπρστυϕχψωεϑϖ"),
  ...tablaDe(0xe0d3, "ςφ∂"),
};

export const ES_DE_WINGDINGS = /(?:^|\+)Wingdings(?:-Regular)?$/;

/** Las fuentes que en un PDF de Windows llegan en la zona privada. */
const DE_WINDOWS: readonly (readonly [RegExp, Tabla])[] = [
  [/symbol/i, DE_SIMBOLOS],
  [/(?:MT[- ]?|Euclid)Extra$/, DEL_EDITOR],
  [/Wingdings ?2(?:-Regular)?$/, DE_WINGDINGS_2],
  [ES_DE_WINGDINGS, DE_CASILLAS_DE_WORD],
];

/** Lo que dice un trozo, con los signos que llegan en la zona privada, donde cada fuente pone los que quiere. */
export function leerZonaPrivada(trozo: TrozoConLetra, nombre: string): string {
  if (!/[\ue000-\uf8ff]/.test(trozo.str)) return trozo.str;
  const str = ponerUnidas(trozo, nombre);
  if (/opensymbol/i.test(nombre)) return str.replace(/[\ue083-\ue0d5]/g, (signo) => DE_OPEN_OFFICE[signo] ?? signo);
  const tabla = DE_WINDOWS.find(([patron]) => patron.test(nombre))?.[1];
  if (!tabla) return str;
  // Su «•» es el punto de las listas, y se queda como está.
  return str.replace(/[\uf020-\uf0b6\uf0b8-\uf0fe]/g, (signo) => {
    return tabla[String.fromCharCode(signo.charCodeAt(0) - 0xf000)]?.replace("·", signo) ?? signo;
  });
}
