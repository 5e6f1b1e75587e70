import type { LenguaDeVerbos } from "../../../comun/verbos/lenguas.ts";
import { sinAcentos } from "./letras.ts";

export const SIN_LO_DE_DETRAS = "Escribe el infinitivo solo, sin los pronombres que lleva detrás.";

const CON_PRONOMBRES: Readonly<Record<LenguaDeVerbos, RegExp>> = {
  es: /^(\S*[aáeéií]r)(?:me|te|se|nos|os|l[aeo]s?){1,2}$/,
  ca: /^([^\s'-]+re?)[-']\S+$/,
  en: /^(?!)/,
};

/** «Decir» de «decírselo», «anar» de «anar-se'n». Nada, si no lleva ninguno. */
export const infinitivoConPronombres = (lengua: LenguaDeVerbos, escrito: string): string | null =>
  CON_PRONOMBRES[lengua]
    .exec(escrito)?.[1]
    ?.replace(/[áéí](?=r$)/, sinAcentos)
    .replace(lengua === "es" ? /(?<=[eo])ir$/ : /^(?!)/, "ír") ?? null;
