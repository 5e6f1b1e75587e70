import { exigirEntero } from "../../bridge/comprobadores.ts";
import type { RespuestaDeConjugar, ResultadoDeConjugar } from "../../bridge/contrato/verbos.ts";
import { esSeguro, type LenguaDeVerbos, NOMBRE_DE_LA_LENGUA, PERSONAS } from "../../comun/verbos/lenguas.ts";
import { nombreDePersona, tiemposDe } from "../../comun/verbos/nombres.ts";
import { esFormaDeLasTablas, infinitivosParecidos } from "./formas/formasParecidas.ts";
import { prepararIndice } from "./formas/indice.ts";
import { conjugar, nombreDelSentido, sentidosDe, verbosDeLasTablas } from "./motor/conjugar.ts";
import { lista } from "./motor/listas.ts";

/** Sólo se mira en los verbos que tienen más de uno. */
export function leerSentido(lengua: LenguaDeVerbos, verbo: string, sentido: unknown): number {
  const cuantos = sentidosDe(lengua, verbo);
  return cuantos === 1 || sentido == null ? 0 : exigirEntero(0, cuantos - 1, "Sentido")(sentido);
}

/** Tienen la forma de otro verbo, y también son verbos: «rent», alquilar, y no sólo el pasado de «rend». */
const TAMBIEN_SON_BASE = lista("bound ground rent");

export async function conjugarPedido(
  lengua: LenguaDeVerbos,
  verbo: string,
  pedido: unknown,
): Promise<RespuestaDeConjugar> {
  const sentido = leerSentido(lengua, verbo, pedido);
  const cuantos = sentidosDe(lengua, verbo);
  const conjugado = conjugar(lengua, verbo, sentido);
  const seguro = conjugado.ok && (esSeguro(conjugado.tabla) || TAMBIEN_SON_BASE.has(conjugado.tabla.infinitivo));
  if (!seguro) await prepararIndice(lengua);
  const quizas = seguro ? [] : infinitivosParecidos(lengua, verbo);
  // De «went», la regla sacaría «wented».
  const esForma = conjugado.ok && !seguro && esFormaDeLasTablas(lengua, conjugado.tabla.infinitivo);
  return {
    resultado: esForma
      ? { ok: false, motivo: `«${verbo.trim()}» no es un infinitivo: es una forma de otro verbo.` }
      : avisarSiEsCastellano(conjugado),
    quizas,
    sentidos: cuantos === 1 ? [] : Array.from({ length: cuantos }, (_, i) => nombreDelSentido(lengua, verbo, i) ?? ""),
    sentido,
    personas: Object.fromEntries(
      tiemposDe(lengua).map(({ id }) => [id, PERSONAS.map((persona) => nombreDePersona(lengua, id, persona))]),
    ),
  };
}

/** Con el catalán puesto, la regla conjuga también «hablar»: «parlar» no lo dice nadie. */
function avisarSiEsCastellano(conjugado: ResultadoDeConjugar): ResultadoDeConjugar {
  if (!conjugado.ok) return conjugado;
  const { lengua, infinitivo, fiabilidad, avisos } = conjugado.tabla;
  if (lengua === "es" || fiabilidad === "tablas" || !verbosDeLasTablas("es").has(infinitivo)) return conjugado;
  const aviso = `«${infinitivo}» es un verbo castellano: si en ${NOMBRE_DE_LA_LENGUA[lengua]} se dice de otra manera, esta tabla no vale.`;
  return { ok: true, tabla: { ...conjugado.tabla, avisos: [aviso, ...avisos] } };
}
