import type { Apunte } from "../../../bridge/contrato/apuntes.ts";
import type { PreguntaTirada, ResultadoDePreguntas } from "../../../bridge/contrato/lotesDePreguntas.ts";
import { ErrorDeUso } from "../../../comun/errores.ts";
import { comprobarCuotaBloom, type CuotaBloom } from "../../../comun/examen/cuotaBloom.ts";
import { textoDeErrorDeLectura } from "../../../comun/textosDeError.ts";
import { sitioDeApunte } from "../../biblioteca/index.ts";
import { exigirQueSePuedaTocar, temasDeAsignatura } from "../../cursos/index.ts";
import { enTransaccionDeLaBase } from "../../datos/index.ts";
import {
  actualizarLote,
  guardarLoteDePreguntas,
  type LoteGuardado,
  nivelesDelLote,
  type PreguntaDeIa,
} from "../../examenes/index.ts";
import { exigirQueSiga } from "../mientrasTanto.ts";
import type { Revision } from "./revisarPreguntas.ts";
import type { PreguntaEscrita } from "./validarPregunta.ts";

/** Un lote recién escrito, con su fila ya creada. */
export interface LoteEscrito {
  readonly id: number;
  readonly apunte: Apunte;
  readonly cuota: CuotaBloom;
  readonly buenas: readonly PreguntaEscrita[];
  readonly tiradas: readonly PreguntaTirada[];
  readonly modelo: string;
}

/** Además de que el apunte siga ahí, su curso tiene que ser el que está abierto. */
export function comprobarAntesDeGuardar(apunte: Apunte) {
  const sitio = exigirQueSiga(sitioDeApunte(apunte), "El apunte", "se escribían las preguntas");
  try {
    exigirQueSePuedaTocar("Apunte", apunte.id);
  } catch (fallo) {
    throw new ErrorDeUso(`${textoDeErrorDeLectura(fallo)} No se ha guardado nada.`);
  }
  return sitio;
}

type LoQueHaSalido = Omit<ResultadoDePreguntas, "loteId" | "pedidas" | "degradado">;

/** Entra en el banco lo que ha aguantado; lo demás, en cuarentena. */
export function guardarRevisadas(lote: LoteEscrito, { revisadas, notaDelLote, modelo }: Revision): LoQueHaSalido {
  return enTransaccionDeLaBase(() => {
    const { deAceptadas, deCorregidas } = guardarJuzgadas(lote, revisadas, modelo);
    const conVeredicto = (cual: string) => revisadas.filter(({ veredicto }) => veredicto === cual).length;
    const buenas = revisadas.filter(({ veredicto }) => veredicto !== "descartar").map(({ pregunta }) => pregunta);
    const cuota = comprobarCuotaBloom(nivelesDelLote(lote.id), lote.cuota);
    const cuentas = {
      escritas: lote.buenas.length,
      aceptadas: conVeredicto("aceptar") - deAceptadas,
      corregidas: conVeredicto("corregir") - deCorregidas,
      descartadas: conVeredicto("descartar") + deAceptadas + deCorregidas,
      tiradas: lote.tiradas,
      parteRecordar: parteDeRecordar(buenas),
      notaDelLote,
    };
    actualizarLote(lote.id, {
      ...cuentas,
      sinRevisar: 0,
      errorDelLote: "",
      modeloA4: lote.modelo,
      modeloA5: modelo,
      cuota: revisadas.length === 0 ? null : cuota,
    });
    return { ...cuentas, cuota, cuotaPasada: cuota.cumple === false };
  });
}

/** La revisión ha fallado, pero lo escrito ya está pagado: se queda en cuarentena, con el porqué. */
export function guardarSinRevisar(lote: LoteEscrito, motivo: string): void {
  enTransaccionDeLaBase(() => {
    const juzgadas = lote.buenas.map((pregunta) => ({ pregunta, veredicto: "sin_revisar" as const, motivo }));
    guardarJuzgadas(lote, juzgadas, null);
    actualizarLote(lote.id, {
      escritas: juzgadas.length,
      sinRevisar: juzgadas.length,
      aceptadas: 0,
      corregidas: 0,
      descartadas: 0,
      tiradas: lote.tiradas,
      parteRecordar: null,
      notaDelLote: "",
      errorDelLote: motivo,
      modeloA4: lote.modelo,
      modeloA5: "",
      cuota: null,
    });
  });
}

interface PreguntaJuzgada {
  readonly pregunta: PreguntaEscrita;
  readonly veredicto: PreguntaDeIa["veredicto"];
  readonly motivo: string;
}

function guardarJuzgadas(
  { id, apunte }: LoteEscrito,
  juzgadas: readonly PreguntaJuzgada[],
  revisor_modelo: string | null,
): LoteGuardado {
  const { asignatura_id, estudio_id, fuente_id } = comprobarAntesDeGuardar(apunte);
  const temas = asignatura_id === null ? [] : temasDeAsignatura(asignatura_id);
  return guardarLoteDePreguntas(
    juzgadas.map(({ pregunta, veredicto, motivo }) => ({
      ...pregunta,
      // El tema se ha podido borrar desde que se ofreció, o el apunte es ya de otra asignatura.
      tema_id: temas.find(({ id }) => id === pregunta.tema_id)?.id ?? null,
      asignatura_id,
      estudio_id,
      apunte_id: apunte.id,
      fuente_id,
      veredicto,
      revisor_nota: motivo,
      revisor_modelo,
      lote_id: id,
    })),
  );
}

/** Entre las que dicen su nivel. */
function parteDeRecordar(preguntas: readonly PreguntaEscrita[]): number {
  const conNivel = preguntas.filter(({ nivel_bloom }) => nivel_bloom !== null);
  const deRecordar = conNivel.filter(({ nivel_bloom }) => nivel_bloom === "recordar");
  return conNivel.length === 0 ? 0 : deRecordar.length / conNivel.length;
}
