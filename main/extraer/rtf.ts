import { alfabetosDe, DE_SIMBOLOS } from "./alfabetosDeRtf.ts";
import { type Destacado, escribirSubrayado, HUECO, loQueDestaca, signoDeDestacado, tachar } from "./destacado.ts";
import { loQueAnaden, MARCA_DE_SECCION } from "./encabezados.ts";
import { encabezadosDeRtf } from "./encabezadosDeRtf.ts";
import { escribirEnlacesDeRtf } from "./enlacesDeRtf.ts";
import { type Altura, escribirDetras } from "./exponentes.ts";
import { escribirFormulasDeRtf } from "./formulasDeRtf.ts";
import { conOrden, LETRA_DE_SERIE, type Grupo } from "./grupoDeRtf.ts";
import { ORDEN_DE_IMAGEN, quitarImagenesDeMas, senalarImagenesDeRtf } from "./imagenesDeRtf.ts";
import { IMAGEN_SIN_LEER } from "./imagenesPerdidas.ts";
import { NIVEL_MAS_BAJO, SIN_MARCA } from "./markdownDeRtf.ts";
import { formaDeParrafo, letrasDeAnchoFijo, sinForma } from "./programasDeRtf.ts";
import { CAMPO_VACIO, rellenarGuias } from "./office/paraRellenar.ts";
import { coloresVivos, resaltar } from "./respuestasDeRtf.ts";
import { type CeldaDeRtf, formaDeFila } from "./tablasDeRtf.ts";
import { signoDeCampo } from "./simbolos.ts";

/** Las partes del fichero que no son lo que se lee: los nombres de las letras, los estilos, las imágenes… */
const SIN_TEXTO =
  /^(?:\*|fonttbl|colortbl|stylesheet|info|pict|objdata|fldinst|xe|tc|header[lrf]?|footer[lrf]?|nonesttables|shprslt)$/;

const SIGNOS: Readonly<Record<string, string>> = {
  "\n": "\n", // TextEdit acaba así los párrafos
  "\r": "\n",
  par: "\n",
  line: "\v", // baja de renglón en el mismo párrafo
  cell: "\t",
  sect: "\n",
  page: "\n",
  nestcell: "\v",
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

/** Un campo con un signo y el resultado vacío. */
const SIGNO_DE_CAMPO =
  /\{\\\*\\fldinst((?:[\s{]|\\[a-z]+-?\d*)*)SYMBOL\s+(\d+)([^{}]*)(?=[}\s]+\{\\fldrslt(?:[\s{]|\\[a-z]+-?\d*)*\})/g;

/** La casilla de un formulario no tiene resultado: si está marcada lo dicen sus datos, y si no lo dicen, los de serie. */
const CASILLA = /\{\\\*\\fldinst(?:(?!\\fldrslt).){0,400}?FORMCHECKBOX(?:(?!\\fldrslt).){0,2000}/gs;

const escribirCasilla = (campo: string): string => {
  const [suyo, deSerie] = [/\\ffres(\d+)/, /\\ffdefres(\d+)/].map((dato) => dato.exec(campo)?.[1]);
  const estaMarcada = (suyo === undefined || suyo === "25" ? deSerie : suyo) === "1";
  return `{\\uc0\\u${estaMarcada ? 9746 : 9744} }${campo}`;
};

/** «LaTeX» y «TeX», con la «A» en alto y la «E» caída, pero tan grande como las demás: no es un subíndice. */
const LOGOTIPO = /(?:L\{\\up\d+\\fs\d+ A\})?T\{\\dn\d+ E\}X/g;

const RTF = Buffer.from("{\\rtf");
export const esRtf = (bytes: Uint8Array): boolean => RTF.equals(bytes.subarray(0, RTF.length));

/**
 * El número de página de un índice que nadie ha puesto al día: quien lo escribió dejó unos ceros en su sitio. Sin él, el
 * tabulador que lo lleva al margen parecería un hueco por rellenar.
 */
const PAGINA_SIN_PONER =
  /(?:\\tab\s+)?((?:\{\\field[^{}]*\{\\\*\\fldinst[^{}]*\}\s*\{\\fldrslt\s+)?\{\\field[^{}]*\{\\\*\\fldinst\s+PAGEREF [^{}]*\}\s*\{\\fldrslt) 0+\}/g;

/** Las ayudas de Windows guardan como notas las claves de cada tema y las palabras de su índice. */
const CLAVE_DE_AYUDA = /(?<![\p{L}\d])[#$K+]\s*\{\\footnote\b/gu;

const ESTILO_DE_TITULO = /\{\\s(\d+)(?!\d)[^{}]*?[\s}](?:heading|t(?:\\u237)?(?:[i\xed?]|\\'ed)tulo) ([1-9]);\}/gi;
/** El del título de todo el documento no lleva número; «TOC Title» es otra cosa. */
const ESTILO_DEL_DOCUMENTO = /\{\\s(\d+)(?!\d)[^{}]*?\\[a-z]+-?\d* (?:title|t(?:\\u237)?(?:[i\xed?]|\\'ed)tulo);\}/gi;

/** Lo que se lee en un RTF, el formato de WordPad y de TextEdit. Por dentro es un texto lleno de órdenes. */
export function textoDeRtf(bytes: Uint8Array): string {
  const fuente = escribirFormulasDeRtf(new TextDecoder("latin1").decode(bytes))
    .replace(
      SIGNO_DE_CAMPO,
      (_, formato: string, numero: string, opciones: string) =>
        `{${formato.replace(/\s+/g, "")}\\uc0\\u${signoDeCampo(numero, opciones).charCodeAt(0)}`,
    )
    .replace(CASILLA, escribirCasilla)
    .replace(PAGINA_SIN_PONER, "$1}")
    .replace(LOGOTIPO, (logotipo) => (logotipo.startsWith("L") ? "LaTeX" : "TeX"))
    .replace(CLAVE_DE_AYUDA, "{\\clave");
  const titulos = new Map(
    [ESTILO_DE_TITULO, ESTILO_DEL_DOCUMENTO].flatMap((estilos) =>
      [...fuente.matchAll(estilos)].map(([, estilo, nivel = 1]) => [estilo!, Number(nivel)] as const),
    ),
  );
  const [alfabetos, queDestaca, vivos] = [alfabetosDe(fuente), loQueDestaca(fuente), coloresVivos(fuente)];
  const leerGrupo = (grupo: string) =>
    leerFuente(grupo, new LectorDeRtf(alfabetos, new Map(), new Set(), new Map(), new Set()));
  const [enSecciones, encabezados] = encabezadosDeRtf(fuente, leerGrupo);
  const texto = quitarImagenesDeMas(
    leerFuente(
      senalarImagenesDeRtf(escribirEnlacesDeRtf(enSecciones, titulos)),
      new LectorDeRtf(alfabetos, titulos, queDestaca, vivos, letrasDeAnchoFijo(fuente)),
    ),
  );
  const anadidos = loQueAnaden(encabezados, texto);
  return texto
    .split(new RegExp(`\n?${MARCA_DE_SECCION}\n`))
    .map((seccion, i) => {
      const { arriba = [], abajo = [] } = anadidos[i] ?? {};
      return [...arriba.map((trozo) => `${trozo}\n`), seccion, ...abajo.map((trozo) => `\n${trozo}`)].join("");
    })
    .join("\n");
}

function leerFuente(fuente: string, lector: LectorDeRtf): string {
  const piezas = /\\([a-z]+)(-?\d+)? ?|\\'([\da-f]{2})|\\([^a-z])|([{}])|([^\\{}\r\n]+)/gi;
  for (let pieza = piezas.exec(fuente); pieza; pieza = piezas.exec(fuente)) {
    const [, orden, numero, byte, signo, llave, texto] = pieza;
    if (llave) lector.cambiarDeGrupo(llave);
    else if (byte) lector.leerByte(parseInt(byte, 16));
    else if (texto) lector.leerTexto(texto);
    else if (orden === "bin") piezas.lastIndex += Number(numero ?? 0);
    else lector.leerOrden(orden ?? signo!, numero);
  }
  return lector.acabarDelTodo();
}

class LectorDeRtf {
  readonly #alfabetoDe: (letra: number) => string;
  readonly #titulos: ReadonlyMap<string, number>;
  readonly #abiertos: Grupo[] = [];
  #grupo: Grupo = {
    callado: false,
    oculto: false,
    altura: 0,
    destacado: [],
    tachado: false,
    colores: {},
    enCuadro: false,
    letra: 0,
    repetidos: 1,
    esMarca: false,
    nivel: 0,
    enTabla: false,
    sangrias: {},
    guia: "",
    tamano: LETRA_DE_SERIE,
    centrado: false,
    titulo: 0,
  };
  /** Las letras en las que va el párrafo, y lo que se sangra. */
  readonly #letras = new Set<number>();
  #sangria = 0;
  readonly #deAnchoFijo: ReadonlySet<number>;
  /** La del párrafo que empieza: espera a saber lo que se sangra. */
  #marca = "";
  #acabaDeAbrirse = false;
  #empiezaParrafo = true;
  /** El de un párrafo de una celda, que sólo baja de renglón si le sigue otro: los dos son de la misma fila. */
  #salto = "";
  /** Las de la fila que se está leyendo, y cómo es la siguiente. */
  #celdas: CeldaDeRtf[] = [];
  #unidaA: CeldaDeRtf["unidaA"] = "ninguna";
  /** Los signos que repiten el último «\u» para los programas viejos. */
  #sobran = 0;
  /** Se juntan antes de leerlos, porque en chino o en japonés cada letra son dos. */
  #bytes: number[] = [];
  /** Los párrafos ya acabados. Si estuvieran en el texto, mirar detrás de qué va cada subíndice tardaría minutos. */
  readonly #parrafos: string[] = [];
  #texto = "";
  /** Los que esperan a que acabe el párrafo en el que están. */
  #cuadros: string[] = [];
  /** Los de una tabla, a que acabe ella. */
  #esperanALaTabla = false;
  readonly #queDestaca: ReadonlySet<Destacado>;
  readonly #vivos: ReadonlyMap<string, boolean>;
  /** Lo escrito en pequeño, más arriba o más abajo. */
  #movido: { readonly altura: Altura; readonly texto: string; readonly resaltado: boolean } | null = null;
  /** La de lo último que se ha escrito. */
  #altura: Altura = 0;

  constructor(
    alfabetoDe: (letra: number) => string,
    titulos: ReadonlyMap<string, number>,
    queDestaca: ReadonlySet<Destacado>,
    vivos: ReadonlyMap<string, boolean>,
    deAnchoFijo: ReadonlySet<number>,
  ) {
    this.#deAnchoFijo = deAnchoFijo;
    this.#vivos = vivos;
    this.#alfabetoDe = alfabetoDe;
    this.#titulos = titulos;
    this.#queDestaca = queDestaca;
  }

  cambiarDeGrupo(llave: string): void {
    this.#leerBytes();
    this.#sobran = 0;
    this.#acabaDeAbrirse = llave === "{";
    if (this.#acabaDeAbrirse) {
      this.#abiertos.push(this.#grupo);
      this.#grupo = { ...this.#grupo, aparte: undefined };
    } else {
      this.#cerrarLoAparte();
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
      if (!/(?:^|[\n\v])$/.test(this.acabar())) this.#escribir("\n");
      this.#grupo = { ...this.#grupo, callado: true };
    } else if (orden === ORDEN_DE_IMAGEN) this.#ponerImagen(numero === "1");
    else if (orden === "listtext") this.#grupo = { ...this.#grupo, esMarca: true };
    else if (orden === "footnote") this.#abrirAparte("nota", 1);
    else if (orden === "annotation") this.#abrirAparte("comentario", 1);
    // El de un cuadro va en las propiedades de su dibujo, que no se leen.
    else if (orden === "shptxt") this.#abrirAparte("cuadro", 2);
    else if (orden === "u" && numero) {
      this.#escribir(String.fromCharCode(Number(numero) & 0xffff));
      this.#sobran = this.#grupo.repetidos;
    } else if (orden === "par" && this.#grupo.enTabla && !this.#grupo.callado) {
      this.#leerBytes();
      this.#salto = "\v";
    } else if (/^(?:trowd|cellx|clv?mrg|row)$/.test(orden) && !this.#grupo.callado) this.#leerFila(orden, numero);
    else if (orden === "tab" && this.#grupo.enTabla) this.#escribir(" "); // no es otra celda
    else if (SIGNOS[orden]) this.#escribir(SIGNOS[orden]);
    else {
      this.#leerBytes();
      this.#grupo =
        orden === "s"
          ? { ...this.#grupo, titulo: this.#titulos.get(numero ?? "") ?? 0 }
          : conOrden(this.#grupo, orden, numero);
    }
  }

  /** Cómo son las celdas de una fila se dice delante de ella, o de su final. */
  #leerFila(orden: string, numero: string | undefined): void {
    this.#leerBytes();
    if (orden === "trowd") [this.#celdas, this.#unidaA] = [[], "ninguna"];
    else if (orden === "cellx") {
      this.#celdas.push({ hasta: Number(numero ?? 0), unidaA: this.#unidaA });
      this.#unidaA = "ninguna";
    } else if (orden !== "row") this.#unidaA = orden === "clmrg" ? "lado" : "encima";
    else {
      // Delante del tabulador con el que acaba: por él se sabe que es una fila.
      if (this.acabar().endsWith("\t")) this.#texto = `${this.#texto.slice(0, -1)}${formaDeFila(this.#celdas)}\t`;
      this.#escribir("\n");
    }
  }

  /** LibreOffice esconde las notas a los programas que no las conozcan, y las mete en lo elevado. */
  #abrirAparte(clase: "nota" | "comentario" | "cuadro", fuera: number): void {
    this.#grupo = {
      ...this.#grupo,
      callado: this.#abiertos.at(-fuera)?.callado ?? false,
      altura: 0,
      aparte: { clase, desde: this.acabar().length },
      enCuadro: clase === "cuadro" || this.#grupo.enCuadro,
    };
  }

  /** Una nota tiene sus párrafos, pero va dentro de otro; un cuadro, detrás del suyo. */
  #cerrarLoAparte(): void {
    if (!this.#grupo.aparte) return;
    const { clase, desde } = this.#grupo.aparte;
    const [texto, suyo] = [this.acabar().slice(0, desde), sinForma(this.#texto.slice(desde))];
    this.#texto = texto;
    if (clase === "cuadro") this.#cuadros.push(...[suyo.trim()].filter(Boolean));
    if (clase === "cuadro") return;
    const parrafos = suyo.split(/[\n\v]/).map((parrafo) => parrafo.trim());
    const nota = parrafos.filter(Boolean).join(" ");
    if (nota) this.#texto += ` [${clase === "comentario" ? "Comentario: " : ""}${nota}]`;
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
    else if (this.#grupo.altura !== 0 && texto !== "\n" && texto !== "\v") this.#mover(texto);
    else if (texto) {
      const { nivel, enTabla } = this.#grupo;
      const titulo = this.#grupo.titulo || Number(this.#esElDelDocumento(texto));
      const esPunto = !titulo && !enTabla;
      const sigueElPunto = this.#marca && esPunto ? String.fromCharCode(SIN_MARCA + Math.min(nivel, 8)) : "";
      const suya = enTabla ? this.#marca.replaceAll("\t", " ") : this.#marca;
      const marca = suya.trim() ? "\t".repeat(esPunto ? nivel : 0) + suya : sigueElPunto;
      this.#marca = "";
      if (this.#esperanALaTabla && !this.#grupo.enTabla) this.#ponerCuadros();
      const esTitulo = titulo > 0 && this.#empiezaParrafo && texto !== "\n";
      this.#empiezaParrafo = texto === "\n";
      const deTitulo = esTitulo ? String.fromCharCode(Math.min(titulo, NIVEL_MAS_BAJO)) : "";
      const salto = /^[\t\n]$/.test(texto) ? "" : this.#salto;
      this.#salto = "";
      this.#texto = this.acabar() + salto + deTitulo + marca;
      if (texto === "\n") this.#acabarForma();
      else if (esPunto && !this.#grupo.enCuadro && texto.trim()) {
        this.#letras.add(this.#grupo.letra);
        this.#sangria = (this.#grupo.sangrias.li ?? 0) + (this.#grupo.sangrias.fi ?? 0);
      }
      this.#poner(this.#destacar(texto), 0);
      if (texto !== "\n" || this.#grupo.enCuadro) return;
      if (this.#grupo.enTabla) this.#esperanALaTabla = true;
      else this.#ponerCuadros();
      this.#acabarParrafo();
    }
  }

  /** Quien no usa estilos escribe el título arriba del todo, en el centro, en negrita y más grande. */
  #esElDelDocumento(texto: string): boolean {
    const { enTabla, centrado, tamano, destacado, aparte } = this.#grupo;
    if (enTabla || aparte || !centrado || tamano <= LETRA_DE_SERIE || !destacado.includes("negrita")) return false;
    const hayAlgoDelante = this.#texto.trim() !== "" || this.#parrafos.some((uno) => uno.trim());
    return this.#empiezaParrafo && texto.trim() !== "" && !hayAlgoDelante;
  }

  #acabarForma(): void {
    const deAnchoFijo = [...this.#letras].every((letra) => this.#deAnchoFijo.has(letra));
    if (this.#letras.size > 0) this.#texto = this.acabar() + formaDeParrafo(this.#sangria, deAnchoFijo);
    const { guia, enTabla } = this.#grupo;
    if (guia && !enTabla) this.#texto = rellenarGuias(this.acabar(), guia === "tlul");
    this.#letras.clear();
  }

  /** Los de una nota van dentro de otro, que no ha acabado. */
  #acabarParrafo(): void {
    if ([this.#grupo, ...this.#abiertos].some(({ aparte }) => aparte)) return;
    this.#parrafos.push(this.#texto);
    this.#texto = "";
  }

  /** Detrás de su párrafo, como un cuadro. */
  #ponerImagen(esGrande: boolean): void {
    if (this.#grupo.callado || this.#cuadros.at(-1) === IMAGEN_SIN_LEER) return;
    const hayAlgoDelante = [this.acabar(), ...this.#parrafos].some((escrito) => escrito.trim());
    if (esGrande || hayAlgoDelante) this.#cuadros.push(IMAGEN_SIN_LEER);
  }

  #ponerCuadros(): void {
    this.#esperanALaTabla = false;
    for (const cuadro of this.#cuadros.splice(0)) this.#texto += `${cuadro}\n`;
  }

  #destacar(texto: string): string {
    if (/^[\t\n\v]$/.test(texto)) return texto;
    const { destacado, tachado, colores } = this.#grupo;
    if (tachado) return tachar(texto);
    // Lo repasado con el rotulador siempre quiere decir algo.
    const importa = Object.entries(colores).some(
      ([cual, color = "0"]) => this.#vivos.get(color) || (cual !== "cf" && this.#vivos.has(color)),
    );
    const suyos = new Set<Destacado>([...destacado, ...(importa ? ["negrita" as const] : [])]);
    const escrito = [...suyos]
      .filter((uno) => this.#queDestaca.has(uno))
      .reduce(
        (dentro, uno) => signoDeDestacado(uno, true) + dentro + signoDeDestacado(uno, false),
        destacado.includes("subrayado") ? escribirSubrayado(texto) : texto,
      );
    const enColor = Object.values(colores).some((color = "0") => this.#vivos.has(color));
    const estaSubrayado = destacado.includes("subrayado") && this.#queDestaca.size > 0;
    return enColor || estaSubrayado ? resaltar(escrito) : escrito;
  }

  #mover(texto: string): void {
    const { altura } = this.#grupo;
    if (this.#movido?.altura !== altura) this.acabar();
    const resaltado = this.#destacar(texto) !== texto;
    this.#movido = { altura, texto: (this.#movido?.texto ?? "") + texto, resaltado };
  }

  #poner(texto: string, altura: Altura, resaltado = false): void {
    const escrito = escribirDetras(this.#texto, this.#altura, texto, altura);
    this.#texto += resaltado ? resaltar(escrito) : escrito;
    this.#altura = altura;
  }

  acabarDelTodo(): string {
    this.#leerBytes();
    this.#acabarForma();
    if (this.#cuadros.length > 0 && /[^\n]$/.test(this.acabar())) this.#texto += "\n";
    this.#ponerCuadros();
    // Lo tachado puede venir en varios trozos.
    return [...this.#parrafos, this.acabar()]
      .join("")
      .replace(/~~( *)~~/g, "$1")
      .replace(CAMPO_VACIO, HUECO);
  }

  acabar(): string {
    const movido = this.#movido;
    this.#movido = null;
    if (movido) this.#poner(movido.texto, movido.altura, movido.resaltado);
    return this.#texto;
  }
}
