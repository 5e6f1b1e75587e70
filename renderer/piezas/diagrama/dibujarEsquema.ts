import type { INode } from "markmap-common";
import { Transformer } from "markmap-lib/no-plugins";
import { Markmap } from "markmap-view";
import { leerFormula } from "../lectura/analizar.ts";
import { dibujarFormula } from "../lectura/dibujarFormula.ts";
import { enlaceSeguro } from "../lectura/enlaceSeguro.ts";
import { colgarDeSuTitulo } from "./colgarDeSuTitulo.ts";

/** El trozo que está leyendo el lector, y por dónde va. */
interface PorLeer {
  readonly src: string;
  pos: number;
  push(tipo: string, etiqueta: string, nivel: number): { content: string };
}

// Sin extensiones: las suyas cargan guiones de fuera, y la de la cabecera mete el título como HTML.
const lector = new Transformer([]);
lector.md.set({ html: false });
lector.md.renderer.rules.image = (trozos: readonly { readonly content: string }[], sitio: number) =>
  `[imagen: ${escaparHtml(trozos[sitio]?.content ?? "")}]`;
// Sus subíndices y superíndices se llevan por delante las potencias: «a^2+b^2» quedaba como «a» elevado a «2+b».
lector.md.disable(["sub", "sup"]);
lector.md.inline.ruler.before("escape", "formula", (estado: PorLeer, callado: boolean) => {
  const formula = leerFormula(estado.src.slice(estado.pos));
  if (!formula) return false;
  if (!callado) estado.push("formula", "", 0).content = formula.tex;
  estado.pos += formula.raw.length;
  return true;
});
lector.md.renderer.rules.formula = (trozos: readonly { readonly content: string }[], sitio: number) =>
  escribirFormula(trozos[sitio]?.content ?? "");
lector.md.validateLink = (direccion: string) => enlaceSeguro(direccion) !== null;

const AIRE = 40;
const CABECERA = /^---\r?\n([\s\S]*?)\r?\n---\r?\n/;

function leerArbol(texto: string): INode {
  const cabecera = CABECERA.exec(texto);
  const { root } = lector.transform(colgarDeSuTitulo(texto.slice(cabecera?.[0].length ?? 0)));
  const titulo = /^title:\s*["']?(.*?)["']?\s*$/m.exec(cabecera?.[1] ?? "")?.[1];
  return { ...root, content: root.content || escaparHtml(titulo ?? "") } as INode;
}

function escribirFormula(tex: string): string {
  const hueco = document.createElement("span");
  if (!dibujarFormula(tex, hueco, false)) return escaparHtml(tex);
  // La copia para lectores de pantalla saldría escrita otra vez en el dibujo suelto.
  hueco.querySelector(".katex-mathml")?.remove();
  return hueco.innerHTML;
}

const escaparHtml = (texto: string) => texto.replaceAll("&", "&amp;").replaceAll("<", "&lt;").replaceAll(">", "&gt;");

export async function dibujarEsquema(texto: string, donde: HTMLElement): Promise<void> {
  const dibujo = document.createElementNS("http://www.w3.org/2000/svg", "svg");
  donde.replaceChildren(dibujo);
  const mapa = Markmap.create(dibujo, {
    duration: 0,
    maxWidth: 320,
    // La rueda es de la página; con Ctrl, acerca el mapa.
    pan: false,
    scrollForPan: true,
    color: (nodo) => (nodo.state.depth === 1 ? "var(--accion)" : "var(--texto-3)"),
  });
  await mapa.setData(leerArbol(texto));
  const { x1, x2, y1, y2 } = mapa.state.rect;
  // En papel no se puede desplazar: el hueco toma la forma del mapa, que no cuenta sus rayas ni sus círculos.
  dibujo.style.setProperty("--proporcion", String(Math.max(0.5, (x2 - x1) / (y2 - y1 + AIRE))));
  await mapa.fit();
}
