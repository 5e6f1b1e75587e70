import { numerosDeIsotopo } from "../isotopos.ts";

/** Los números de delante de una letra, en el orden en que se hayan tecleado; uno solo detrás de algo es su potencia. */
const NUMEROS_DELANTE =
  /(?:<sup>(\d{1,3})<\/sup><sub>(\d{1,3})<\/sub>|<sub>(\d{1,3})<\/sub><sup>(\d{1,3})<\/sup>|(?<![\p{L}\p{N})\]]|<\/su[bp]>)<sup>(\d{1,3})<\/sup>)(?=(?:<\/?(?:em|strong|u)>)*(\p{L}{1,3}))/gu;

export const escribirIsotopos = (html: string): string =>
  html.replace(
    NUMEROS_DELANTE,
    (
      escrito,
      masa?: string,
      protones?: string,
      protonesAntes?: string,
      masaDespues?: string,
      sola?: string,
      letras = "",
    ) => numerosDeIsotopo(letras, masa ?? masaDespues ?? sola!, protones ?? protonesAntes) || escrito,
  );
