import type {
  CorreccionDeVerbos,
  EjercicioDeIdentificar,
  EjercicioDeTransformar,
  EjercicioDeVerbos,
  LecturaPedida,
  RespuestaDeEjercicio,
} from "../../../bridge/contrato/verbos.ts";
import { entreComillas } from "../../../comun/texto/textos.ts";
import { esSeguro, type LenguaDeVerbos } from "../../../comun/verbos/lenguas.ts";
import { buscarForma } from "../formas/buscarForma.ts";
import { claveDeTabla, desnudar } from "../formas/escrito.ts";
import { type VerificacionDeForma, verificarForma } from "../formas/verificarForma.ts";
import { conjugar, sentidosDe } from "../motor/conjugar.ts";
import { normalizar } from "../motor/letras.ts";
import { formasDe } from "./construirPasiva.ts";
import { describirLectura } from "./explicar.ts";
import { esLaMismaFrase, esUnaDe, llevaLaForma, pistaDeTilde } from "./respuestas.ts";
import { validarEjercicio } from "./validar.ts";

export type CorreccionDeEjercicio = Pick<CorreccionDeVerbos, "veredicto" | "soluciones" | "pista" | "motivo">;

const corregida = (
  veredicto: CorreccionDeEjercicio["veredicto"],
  soluciones: readonly string[],
  pista: string | null = null,
): CorreccionDeEjercicio => ({ veredicto, soluciones, pista, motivo: null });

/** Con lo que dicen las tablas, y no con lo que traiga el ejercicio. */
export function corregirRespuesta(
  ejercicio: EjercicioDeVerbos,
  respuesta: RespuestaDeEjercicio,
): CorreccionDeEjercicio {
  const { valido, soluciones, problemas } = validarEjercicio(ejercicio);
  if (!valido) return { veredicto: "no_se_corrige", soluciones, pista: null, motivo: problemas[0] ?? null };
  if (ejercicio.tipo === "identificar") return corregirIdentificar(ejercicio, respuesta);
  if (typeof respuesta !== "string") return corregida("mal", soluciones, "Aquí hay que escribir la forma.");
  if (ejercicio.tipo === "transformar") return corregirTransformar(ejercicio, soluciones, respuesta);
  if (ejercicio.tipo === "elegir") {
    const { lengua, verbo, tiempos, persona, sentido } = ejercicio;
    return corregirHueco(
      lengua,
      { infinitivo: verbo, tiempo: tiempos[0] ?? "", persona, sentido },
      soluciones,
      respuesta,
    );
  }
  const { lengua, verbo, tiempo, persona, sentido } = ejercicio;
  const verificada = verificarForma(lengua, verbo, tiempo, persona, respuesta, sentido);
  return verificada.veredicto === "correcta"
    ? corregida("bien", soluciones)
    : corregida("mal", soluciones, pistaDe(verificada) ?? pistaDeOtroVerbo(lengua, verbo, respuesta));
}

const pistaDe = (verificada: VerificacionDeForma): string | null =>
  verificada.veredicto === "no_verificable" ? null : verificada.pista;

/** «Vio» no es ninguna forma de «venir», pero sí de «ver»: es lo que se ha confundido. */
function pistaDeOtroVerbo(lengua: LenguaDeVerbos, verbo: string, respuesta: string): string | null {
  if (desnudar(lengua, normalizar(respuesta)).length > 1) return null; // «no lo sé» no es confundir el verbo
  const lecturas = buscarForma(lengua, respuesta).lecturas.filter(esSeguro);
  if (lecturas.some(({ infinitivo }) => infinitivo === verbo)) {
    return sentidosDe(lengua, verbo) > 1 ? `Esa forma es de «${verbo}», pero con otro sentido.` : null;
  }
  return lecturas[0] ? `Esa forma existe, pero es de otro verbo: ${describirLectura(lengua, lecturas[0])}.` : null;
}

/** Lo que va en el hueco de una frase: los signos que la abren y la cierran no cuentan. */
function corregirHueco(
  lengua: LenguaDeVerbos,
  { infinitivo, tiempo, persona, sentido }: LecturaPedida & { readonly sentido?: number | undefined },
  soluciones: readonly string[],
  respuesta: string,
): CorreccionDeEjercicio {
  if (esUnaDe(lengua, soluciones, persona, respuesta)) return corregida("bien", soluciones);
  const pista =
    pistaDeTilde(soluciones, respuesta) ??
    pistaDe(verificarForma(lengua, infinitivo, tiempo, persona, respuesta, sentido)) ??
    pistaDeOtroVerbo(lengua, infinitivo, respuesta);
  return corregida("mal", soluciones, pista);
}

function corregirIdentificar(
  { lengua, forma, soluciones }: EjercicioDeIdentificar,
  respuesta: RespuestaDeEjercicio,
): CorreccionDeEjercicio {
  if (typeof respuesta === "string") {
    return corregida("mal", soluciones, "Aquí hay que decir el verbo, el tiempo y la persona.");
  }
  const suyas = buscarForma(lengua, forma).lecturas.filter(
    ({ tiempo, persona }) => tiempo === respuesta.tiempo && persona === respuesta.persona,
  );
  const verbo = leerInfinitivo(lengua, respuesta);
  if (suyas.some(({ infinitivo }) => infinitivo === verbo)) return corregida("bien", soluciones);
  if (suyas.length > 0) return corregida("mal", soluciones, "El tiempo y la persona están bien; el verbo no.");
  const seria = formasDe(lengua, verbo, respuesta.tiempo, respuesta.persona);
  // «No comas» es también presente de subjuntivo, y «don't try», present simple.
  const [, loNegado = ""] = /^(?:no|do not) (.+)$/.exec(claveDeTabla(lengua, forma)) ?? [];
  if (seria.includes(loNegado) && !respuesta.tiempo.startsWith("imperati")) return corregida("bien", soluciones);
  return corregida("mal", soluciones, seria.length > 0 ? `Eso sería ${entreComillas(seria)}.` : null);
}

/** «To go» y «arrepentirse» son «go» y «arrepentir». */
function leerInfinitivo(lengua: LenguaDeVerbos, { infinitivo }: LecturaPedida): string {
  const resultado = conjugar(lengua, infinitivo);
  return resultado.ok ? resultado.tabla.infinitivo : normalizar(infinitivo);
}

function corregirTransformar(
  ejercicio: EjercicioDeTransformar,
  soluciones: readonly string[],
  respuesta: string,
): CorreccionDeEjercicio {
  const { lengua } = ejercicio;
  if (ejercicio.subtipo === "concordancia") return corregirHueco(lengua, ejercicio.verbo, soluciones, respuesta);
  if (soluciones.some((solucion) => esLaMismaFrase(lengua, solucion, respuesta))) return corregida("bien", soluciones);
  if (ejercicio.subtipo === "pasiva") return corregida("mal", soluciones);
  const { infinitivo, tiempo, persona, sentido } = ejercicio.verbo;
  const formas = formasDe(lengua, infinitivo, tiempo, persona, sentido);
  return llevaLaForma(lengua, respuesta, formas)
    ? corregida(
        "forma_bien",
        soluciones,
        `La forma verbal («${formas[0]}») está bien: eso lo comprueba el motor. El resto de la frase no lo puede comprobar; compárala con la solución.`,
      )
    : corregida("mal", soluciones, `Falta la forma que toca: ${entreComillas(formas)}.`);
}

/** De qué verbo y tiempo se hace tarjeta al fallar. Nada, si el ejercicio no trata de uno solo. */
export function loQueSeRepasa(
  ejercicio: EjercicioDeVerbos,
): { readonly verbo: string; readonly tiempo: string; readonly sentido: number } | null {
  const suyo = verboYTiempo(ejercicio);
  if (!suyo || (suyo.sentido === undefined && sentidosDe(ejercicio.lengua, suyo.verbo) > 1)) return null;
  return { ...suyo, sentido: suyo.sentido ?? 0 };
}

function verboYTiempo(
  ejercicio: EjercicioDeVerbos,
): { readonly verbo: string; readonly tiempo: string; readonly sentido?: number | undefined } | null {
  switch (ejercicio.tipo) {
    case "conjugar":
      return { verbo: ejercicio.verbo, tiempo: ejercicio.tiempo, sentido: ejercicio.sentido };
    case "elegir":
      return { verbo: ejercicio.verbo, tiempo: ejercicio.tiempos[0] ?? "", sentido: ejercicio.sentido };
    case "identificar": {
      // «Needed» es antes que nada una forma no personal, que no tiene tarjeta; el past simple, sí.
      const lectura = ejercicio.lecturas.find(({ persona }) => persona !== null);
      return lectura ? { verbo: lectura.infinitivo, tiempo: lectura.tiempo } : null;
    }
    case "transformar":
      return ejercicio.subtipo === "pasiva"
        ? null
        : { verbo: ejercicio.verbo.infinitivo, tiempo: ejercicio.verbo.tiempo, sentido: ejercicio.verbo.sentido };
  }
}
