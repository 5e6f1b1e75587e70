import { type RefObject, useEffect, useRef } from "react";
import { buscarApariciones } from "../../../comun/texto/citasLiterales.ts";
import { AlmacenDeAvisos, AlmacenDeBiblioteca } from "../../almacenes/index.ts";
import { hastaQueSeAsiente } from "./subirHasta.ts";

const ENTRE_INTENTOS = 100;
/** Un texto largo se va pintando: mientras crece, la frase puede estar por llegar. */
const INTENTOS_SIN_CRECER = 40;
/** Quieto un momento, ya está entero, y se prueba con menos: una fórmula o un minuto de la clase la pueden partir. */
const YA_NO_CRECE = 5;

const DONDE = { apunte: "en el apunte", fuente: "en el texto" } as const;

/** Enseña la frase por la que se ha llegado al apunte, o al texto del material. Devuelve la referencia de donde se pinta. */
export function usarCitaPedida(en: "apunte" | "fuente"): RefObject<HTMLDivElement | null> {
  const vista = useRef<HTMLDivElement>(null);
  const frase = AlmacenDeBiblioteca(({ citaPedida }) => (citaPedida?.en === en ? citaPedida.frase : null));
  useEffect(() => {
    if (frase === null) return;
    let largo = 0;
    let sinCrecer = 0;
    const reloj = setInterval(() => {
      const { texto, rangoDe } = leerLaPagina(vista.current);
      sinCrecer = texto.length === largo ? sinCrecer + 1 : 0;
      largo = texto.length;
      const buscadas = sinCrecer < YA_NO_CRECE ? [frase] : [frase, ...mitades(frase)];
      const [aparicion] = buscadas.flatMap((una) => buscarApariciones(texto, una).slice(0, 1));
      if (!aparicion && sinCrecer < INTENTOS_SIN_CRECER) return;
      clearInterval(reloj);
      AlmacenDeBiblioteca.getState().citaAtendida();
      if (aparicion) senalar(rangoDe(aparicion.desde, aparicion.hasta));
      else AlmacenDeAvisos.getState().mostrar(`Esa frase ya no está tal cual ${DONDE[en]}.`, "error");
    }, ENTRE_INTENTOS);
    return () => clearInterval(reloj);
  }, [en, frase]);
  return vista;
}

/** Menos están en cualquier sitio. */
const PALABRAS_QUE_BASTAN = 4;

function mitades(frase: string): string[] {
  const palabras = frase.split(/\s+/u);
  const mitad = Math.ceil(palabras.length / 2);
  return mitad < PALABRAS_QUE_BASTAN ? [] : [palabras.slice(0, mitad).join(" "), palabras.slice(mitad).join(" ")];
}

function leerLaPagina(donde: HTMLElement | null) {
  const trozos: { readonly nodo: Node; readonly desde: number }[] = [];
  let texto = "";
  const recorrido = donde && document.createTreeWalker(donde, NodeFilter.SHOW_TEXT);
  for (let nodo = recorrido?.nextNode(); nodo; nodo = recorrido?.nextNode()) {
    trozos.push({ nodo, desde: texto.length });
    texto += `${nodo.nodeValue}\n`;
  }
  const sitio = (posicion: number) => {
    const { nodo, desde } = trozos.findLast((trozo) => trozo.desde <= posicion)!;
    return [nodo, posicion - desde] as const;
  };
  const rangoDe = (desde: number, hasta: number): Range => {
    const rango = document.createRange();
    rango.setStart(...sitio(desde));
    rango.setEnd(...sitio(hasta));
    return rango;
  };
  return { texto, rangoDe };
}

function senalar(rango: Range): void {
  const parrafo = rango.startContainer.parentElement;
  const hoja = parrafo?.closest<HTMLElement>("[tabindex]");
  // El párrafo de un texto sin formato puede ser de páginas: se sube hasta la frase, no hasta él.
  const subir = () => {
    parrafo?.scrollIntoView({ block: "nearest" });
    if (!hoja) return;
    const { top, height } = hoja.getBoundingClientRect();
    hoja.scrollTop += rango.getBoundingClientRect().top - top - height / 3;
    hoja.scrollIntoView({ block: "nearest" });
  };
  hoja?.focus({ preventScroll: true });
  getSelection()?.removeAllRanges();
  getSelection()?.addRange(rango);
  hastaQueSeAsiente(subir);
}
