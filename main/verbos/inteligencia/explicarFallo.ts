import type { EjercicioDeVerbos, ExplicacionDeVerbos, RespuestaDeEjercicio } from "../../../bridge/contrato/verbos.ts";
import { entreComillas } from "../../../comun/texto/textos.ts";
import { NOMBRE_DE_LA_LENGUA } from "../../../comun/verbos/lenguas.ts";
import type { CorreccionDeEjercicio } from "../ejercicios/corregir.ts";
import { fichaCon, TEXTO } from "../../ia/index.ts";
import { filtrarExplicacion } from "./filtrarExplicacion.ts";
import { listaDeTiemposParaPrompt, PROMPT_EXPLICAR_VERBO } from "./instrucciones.ts";
import { type Encargo, formasCitadas, pedir } from "./pedir.ts";

/** Un ejercicio con su respuesta ya corregida. */
interface FalloParaExplicar {
  readonly ejercicio: EjercicioDeVerbos;
  readonly respuesta: RespuestaDeEjercicio;
  readonly correccion: CorreccionDeEjercicio;
}

export function encargoDeExplicar({ ejercicio, respuesta, correccion }: FalloParaExplicar): Encargo {
  const { lengua, enunciado, explicacion } = ejercicio;
  const contestado =
    typeof respuesta === "string"
      ? respuesta
      : [respuesta.infinitivo, respuesta.tiempo, String(respuesta.persona)].join(", ");
  const { soluciones, pista } = correccion;
  return {
    lengua,
    funcion: "verbos_explicar",
    ajuste: "a21",
    instrucciones: PROMPT_EXPLICAR_VERBO,
    mensaje: [
      `Lengua del ejercicio: ${NOMBRE_DE_LA_LENGUA[lengua]}.`,
      `Ejercicio: ${enunciado}`,
      `Lo que ha contestado: «${contestado}»`,
      `Lo que dice el motor: ${entreComillas(soluciones)}.${pista === null ? "" : ` ${pista}`}`,
      `La explicación que ya tiene el ejercicio: ${explicacion}`,
      "",
      listaDeTiemposParaPrompt(lengua),
    ].join("\n"),
    maxTokens: 1500,
    tokensDeSalida: 700,
    forma: fichaCon({ explicacion: TEXTO, formas: formasCitadas(lengua) }),
  };
}

export async function explicarFallo(fallo: FalloParaExplicar): Promise<ExplicacionDeVerbos> {
  const { dicho, costeCentimos } = await pedir(encargoDeExplicar(fallo));
  return { ...leerExplicacion(fallo, dicho), costeCentimos };
}

function leerExplicacion(
  { ejercicio, respuesta, correccion }: FalloParaExplicar,
  dicho: Readonly<Record<string, unknown>> | null,
): Omit<ExplicacionDeVerbos, "costeCentimos"> {
  const explicacion = typeof dicho?.["explicacion"] === "string" ? dicho["explicacion"].trim() : "";
  if (explicacion === "") {
    return {
      texto: null,
      descartada: "La respuesta no traía una explicación que se pudiera leer.",
      loQueEscribiste: null,
    };
  }
  return filtrarExplicacion(ejercicio.lengua, explicacion, dicho?.["formas"] ?? [], {
    verbos: verbosDelEjercicio(ejercicio),
    literal: typeof respuesta === "string" ? respuesta : respuesta.infinitivo,
    deOtros: [ejercicio.enunciado],
    delMotor: correccion.soluciones,
  });
}

function verbosDelEjercicio(ejercicio: EjercicioDeVerbos): string[] {
  if (ejercicio.tipo === "identificar") return [...new Set(ejercicio.lecturas.map(({ infinitivo }) => infinitivo))];
  if (ejercicio.tipo !== "transformar") return [ejercicio.verbo];
  return ejercicio.subtipo === "pasiva" ? [] : [ejercicio.verbo.infinitivo];
}
