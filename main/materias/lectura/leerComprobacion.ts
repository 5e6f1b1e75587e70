import type { ComprobacionDelApartado } from "../../../bridge/contrato/materias.ts";

const ROTULO = /^\*\*Compruébalo\.?\*\*/m;
/** «*¿Está viva una patata?* Sí.», o con flecha: «¿Qué título le va mejor? → El primero.». */
const PREGUNTA_EN_CURSIVA = /^\*(?!\*)([^*]+)\*\s+(?!→)(.+)$/;
const CON_FLECHA = /^(.+?)\s+→\s+(.+)$/;

interface TeoriaYComprobacion {
  readonly teoria: string;
  readonly comprobacion: ComprobacionDelApartado;
  readonly sinRespuesta: readonly string[];
}

/** La teoría acaba con unas preguntas y lo que se contesta. Van aparte: con la respuesta al lado no se comprueba nada. */
export function separarComprobacion(escrito: string): TeoriaYComprobacion {
  const [teoria = "", final = ""] = escrito.split(ROTULO);
  const [entrada = "", ...puntos] = final.split(/^- /m).map((trozo) => trozo.trim().replace(/\s*\n\s*/g, " "));
  const leidos = puntos.map((punto) => ({ punto, partes: PREGUNTA_EN_CURSIVA.exec(punto) ?? CON_FLECHA.exec(punto) }));
  return {
    teoria: teoria.trim(),
    comprobacion: {
      entrada,
      preguntas: leidos.flatMap(({ partes }) => (partes ? [{ pregunta: partes[1]!, respuesta: partes[2]! }] : [])),
    },
    sinRespuesta: leidos.flatMap(({ punto, partes }) => (partes ? [] : [punto])),
  };
}
