import type { Celda, TablaDeConjugacion } from "../../../bridge/contrato/verbos.ts";
import { esSeguro, type FiabilidadDeVerbo, type LenguaDeVerbos } from "../../../comun/verbos/lenguas.ts";
import { esCelda, nombreDePersona } from "../../../comun/verbos/nombres.ts";
import { casillaDe, conjugar } from "../motor/conjugar.ts";
import { normalizar, sinAcentos } from "../motor/letras.ts";
import { lista } from "../motor/listas.ts";
import { claveDeForma, claveDeTabla, desnudar, lecturasDeLoEscrito, respuestasSueltas } from "./escrito.ts";
import { lecturasDeLaTabla } from "./lecturasDeLaTabla.ts";

export type VerificacionDeForma =
  | { readonly veredicto: "no_verificable"; readonly motivo: string }
  | {
      readonly veredicto: "correcta" | "incorrecta";
      readonly correctas: readonly string[];
      readonly fiabilidad: FiabilidadDeVerbo;
      /** Si lo dicen las tablas, y no sólo una regla. */
      readonly autoridad: boolean;
      /** Qué se ha confundido, cuando se sabe. */
      readonly pista: string | null;
    };

/** «Arrepiento», sin «me», no lo dice nadie. */
const SIEMPRE_CON_PRONOMBRE = lista("arrepentir resentir");

export const SOLO_LA_TILDE = "Es la forma buena salvo la tilde.";
const SOLO_EL_APOSTROFO = "Es la forma buena, pero le falta el apóstrofo.";

/** Si es esa la forma del verbo, en ese tiempo y esa persona. */
export function verificarForma(
  lengua: LenguaDeVerbos,
  verbo: string,
  tiempo: string,
  persona: number | null,
  escrita: string,
  sentido = 0,
): VerificacionDeForma {
  const resultado = conjugar(lengua, verbo, sentido);
  const noVerificable = (motivo: string) => ({ veredicto: "no_verificable", motivo }) as const;
  if (!resultado.ok) return noVerificable(resultado.motivo);
  const { tabla } = resultado;
  if (tabla.fiabilidad === "regla_dudosa") {
    return noVerificable(
      `El motor conjuga «${tabla.infinitivo}» por la regla y con dudas: no puede dar ni quitar la razón.`,
    );
  }
  const casilla = casillaDe(tabla, tiempo, persona);
  if (casilla === undefined) return noVerificable(`«${tiempo}» no es un tiempo de esta lengua para el motor.`);
  if (casilla === null) {
    return noVerificable("Esa persona no existe en ese tiempo (el imperativo no tiene primera persona del singular).");
  }
  if (!esCelda(casilla)) return noVerificable(casilla.motivo);

  const manerasDe = (una: string) => {
    const dichas = lecturasDeLoEscrito(lengua, persona, una);
    return SIEMPRE_CON_PRONOMBRE.has(tabla.infinitivo) ? dichas.flatMap((dicha) => desnudar(lengua, dicha)) : dichas;
  };
  const falladas = respuestasSueltas(lengua, persona, claveDeForma(escrita))
    .map(manerasDe)
    .filter((maneras) => !valeAlguna(lengua, casilla, maneras));
  return {
    veredicto: falladas[0] ? "incorrecta" : "correcta",
    correctas: casilla.formas,
    fiabilidad: tabla.fiabilidad,
    autoridad: esSeguro(tabla),
    pista: falladas[0] ? pistaDe(tabla, casilla, falladas[0]) : null,
  };
}

const valeAlguna = (lengua: LenguaDeVerbos, { formas }: Celda, maneras: readonly string[]): boolean =>
  formas.some((forma) => maneras.includes(claveDeTabla(lengua, forma)));

function pistaDe(tabla: TablaDeConjugacion, { formas }: Celda, maneras: readonly string[]): string | null {
  const { lengua } = tabla;
  const sinTilde = maneras.map(sinAcentos);
  if (formas.some((forma) => sinTilde.includes(sinAcentos(claveDeTabla(lengua, forma))))) return SOLO_LA_TILDE;
  const sinApostrofo = (texto: string) => normalizar(texto).replaceAll("'", "");
  if (formas.some((forma) => forma.includes("'") && maneras.includes(sinApostrofo(forma)))) return SOLO_EL_APOSTROFO;
  const otra = lecturasDeLaTabla(tabla).find(({ forma }) => maneras.includes(forma))?.lectura;
  if (!otra) return null;
  const persona = otra.persona === null ? "" : `, ${nombreDePersona(lengua, otra.tiempo, otra.persona)}`;
  return `Esa forma existe, pero es ${otra.nombreDelTiempo}${persona}.`;
}
