import type { ContextoPedido, RespuestaDeOrvela } from "../../../bridge/contrato/orvela.ts";
import type { IdiomaDeRespuesta } from "../../../comun/idioma.ts";
import { cursoActivo } from "../../cursos/index.ts";
import { leerAjuste } from "../../datos/index.ts";
import { decirEnVoz, leeLasRespuestas } from "../../habla/index.ts";
import { prepararPregunta } from "../contexto/prepararPregunta.ts";
import { esDelDiario } from "../conversaciones/conversaciones.ts";
import { guardarMensaje, retirarPregunta, sigueAhi } from "../conversaciones/mensajes.ts";
import { guardarPropuestas } from "../herramientas/propuestas.ts";
import { sinAvisos } from "./avisosDeLaRespuesta.ts";
import { preguntarAlTutor } from "./preguntarAlTutor.ts";
import { revisarInglesDeLaRespuesta } from "./idiomasDeLaRespuesta.ts";
import { queLeerEnVoz } from "./queLeerEnVoz.ts";

interface PreguntaDelEstudiante {
  readonly conversacion: number;
  readonly pregunta: string;
  readonly delDiario: boolean;
  readonly pedido: ContextoPedido | null;
  readonly idioma: IdiomaDeRespuesta;
}

/** Guarda la pregunta, la contesta y guarda la respuesta. Si no la hay, la conversación se queda como estaba. */
export async function responder({ idioma: pedido, ...hecha }: PreguntaDelEstudiante): Promise<RespuestaDeOrvela> {
  const curso = cursoActivo();
  const sobreElDiario = hecha.delDiario || esDelDiario(hecha.conversacion);
  const idioma = sobreElDiario ? "como_tengas" : pedido;
  const { hilo, contexto, mensaje } = prepararPregunta({ ...hecha, curso });
  const { propuestas, ...respuesta } = await preguntarAlTutor({
    hilo,
    pregunta: hecha.pregunta,
    contexto,
    curso,
    idioma,
    sobreElDiario,
  }).catch((fallo: unknown) => {
    retirarPregunta(mensaje);
    throw fallo;
  });
  const { texto, costeCentimos, citas } = respuesta;
  const loSuyo = sinAvisos(texto);
  if (sigueAhi(mensaje)) {
    guardarMensaje({ conversacionId: hecha.conversacion, rol: "orvela", contenido: texto, costeCentimos, citas });
  }
  return {
    ...respuesta,
    propuestas: guardarPropuestas(propuestas, mensaje, curso),
    inglesRevisado: revisarInglesDeLaRespuesta(loSuyo, idioma),
    noSeHaLeido: sobreElDiario ? null : leerLaRespuesta(loSuyo, idioma),
  };
}

/** Contesta por qué no se lee, si se esperaba oírla. No espera a que acabe de decirla. Lo del Diario no se dice en alto. */
function leerLaRespuesta(respuesta: string, idioma: IdiomaDeRespuesta): string | null {
  const lectura = queLeerEnVoz(respuesta, {
    idioma,
    leeLasRespuestas: leeLasRespuestas(),
    vozEnIngles: leerAjuste("ingles_voz_respuesta") === "1",
  });
  decirEnVoz(lectura.texto, { idioma: lectura.idioma }).catch((fallo: unknown) =>
    console.error("[voz] no se ha podido hablar:", fallo),
  );
  return lectura.porque;
}
