import { BLOQUES_DE_TEXTO, leerTrecho, sacarFraseDeContexto } from "../../piezas/lectura/index.ts";

export interface Seleccion {
  readonly texto: string;
  /** La frase en la que está. */
  readonly contexto: string | null;
  /** Toca algo del Diario que se ve fuera de su sección: su losa del Centro de Control, o lo que se habla de él. */
  readonly delDiario: boolean;
}

const DEL_DIARIO = "[data-del-diario]";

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
  return conSuFrase(value.slice(desde, hasta), value, desde, campo.closest(DEL_DIARIO) !== null);
}

function leerDeLaPagina(): Seleccion | null {
  const seleccion = getSelection();
  if (!seleccion || seleccion.rangeCount === 0) return null;
  const trecho = seleccion.getRangeAt(0);
  const { startContainer: principio, startOffset } = trecho;
  const elemento = principio instanceof Element ? principio : principio.parentElement;
  const bloque = elemento?.closest(BLOQUES_DE_TEXTO);
  const delDiario = [...document.querySelectorAll(DEL_DIARIO)].some((suyo) => trecho.intersectsNode(suyo));
  if (!bloque) return conSuFrase(leerTrecho(trecho), "", 0, delDiario);
  const todo = document.createRange();
  todo.selectNodeContents(bloque);
  const antes = todo.cloneRange();
  antes.setEnd(principio, startOffset);
  return conSuFrase(leerTrecho(trecho), leerTrecho(todo), leerTrecho(antes).length, delDiario);
}

function conSuFrase(subrayado: string, todo: string, desde: number, delDiario: boolean): Seleccion | null {
  const texto = subrayado.replace(/\s+/g, " ").trim();
  return texto === "" ? null : { texto, contexto: sacarFraseDeContexto(texto, todo, desde), delDiario };
}
