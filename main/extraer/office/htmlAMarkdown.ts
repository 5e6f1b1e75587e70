import type { MetadatosDeFuente } from "../../../bridge/contrato/fuentes.ts";
import { destacarNegritas, destacarPintadas } from "../celdasPintadas.ts";
import {
  celdaEnNegrita,
  type Destacado,
  destacarRotulos,
  escribirDestacado,
  loQueDestaca,
  ordenarDestacado,
  quitarDestacado,
  signoDeDestacado,
  tachar,
  vaEnNegrita,
} from "../destacado.ts";
import { type Altura, escribirDetras } from "../exponentes.ts";
import { IMAGEN_SIN_LEER } from "../imagenesPerdidas.ts";
import {
  BAJAR_DE_RENGLON,
  bloqueDeCodigo,
  type Celda,
  decodificarEntidades,
  escaparLinea,
  escaparPunto,
  escaparSignos,
  LARGO_DE_TITULO,
  separarCeldas,
  tablaMarkdown,
  unirBloques,
} from "../markdown.ts";
import { FIN_DE_RENGLON, programaEnCelda } from "../renglonesDeCelda.ts";
import { buscarLasBuenas, destacarOpcion, marcarLaBuena } from "../respuestas.ts";
import { MARCA_DE_COLOR } from "./celdasEnColor.ts";
import { separarColumnas } from "./columnasDeWord.ts";
import { MARCA_DE_IMAGEN, MARCA_DE_IMAGEN_EN_SU_SITIO } from "./figurasDeWord.ts";
import { escribirIsotopos } from "./isotoposDeWord.ts";
import { esMarcaDeMarkdown, ListasColgadas } from "./listasColgadas.ts";
import { VINETA } from "./numeracionDeWord.ts";
import { MARCA_DE_LISTA } from "./prepararWord.ts";
import { destacarRotulados, Resaltado } from "./resaltadoDeWord.ts";

export type Estructura = NonNullable<MetadatosDeFuente["estructura"]>;

type Modo =
  | { readonly tipo: "nada" | "parrafo" | "punto" | "codigo" }
  | { readonly tipo: "titulo"; readonly nivel: number };

const NADA: Modo = { tipo: "nada" };

interface ListaAbierta {
  readonly numerada: boolean;
  punto: number;
  /** Lo que ocupa la marca de su último punto: lo que va dentro se sangra eso, o Markdown lo pondría fuera. */
  sangria: number;
  /** La del punto de antes, si el de ahora puede ser otro párrafo suyo. */
  deAntes: number;
  /** Cuántos bloques había delante. */
  readonly desde: number;
}

/** Un punto ya escrito, y de cuántas listas está dentro. */
interface PuntoEscrito {
  readonly hondo: number;
  /** Con «a)» o «1.2.», que Markdown toma por un párrafo. */
  readonly comoParrafo: boolean;
}

/** «a) Lyon   b) París», o «V / F», con una subrayada o en otro color: es como si fuera en negrita. */
const OPCION_SUBRAYADA = /<(u|font)>(\s*(?:\(?[a-h][).]\s[^<]*|(?:V|F|Verdader[oa]|Fals[oa])\s*))<\/\1>/gi;

/** De HTML a Markdown en una sola pasada: los documentos largos traen megas de etiquetas. */
export function htmlAMarkdown(html: string): { markdown: string; estructura: Estructura } {
  const pasada = new Pasada(html);
  for (const [, cierre, nombre, atributos, texto] of escribirIsotopos(html)
    .replace(OPCION_SUBRAYADA, "<mark>$2</mark>")
    .matchAll(/<(\/?)([a-z\d]+)([^>]*)>|([^<]+|<)/gi)) {
    if (texto !== undefined) pasada.escribir(decodificarEntidades(texto));
    else pasada.etiqueta(nombre!.toLowerCase(), cierre === "", atributos!);
  }
  return pasada.acabar();
}

const DESTACADOS: Readonly<Record<string, Destacado>> = {
  strong: "negrita",
  mark: "negrita",
  u: "subrayado",
  em: "cursiva",
};

const leerAtributo = (atributos: string, nombre: string): string =>
  decodificarEntidades(new RegExp(`\\b${nombre}="([^"]*)"`).exec(atributos)?.[1] ?? "");

class Pasada {
  readonly #destacados: ReadonlySet<Destacado>;
  readonly #bloques: string[] = [];
  readonly #listas: ListaAbierta[] = [];
  /** De cada bloque que es un punto, cómo se ha escrito. */
  readonly #puntos = new Map<number, PuntoEscrito>();
  readonly #colgadas = new ListasColgadas(this.#bloques);
  /** El último punto de la última lista cerrada, y dónde acaba. */
  #cerrado = { sangria: 0, hasta: 0 };
  readonly #cuenta = { titulos: 0, listas: 0, tablas: 0 };
  /** Cuáles son opciones de un test que van resaltadas. */
  readonly #resaltados = new Set<number>();
  readonly #rotulados = new Set<number>();
  readonly #enNegrita = new Set<number>();
  readonly #resaltado: Resaltado;
  /** Cuántas marcas de cada clase hay abiertas. */
  readonly #abiertas = new Map<Destacado, number>();
  #pendiente = "";
  #modo: Modo = NADA;
  /** El número con que el documento enseña el párrafo abierto. */
  #marca: string | null = null;
  /** Lo escrito en pequeño, más arriba o más abajo. */
  #movido: { readonly altura: Altura; texto: string } | null = null;
  /** La de lo último que se ha escrito. */
  #altura: Altura = 0;
  /** El párrafo abierto lleva una imagen, que se lee detrás de él. */
  #hayImagen = false;
  #empiezaPorUna = false;
  #hayImagenEnLaCelda = false;
  /** Dónde empieza lo tachado. */
  #tachado = 0;
  /** Dónde empieza un programa en su celda. */
  #deLaCelda = 0;
  #notas = 0;
  #filas: Celda[][] = [];
  /** Las celdas que van enteras resaltadas. */
  #celdasResaltadas = new Set<Celda>();
  readonly #celdasEnColor = new Set<Celda>();
  readonly #celdasEnNegrita = new Set<Celda>();
  #fila: Celda[] | null = null;
  #celda: string | null = null;
  /** El fondo de la celda o del recuadro abiertos es de un color. */
  #enColor = false;
  #tamanoDeCelda = { ancho: 1, alto: 1 };
  #anidadas = 0;

  constructor(html: string) {
    this.#destacados = loQueDestaca(html);
    this.#resaltado = new Resaltado(html);
  }

  escribir(texto: string, altura?: Altura): void {
    if (altura === undefined) this.#resaltado.escribir(texto); // lo escrito en pequeño llega dos veces
    if (this.#movido) return void (this.#movido.texto += texto);
    const escrito = escribirDetras(this.#celda ?? this.#pendiente, this.#altura, texto, altura ?? 0);
    if (quitarDestacado(texto)) this.#altura = altura ?? 0;
    if (this.#celda === null) this.#pendiente += escrito;
    else this.#celda += escrito;
  }

  etiqueta(nombre: string, abre: boolean, atributos: string): void {
    const nivel = /^h([1-6])$/.exec(nombre)?.[1];
    if (nivel && this.#celda !== null) return this.#parrafo(abre);
    if (nivel) return this.#cambiarModo(abre ? { tipo: "titulo", nivel: Number(nivel) } : NADA);
    switch (nombre) {
      case "strong":
      case "u":
      case "mark":
      case "font":
        this.#resaltado.marcar(nombre, abre);
        return this.#destacar(nombre, abre);
      case "em":
        return this.#destacar(nombre, abre);
      case "s":
        return this.#tachar(abre);
      case "p":
        return this.#parrafo(abre);
      case "pre":
        return this.#celda === null ? this.#cambiarModo(abre ? { tipo: "codigo" } : NADA) : this.#programa(abre);
      case "br":
        return this.escribir(this.#celda === null ? "\n" : this.#finDeRenglon());
      case "input":
        return this.escribir(leerAtributo(atributos, "checked") ? "☒" : "☐");
      case "a":
        return this.#marcador(leerAtributo(atributos, "id"));
      case "sup":
        return abre ? this.#mover(1) : this.#asentar();
      case "sub":
        return abre ? this.#mover(-1) : this.#asentar();
      case "ul":
      case "ol":
        return this.#lista(nombre === "ol", abre);
      case "li":
        return this.#punto(abre, leerAtributo(atributos, "id"));
      case "table":
      case "tr":
      case "td":
      case "th":
        return this.#tabla(nombre, abre, atributos);
      default:
    }
  }

  /** Una misma negrita puede venir dos veces, una dentro de otra: la de su estilo y la suya, o la del rotulador. */
  #destacar(nombre: string, abre: boolean): void {
    const destacado = DESTACADOS[nombre];
    if (!destacado || !this.#destacados.has(destacado)) return;
    const abiertas = (this.#abiertas.get(destacado) ?? 0) + (abre ? 1 : -1);
    this.#abiertas.set(destacado, abiertas);
    if (abiertas !== Number(abre)) return;
    const signo = signoDeDestacado(destacado, abre);
    if (this.#celda === null) this.#pendiente += signo;
    else this.#celda += signo;
  }

  #parrafo(abre: boolean): void {
    // Varios párrafos dentro de una celda o de un punto van seguidos.
    if (this.#celda !== null || this.#modo.tipo === "punto") {
      if (!abre) this.escribir(this.#celda === null ? " " : this.#finDeRenglon());
    } else this.#cambiarModo(abre ? { tipo: "parrafo" } : NADA);
  }

  /** Los de una tabla metida en una celda no son renglones de la celda. */
  #finDeRenglon = (): string => (this.#anidadas === 0 ? FIN_DE_RENGLON : " ");

  #marcador(id: string): void {
    // La llamada a una nota trae sus corchetes, y nunca es una potencia.
    if (/^(?:foot|end)note-ref-/.test(id)) this.#asentar();
    if (id.startsWith(MARCA_DE_IMAGEN)) this.#dejarImagen(id === MARCA_DE_IMAGEN_EN_SU_SITIO);
    if (id === MARCA_DE_COLOR) this.#enColor = this.#anidadas === 0;
    this.#colgadas.leerMarcador(id);
    if (!id.startsWith(MARCA_DE_LISTA)) return;
    const marca = id.slice(MARCA_DE_LISTA.length);
    if (this.#celda === null) this.#marca = marca;
    else this.escribir(marca === VINETA ? "• " : `${marca} `);
  }

  /** El de una celda. */
  #programa(abre: boolean): void {
    const celda = this.#celda ?? "";
    if (abre) this.#deLaCelda = celda.length;
    else this.#celda = celda.slice(0, this.#deLaCelda) + programaEnCelda(celda.slice(this.#deLaCelda));
  }

  #tachar(abre: boolean): void {
    const escrito = this.#celda ?? this.#pendiente;
    if (abre) return void (this.#tachado = escrito.length);
    const tachado = escrito.slice(this.#tachado);
    const conRaya = escrito.slice(0, this.#tachado) + tachar(tachado);
    if (this.#celda === null) this.#pendiente = conRaya;
    else this.#celda = conRaya;
  }

  #mover(altura: Altura): void {
    this.#movido ??= { altura, texto: "" };
  }

  #asentar(): void {
    if (!this.#movido) return;
    const { texto, altura } = this.#movido;
    this.#movido = null;
    this.escribir(texto, altura);
  }

  #lista(numerada: boolean, abre: boolean): void {
    if (this.#celda !== null) return this.escribir(" ");
    this.#volcar();
    if (abre) {
      if (this.#listas.length === 0) this.#cuenta.listas += 1;
      else this.#seguirElPunto(this.#listas[0]!);
      this.#listas.push({ numerada, punto: 0, sangria: 0, deAntes: 0, desde: this.#bloques.length });
    } else {
      this.#cerrado = { sangria: this.#listas.pop()?.sangria ?? 0, hasta: this.#bloques.length };
      if (this.#listas.length === 0) this.#colgadas.cerrar();
    }
    this.#modo = this.#listas.length > 0 ? { tipo: "punto" } : NADA;
  }

  /** Una fórmula centrada cierra la lista, y los apartados que la siguen llegan en un punto vacío: son del de antes. */
  #seguirElPunto(lista: ListaAbierta): void {
    const { sangria, hasta } = this.#cerrado;
    const enMedio = this.#bloques[hasta] ?? "";
    const estaVacia = this.#listas.length === 1 && lista.desde === this.#bloques.length;
    if (!estaVacia || hasta !== lista.desde - 1 || /^[#|`~]/.test(enMedio)) return;
    lista.sangria = sangria;
    this.#bloques[hasta] = enMedio.replace(/^/gm, " ".repeat(sangria));
  }

  #punto(abre: boolean, id: string): void {
    if (this.#celda !== null) return this.escribir(" ");
    this.#volcar();
    const lista = this.#listas.at(-1);
    if (abre && lista) {
      lista.punto += 1;
      this.#colgadas.abrirPunto();
      lista.deAntes = lista.sangria;
      lista.sangria = 0;
      // Las notas van al final, con el número que llevan en el texto: «[1]».
      if (/^(?:foot|end)note-/.test(id)) this.#marca = `[${(this.#notas += 1)}]`;
    }
    this.#modo = lista ? { tipo: "punto" } : NADA;
  }

  #tabla(nombre: "table" | "tr" | "td" | "th", abre: boolean, atributos: string): void {
    // Markdown no tiene tablas dentro de una celda: la de dentro queda como texto de la celda de fuera.
    if (this.#anidadas > 0 || (nombre === "table" && this.#celda !== null)) {
      if (nombre === "table") this.#anidadas += abre ? 1 : -1;
      return this.escribir(" ");
    }
    if (nombre === "table") return abre ? this.#abrirTabla() : this.#cerrarTabla();
    if (nombre === "tr") {
      if (abre) this.#fila = [];
      else if (this.#fila) this.#filas.push(this.#fila);
    } else if (abre) {
      this.#celda = "";
      this.#hayImagenEnLaCelda = false;
      this.#enColor = false;
      this.#resaltado.empezar();
      this.#tamanoDeCelda = {
        ancho: Number(leerAtributo(atributos, "colspan")) || 1,
        alto: Number(leerAtributo(atributos, "rowspan")) || 1,
      };
    } else {
      // Una imagen sola en su celda puede ser lo que dice de qué es la fila.
      if (this.#hayImagenEnLaCelda && !this.#celda?.trim()) this.#celda = IMAGEN_SIN_LEER;
      else this.#hayImagen ||= this.#hayImagenEnLaCelda;
      const celda = { texto: ordenarDestacado(this.#celda ?? ""), ...this.#tamanoDeCelda };
      this.#fila?.push(celda);
      if (this.#resaltado.vaEntero) this.#celdasResaltadas.add(celda);
      if (this.#enColor) this.#celdasEnColor.add(celda);
      if (celdaEnNegrita(this.#celda ?? "")) this.#celdasEnNegrita.add(celda);
      this.#celda = null;
      this.#resaltado.empezar();
    }
  }

  #abrirTabla(): void {
    this.#volcar();
    this.#filas = [];
  }

  #cerrarTabla(): void {
    const tabla = tablaMarkdown(
      separarCeldas(destacarNegritas(this.#destacarLasBuenas(), this.#celdasEnNegrita)).flatMap(separarColumnas),
    );
    this.#celdasEnNegrita.clear();
    if (!tabla) return;
    this.#bloques.push(tabla);
    this.#cuenta.tablas += 1;
  }

  /** Las opciones de un test pueden ir en una tabla, cada una en su celda y con otra al lado para marcarla. */
  #destacarLasBuenas(): readonly Celda[][] {
    const celdas = this.#filas.flat().filter(({ texto }) => texto.trim());
    const buscar = (marcadas: ReadonlySet<Celda>) =>
      buscarLasBuenas(
        celdas.map(({ texto }) => texto),
        new Set(celdas.flatMap((celda, i) => (marcadas.has(celda) ? [i] : []))),
      );
    const [porSuLetra, porSuFondo] = [buscar(this.#celdasResaltadas), buscar(this.#celdasEnColor)];
    const lasBuenas = new Set([...(porSuLetra.size > 0 ? porSuLetra : porSuFondo)].map((i) => celdas[i]));
    const pintadas = destacarPintadas(this.#filas, this.#celdasEnColor);
    this.#celdasResaltadas.clear();
    this.#celdasEnColor.clear();
    return pintadas.map((fila) =>
      fila.map((celda) =>
        lasBuenas.has(celda) ? { ...celda, texto: destacarOpcion(quitarDestacado(celda.texto)) } : celda,
      ),
    );
  }

  #cambiarModo(modo: Modo): void {
    this.#volcar();
    this.#modo = modo;
  }

  #volcar(): void {
    const pendiente = this.#pendiente;
    this.#pendiente = "";
    const bloque =
      this.#modo.tipo === "codigo"
        ? bloqueDeCodigo(quitarDestacado(pendiente).split("\n"))
        : this.#comoBloque(pendiente);
    if (bloque && (this.#resaltado.vaEntero || this.#enColor)) this.#resaltados.add(this.#bloques.length);
    if (bloque && this.#resaltado.vaRotulado) this.#rotulados.add(this.#bloques.length);
    const esTexto = this.#modo.tipo === "parrafo" || this.#modo.tipo === "punto";
    if (bloque && esTexto && vaEnNegrita(pendiente)) this.#enNegrita.add(this.#bloques.length);
    if (bloque) this.#bloques.push(bloque);
    if (this.#hayImagen) this.#ponerImagen();
    this.#empiezaPorUna = false;
    this.#marca = null;
    this.#resaltado.empezar();
    this.#enColor = false;
  }

  /** La que abre un párrafo se lee delante de su pie, y es otra que la del párrafo de antes. */
  #dejarImagen(vaEnSuSitio: boolean): void {
    const loAbre = vaEnSuSitio && this.#modo.tipo === "parrafo" && !quitarDestacado(this.#pendiente).trim();
    if (this.#celda !== null) this.#hayImagenEnLaCelda = true;
    else if (!loAbre) this.#hayImagen = true;
    else if (!this.#empiezaPorUna) {
      this.#empiezaPorUna = true;
      this.#bloques.push(IMAGEN_SIN_LEER);
    }
  }

  /** Varias seguidas son una. Dentro de un punto lleva su sangría. */
  #ponerImagen(): void {
    this.#hayImagen = false;
    if (this.#bloques.at(-1)?.endsWith(IMAGEN_SIN_LEER)) return;
    this.#bloques.push((this.#modo.tipo === "punto" ? this.#sangrar(this.#listas) : "") + IMAGEN_SIN_LEER);
  }

  #comoBloque(escrito: string): string {
    const texto = escaparSignos(
      ordenarDestacado(escrito)
        .replace(/[ \t]+/g, " ")
        .replace(/ ?\n ?/g, "\n")
        .trim(),
    );
    // «4.», sin nada más, lleva sus apartados debajo, o es el sitio de una respuesta.
    if (!texto && !(this.#modo.tipo === "punto" && /^\d/.test(this.#marca ?? ""))) return "";
    const enUnaLinea = texto.replaceAll("\n", " ");
    const lista = this.#listas.at(-1);
    if (this.#modo.tipo === "titulo" && enUnaLinea.length <= LARGO_DE_TITULO) {
      this.#cuenta.titulos += 1;
      const numero = this.#marca && this.#marca !== VINETA ? `${this.#marca} ` : "";
      return `${"#".repeat(this.#modo.nivel)} ${numero}${quitarDestacado(enUnaLinea)}`;
    }
    if (this.#modo.tipo === "punto" && lista) {
      const marca = this.#marca ?? (lista.numerada ? `${lista.punto}.` : VINETA);
      // Sin viñeta es el segundo párrafo del punto de antes, y lo que venga dentro también es de él.
      if (marca === "") lista.sangria = lista.deAntes;
      if (marca === "" && lista.punto === 1) this.#seguirElPunto(lista);
      const deFuera = this.#listas.length === 1;
      if (deFuera && lista.desde === this.#bloques.length) {
        this.#colgadas.colgarDelEnunciado(marca, this.#puntos.has(lista.desde - 1));
      }
      if (deFuera) this.#colgadas.colgarDeOtra(marca);
      const sangria = this.#sangrar(marca === "" ? this.#listas : this.#listas.slice(0, -1));
      const comoParrafo = !esMarcaDeMarkdown(marca);
      if (!comoParrafo) lista.sangria = marca.length + 1;
      if (deFuera) this.#colgadas.apuntarPunto(marca, lista.sangria);
      this.#apuntarPunto({ hondo: this.#listas.length + Number(marca === ""), comoParrafo });
      const renglones = texto.split("\n").map(escaparPunto);
      return `${sangria}${marca ? `${marca} ` : ""}${renglones.join(`${BAJAR_DE_RENGLON}${sangria}${" ".repeat(lista.sangria)}`)}`;
    }
    if (this.#marca) return `${this.#marca} ${enUnaLinea}`;
    return texto.split("\n").map(escaparLinea).join(BAJAR_DE_RENGLON);
  }

  #sangrar(listas: readonly ListaAbierta[]): string {
    return " ".repeat(listas.reduce((suma, una) => suma + una.sangria, this.#colgadas.sangria));
  }

  #apuntarPunto(punto: PuntoEscrito): void {
    const anterior = this.#puntos.get(this.#bloques.length - 1);
    if (anterior && !anterior.comoParrafo && !punto.comoParrafo && anterior.hondo > punto.hondo) {
      this.#colgarDeSuLetra(punto.hondo);
    }
    this.#puntos.set(this.#bloques.length, punto);
  }

  /**
   * Lo que cuelga de «d)» va sin sangría, y con una viñeta de fuera detrás parecerían puntos de una misma lista: entonces
   * cada letra se escribe como otro punto, con lo suyo dentro.
   */
  #colgarDeSuLetra(hondo: number): void {
    const deDentro: number[] = [];
    for (let i = this.#bloques.length - 1; ; i--) {
      const punto = this.#puntos.get(i);
      if (!punto || punto.hondo < hondo || (punto.hondo === hondo && !punto.comoParrafo)) return;
      deDentro.push(i);
      if (punto.hondo > hondo) continue;
      for (const uno of deDentro.splice(0)) this.#bloques[uno] = this.#bloques[uno]!.replace(/^/gm, "  ");
      this.#bloques[i] = this.#bloques[i]!.replace(/ {2}(?=\S)/, "- ");
      this.#puntos.set(i, { hondo, comoParrafo: false });
    }
  }

  acabar(): { markdown: string; estructura: Estructura } {
    this.#volcar();
    const conRotulos = destacarRotulos(marcarLaBuena(this.#bloques, this.#resaltados), this.#enNegrita);
    const conLaBuena = conRotulos.map(escribirDestacado);
    const escritos = destacarRotulados(conLaBuena, this.#rotulados);
    return {
      markdown: escritos.every((bloque) => bloque === IMAGEN_SIN_LEER) ? "" : unirBloques(escritos),
      estructura: { formato: "markdown", ...this.#cuenta },
    };
  }
}
