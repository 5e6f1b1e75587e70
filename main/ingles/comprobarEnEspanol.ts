import type {
  ComprobacionEnEspanol,
  EstadoDeExamen,
  EstadoEnIngles,
  ModoDeExamen,
} from "../../bridge/contrato/examenes.ts";
import { ErrorDeUso } from "../../comun/errores.ts";
import { leerLista } from "../../comun/objetos.ts";
import { consultarUna, ejecutar } from "../datos/index.ts";
import { type RespuestaPorJuzgar, resultadoEnIngles } from "./resultado.ts";

interface RespuestaEnIngles extends RespuestaPorJuzgar {
  readonly id: number;
  readonly enunciado_es_snapshot: string | null;
  readonly opciones_es_snapshot: string | null;
  readonly modo: ModoDeExamen;
  readonly estado: EstadoDeExamen;
}

/** La misma pregunta en español, con las opciones en el orden en que salieron. */
export function verEnEspanol(id: number): { enunciado: string; opciones: string[] } {
  const { enunciado_es_snapshot: enunciado, opciones_es_snapshot } = exigirSinDecidir(id);
  if (enunciado === null) throw new ErrorDeUso("Esta pregunta no guardó su versión en español.");
  return { enunciado, opciones: leerLista(opciones_es_snapshot).map(String) };
}

/** Decide una respuesta en inglés con la opción elegida en español: sólo entonces cuenta. */
export function comprobarEnEspanol(id: number, opcion: string): ComprobacionEnEspanol {
  const respuesta = exigirSinDecidir(id);
  if (!/^\d+$/.test(opcion) || Number(opcion) >= leerLista(respuesta.opciones_es_snapshot).length) {
    throw new ErrorDeUso("Esa opción no existe.");
  }
  const resultado = resultadoEnIngles({ ...respuesta, respuesta_es: opcion, idioma_paso: "en_espanol" });
  const veredicto = resultado === "idioma" || resultado === "contenido" ? resultado : null;
  ejecutar(
    `UPDATE respuestas SET respuesta_es = ?, idioma_paso = 'en_espanol', idioma_veredicto = ?, fallo_idioma = ?
     WHERE id = ? AND idioma_paso IS NULL`,
    opcion,
    veredicto,
    resultado === "idioma",
    id,
  );
  return { pendiente: false, veredicto, resultado, acertadaEnEspanol: respuesta.correcta_snapshot === opcion };
}

export function seguirSinComprobar(id: number): EstadoEnIngles {
  exigirSinDecidir(id);
  ejecutar(
    "UPDATE respuestas SET idioma_paso = 'sin_comprobar', fallo_idioma = 0 WHERE id = ? AND idioma_paso IS NULL",
    id,
  );
  return { pendiente: false, veredicto: null, resultado: "sin_comprobar" };
}

function exigirSinDecidir(id: number): RespuestaEnIngles {
  const respuesta = consultarUna<RespuestaEnIngles>(
    `SELECT r.id, r.idioma, r.respuesta, r.correcta_snapshot, r.respuesta_es, r.idioma_paso, r.idioma_veredicto,
       r.enunciado_es_snapshot, r.opciones_es_snapshot, e.modo, e.estado
     FROM respuestas r JOIN examenes e ON e.id = r.examen_id WHERE r.id = ?`,
    id,
  );
  if (!respuesta) throw new ErrorDeUso("Esa pregunta ya no está.");
  const pega = porQueNoSeDecide(respuesta);
  if (pega !== null) throw new ErrorDeUso(pega);
  return respuesta;
}

function porQueNoSeDecide({ idioma, modo, estado, respuesta, idioma_paso }: RespuestaEnIngles): string | null {
  if (idioma !== "en") return "Esa pregunta no está en inglés.";
  if (modo !== "practica") return "Las preguntas en inglés sólo salen en las prácticas.";
  if (estado === "corregido" || estado === "abandonado") return "Este examen ya está cerrado.";
  if (!respuesta) return "Contéstala primero en inglés.";
  if (idioma_paso === "en_espanol") return "Esta pregunta ya está decidida: la comprobaste en español.";
  if (idioma_paso === null) return null;
  return (
    "Esta pregunta ya está decidida: se ha dado por no comprobada porque saliste de la práctica (o se cerró, se bloqueó o " +
    "se recargó la ventana), o porque elegiste seguir sin comprobar. No cuenta ni a favor ni en contra."
  );
}
