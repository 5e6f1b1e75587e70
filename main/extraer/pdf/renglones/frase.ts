import type { LineaDePdf } from "./linea.ts";

/** Lo que mide como poco el renglón de un párrafo; uno más corto puede ser un verso, una dirección o el de una portada. */
export const RENGLON_DE_TEXTO = 40;

/** Lo que hay que mirar de lo de antes, que puede ser un párrafo de muchas páginas. */
export const UN_RENGLON = 80;

/** Los renglones de un párrafo también pueden empezar los tres por lo mismo, pero son una frase. */
export const VARIAS_PALABRAS = /(?:\p{L}{2,}[, ]+){4}/u;

/** Ninguna frase acaba así, salvo «of x and y». */
export const FALTA_ALGO =
  / (?:de|del|el|la|los|las|un|una|(?<! (?:and|or|of) )y|o|a|al|en|que|con|por|the|an|of|and|or|from|its|their|your)$/;

/** «pág.» y debajo «12», «la ec.» y «1.62», «pp. 12–» y «15», o «INF-2025-» y «12». */
export const LLEVA_NUMERO =
  /(?<!\p{L})(?:pp|p[áa]?gs?|n[úu]m|art|cap|ecs?|figs?|vol)\.(?: ?\d+[-–])?$|[\p{L}\d]-\d+-$/iu;

export const acabaLaFrase = ({ texto }: LineaDePdf) => /[.:;!?][\])”"»]*(?:\[\d+\]|\^\d+)?$/.test(texto);

/** Como sigue una frase; «mtx_init(» es de un programa. */
export const empiezaEnMinuscula = ({ texto }: LineaDePdf): boolean => /^\p{Ll}(?![a-z]*_\w+\()/u.test(texto);
