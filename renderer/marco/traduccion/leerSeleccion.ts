import { sacarFraseDeContexto } from "../../piezas/lectura/index.ts";

export interface Seleccion {
  readonly texto: string;
  /** La frase en la que está. */
  readonly contexto: string | null;
  readonly dentroDe: Element | null;
}

const BLOQUES = "p, li, td, th, h1, h2, h3, h4, blockquote, article, section, div";

/** Lo subrayado en el campo donde se escribe o, si no se escribe en ninguno, en la página. */
export function leerSeleccion(): Seleccion | null {
  const { activeElement: enfocado } = document;
  return enfocado instanceof HTMLTextAreaElement || enfocado instanceof HTMLInputElement
    ? leerDelCampo(enfocado)
    : leerDeLaPagina();
}

function leerDelCampo(campo: HTMLTextAreaElement | HTMLInputElement): Seleccion | null {
  const { value, selectionStart: desde, selectionEnd: hasta } = campo;
  if (desde === null || hasta === null || campo.type === "password") return null;
  return conSuFrase(value.slice(desde, hasta), value, desde, campo);
}

function leerDeLaPagina(): Seleccion | null {
  const seleccion = getSelection();
  if (!seleccion || seleccion.rangeCount === 0) return null;
  const trecho = seleccion.getRangeAt(0);
  const { startContainer: principio } = trecho;
  const elemento = principio instanceof Element ? principio : principio.parentElement;
  const bloque = elemento?.closest(BLOQUES);
  if (!bloque) return conSuFrase(String(seleccion), "", 0, elemento);
  const antes = document.createRange();
  antes.setStart(bloque, 0);
  antes.setEnd(trecho.startContainer, trecho.startOffset);
  return conSuFrase(String(seleccion), bloque.textContent, String(antes).length, bloque);
}

function conSuFrase(subrayado: string, todo: string, desde: number, dentroDe: Element | null): Seleccion | null {
  const texto = subrayado.trim();
  return texto === "" ? null : { texto, contexto: sacarFraseDeContexto(texto, todo, desde), dentroDe };
}
