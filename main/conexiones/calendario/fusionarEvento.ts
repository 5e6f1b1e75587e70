import { tipoPorTitulo } from "../../../comun/tiempo/tipoPorTitulo.ts";
import {
  avisarCambioDeEventos,
  avisarDelExamen,
  CALENDARIO_DE_GOOGLE,
  crearEvento,
  darPorBorrado,
  eventoDeGoogleGuardado,
  type EventoGuardado,
  marcarSubido,
  obtenerEvento,
  llevarLoSuyo,
  ponerEnConflicto,
  ponerIdDeGoogle,
  sinIdDeGoogle,
} from "../../agenda/index.ts";
import { actualizarCampos, enTransaccionDeLaBase } from "../../datos/index.ts";
import { dicenLoMismo, type EventoDeGoogle, type EventoVivo, idsDeEventoParaGoogle } from "./eventoDeGoogle.ts";

export type Fusion = "sin_cambios" | "borrado" | "creado" | "conflicto" | "actualizado";

/** Pone aquí lo que Google dice de un evento, sin pisar nada que se haya cambiado aquí y no haya subido. */
export function fusionarEventoDeGoogle(deGoogle: EventoDeGoogle, curso: number | null): Fusion {
  const resultado = enTransaccionDeLaBase(() => fusionar(deGoogle, curso));
  if (resultado !== "sin_cambios") avisarCambioDeEventos();
  return resultado;
}

function fusionar(deGoogle: EventoDeGoogle, curso: number | null): Fusion {
  const guardado = eventoDeGoogleGuardado(deGoogle.google_id) ?? reconocerElDeAqui(deGoogle);
  if (deGoogle.cancelado) {
    if (!guardado || guardado.borrado_en !== null) return "sin_cambios";
    darPorBorrado(guardado.id);
    return "borrado";
  }
  if (!guardado) return crearDesdeGoogle(deGoogle, curso);
  const { id, etag, borrado_en, pendiente_de_subir } = guardado;
  const porSubir = pendiente_de_subir === 1;
  const enConflicto = guardado.en_conflicto_desde !== null && !porSubir;
  if (borrado_en !== null && porSubir) return "sin_cambios"; // se va a borrar también allí
  if (etag !== null && etag === deGoogle.etag) return "sin_cambios";
  if (borrado_en === null && dicenLoMismo(guardado, deGoogle)) {
    marcarSubido(id, { ...deGoogle, quedaPorSubir: false });
    return enConflicto ? "actualizado" : "sin_cambios";
  }
  if (porSubir || enConflicto) {
    ponerEnConflicto(id, deGoogle.etag);
    return "conflicto";
  }
  traerDeGoogle(guardado, deGoogle);
  return "actualizado";
}

/** Se creó en Google desde aquí, pero la respuesta no llegó y no se apuntó cuál era. */
function reconocerElDeAqui(deGoogle: EventoDeGoogle): EventoGuardado | undefined {
  if (deGoogle.cancelado || deGoogle.creadoAqui === null) return undefined;
  const { google_id, creadoAqui } = deGoogle;
  const guardado = sinIdDeGoogle(creadoAqui).find((evento) => idsDeEventoParaGoogle(evento).includes(google_id));
  if (guardado) ponerIdDeGoogle(guardado.id, google_id);
  return guardado;
}

function crearDesdeGoogle({ cancelado: _cancelado, creadoAqui: _creado, ...evento }: EventoVivo, curso: number | null) {
  crearEvento({
    ...evento,
    calendario_google: CALENDARIO_DE_GOOGLE,
    estudio_id: curso,
    origen: "google",
    tipo: tipoPorTitulo(evento.titulo),
  });
  return "creado" as const;
}

const LO_QUE_TRAE = [
  "titulo",
  "descripcion",
  "lugar",
  "inicio",
  "fin",
  "todo_el_dia",
  "recurrencia_de",
  "etag",
  "actualizado_en",
  "calendario_google",
  "sincronizado_en",
  "borrado_en",
];

/** El tipo, la asignatura y el curso se han puesto aquí, y Google no sabe de ellos. */
function traerDeGoogle({ id, tipo }: EventoGuardado, deGoogle: EventoVivo): void {
  const traido = {
    ...deGoogle,
    calendario_google: CALENDARIO_DE_GOOGLE,
    sincronizado_en: new Date().toISOString(),
    borrado_en: null, // se ha podido recuperar en Google
  };
  const antes = obtenerEvento(id);
  actualizarCampos("eventos", id, traido, LO_QUE_TRAE);
  if (antes) llevarLoSuyo(antes, obtenerEvento(id)!);
  if (tipo === "examen") avisarDelExamen(id);
}
