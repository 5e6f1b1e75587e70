/** La que tiene dos puntas es una sola. */
const FLECHA = /<a:headEnd\b[^<>]* type="(?!none)[^<>]*>(?:\s*<a:tailEnd\b)?|<a:tailEnd\b[^<>]* type="(?!none)/g;

/** Las flechas que unen los cuadros de un esquema: sin ellas no se sabe qué lleva a qué. */
export const contarFlechas = (xml: string): number => xml.match(FLECHA)?.length ?? 0;

/** Con una sola, alguien señala algo. */
export const FLECHAS_DE_UN_ESQUEMA = 2;
