import type { EstadoDeExamen, MarcaDeRespuesta, ModoDeExamen } from "../../../bridge/contrato/examenes.ts";
import { ErrorDeUso } from "../../../comun/errores.ts";
import { consultarUna, ejecutar, enTransaccionDeLaBase, moverALaPapelera } from "../../datos/index.ts";
import { obtenerExamen } from "../examenes.ts";

export function empezarExamen(id: number): void {
  const estado = obtenerExamen(id)?.estado;
  if (estado === undefined) throw new ErrorDeUso("Ese examen ya no está.");
  if (estado === "corregido") {
    throw new ErrorDeUso("Este examen ya está corregido. Móntate otro con las mismas preguntas.");
  }
  if (estado === "abandonado") {
    throw new ErrorDeUso(
      "Este examen lo dejaste sin corregir y ya no se puede retomar: mientras estuvo parado, las respuestas del banco " +
        "estaban a la vista. Móntate otro.",
    );
  }
  ejecutar(
    "UPDATE examenes SET estado = 'en_curso', iniciado_en = datetime('now') WHERE id = ? AND iniciado_en IS NULL",
    id,
  );
}

interface RespuestaEnSuExamen {
  readonly modo: ModoDeExamen;
  readonly estado: EstadoDeExamen;
  readonly sin_volver: 0 | 1;
  readonly posicion: number;
  readonly orden: number | null;
  readonly respuesta: string | null;
}

function exigirRespuesta(id: number): RespuestaEnSuExamen {
  const respuesta = consultarUna<RespuestaEnSuExamen>(
    `SELECT e.modo, e.estado, e.sin_volver, e.posicion, r.orden, r.respuesta
     FROM respuestas r JOIN examenes e ON e.id = r.examen_id WHERE r.id = ?`,
    id,
  );
  if (!respuesta) throw new ErrorDeUso("Esa pregunta ya no está en ningún examen.");
  return respuesta;
}

const estaCerrado = ({ estado }: RespuestaEnSuExamen) => estado === "corregido" || estado === "abandonado";

/** Guarda la opción elegida, o nada si se deja en blanco; dice si se ha podido. */
export function responderEnExamen(id: number, opcion: string | null, segundos: number): boolean {
  const respuesta = exigirRespuesta(id);
  if (estaCerrado(respuesta)) return false;
  if (respuesta.modo === "practica" && respuesta.respuesta) {
    throw new ErrorDeUso("En una práctica, una respuesta ya comprobada no se puede cambiar.");
  }
  comprobarSinVolver(respuesta, "una pregunta ya contestada o pasada no se puede cambiar.");
  enTransaccionDeLaBase(() => {
    ejecutar("UPDATE respuestas SET respuesta = ? WHERE id = ?", opcion || null, id);
    apuntarSegundos(id, segundos);
  });
  return true;
}

/** En un examen sin volver atrás sólo se toca la pregunta abierta. */
function comprobarSinVolver({ sin_volver, posicion, orden }: RespuestaEnSuExamen, siYaPaso: string): void {
  const donde = orden ?? -1;
  if (!sin_volver || donde === posicion) return;
  const motivo = donde < posicion ? siYaPaso : "esa pregunta todavía no te ha salido.";
  throw new ErrorDeUso(`Este examen es sin volver atrás: ${motivo}`);
}

/** Apunta lo segura que es la respuesta o que hay que volver a ella. Lo que no viene no se toca. */
export function marcarRespuesta(id: number, marca: Omit<MarcaDeRespuesta, "respuestaId">): boolean {
  const respuesta = exigirRespuesta(id);
  if (estaCerrado(respuesta)) return false;
  const { paraRevisar, confianza } = marca;
  if (respuesta.sin_volver && paraRevisar) {
    throw new ErrorDeUso("En un examen sin volver atrás no se marca nada para revisar: no se puede volver.");
  }
  comprobarSinVolver(respuesta, "esa pregunta ya ha pasado.");
  if (confianza !== undefined && respuesta.modo === "practica" && respuesta.respuesta) {
    throw new ErrorDeUso(
      "En una práctica, la seguridad se marca antes de contestar: después ya has visto la correcta.",
    );
  }
  if (paraRevisar !== undefined) ejecutar("UPDATE respuestas SET para_revisar = ? WHERE id = ?", paraRevisar, id);
  if (confianza !== undefined) ejecutar("UPDATE respuestas SET confianza = ? WHERE id = ?", confianza, id);
  return paraRevisar !== undefined || confianza !== undefined;
}

const apuntarSegundos = (id: number, segundos: number) =>
  ejecutar("UPDATE respuestas SET segundos = COALESCE(segundos, 0) + ? WHERE id = ?", Math.round(segundos), id);

/** El tiempo de una pregunta que se deja sin contestar ni cambiar. */
export function sumarSegundos(id: number, segundos: number): boolean {
  const respuesta = exigirRespuesta(id);
  const sePaso = respuesta.sin_volver === 1 && respuesta.orden !== respuesta.posicion;
  if (estaCerrado(respuesta) || sePaso || segundos <= 0) return false;
  apuntarSegundos(id, segundos);
  return true;
}

/**
 * Deja la pregunta `desde` y abre la siguiente; devuelve la que queda abierta. Repetirlo no pasa otra: dos pulsaciones
 * seguidas no pueden saltarse una pregunta a la que ya no se vuelve.
 */
export function avanzarExamen(id: number, desde: number, segundos: number): number {
  const examen = obtenerExamen(id);
  if (!examen) throw new ErrorDeUso("Ese examen ya no está.");
  if (!examen.sin_volver) throw new ErrorDeUso("Este examen se puede recorrer libremente: no hace falta avanzar.");
  if (examen.estado !== "en_curso") throw new ErrorDeUso("Este examen ya no está en curso.");
  return enTransaccionDeLaBase(() => {
    const abierta = consultarUna<{ id: number }>(
      "SELECT id FROM respuestas WHERE examen_id = ? AND orden = ?",
      id,
      desde,
    );
    if (desde !== examen.posicion || !abierta) return examen.posicion;
    apuntarSegundos(abierta.id, segundos);
    ejecutar("UPDATE examenes SET posicion = posicion + 1 WHERE id = ?", id);
    return examen.posicion + 1;
  });
}

/** Lo que lleve se puede corregir, pero ya no se puede seguir contestando. */
export function abandonarExamen(id: number): void {
  ejecutar(
    "UPDATE examenes SET estado = 'abandonado', terminado_en = datetime('now') WHERE id = ? AND estado <> 'corregido'",
    id,
  );
}

export function borrarExamen(id: number): void {
  enTransaccionDeLaBase(() => {
    moverALaPapelera("examenes", id, "borrado desde examinación");
    ejecutar("DELETE FROM examenes WHERE id = ?", id);
  });
}
