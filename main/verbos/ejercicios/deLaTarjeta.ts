import type { EjercicioDeVerbos, TablaDeConjugacion } from "../../../bridge/contrato/verbos.ts";
import { type Azar, elegirAlAzar } from "../../../comun/azar.ts";
import { esSeguro, type LenguaDeVerbos, PERSONAS } from "../../../comun/verbos/lenguas.ts";
import { nombreDePersona, tiemposDe } from "../../../comun/verbos/nombres.ts";
import { buscarForma } from "../formas/buscarForma.ts";
import { celdaDe, conjugar, sentidosDe } from "../motor/conjugar.ts";
import { ejercicioDeConjugar, ejercicioDeIdentificar, seDice } from "./deLasTablas.ts";
import { nivelDelTiempo } from "./niveles.ts";
import { validarEjercicio } from "./validar.ts";

/** De cada tres veces que sale una tarjeta, más o menos una pide reconocer la forma en vez de escribirla. */
const DE_IDENTIFICAR = 0.35;

/** El ejercicio de hoy de una tarjeta: cada vez puede pedir otra persona. Nada, si el motor no responde de él. */
export function ejercicioDeTarjeta(
  lengua: LenguaDeVerbos,
  verbo: string,
  tiempo: string,
  azar: Azar,
  sentido = 0,
): EjercicioDeVerbos | null {
  const resultado = sentido < sentidosDe(lengua, verbo) ? conjugar(lengua, verbo, sentido) : null;
  if (!resultado?.ok || !tiemposDe(lengua).some(({ id }) => id === tiempo)) return null;
  const { tabla } = resultado;
  const personas = PERSONAS.filter((persona) => celdaDe(tabla, tiempo, persona));
  if (personas.length === 0) return null;
  const corrientes = personas.filter((persona) => seDice(tabla.infinitivo, tiempo, persona));
  const persona = elegirAlAzar(corrientes.length > 0 ? corrientes : personas, azar);
  const deConjugar = ejercicioDeConjugar(tabla, tiempo, persona, sentido);
  const tocaIdentificar = azar() < DE_IDENTIFICAR && sentidosDe(lengua, verbo) === 1;
  const candidatos = [
    tocaIdentificar ? identificar(lengua, tiempo, deConjugar?.soluciones[0] ?? "") : null,
    deConjugar,
  ];
  return candidatos.find((uno) => uno && validarEjercicio(uno).valido) ?? null;
}

function identificar(lengua: LenguaDeVerbos, tiempo: string, forma: string): EjercicioDeVerbos | null {
  const { completa, lecturas } = buscarForma(lengua, forma);
  return completa && lecturas.length > 0 && lecturas.every(esSeguro)
    ? ejercicioDeIdentificar(lengua, nivelDelTiempo(lengua, tiempo), forma, lecturas)
    : null;
}

/** «yo: tengo · tú: tienes…»: el dorso de una tarjeta. */
export const filaDelTiempo = (tabla: TablaDeConjugacion, tiempo: string): string =>
  PERSONAS.flatMap((persona) => {
    const celda = celdaDe(tabla, tiempo, persona);
    return celda ? [`${nombreDePersona(tabla.lengua, tiempo, persona)}: ${celda.formas.join(" / ")}`] : [];
  }).join(" · ");
