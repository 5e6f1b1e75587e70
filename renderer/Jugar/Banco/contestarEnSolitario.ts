import type { PreguntaDeJuego } from "../../../bridge/contrato/jugar.ts";
import { barajar } from "../../../comun/azar.ts";
import { nombraOtrasOpciones } from "../../../comun/examen/opciones.ts";
import { normalizarParaBuscar } from "../../../comun/texto/normalizarParaBuscar.ts";

/** Barajadas, salvo «Verdadero» y «Falso», y si alguna nombra a las demás: «todas las anteriores» dejaría de ser verdad. */
export function opcionesEnPantalla({ tipo, opciones, explicacion }: PreguntaDeJuego): readonly string[] {
  const enSuOrden = tipo === "vf" || [...opciones, explicacion].some(nombraOtrasOpciones);
  return enSuOrden ? opciones : barajar(opciones);
}

const ARTICULO = /^(?:(?:el|la|los|las|els|les|una?|unos|unas|uns|unes|the|an?) |l')(?=.)/;

/** «La mitocondria», «mitocondria.» y «"MITOCÓNDRIA"» son la misma; la eñe no es una tilde, y «ano» no es «año». */
export const esLaPalabra = (escrita: string, buena: string): boolean => limpiar(escrita) === limpiar(buena);

const limpiar = (texto: string): string => {
  const palabra = normalizarParaBuscar(texto).replace(/\s+/g, " ").replace(/’/g, "'");
  const sinSignos = palabra.replace(/^[\s"'“”«»¿¡(]+|[\s"'“”«».,;:!?)]+$/g, "");
  return (sinSignos || palabra).replace(ARTICULO, "");
};
