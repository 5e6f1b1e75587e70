import { FRASE } from "../formulas/palabras.ts";
import type { Pieza } from "../formulas/pieza.ts";

/** Lo que no está justo donde le toca, a la altura o en el sitio que dicen de qué renglón es. */
export const asentarPiezas = (piezas: readonly Pieza[]): readonly Pieza[] =>
  ensancharMasas(alinearGrandes(bajarGrados(piezas)));

/** El círculo pequeño y alto que lleva detrás la orden que lo escribe es un «°», y no el punto de una lista. */
const bajarGrados = (piezas: readonly Pieza[]): readonly Pieza[] =>
  piezas.map((pieza, i) => {
    const orden = piezas[i + 1];
    if (!orden?.fija || !/^[◦∘]\s*$/.test(pieza.texto) || pieza.tam > 0.85 * orden.tam) return pieza;
    const sube = (pieza.y - orden.y) / orden.tam;
    return sube > 0.25 && sube < 0.5 ? { ...pieza, texto: "°", y: orden.y, tam: orden.tam } : pieza;
  });

/**
 * El número de un paso, o la letra con la que empieza un capítulo, pueden ser tan grandes que ocupen varios renglones, y la
 * casilla de una respuesta ir a media altura de los suyos: van con el primero.
 */
const alinearGrandes = (piezas: readonly Pieza[]): readonly Pieza[] =>
  piezas.map((pieza, i) => {
    const texto = piezas[i + 1];
    if (!texto || texto.y <= pieza.y || texto.y >= pieza.y + pieza.tam) return pieza;
    const { y, tam, x } = texto;
    const escrito = pieza.texto.trim();
    const loNumera = /^\d{1,2}[.)]?$/.test(escrito) && FRASE.test(texto.texto) && x >= pieza.fin;
    if (loNumera && tam < 0.75 * pieza.tam) return { ...pieza, y, tam };
    if (/^[□☐]$/.test(escrito) && FRASE.test(texto.texto) && x >= pieza.fin) return { ...pieza, y };
    const esInicial = /^\p{Lu}['’]?$/u.test(escrito) && /^\p{L}/u.test(texto.texto) && tam < 0.46 * pieza.tam;
    // Detrás puede llevar un espacio, tan grande como ella.
    const cerca = Math.max(tam, 0.3 * pieza.tam);
    const esSuya = esInicial && x > (pieza.x + pieza.fin) / 2 && x < pieza.fin + cerca;
    return esSuya ? { ...pieza, texto: escrito, y, tam, fin: x } : pieza;
  });

/** De los números de «^0_(−1) e», que acaban a la vez, el de abajo es más ancho: el otro no está más lejos de lo de antes. */
const ensancharMasas = (piezas: readonly Pieza[]): readonly Pieza[] =>
  piezas.map((masa, i) => {
    const [protones, cifra] = piezas.slice(i + 1, i + 3);
    if (!protones || !/^\d+$/.test(masa.texto) || !/^[–−-] ?\d*$/.test(protones.texto)) return masa;
    // El signo puede venir de otra fuente.
    const ultima = /\d/.test(protones.texto) ? protones : cifra;
    if (!ultima || !/\d$/.test(ultima.texto) || Math.abs(ultima.y - protones.y) > 0.1 * masa.tam) return masa;
    const baja = (masa.y - protones.y) / masa.tam;
    const acabanALaVez = Math.abs(masa.fin - ultima.fin) < 0.1 * masa.tam;
    return acabanALaVez && baja > 0.5 && baja < 1.5 ? { ...masa, x: protones.x } : masa;
  });
