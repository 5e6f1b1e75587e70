import type { LineaDePdf } from "../renglones/linea.ts";
import { MARCA } from "../tablas/filas.ts";
import { NUMERO_DE_PREGUNTA } from "../tablas/frases.ts";

/** En las copias de un examen, la misma pregunta; en unas diapositivas, el primer punto: aunque se repitan, no sobran. */
export const esDeSuPagina = (texto: string): boolean =>
  NUMERO_DE_PREGUNTA.test(texto) || (MARCA.test(texto) && !/[\p{L}\d]/u.test(texto));

const PREGUNTA_U_ORDEN = /\?$|^\p{Lu}\p{Ll}+(?: \p{Ll}+){3,}.*\.$/u;

/** «¿Quién es el protagonista?» o «Completa las frases con el verbo que falta.», igual en cada ficha. Un aviso legal va en pequeño. */
export const seContesta = ({ texto, tam }: LineaDePdf, cuerpo: number): boolean =>
  PREGUNTA_U_ORDEN.test(texto) && tam > 0.9 * cuerpo;

/** Lo que dice una línea y dónde, para saber si está igual en otra página. */
export const sitioDe = ({ x, y, texto }: LineaDePdf): string => `${Math.round(x)} ${Math.round(y)} ${texto}`;
