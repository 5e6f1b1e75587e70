import type { RespuestaDeOrvela } from "../../../bridge/contrato/orvela.ts";

interface PreguntaEnMarcha {
  readonly conversacion: number;
  readonly respuesta: Promise<RespuestaDeOrvela>;
}

/** Contestar puede tardar minutos, y la ventana que pregunta se recarga al bloquear: así encuentra su respuesta. */
const enMarcha = new Map<string, PreguntaEnMarcha>();

export async function apuntarEnMarcha(
  peticion: string | null,
  conversacion: number,
  respuesta: Promise<RespuestaDeOrvela>,
): Promise<RespuestaDeOrvela> {
  if (peticion === null) return respuesta;
  enMarcha.set(peticion, { conversacion, respuesta });
  try {
    return await respuesta;
  } finally {
    enMarcha.delete(peticion);
  }
}

/** La petición que está contestando en una conversación. */
export const contestandoEn = (conversacion: number): string | null =>
  [...enMarcha].find(([, una]) => una.conversacion === conversacion)?.[0] ?? null;

export const esperarRespuesta = async (peticion: string): Promise<RespuestaDeOrvela | null> =>
  (await enMarcha.get(peticion)?.respuesta) ?? null;
