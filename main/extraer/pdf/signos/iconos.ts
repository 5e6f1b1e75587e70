import { buscarEn } from "../../../../comun/objetos.ts";

export const DE_ICONOS = /FontAwesome|CCIcons/;

/** Los iconos que dicen algo: lo que está bien y lo que está mal, lo que sigue, un aviso o cómo escribir a alguien. */
const ICONOS: Readonly<Record<string, string>> = {
  check: "✓",
  times: "✗",
  "arrow-right": "→",
  "arrow-left": "←",
  "arrow-up": "↑",
  "arrow-down": "↓",
  "exclamation-triangle": "⚠",
  info: "ℹ",
  star: "★",
  heart: "♥",
  square: "□",
  circle: "●",
  phone: "☎",
  mobile: "☎",
  envelope: "✉",
};

/** De una página web llegan por su número, que en Symbol sería el de otro signo: «3 → 4» se leería «3 α 4». */
const ICONOS_POR_NUMERO: Readonly<Record<string, string>> = {
  "\uf004": "♥",
  "\uf005": "★",
  "\uf00c": "✓",
  "\uf00d": "✗",
  "\uf046": "✓",
  "\uf057": "✗",
  "\uf058": "✓",
  "\uf05a": "ℹ",
  "\uf060": "←",
  "\uf061": "→",
  "\uf062": "↑",
  "\uf063": "↓",
  "\uf071": "⚠",
  "\uf095": "☎",
  "\uf096": "□",
  "\uf0c8": "□",
  "\uf0e0": "✉",
  "\uf10b": "☎",
  "\uf111": "●",
  "\uf129": "ℹ",
  "\uf14a": "✓",
};

/** De «external_link» el lector saca una «W», y de «envelope», una «#»: un icono nunca es una letra ni lo que se teclea. */
export const iconoDe = (nombre: string, unicode: string): string | undefined =>
  buscarEn(ICONOS, nombre.replace(/-(?:alt|circle|square|open)$/, "")) ??
  buscarEn(ICONOS_POR_NUMERO, unicode) ??
  (/^[\0-\u00ff]|[\p{L}\p{Co}]/u.test(unicode) ? " " : undefined);
