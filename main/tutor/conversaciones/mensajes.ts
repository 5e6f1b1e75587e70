import type { MensajeDeLaConversacion } from "../../../bridge/contrato/orvela.ts";
import { ErrorDeUso } from "../../../comun/errores.ts";
import { leerLista } from "../../../comun/objetos.ts";
import type { Cita } from "../../../comun/texto/citas.ts";
import { consultarTodas, consultarUna, ejecutar, insertarFila, sinRastro } from "../../datos/index.ts";

/** Los últimos que se le mandan al modelo con cada pregunta. */
const MENSAJES_DE_CONTEXTO = 20;

interface MensajeNuevo {
  readonly conversacionId: number;
  readonly rol: "usuario" | "orvela";
  readonly contenido: string;
  readonly costeCentimos?: number;
  /** Lo que el estudiante tenía delante al preguntar. */
  readonly contexto?: string | null;
  readonly citas?: readonly Cita[];
}

export function guardarMensaje({ costeCentimos, citas, ...mensaje }: MensajeNuevo): number {
  if (mensaje.contenido.trim() === "") throw new ErrorDeUso("Un mensaje vacío no se guarda.");
  return insertarFila("mensajes", {
    conversacion_id: mensaje.conversacionId,
    rol: mensaje.rol,
    contenido: mensaje.contenido,
    coste_centimos: costeCentimos,
    contexto: mensaje.contexto,
    citas: citas?.length ? JSON.stringify(citas) : null,
  });
}

type Fila = Omit<MensajeDeLaConversacion, "citas"> & { readonly citas: string | null };

const MENSAJE = "SELECT id, rol, contenido, modelo, coste_centimos, creado_en, contexto, citas FROM mensajes";
const leerFila = (fila: Fila): MensajeDeLaConversacion => ({ ...fila, citas: leerCitas(fila.citas) });

export const mensajesDeConversacion = (id: number): MensajeDeLaConversacion[] =>
  consultarTodas<Fila>(`${MENSAJE} WHERE conversacion_id = ? ORDER BY id`, id).map(leerFila);

export const ultimosMensajes = (id: number): MensajeDeLaConversacion[] =>
  consultarTodas<Fila>(`${MENSAJE} WHERE conversacion_id = ? ORDER BY id DESC LIMIT ${MENSAJES_DE_CONTEXTO}`, id)
    .map(leerFila)
    .toReversed();

export const leerCitas = (json: string | null): Cita[] =>
  leerLista(json).flatMap((valor) => {
    const { tipo, id, fuenteId, titulo, buscado } = (valor ?? {}) as Record<keyof Cita, unknown>;
    if ((tipo !== "apunte" && tipo !== "fuente") || !Number.isInteger(id)) return [];
    return {
      tipo,
      id: id as number,
      fuenteId: Number.isInteger(fuenteId) ? (fuenteId as number) : null,
      titulo: typeof titulo === "string" ? titulo : "",
      ...(typeof buscado === "string" && { buscado }),
    };
  });

/** Un mensaje y la conversación en la que se escribió. */
export interface HuellaDeMensaje {
  readonly id: number;
  readonly conversacion_id: number;
  readonly contenido: string;
  readonly creado_en: string;
}

export const huellaDeMensaje = (id: number): HuellaDeMensaje =>
  consultarUna("SELECT id, conversacion_id, contenido, creado_en FROM mensajes WHERE id = ?", id)!;

const ES_EL_MISMO =
  "id = @id AND conversacion_id = @conversacion_id AND contenido = @contenido AND creado_en = @creado_en";

/**
 * Una respuesta tarda minutos, y mientras tanto se pudo borrar la conversación. SQLite reutiliza los números: sin mirar
 * más que eso, lo que llega tarde acabaría en otra más nueva.
 */
export const sigueAhi = (mensaje: HuellaDeMensaje): boolean =>
  consultarUna(`SELECT 1 FROM mensajes WHERE ${ES_EL_MISMO}`, mensaje) !== null;

/**
 * Una pregunta que se ha quedado sin respuesta no se guarda; si era la primera, tampoco da título. No deja nada: puede
 * ser de un día del Diario.
 */
export function retirarPregunta(pregunta: HuellaDeMensaje): void {
  const { cambios } = sinRastro(() => ejecutar(`DELETE FROM mensajes WHERE ${ES_EL_MISMO}`, pregunta));
  if (cambios === 0) return;
  ejecutar(
    `UPDATE conversaciones SET titulo = NULL
     WHERE id = @id AND NOT EXISTS (SELECT 1 FROM mensajes WHERE conversacion_id = @id)`,
    { id: pregunta.conversacion_id },
  );
}
