import type { Apunte } from "../../../bridge/contrato/apuntes.ts";
import type { PreguntaTirada, ResultadoDePreguntas } from "../../../bridge/contrato/lotesDePreguntas.ts";
import { ErrorDeUso } from "../../../comun/errores.ts";
import { PREGUNTAS_MAXIMAS, PREGUNTAS_MINIMAS } from "../../../comun/examen/cuotaBloom.ts";
import { buscadorDeCitas } from "../../../comun/texto/citasLiterales.ts";
import { textoDeErrorDeLectura } from "../../../comun/textosDeError.ts";
import { exigirApunte } from "../../biblioteca/index.ts";
import { temasDeAsignatura } from "../../cursos/index.ts";
import { crearLote } from "../../examenes/index.ts";
import {
  esParada,
  exigirFuncionesEncendidas,
  exigirInteligencia,
  guardarRespuestasPagadas,
  insistir,
  leerLoQueHaLlegado,
  listaDe,
  llamarIa,
  olvidarRespuestasPagadas,
  respuestasPagadas,
  trabajoActual,
} from "../../ia/index.ts";
import { deUnaEnUna } from "../mientrasTanto.ts";
import { comprobarAntesDeGuardar, guardarRevisadas, guardarSinRevisar, type LoteEscrito } from "./guardarPreguntas.ts";
import { type ComoSePiden, type PedidoDePreguntas, peticionDePreguntas, prepararPedido } from "./pedidoDePreguntas.ts";
import { type Revision, revisarPreguntas } from "./revisarPreguntas.ts";
import { esTirada, type OrigenDePreguntas, type PreguntaEscrita, validarPregunta } from "./validarPregunta.ts";

/** Con menos texto no sale nada que valga la pena. */
export const MINIMO_PARA_PREGUNTAS = 200;
const PREGUNTAS_LEIDAS = 60;

const preguntasEnMarcha = deUnaEnUna(
  "preguntas",
  "Ya se están escribiendo preguntas de este apunte. Espera un momento.",
);

/** Un lote de preguntas de un apunte: las escribe un modelo, las revisa otro y en el banco entra lo que aguanta. */
export async function escribirPreguntas(
  id: number,
  cuantas: number,
  como: ComoSePiden = {},
): Promise<ResultadoDePreguntas> {
  exigirFuncionesEncendidas("generar_preguntas", "revisar_preguntas");
  if (cuantas < PREGUNTAS_MINIMAS || cuantas > PREGUNTAS_MAXIMAS) {
    throw new ErrorDeUso("Se pueden pedir entre 3 y 30 preguntas de un apunte.");
  }
  const apunte = exigirApunte(id);
  return preguntasEnMarcha(apunte, async () => {
    if (apunte.contenido_md.trim().length < MINIMO_PARA_PREGUNTAS) {
      throw new ErrorDeUso(
        "Este apunte es demasiado corto para sacar preguntas que valgan algo. Hazlo sobre uno más largo.",
      );
    }
    exigirInteligencia();
    return escribirLote(apunte, prepararPedido(apunte, cuantas, como));
  });
}

async function escribirLote(apunte: Apunte, pedido: PedidoDePreguntas): Promise<ResultadoDePreguntas> {
  const { asignatura_id, estudio_id } = apunte;
  const { cuantas: pedidas, cuota } = pedido;
  const origen = prepararOrigen(apunte);
  const id = crearLote({ apunte_id: apunte.id, asignatura_id, estudio_id, pedidas });
  const { degradado, ...escrito } = await pedirPreguntas(pedido, origen);
  comprobarAntesDeGuardar(apunte); // la revisión también se paga
  const lote = { id, apunte, cuota, ...escrito };
  const revision = lote.buenas.length === 0 ? NADA_QUE_REVISAR : await revisarLote(lote, pedido, origen);
  const salido = guardarRevisadas(lote, revision);
  olvidarRespuestasPagadas("preguntas");
  return { loteId: id, pedidas, ...salido, degradado: degradado || revision.degradado };
}

const NADA_QUE_REVISAR: Revision = { revisadas: [], notaDelLote: "", modelo: "", degradado: false };

/** El texto se prepara una vez para todas las citas: con un apunte largo, hacerlo en cada una pararía el programa. */
function prepararOrigen({ asignatura_id, contenido_md }: Apunte): OrigenDePreguntas {
  const temas = asignatura_id === null ? [] : temasDeAsignatura(asignatura_id);
  return { tieneCita: buscadorDeCitas(contenido_md), temas: new Set(temas.map(({ id }) => id)) };
}

async function pedirPreguntas(pedido: PedidoDePreguntas, origen: OrigenDePreguntas) {
  const peticion = peticionDePreguntas(pedido);
  const pagada = respuestasPagadas("preguntas", [peticion]).get(peticion);
  const respuesta = pagada ?? (await insistir(() => llamarIa(peticion)));
  const { objeto, cortado } = leerLoQueHaLlegado(respuesta.texto, "preguntador");
  const buenas: PreguntaEscrita[] = [];
  const tiradas: PreguntaTirada[] = [];
  for (const elemento of listaDe(objeto["preguntas"]).slice(0, PREGUNTAS_LEIDAS)) {
    const pregunta = validarPregunta(elemento, origen);
    if (esTirada(pregunta)) tiradas.push(pregunta);
    else buenas.push(pregunta);
  }
  if (cortado && buenas.length + tiradas.length === 0) {
    throw new ErrorDeUso("La respuesta se ha cortado antes de la primera pregunta. Prueba a pedir menos de una vez.");
  }
  // Entre escribirlas y revisarlas se puede cerrar el programa: la próxima vez sólo se paga la revisión.
  if (buenas.length > 0) guardarRespuestasPagadas("preguntas", new Map([[peticion, respuesta]]));
  return { buenas, tiradas, modelo: respuesta.modelo, degradado: respuesta.degradado };
}

/** Si falla la revisión, lo escrito ya está pagado: se guarda, y el fallo lo dice. */
async function revisarLote(lote: LoteEscrito, pedido: PedidoDePreguntas, origen: OrigenDePreguntas): Promise<Revision> {
  try {
    return await revisarPreguntas(lote.buenas, pedido, origen);
  } catch (fallo) {
    if (esParada(fallo) && trabajoActual() !== null) throw fallo; // los datos pueden ser ya otros
    try {
      guardarSinRevisar(lote, textoDeErrorDeLectura(fallo));
      olvidarRespuestasPagadas("preguntas");
      if (fallo instanceof ErrorDeUso) fallo.message += ` ${decirLoQueSeHaSalvado(lote.buenas.length)}`;
    } catch (otro) {
      console.error("[examinacion] tampoco se ha podido guardar lo que escribió A4:", otro);
    }
    throw fallo;
  }
}

const decirLoQueSeHaSalvado = (cuantas: number) =>
  `Lo que ya estaba escrito no se ha perdido: ${
    cuantas === 1 ? "una pregunta se ha quedado" : `${cuantas} preguntas se han quedado`
  } en cuarentena, sin revisar. Se miran en Examinación → Banco de preguntas, con el filtro de cuarentena.`;
