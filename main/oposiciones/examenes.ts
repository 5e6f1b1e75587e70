import type {
  ExamenEnLista,
  PreguntaDePrueba,
  PruebaDeOposicion,
  SupuestoEnLista,
} from "../../bridge/contrato/oposiciones.ts";
import type {
  ExamenDeOposicion,
  PaqueteDeOposicion,
  SupuestoDeOposicion,
} from "../../bridge/contrato/paqueteDeOposicion.ts";
import { ErrorDeUso } from "../../comun/errores.ts";
import { type LenguaDeOposicion, temaDeId, textoEnLengua } from "../../comun/oposiciones/paquete.ts";
import type { OposicionAbierta } from "./abrir.ts";
import { type UltimoIntento, ultimosIntentos } from "./intentos.ts";
import {
  escenarioDelExamen,
  escenarioDelSupuesto,
  esDeReserva,
  preguntaAPresentar,
  solucionDeExamen,
  solucionDeSupuesto,
  supuestoDeLaPregunta,
} from "./preguntas.ts";
import { esDeTuConvocatoria, losMasRecientes } from "./simulacros/formatos.ts";

const soloLaNota = (intento: UltimoIntento | undefined) =>
  intento ? { nota: intento.nota, cuando: intento.cuando } : null;

/** Primero los de la propia convocatoria, y entre ellos los más nuevos. */
export function listaDeExamenes({ clave, paquete }: OposicionAbierta): ExamenEnLista[] {
  const ultimas = ultimosIntentos(clave, "examen");
  const lista = losMasRecientes(paquete.examenes).map((examen): ExamenEnLista => {
    const { id, servicio, anio, turno, idioma, minutos, penalizacion, supuestos = [] } = examen;
    const { cuentan, reservas } = separarReservas(examen);
    return {
      id,
      servicio,
      anio,
      turno,
      idioma,
      preguntas: cuentan.length,
      anuladas: cuentan.filter(({ anulada }) => anulada).length,
      reservas: reservas.length,
      minutos,
      penalizacion,
      supuestos: supuestos.length,
      deTuConvocatoria: esDeTuConvocatoria(id, clave),
      ultima: soloLaNota(ultimas.get(id)),
    };
  });
  return lista.toSorted((a, b) => Number(b.deTuConvocatoria) - Number(a.deTuConvocatoria));
}

function separarReservas(examen: ExamenDeOposicion) {
  const { true: reservas = [], false: cuentan = [] } = Object.groupBy(examen.preguntas, (pregunta) =>
    esDeReserva(examen, pregunta) ? "true" : "false",
  );
  return { cuentan, reservas };
}

export function exigirExamen({ examenes }: PaqueteDeOposicion, id: string): ExamenDeOposicion {
  const examen = examenes.find((uno) => uno.id === id);
  if (!examen) throw new ErrorDeUso("Ese examen no está en esta oposición.");
  return examen;
}

/** Tal como se hizo, con las de reserva al final. */
export function pruebaDeExamen(examen: ExamenDeOposicion): PruebaDeOposicion {
  const { id, servicio, anio, turno, minutos, penalizacion, supuestos = [] } = examen;
  const { cuentan, reservas } = separarReservas(examen);
  const presentar = (pregunta: (typeof cuentan)[number]): PreguntaDePrueba =>
    preguntaAPresentar(solucionDeExamen(examen, pregunta), supuestoDeLaPregunta(examen, pregunta.n));
  return {
    que: "examen",
    referencia: id,
    titulo: [servicio, anio, turno].filter(Boolean).join(" · "),
    minutos,
    penalizacion,
    escenarios: supuestos.map((_, sitio) => escenarioDelExamen(examen, sitio)),
    preguntas: [...cuentan, ...reservas].map(presentar),
    aviso: avisosDelExamen(examen, reservas.length),
  };
}

function avisosDelExamen({ preguntas, penalizacion }: ExamenDeOposicion, reservas: number): string | null {
  const anuladas = preguntas.filter(({ anulada }) => anulada).length;
  const avisos = [
    anuladas === 1 && "Una pregunta la anuló el tribunal: no cuenta, ni suma ni resta.",
    anuladas > 1 && `${anuladas} preguntas las anuló el tribunal: no cuentan, ni suman ni restan.`,
    reservas === 1 && "La de reserva va al final y aparte: no cuenta en la nota.",
    reservas > 1 && `Las ${reservas} de reserva van al final y aparte: no cuentan en la nota.`,
    penalizacion === null && "El examen no dice si los fallos restan: se corrige sin restar.",
  ];
  return avisos.filter(Boolean).join(" ") || null;
}

export function listaDeSupuestos({ clave, paquete }: OposicionAbierta): SupuestoEnLista[] {
  const ultimas = ultimosIntentos(clave, "supuesto");
  return paquete.supuestos.map(({ id, temas, titulo, preguntas }) => ({
    id,
    tema: temas[0] ?? temaDeId(id),
    temas: temas.filter((tema) => typeof tema === "string"),
    titulo,
    preguntas: preguntas.length,
    ultima: soloLaNota(ultimas.get(id)),
  }));
}

export function exigirSupuesto({ supuestos }: PaqueteDeOposicion, id: string): SupuestoDeOposicion {
  const supuesto = supuestos.find((uno) => uno.id === id);
  if (!supuesto) throw new ErrorDeUso("Ese supuesto no está en esta oposición.");
  return supuesto;
}

export const pruebaDeSupuesto = (supuesto: SupuestoDeOposicion, lengua: LenguaDeOposicion): PruebaDeOposicion => ({
  que: "supuesto",
  referencia: supuesto.id,
  titulo: textoEnLengua(supuesto.titulo, lengua),
  minutos: null,
  penalizacion: 0,
  escenarios: [escenarioDelSupuesto(supuesto)],
  preguntas: supuesto.preguntas.map((pregunta) => preguntaAPresentar(solucionDeSupuesto(supuesto, pregunta), 0)),
  aviso: null,
});
