import { type RefObject, useEffect, useRef } from "react";
import { buscarApariciones } from "../../../../comun/texto/citasLiterales.ts";
import { AlmacenDeAvisos, AlmacenDeBiblioteca } from "../../../almacenes/index.ts";

/** Un apunte largo se va pintando: la frase puede tardar un poco en estar. */
const INTENTOS = 40;
const ENTRE_INTENTOS = 100;

/** Enseña la frase por la que se ha llegado al apunte. Devuelve la referencia de donde está pintado. */
export function usarCitaPedida(): RefObject<HTMLDivElement | null> {
  const vista = useRef<HTMLDivElement>(null);
  const cita = AlmacenDeBiblioteca(({ citaPedida }) => citaPedida);
  useEffect(() => {
    if (cita === null) return;
    let intentos = 0;
    const reloj = setInterval(() => {
      const hallada = vista.current && buscarEnLaPagina(vista.current, cita);
      if (!hallada && ++intentos < INTENTOS) return;
      clearInterval(reloj);
      AlmacenDeBiblioteca.getState().citaAtendida();
      if (hallada) senalar(hallada);
      else AlmacenDeAvisos.getState().mostrar("Esa frase ya no está tal cual en el apunte.", "error");
    }, ENTRE_INTENTOS);
    return () => clearInterval(reloj);
  }, [cita]);
  return vista;
}

function buscarEnLaPagina(donde: HTMLElement, cita: string): Range | null {
  const trozos: { readonly nodo: Node; readonly desde: number }[] = [];
  let texto = "";
  const recorrido = document.createTreeWalker(donde, NodeFilter.SHOW_TEXT);
  for (let nodo = recorrido.nextNode(); nodo; nodo = recorrido.nextNode()) {
    trozos.push({ nodo, desde: texto.length });
    texto += `${nodo.nodeValue}\n`;
  }
  const [aparicion] = buscarApariciones(texto, cita);
  if (!aparicion) return null;
  const sitio = (posicion: number) => {
    const { nodo, desde } = trozos.findLast((trozo) => trozo.desde <= posicion)!;
    return [nodo, posicion - desde] as const;
  };
  const rango = document.createRange();
  rango.setStart(...sitio(aparicion.desde));
  rango.setEnd(...sitio(aparicion.hasta));
  return rango;
}

function senalar(rango: Range): void {
  const subir = () => rango.startContainer.parentElement?.scrollIntoView({ block: "center" });
  subir();
  getSelection()?.removeAllRanges();
  getSelection()?.addRange(rango);
  // Lo que estaba lejos no tenía aún su alto de verdad: al acercarse, la frase se mueve.
  requestAnimationFrame(subir);
}
