import type { DetalleDeFuente, DudaDeTranscripcion } from "../../bridge/contrato/fuentes.ts";
import { type Fuente, obtenerFuente } from "./fuentes.ts";
import { resumenDeLecturas } from "./lecturas.ts";
import { leerMetadatos } from "./procedencia.ts";
import { falloAlColocar, relecturaEnCola } from "./trabajos.ts";
import { calidadDeTranscripcion, trozosDeTexto } from "./transcripcion/calidad.ts";
import { leerTiempos } from "../../comun/transcripcion/tiempos.ts";

/** Todo lo que enseña la ficha de una fuente; dónde está su fichero no sale del núcleo. */
export function detalleDeFuente(id: number): DetalleDeFuente | null {
  const fuente = obtenerFuente(id);
  if (!fuente) return null;
  const { ruta_fichero: _, lecturas, ...resto } = fuente;
  return {
    ...resto,
    motivo_sin_relectura: motivoSinRelectura(fuente),
    lecturas: resumenDeLecturas(lecturas),
    relectura_en_cola: relecturaEnCola(id),
    transcripcion_dudosa: transcripcionDudosa(fuente),
    fallo_al_colocar: fuente.asignatura_id === null ? falloAlColocar(id) : null,
  };
}

export function motivoSinRelectura({ tipo, ruta_fichero }: Fuente): string | null {
  if (tipo === "plaud") return "Una clase de Plaud no se vuelve a transcribir aquí: su texto lo hizo Plaud.";
  if (!ruta_fichero) return "Este material no tiene fichero del que volver a leer.";
  if (ruta_fichero.toLowerCase().endsWith(".srt")) {
    return "Un fichero de subtítulos da siempre el mismo texto: leerlo otra vez no cambiaría nada.";
  }
  return null;
}

/** Las transcripciones hechas antes de que se apuntara su calidad se miran ahora. */
function transcripcionDudosa({ tipo, texto_bruto, metadatos, tiempos }: Fuente): DudaDeTranscripcion | null {
  if (tipo !== "audio" || !texto_bruto?.trim()) return null;
  const { transcripcion_dudosa: apuntada } = leerMetadatos(metadatos);
  if (apuntada === "repetitiva" || apuntada === "sin_voz") return apuntada;
  return calidadDeTranscripcion(leerTiempos(tiempos)?.segmentos ?? trozosDeTexto(texto_bruto)).motivo;
}
