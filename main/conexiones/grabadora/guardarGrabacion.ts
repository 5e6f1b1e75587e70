import { hoy } from "../../../comun/tiempo/fechas.ts";
import { textoDeSegmentos } from "../../../comun/transcripcion/limpieza.ts";
import {
  crearFuente,
  encolarTrabajo,
  fuentePorIdExterno,
  guardarTextoDeFuente,
  serializarTiempos,
} from "../../biblioteca/index.ts";
import { cursoReal } from "../../cursos/index.ts";
import { enTransaccionDeLaBase } from "../../datos/index.ts";
import { type GrabacionDePlaud, quienEsElProfesor, type TranscripcionDePlaud } from "./grabaciones.ts";

/**
 * Mete una clase en la biblioteca, y dice si ha entrado. Su fila, su texto y su trabajo van juntos: con la fila sola, un
 * corte la dejaría por traída y vacía para siempre.
 */
export function guardarGrabacion(grabacion: GrabacionDePlaud, transcripcion: TranscripcionDePlaud): boolean {
  const { id: id_externo, titulo, empezada_en, duracion_seg } = grabacion;
  const { trozos, minutosPorHablante: hablantes } = transcripcion;
  const segmentos = trozos.map(({ desde_seg, ...resto }) => ({ desde_ms: desde_seg * 1000, ...resto }));
  const texto = textoDeSegmentos(segmentos);
  if (texto.trim() === "") return false;
  return enTransaccionDeLaBase(() => {
    // Mientras contestaba Plaud se pudo cerrar el curso, o restaurar una copia que ya la tiene.
    const estudio_id = cursoReal();
    if (estudio_id === null || fuentePorIdExterno(id_externo)) return false;
    const fecha_material = empezada_en && hoy(new Date(empezada_en));
    const fuente_id = crearFuente({
      tipo: "plaud",
      origen: "plaud",
      titulo,
      id_externo,
      estudio_id,
      fecha_material,
    });
    guardarTextoDeFuente(
      fuente_id,
      texto,
      { duracion_seg, empezada_en, hablantes, profesor: quienEsElProfesor(hablantes), trozos: trozos.length },
      serializarTiempos({ origen: "plaud", segmentos }),
    );
    encolarTrabajo("clasificar_fuente", { fuente_id, titulo });
    return true;
  });
}
