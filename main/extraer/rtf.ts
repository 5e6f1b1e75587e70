import { escribirElevado } from "./exponentes.ts";
import { escribirFormulasDeRtf } from "./formulasDeRtf.ts";
import { signoDeCampo } from "./simbolos.ts";

/** Las partes del fichero que no son lo que se lee: los nombres de las letras, los estilos, las imágenes… */
const SIN_TEXTO =
  /^(?:\*|fonttbl|colortbl|stylesheet|info|pict|objdata|fldinst|xe|tc|header[lrf]?|footer[lrf]?|nonesttables)$/;

const SIGNOS: Readonly<Record<string, string>> = {
  "\n": "\n", // TextEdit acaba así los párrafos
  "\r": "\n",
  par: "\n",
  line: "\n",
  row: "\n",
  sect: "\n",
  page: "\n",
  cell: "\t",
  nestcell: "\t",
  tab: "\t",
  emdash: "—",
  endash: "–",
  lquote: "‘",
  rquote: "’",
  ldblquote: "“",
  rdblquote: "”",
  bullet: "•",
  "{": "{",
  "}": "}",
  "\\": "\\",
  "~": "\u00a0",
  _: "-",
};

const DE_SIMBOLOS = "símbolos";

/** En qué alfabeto está cada letra del fichero, por el número que les pone Windows. */
const ALFABETOS: Readonly<Record<number, string>> = {
  2: DE_SIMBOLOS,
  77: "macintosh",
  128: "shift_jis",
  129: "euc-kr",
  134: "gbk",
  136: "big5",
  161: "windows-1253",
  162: "windows-1254",
  177: "windows-1255",
  178: "windows-1256",
  186: "windows-1257",
  204: "windows-1251",
  238: "windows-1250",
};

interface Grupo {
  readonly callado: boolean;
  readonly oculto: boolean;
  readonly elevado: boolean;
  readonly letra: number;
  /** Cuántos signos de los programas viejos siguen a cada «\u». */
  readonly repetidos: number;
  /** El punto o el número de un párrafo de una lista, que va delante de lo que dice en qué nivel está. */
  readonly esMarca: boolean;
  readonly nivel: number;
  /** Si es una nota, dónde empieza en el texto. */
  readonly nota?: number | undefined;
}

/** Un campo con un signo y el resultado vacío. */
const SIGNO_DE_CAMPO =
  /\{\\\*\\fldinst((?:[\s{]|\\[a-z]+-?\d*)*)SYMBOL\s+(\d+)([^{}]*)(?=[}\s]+\{\\fldrslt(?:[\s{]|\\[a-z]+-?\d*)*\})/g;

const RTF = Buffer.from("{\\rtf");
export const esRtf = (bytes: Uint8Array): boolean => RTF.equals(bytes.subarray(0, RTF.length));

/** Las ayudas de Windows guardan como notas las claves de cada tema y las palabras de su índice. */
const CLAVE_DE_AYUDA = /(?<![\p{L}\d])[#$K+]\s*\{\\footnote\b/gu;

/** Lo que se lee en un RTF, el formato de WordPad y de TextEdit. Por dentro es un texto lleno de órdenes. */
export function textoDeRtf(bytes: Uint8Array): string {
  const fuente = escribirFormulasDeRtf(new TextDecoder("latin1").decode(bytes))
    .replace(
      SIGNO_DE_CAMPO,
      (_, formato: string, numero: string, opciones: string) =>
        `{${formato.replace(/\s+/g, "")}\\uc0\\u${signoDeCampo(numero, opciones).charCodeAt(0)}`,
    )
    .replace(CLAVE_DE_AYUDA, "{\\clave");
  const lector = new LectorDeRtf(alfabetosDe(fuente));
  const piezas = /\\([a-z]+)(-?\d+)? ?|\\'([\da-f]{2})|\\([^a-z])|([{}])|([^\\{}\r\n]+)/gi;
  for (let pieza = piezas.exec(fuente); pieza; pieza = piezas.exec(fuente)) {
    const [, orden, numero, byte, signo, llave, texto] = pieza;
    if (llave) lector.cambiarDeGrupo(llave);
    else if (byte) lector.leerByte(parseInt(byte, 16));
    else if (texto) lector.leerTexto(texto);
    else if (orden === "bin") piezas.lastIndex += Number(numero ?? 0);
    else lector.leerOrden(orden ?? signo!, numero);
  }
  return lector.acabar();
}

/** El alfabeto de cada letra del fichero; la que no lo diga usa el general. */
function alfabetosDe(fuente: string): (letra: number) => string {
  const pagina = /\\ansicpg(125\d)/.exec(fuente)?.[1];
  const general = /\\mac\b/.test(fuente.slice(0, 200)) ? "macintosh" : `windows-${pagina ?? 1252}`;
  const alfabetos = new Map(
    [...fuente.matchAll(/\\f(\d+)(?:\\[a-z]+\d*)*?\\fcharset(\d+)/g)].map(([, letra, alfabeto]) => [
      Number(letra),
      ALFABETOS[Number(alfabeto)],
    ]),
  );
  return (letra) => alfabetos.get(letra) ?? general;
}

function conOrden(grupo: Grupo, orden: string, numero: string | undefined): Grupo {
  const puesta = numero !== "0";
  if (orden === "f") return { ...grupo, letra: Number(numero ?? 0) };
  if (orden === "uc") return { ...grupo, repetidos: Number(numero ?? 1) };
  if (orden === "v" || orden === "deleted") return { ...grupo, oculto: puesta };
  if (orden === "ilvl") return { ...grupo, nivel: Number(numero ?? 0) };
  if (orden === "pard") return { ...grupo, nivel: 0 };
  if (orden === "super" || orden === "up") return { ...grupo, elevado: puesta };
  if (orden === "nosupersub" || orden === "sub" || orden === "dn") return { ...grupo, elevado: false };
  return orden === "plain" ? { ...grupo, oculto: false, elevado: false, letra: 0 } : grupo;
}

/** Las letras que bastan para saber de qué es un exponente. */
const LO_DE_DELANTE = 100;

class LectorDeRtf {
  readonly #alfabetoDe: (letra: number) => string;
  readonly #abiertos: Grupo[] = [];
  #grupo: Grupo = {
    callado: false,
    oculto: false,
    elevado: false,
    letra: 0,
    repetidos: 1,
    esMarca: false,
    nivel: 0,
  };
  /** La del párrafo que empieza: espera a saber lo que se sangra. */
  #marca = "";
  #acabaDeAbrirse = false;
  /** Los signos que repiten el último «\u» para los programas viejos. */
  #sobran = 0;
  /** Se juntan antes de leerlos, porque en chino o en japonés cada letra son dos. */
  #bytes: number[] = [];
  #texto = "";
  #elevado = "";

  constructor(alfabetoDe: (letra: number) => string) {
    this.#alfabetoDe = alfabetoDe;
  }

  cambiarDeGrupo(llave: string): void {
    this.#leerBytes();
    this.#sobran = 0;
    this.#acabaDeAbrirse = llave === "{";
    if (this.#acabaDeAbrirse) {
      this.#abiertos.push(this.#grupo);
      this.#grupo = { ...this.#grupo, nota: undefined };
    } else {
      this.#cerrarNota();
      this.#grupo = this.#abiertos.pop() ?? this.#grupo;
    }
  }

  leerByte(byte: number): void {
    if (this.#sobran > 0) this.#sobran -= 1;
    else this.#bytes.push(byte);
  }

  leerTexto(texto: string): void {
    // También hay quien deja las letras con tilde o las rusas sin escribir como órdenes.
    for (const letra of texto.slice(this.#sobran)) this.#bytes.push(letra.charCodeAt(0));
    this.#sobran = Math.max(0, this.#sobran - texto.length);
  }

  leerOrden(orden: string, numero: string | undefined): void {
    const esDelGrupo = this.#acabaDeAbrirse;
    this.#acabaDeAbrirse = false;
    if (esDelGrupo && SIN_TEXTO.test(orden)) this.#grupo = { ...this.#grupo, callado: true };
    else if (orden === "clave") {
      // Van detrás del título, que no siempre acaba su párrafo.
      if (!/(?:^|\n)$/.test(this.acabar())) this.#escribir("\n");
      this.#grupo = { ...this.#grupo, callado: true };
    } else if (orden === "listtext") this.#grupo = { ...this.#grupo, esMarca: true };
    else if (orden === "footnote") {
      // LibreOffice la esconde a los programas que no conozcan las notas, y la mete en lo elevado.
      this.#grupo = {
        ...this.#grupo,
        callado: this.#abiertos.at(-1)?.callado ?? false,
        elevado: false,
        nota: this.acabar().length,
      };
    } else if (orden === "u" && numero) {
      this.#escribir(String.fromCharCode(Number(numero) & 0xffff));
      this.#sobran = this.#grupo.repetidos;
    } else if (SIGNOS[orden]) this.#escribir(SIGNOS[orden]);
    else {
      this.#leerBytes();
      this.#grupo = conOrden(this.#grupo, orden, numero);
    }
  }

  /** Una nota tiene sus párrafos, pero va dentro de otro. */
  #cerrarNota(): void {
    const desde = this.#grupo.nota;
    if (desde === undefined) return;
    const [texto, suyo] = [this.acabar().slice(0, desde), this.#texto.slice(desde)];
    const parrafos = suyo.split("\n").map((parrafo) => parrafo.trim());
    const nota = parrafos.filter(Boolean).join(" ");
    this.#texto = nota ? `${texto} [${nota}]` : texto;
  }

  #leerBytes(): void {
    const bytes = this.#bytes;
    if (bytes.length === 0) return;
    this.#bytes = [];
    const alfabeto = this.#alfabetoDe(this.#grupo.letra);
    // Las letras de una fuente de símbolos van en la zona privada, como en Word.
    if (alfabeto === DE_SIMBOLOS) this.#escribir(String.fromCharCode(...bytes.map((byte) => 0xf000 + byte)));
    else this.#escribir(new TextDecoder(alfabeto).decode(Uint8Array.from(bytes)));
  }

  #escribir(texto: string): void {
    this.#leerBytes();
    if (this.#grupo.callado || this.#grupo.oculto) return;
    if (this.#grupo.esMarca) this.#marca += texto;
    else if (this.#grupo.elevado && texto !== "\n") this.#elevado += texto;
    else if (texto) {
      const marca = this.#marca.trim() && "\t".repeat(this.#grupo.nivel) + this.#marca;
      this.#marca = "";
      this.#texto = this.acabar() + marca + texto;
    }
  }

  acabar(): string {
    // Mirar cada vez el texto entero tardaría minutos en un libro con miles de notas.
    if (this.#elevado) this.#texto += escribirElevado(this.#texto.slice(-LO_DE_DELANTE), this.#elevado);
    this.#elevado = "";
    return this.#texto;
  }
}
