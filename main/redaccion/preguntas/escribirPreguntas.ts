import type { Apunte } from "../../../bridge/contrato/apuntes.ts";
import type { PreguntaTirada, ResultadoDePreguntas } from "../../../bridge/contrato/preguntas.ts";
import { ErrorDeUso } from "../../../comun/errores.ts";
import {
  comprobarCuotaBloom,
  type GrupoDeRefuerzo,
  PREGUNTAS_MAXIMAS,
  PREGUNTAS_MINIMAS,
} from "../../../comun/examen/cuotaBloom.ts";
import { buscadorDeCitas } from "../../../comun/texto/citasLiterales.ts";
import { textoDeErrorDeLectura } from "../../../comun/textosDeError.ts";
import { exigirApunteDelCursoActivo, obtenerApunte, sitioDeApunte } from "../../biblioteca/index.ts";
import { temasDeAsignatura } from "../../cursos/index.ts";
import { enTransaccionDeLaBase } from "../../datos/index.ts";
import {
  actualizarLote,
  crearLote,
  type CuentasDelLote,
  guardarLoteDePreguntas,
  type LoteGuardado,
  nivelesDelLote,
  type PreguntaDeIa,
} from "../../examenes/index.ts";
import { exigirFuncionesEncendidas, exigirInteligencia, leerJsonDeIa, listaDe, llamarIa } from "../../ia/index.ts";
import { deUnaEnUna, exigirQueSiga } from "../mientrasTanto.ts";
import { type PedidoDePreguntas, peticionDePreguntas, prepararPedido } from "./pedidoDePreguntas.ts";
import { parteDeRecordar, revisarPreguntas } from "./revisarPreguntas.ts";
import { esTirada, type OrigenDePreguntas, type PreguntaEscrita, validarPregunta } from "./validarPregunta.ts";

/** Con menos texto no sale nada que valga la pena. */
export const MINIMO_PARA_PREGUNTAS = 200;
const PREGUNTAS_LEIDAS = 60;

const preguntasEnMarcha = deUnaEnUna("Ya se están escribiendo preguntas de este apunte. Espera un momento.");

/** Un lote de preguntas de un apunte: las escribe un modelo, las revisa otro y en el banco entra lo que aguanta. */
export async function escribirPreguntas(
  id: number,
  cuantas: number,
  grupos: readonly GrupoDeRefuerzo[] = [],
): Promise<ResultadoDePreguntas> {
  exigirFuncionesEncendidas("generar_preguntas", "revisar_preguntas");
  if (cuantas < PREGUNTAS_MINIMAS || cuantas > PREGUNTAS_MAXIMAS) {
    throw new ErrorDeUso("Se pueden pedir entre 3 y 30 preguntas de un apunte.");
  }
  const apunte = obtenerApunte(id);
  if (!apunte) throw new ErrorDeUso("Ese apunte ya no está.");
  return preguntasEnMarcha([id, apunte.creado_en, apunte.fuente_id], () => escribirLote(apunte, cuantas, grupos));
}

async function escribirLote(
  apunte: Apunte,
  cuantas: number,
  grupos: readonly GrupoDeRefuerzo[],
): Promise<ResultadoDePreguntas> {
  if (apunte.contenido_md.trim().length < MINIMO_PARA_PREGUNTAS) {
    throw new ErrorDeUso(
      "Este apunte es demasiado corto para sacar preguntas que valgan algo. Hazlo sobre uno más largo.",
    );
  }
  exigirInteligencia();
  const pedido = prepararPedido(apunte, cuantas, grupos);
  const origen = prepararOrigen(apunte);
  const { asignatura_id, estudio_id } = apunte;
  const lote = crearLote({ apunte_id: apunte.id, asignatura_id, estudio_id, pedidas: cuantas });

  const { buenas, tiradas, modelo, degradado } = await pedirPreguntas(pedido, origen);
  const cuentas = { ...SIN_CUENTAS, escritas: buenas.length, tiradas, modeloA4: modelo };
  const comun = { loteId: lote, pedidas: cuantas, escritas: buenas.length, tiradas };
  if (buenas.length === 0) {
    actualizarLote(lote, { ...cuentas, parteRecordar: 0 });
    const cuota = comprobarCuotaBloom([], pedido.cuota);
    return { ...comun, ...NINGUNA, parteRecordar: 0, cuotaPasada: false, cuota, notaDelLote: "", degradado };
  }

  comprobarAntesDeGuardar(apunte);
  const revision = await revisarPreguntas(buenas, pedido, origen).catch((fallo: unknown) => {
    guardarSinRevisar(lote, apunte, buenas, cuentas, textoDeErrorDeLectura(fallo));
    throw fallo;
  });
  const { revisadas, notaDelLote } = revision;
  return enTransaccionDeLaBase(() => {
    const { deAceptadas, deCorregidas } = guardarPreguntas(lote, apunte, revisadas, revision.modelo);
    const conVeredicto = (cual: string) => revisadas.filter(({ veredicto }) => veredicto === cual).length;
    const entran = {
      aceptadas: conVeredicto("aceptar") - deAceptadas,
      corregidas: conVeredicto("corregir") - deCorregidas,
      descartadas: conVeredicto("descartar") + deAceptadas + deCorregidas,
    };
    const parteRecordar = parteDeRecordar(
      revisadas.filter(({ veredicto }) => veredicto !== "descartar").map(({ pregunta }) => pregunta),
    );
    const cuota = comprobarCuotaBloom(nivelesDelLote(lote), pedido.cuota);
    const resultado = { ...entran, parteRecordar, notaDelLote, cuota };
    actualizarLote(lote, { ...cuentas, ...resultado, modeloA5: revision.modelo });
    return { ...comun, ...resultado, cuotaPasada: cuota.cumple === false, degradado: degradado || revision.degradado };
  });
}

const NINGUNA = { aceptadas: 0, corregidas: 0, descartadas: 0 };
const SIN_CUENTAS: CuentasDelLote = {
  ...NINGUNA,
  escritas: 0,
  sinRevisar: 0,
  tiradas: [],
  parteRecordar: null,
  notaDelLote: "",
  errorDelLote: "",
  modeloA4: "",
  modeloA5: "",
  cuota: null,
};

/** El texto se prepara una vez para todas las citas: con un apunte largo, hacerlo en cada una pararía el programa. */
function prepararOrigen({ asignatura_id, contenido_md }: Apunte): OrigenDePreguntas {
  const temas = asignatura_id === null ? [] : temasDeAsignatura(asignatura_id);
  return { tieneCita: buscadorDeCitas(contenido_md), temas: new Set(temas.map(({ id }) => id)) };
}

async function pedirPreguntas(pedido: PedidoDePreguntas, origen: OrigenDePreguntas) {
  const { texto, cortada, modelo, degradado } = await llamarIa(peticionDePreguntas(pedido));
  const buenas: PreguntaEscrita[] = [];
  const tiradas: PreguntaTirada[] = [];
  for (const elemento of listaDe(leerJsonDeIa(texto, "preguntador", cortada)["preguntas"]).slice(0, PREGUNTAS_LEIDAS)) {
    const pregunta = validarPregunta(elemento, origen);
    if (esTirada(pregunta)) tiradas.push(pregunta);
    else buenas.push(pregunta);
  }
  return { buenas, tiradas, modelo, degradado };
}

/** Además de que el apunte siga ahí, su curso tiene que ser el que está abierto. */
function comprobarAntesDeGuardar(apunte: Apunte) {
  const sitio = exigirQueSiga(sitioDeApunte(apunte), "El apunte", "se escribían las preguntas");
  try {
    exigirApunteDelCursoActivo(apunte.id);
  } catch (fallo) {
    throw new ErrorDeUso(`${textoDeErrorDeLectura(fallo)} No se ha guardado nada.`);
  }
  return sitio;
}

interface PreguntaJuzgada {
  readonly pregunta: PreguntaEscrita;
  readonly veredicto: PreguntaDeIa["veredicto"];
  readonly motivo: string;
}

function guardarPreguntas(
  lote: number,
  apunte: Apunte,
  juzgadas: readonly PreguntaJuzgada[],
  revisor_modelo: string | null,
): LoteGuardado {
  const { asignatura_id, estudio_id } = comprobarAntesDeGuardar(apunte);
  return guardarLoteDePreguntas(
    juzgadas.map(({ pregunta, veredicto, motivo }) => ({
      ...pregunta,
      // Si el apunte ha cambiado de asignatura, los temas que se ofrecieron son de la otra.
      tema_id: asignatura_id === apunte.asignatura_id ? pregunta.tema_id : null,
      asignatura_id,
      estudio_id,
      apunte_id: apunte.id,
      fuente_id: apunte.fuente_id,
      veredicto,
      revisor_nota: motivo,
      revisor_modelo,
      lote_id: lote,
    })),
  );
}

/** La revisión ha fallado, pero lo escrito ya está pagado: se queda en cuarentena, con el porqué. */
function guardarSinRevisar(
  lote: number,
  apunte: Apunte,
  preguntas: readonly PreguntaEscrita[],
  cuentas: CuentasDelLote,
  motivo: string,
): void {
  try {
    enTransaccionDeLaBase(() => {
      const sinRevisar = preguntas.map((pregunta) => ({ pregunta, veredicto: "sin_revisar" as const, motivo }));
      guardarPreguntas(lote, apunte, sinRevisar, null);
      actualizarLote(lote, { ...cuentas, sinRevisar: preguntas.length, errorDelLote: motivo });
    });
  } catch (fallo) {
    console.error("[examinacion] tampoco se ha podido guardar lo que escribió A4:", fallo);
  }
}
