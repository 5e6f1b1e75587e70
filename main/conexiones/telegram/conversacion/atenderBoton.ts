import { actualizarFuente, avisarDeLaCola, obtenerFuente } from "../../../biblioteca/index.ts";
import { asignarNotaSuelta, asignaturasDelCurso, cursoReal, notasSinAsignatura } from "../../../cursos/index.ts";
import { estaBloqueada } from "../../../nucleo/index.ts";
import { decirConBotones, quitarLosBotones, responderAlBoton } from "../mandar.ts";
import type { BotonPulsado } from "../novedades.ts";
import { type AccionDeBoton, leerDatosDeBoton, type LoDelBoton } from "./botones.ts";
import { BOTON_CON_APP_BLOQUEADA, SIN_CURSO_EN_TELEGRAM } from "./frases.ts";
import { otraTarjeta, verLaRespuesta } from "./repasoDeCabeza.ts";

const NOTAS_QUE_SE_MIRAN = 500;

export async function atenderBotonDeTelegram(pulsado: BotonPulsado): Promise<void> {
  const { aviso, siguenLosBotones, mensaje = { texto: aviso, filas: [] } } = alPulsar(pulsado.datos);
  const loHaVisto = await responderAlBoton(pulsado.id, aviso).then(
    () => true,
    () => false, // lo pulsó hace rato, con el ordenador apagado, y Telegram ya no espera: se dice en el chat
  );
  if (!siguenLosBotones) await quitarLosBotones(pulsado.mensajeId);
  if (loHaVisto && mensaje.texto === aviso) return;
  await decirConBotones(mensaje.texto, mensaje.filas).catch(() => {});
}

function alPulsar(datos: string): LoDelBoton {
  const accion = leerDatosDeBoton(datos);
  if (!accion) return { aviso: "Ese botón ya no vale.", siguenLosBotones: true };
  if (estaBloqueada()) return { aviso: BOTON_CON_APP_BLOQUEADA, siguenLosBotones: true };
  try {
    return hacerLoDelBoton(accion);
  } catch (fallo) {
    console.error("[telegram] el botón ha fallado:", fallo);
    return { aviso: "No he podido hacerlo. Vuelve a intentarlo.", siguenLosBotones: true };
  }
}

function hacerLoDelBoton(accion: AccionDeBoton): LoDelBoton {
  const curso = cursoReal();
  switch (accion.que) {
    case "ver-respuesta":
      return verLaRespuesta(curso, accion.tarjetaId);
    case "otra-tarjeta":
      return otraTarjeta(curso);
    case "nota":
    case "material":
      return colocar(curso, accion);
    default:
      return accion satisfies never;
  }
}

type Colocacion = Extract<AccionDeBoton, { readonly asignaturaId: number | null }>;

function colocar(curso: number | null, { que, id, asignaturaId }: Colocacion): LoDelBoton {
  if (curso === null) return { aviso: SIN_CURSO_EN_TELEGRAM, siguenLosBotones: true };
  if (asignaturaId === null) return { aviso: "Vale, la dejo como está." };
  const asignatura = asignaturasDelCurso(curso).find((una) => una.id === asignaturaId);
  if (!asignatura) return { aviso: "Esa asignatura ya no está en tu curso." };
  return que === "nota" ? colocarNota(curso, id, asignatura) : colocarMaterial(curso, id, asignatura);
}

interface Destino {
  readonly id: number;
  readonly nombre: string;
}

function colocarNota(curso: number, nota: number, { id, nombre }: Destino): LoDelBoton {
  const espera = notasSinAsignatura(curso, NOTAS_QUE_SE_MIRAN).some((una) => una.id === nota);
  if (!espera || !asignarNotaSuelta(nota, id)) return { aviso: "Esa nota ya está colocada, o ya no está." };
  const texto = `Apuntado en ${nombre}. Lo tienes en la ficha de la asignatura, en sus notas.`;
  return { aviso: `Guardada en ${nombre}.`, mensaje: { texto, filas: [] } };
}

function colocarMaterial(curso: number, material: number, { id, nombre }: Destino): LoDelBoton {
  const fuente = obtenerFuente(material);
  if (fuente?.estudio_id !== curso) return { aviso: "Ese material ya no está en tu curso." };
  if (fuente.asignatura_id !== null) return { aviso: "Ese material ya está colocado." };
  actualizarFuente(material, { asignatura_id: id, clasificada_por: "a_mano" });
  avisarDeLaCola(); // la Biblioteca puede estar a la vista
  const texto = `Colocado en ${nombre}. Lo tienes en la ficha de la asignatura.`;
  return { aviso: `Guardado en ${nombre}.`, mensaje: { texto, filas: [] } };
}
