import type { CosteDeFuncion } from "../../../bridge/contrato/modulos.ts";
import type { LenguaDeVerbos } from "../../../comun/verbos/lenguas.ts";
import { NOMBRES, tiemposDe } from "../../../comun/verbos/nombres.ts";
import { prepararIndice } from "../formas/indice.ts";
import {
  costeDeFuncion,
  ENTERO,
  exigirRespuestaEntera,
  fichaCon,
  type Forma,
  instruccionesPuestas,
  leerSiSeEntiende,
  llamarIa,
  listaCon,
  oNada,
  TEXTO,
  unoDe,
} from "../../ia/index.ts";

/** Lo que se pide a la inteligencia sobre verbos: con qué instrucciones, qué se le manda y hasta dónde puede escribir. */
export interface Encargo {
  readonly lengua: LenguaDeVerbos;
  readonly funcion: "verbos_explicar" | "verbos_corregir_texto" | "verbos_huecos";
  /** El número del ajuste que cambia las instrucciones. */
  readonly ajuste: string;
  readonly instrucciones: string;
  readonly mensaje: string;
  readonly maxTokens: number;
  /** Los que suele escribir. */
  readonly tokensDeSalida: number;
  readonly forma: Forma;
}

const sistemaDe = ({ ajuste, instrucciones }: Encargo) => instruccionesPuestas(ajuste, instrucciones);

export const costeDelEncargo = (encargo: Encargo): CosteDeFuncion =>
  costeDeFuncion(encargo.funcion, sistemaDe(encargo) + encargo.mensaje, encargo.tokensDeSalida);

/** Lo que ha contestado, si se entiende, y lo que ha costado, que se paga igual. */
export async function pedir(
  encargo: Encargo,
): Promise<{ readonly dicho: Readonly<Record<string, unknown>> | null; readonly costeCentimos: number }> {
  const { funcion, mensaje, maxTokens, forma } = encargo;
  const contestado = await llamarIa({
    funcion,
    sistema: sistemaDe(encargo),
    bloques: [{ texto: mensaje }],
    maxTokens,
    forma,
  });
  exigirRespuestaEntera(contestado);
  for (const lengua of [encargo.lengua, "es" as const]) await prepararIndice(lengua); // lo que explica está en español
  return { dicho: leerSiSeEntiende(contestado.texto, funcion), costeCentimos: contestado.costeCentimos };
}

export const unTiempo = (lengua: LenguaDeVerbos): Forma => unoDe(tiemposDe(lengua).map(({ id }) => id));

/** Las formas verbales que cita, para comprobarlas. */
export const formasCitadas = (lengua: LenguaDeVerbos): Forma =>
  listaCon(
    fichaCon({
      forma: TEXTO,
      infinitivo: TEXTO,
      tiempo: unoDe([...tiemposDe(lengua), ...NOMBRES[lengua].noPersonales].map(({ id }) => id)),
      persona: oNada(ENTERO),
    }),
  );
