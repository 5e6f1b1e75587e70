import type { MetadatosDeFuente } from "../../../bridge/contrato/fuentes.ts";
import { decodificarEntidades, escaparLinea, tablaMarkdown, unirBloques } from "../markdown.ts";

export type Estructura = NonNullable<MetadatosDeFuente["estructura"]>;

type Modo = { readonly tipo: "nada" | "parrafo" | "punto" } | { readonly tipo: "titulo"; readonly nivel: number };

const NADA: Modo = { tipo: "nada" };

/** De HTML a Markdown en una sola pasada: los documentos largos traen megas de etiquetas. */
export function htmlAMarkdown(html: string): { markdown: string; estructura: Estructura } {
  const pasada = new Pasada();
  for (const [, cierre, nombre, texto] of html.matchAll(/<(\/?)([a-z\d]+)[^>]*>|([^<]+|<)/gi)) {
    if (texto !== undefined) pasada.escribir(decodificarEntidades(texto));
    else pasada.etiqueta(nombre!.toLowerCase(), cierre === "");
  }
  return pasada.acabar();
}

class Pasada {
  readonly #bloques: string[] = [];
  readonly #listas: { readonly numerada: boolean; punto: number }[] = [];
  readonly #cuenta = { titulos: 0, listas: 0, tablas: 0 };
  #pendiente = "";
  #modo: Modo = NADA;
  #filas: string[][] = [];
  #fila: string[] | null = null;
  #celda: string | null = null;
  #anidadas = 0;

  escribir(texto: string): void {
    if (this.#celda === null) this.#pendiente += texto;
    else this.#celda += texto;
  }

  etiqueta(nombre: string, abre: boolean): void {
    const nivel = /^h([1-6])$/.exec(nombre)?.[1];
    if (nivel) return this.#cambiarModo(abre ? { tipo: "titulo", nivel: Number(nivel) } : NADA);
    switch (nombre) {
      case "p":
        return this.#parrafo(abre);
      case "br":
        return this.escribir(this.#celda === null ? "\n" : " ");
      case "ul":
      case "ol":
        return this.#lista(nombre === "ol", abre);
      case "li":
        return this.#punto(abre);
      case "table":
      case "tr":
      case "td":
      case "th":
        return this.#tabla(nombre, abre);
      default:
    }
  }

  #parrafo(abre: boolean): void {
    // Varios párrafos dentro de una celda o de un punto van seguidos.
    if (this.#celda !== null || this.#modo.tipo === "punto") {
      if (!abre) this.escribir(" ");
    } else this.#cambiarModo(abre ? { tipo: "parrafo" } : NADA);
  }

  #lista(numerada: boolean, abre: boolean): void {
    if (this.#celda !== null) return;
    this.#volcar();
    if (abre) {
      if (this.#listas.length === 0) this.#cuenta.listas += 1;
      this.#listas.push({ numerada, punto: 0 });
    } else this.#listas.pop();
    this.#modo = this.#listas.length > 0 ? { tipo: "punto" } : NADA;
  }

  #punto(abre: boolean): void {
    if (this.#celda !== null) return;
    this.#volcar();
    const lista = this.#listas.at(-1);
    if (abre && lista) lista.punto += 1;
    this.#modo = lista ? { tipo: "punto" } : NADA;
  }

  #tabla(nombre: "table" | "tr" | "td" | "th", abre: boolean): void {
    // Markdown no tiene tablas dentro de una celda: la de dentro queda como texto de la celda de fuera.
    if (this.#anidadas > 0 || (nombre === "table" && this.#celda !== null)) {
      if (nombre === "table") this.#anidadas += abre ? 1 : -1;
      return this.escribir(" ");
    }
    if (nombre === "table") return abre ? this.#abrirTabla() : this.#cerrarTabla();
    if (nombre === "tr") {
      if (abre) this.#fila = [];
      else if (this.#fila) this.#filas.push(this.#fila);
    } else if (abre) this.#celda = "";
    else {
      this.#fila?.push(this.#celda ?? "");
      this.#celda = null;
    }
  }

  #abrirTabla(): void {
    this.#volcar();
    this.#filas = [];
  }

  #cerrarTabla(): void {
    const tabla = tablaMarkdown(this.#filas);
    if (!tabla) return;
    this.#bloques.push(tabla);
    this.#cuenta.tablas += 1;
  }

  #cambiarModo(modo: Modo): void {
    this.#volcar();
    this.#modo = modo;
  }

  #volcar(): void {
    const texto = this.#pendiente
      .replace(/[ \t]+/g, " ")
      .replace(/ ?\n ?/g, "\n")
      .trim();
    this.#pendiente = "";
    if (texto) this.#bloques.push(this.#comoBloque(texto));
  }

  #comoBloque(texto: string): string {
    const enUnaLinea = texto.replaceAll("\n", " ");
    if (this.#modo.tipo === "titulo") {
      this.#cuenta.titulos += 1;
      return `${"#".repeat(this.#modo.nivel)} ${enUnaLinea}`;
    }
    const lista = this.#listas.at(-1);
    if (this.#modo.tipo === "punto" && lista) {
      const marca = lista.numerada ? `${lista.punto}.` : "-";
      return `${"  ".repeat(this.#listas.length - 1)}${marca} ${enUnaLinea}`;
    }
    return texto.split("\n").map(escaparLinea).join("\n");
  }

  acabar(): { markdown: string; estructura: Estructura } {
    this.#volcar();
    return { markdown: unirBloques(this.#bloques), estructura: { formato: "markdown", ...this.#cuenta } };
  }
}
