/** Un trozo de texto con su sitio en la página, tal como lo da el lector de PDF. */
export interface TrozoDePdf {
  readonly str: string;
  /** Matriz a, b, c, d, e, f: (c, d) da el tamaño de la letra y (e, f) el sitio. */
  readonly transform: readonly number[];
  readonly width?: number;
  readonly hasEOL?: boolean;
}

export interface LineaDePdf {
  readonly texto: string;
  readonly tam: number;
  readonly y: number;
}

interface LineaAbierta {
  texto: string;
  readonly y: number;
  fin: number;
  /** Cuántos caracteres lleva de cada tamaño de letra. */
  readonly tamanos: Map<number, number>;
}

export function lineasDePaginaPdf(trozos: readonly TrozoDePdf[]): LineaDePdf[] {
  const lineas: LineaDePdf[] = [];
  let abierta: LineaAbierta | null = null;
  const cerrar = () => {
    const texto = componerAcentos(abierta?.texto ?? "")
      .replace(/\s+/g, " ")
      .trim();
    if (abierta && texto) lineas.push({ texto, tam: masFrecuente(abierta.tamanos), y: abierta.y });
    abierta = null;
  };
  for (const { str, transform, width = 0, hasEOL } of trozos) {
    const [, , c = 0, d = 0, x = 0, y = 0] = transform;
    const tam = Math.round(Math.hypot(c, d) * 10) / 10;
    if (abierta && Math.abs(abierta.y - y) > Math.max(1, tam / 2)) cerrar();
    if (str) {
      abierta ??= { texto: "", y, fin: x, tamanos: new Map() };
      // Lo que salta hacia atrás más que un par de letras es otra cosa: una nota al margen, otra columna.
      const hueco = x - abierta.fin > 0.15 * tam || abierta.fin - x > 2 * tam;
      const separado = hueco && /\S$/.test(abierta.texto) && /^\S/.test(str);
      abierta.texto += separado ? ` ${str}` : str;
      abierta.tamanos.set(tam, (abierta.tamanos.get(tam) ?? 0) + str.trim().length);
      abierta.fin = x + width;
    }
    if (hasEOL) cerrar();
  }
  cerrar();
  return lineas;
}

const ACENTOS: Readonly<Record<string, string>> = {
  "´": "\u0301",
  "`": "\u0300",
  "¨": "\u0308",
  "˜": "\u0303",
  ˆ: "\u0302",
  "¸": "\u0327",
};

/**
 * Muchos PDF de LaTeX dibujan la tilde y su letra por separado: «introducci´on». Un acento grave sólo cuenta dentro de
 * una palabra, porque delante es la comilla del código.
 */
const componerAcentos = (texto: string): string =>
  texto
    .replace(HUECO_DE_TILDE, "")
    .replace(/([´¨˜ˆ¸]|(?<=\p{L})`) ?([a-zı])/giu, (original, acento: string, letra: string) => {
      const compuesta = ((letra === "ı" ? "i" : letra) + ACENTOS[acento]).normalize("NFC");
      return compuesta.length === 1 ? compuesta : original;
    });

/**
 * La tilde de una mayúscula va en su centro, y lo que deja delante parece un espacio: «INTRODUCCI ´ON». Lo es seguro
 * que no detrás de una consonante suelta o en la que no acaba ninguna palabra, ni delante de «ñ» o de «-ón».
 */
const HUECO_DE_TILDE =
  /(?<=[BCFGHJKMPQTVWX]|(?<!\p{L})[DLNRSZ]) (?=[´¨] ?[AEOU])|(?<=\p{Lu}) (?=˜ ?N|´ ?ON(?:ES)?\b)/gu;

/** El tamaño con más caracteres; si empatan, el que salió antes. */
export function masFrecuente(tamanos: ReadonlyMap<number, number>): number {
  let elegido = 0;
  let mayor = -1;
  for (const [tam, caracteres] of tamanos) if (caracteres > mayor) [elegido, mayor] = [tam, caracteres];
  return elegido;
}

/** El nivel de título de cada tamaño de letra que destaca. Una letra grande en párrafos largos no es de título. */
export function tamanosDeTitulo(lineas: readonly LineaDePdf[], cuerpo: number): Map<number, number> {
  const cuenta = new Map<number, { todas: number; largas: number }>();
  for (const { texto, tam } of cuerpo > 0 ? lineas : []) {
    if (tam < 1.15 * cuerpo) continue;
    const deEste = cuenta.get(tam) ?? { todas: 0, largas: 0 };
    deEste.todas += 1;
    if (texto.length > 140) deEste.largas += 1;
    cuenta.set(tam, deEste);
  }
  const titulos = [...cuenta].filter(([, { todas, largas }]) => largas <= 0.2 * todas).map(([tam]) => tam);
  return new Map(titulos.sort((a, b) => b - a).map((tam, i) => [tam, Math.min(3, i + 1)]));
}
