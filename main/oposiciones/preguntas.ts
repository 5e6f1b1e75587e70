import type { EscenarioDePrueba, PreguntaDePrueba, PreguntaRevisada } from "../../bridge/contrato/oposiciones.ts";
import type {
  ExamenDeOposicion,
  PaqueteDeOposicion,
  PreguntaDeExamen,
  PreguntaDeOposicion,
  SupuestoDeOposicion,
} from "../../bridge/contrato/paqueteDeOposicion.ts";
import { temaDeId, type TextoBilingue } from "../../comun/oposiciones/paquete.ts";
import { leerReferencia, refDeExamen, refDePregunta, refDeSupuesto } from "../../comun/oposiciones/referencias.ts";
import { unaVezPorPaquete } from "./abrir.ts";

/** Una pregunta de cualquier sitio del paquete, con lo que hace falta para corregirla. */
export interface PreguntaConSolucion
  extends Omit<PreguntaDePrueba, "escenario">, Pick<PreguntaRevisada, "correcta" | "explicacion" | "cita" | "nota"> {}

export const preguntasDeTemas = unaVezPorPaquete(
  ({ temas }) =>
    new Map(
      temas.flatMap(({ id: tema, preguntas }) =>
        preguntas.map((pregunta) => [pregunta.id, { tema, pregunta }] as const),
      ),
    ),
);
export const preguntasDeSupuestos = unaVezPorPaquete(
  ({ supuestos }) =>
    new Map(
      supuestos.flatMap((supuesto) =>
        supuesto.preguntas.map((pregunta) => [pregunta.id, { supuesto, pregunta }] as const),
      ),
    ),
);
const examenesPorId = unaVezPorPaquete(
  ({ examenes }) =>
    new Map(
      examenes.map((examen) => [
        examen.id,
        { examen, preguntas: new Map(examen.preguntas.map((una) => [una.n, una])) },
      ]),
    ),
);

export function buscarPreguntaDeExamen(paquete: PaqueteDeOposicion, id: string, n: number) {
  const suyo = examenesPorId(paquete).get(id);
  const pregunta = suyo?.preguntas.get(n);
  return suyo && pregunta && { examen: suyo.examen, pregunta };
}

/** Un nombre puede venir en una lengua o en las dos. */
const nombreEnCastellano = (nombre: string | TextoBilingue): string =>
  typeof nombre === "string" ? nombre : nombre.es.trim() || nombre.ca;

const parteDeLaPregunta = ({ partes }: ExamenDeOposicion, n: number) =>
  partes.find(({ desde, hasta }) => n >= desde && n <= hasta);

/** El sitio de su caso entre los del examen; nada si no es de ninguno. */
export function supuestoDeLaPregunta({ supuestos = [] }: ExamenDeOposicion, n: number): number | null {
  const sitio = supuestos.findIndex(({ desde, hasta }) => n >= desde && n <= hasta);
  return sitio < 0 ? null : sitio;
}

export const escenarioDelExamen = ({ supuestos = [] }: ExamenDeOposicion, sitio: number): EscenarioDePrueba => {
  const { titulo = null, escenario } = supuestos[sitio]!;
  return { titulo: typeof titulo === "string" ? { es: titulo, ca: titulo } : titulo, texto: escenario };
};

export function escenarioDeLaPregunta(examen: ExamenDeOposicion, n: number): EscenarioDePrueba | null {
  const sitio = supuestoDeLaPregunta(examen, n);
  return sitio === null ? null : escenarioDelExamen(examen, sitio);
}

export const escenarioDelSupuesto = ({ titulo, escenario: texto }: SupuestoDeOposicion): EscenarioDePrueba => ({
  titulo,
  texto,
});

export function esDeReserva(examen: ExamenDeOposicion, { n, reserva }: PreguntaDeExamen): boolean {
  if (reserva) return true;
  const nombre = parteDeLaPregunta(examen, n)?.nombre ?? "";
  return [nombre]
    .flatMap((uno) => (typeof uno === "string" ? uno : [uno.es, uno.ca]))
    .some((uno) => /reserva/i.test(uno));
}

const sinBlancos = (texto: string | undefined): string | null => (texto?.trim() ? texto : null);

const solucionPropia = (pregunta: PreguntaDeOposicion) => ({
  n: null,
  correcta: pregunta.correcta,
  anulada: false,
  reserva: false,
  explicacion: pregunta.explicacion,
  cita: sinBlancos(pregunta.cita),
  nota: null,
  enunciado: pregunta.enunciado,
  opciones: pregunta.opciones,
});

export const solucionDePregunta = (
  pregunta: PreguntaDeOposicion,
  parte: string,
  tema: string | null,
): PreguntaConSolucion => ({ ref: refDePregunta(pregunta.id), parte, tema, ...solucionPropia(pregunta) });

const temaDePreguntaDeSupuesto = ({ id, temas }: SupuestoDeOposicion, { apartado }: PreguntaDeOposicion) =>
  temaDeId(apartado?.trim() ? apartado : (temas[0] ?? id));

export const solucionDeSupuesto = (
  supuesto: SupuestoDeOposicion,
  pregunta: PreguntaDeOposicion,
  parte = "Supuesto",
): PreguntaConSolucion => ({
  ref: refDeSupuesto(pregunta.id),
  parte,
  tema: temaDePreguntaDeSupuesto(supuesto, pregunta),
  ...solucionPropia(pregunta),
});

/** Dentro de un simulacro cuenta en la parte que le digan, y ya no es de reserva de nada. */
export function solucionDeExamen(
  examen: ExamenDeOposicion,
  pregunta: PreguntaDeExamen,
  parte?: string,
): PreguntaConSolucion {
  const { n, enunciado, opciones, tema, correcta, anulada } = pregunta;
  return {
    ref: refDeExamen(examen.id, n),
    n,
    parte: parte ?? (nombreEnCastellano(parteDeLaPregunta(examen, n)?.nombre ?? "") || "Examen"),
    tema,
    correcta,
    anulada,
    reserva: parte === undefined && esDeReserva(examen, pregunta),
    explicacion: null,
    cita: citaDelExamen(examen, pregunta),
    nota: sinBlancos(pregunta.nota),
    enunciado,
    opciones,
  };
}

export const citaDelExamen = ({ servicio, anio }: ExamenDeOposicion, { n }: PreguntaDeExamen) =>
  `${servicio} ${anio}, pregunta ${n}`;

interface NombresDePartes {
  readonly test: string;
  readonly supuestos: string;
}

export function nombresDePartes({ manifest }: PaqueteDeOposicion): NombresDePartes {
  const [test, supuestos] = manifest.convocatoria.partes;
  return { test: test?.nombre.es.trim() || "Test", supuestos: supuestos?.nombre.es.trim() || "Supuestos" };
}

export function buscarPorReferencia(
  paquete: PaqueteDeOposicion,
  ref: string,
  partes: NombresDePartes = { test: "Test", supuestos: "Supuestos" },
): PreguntaConSolucion | null {
  const leida = leerReferencia(ref);
  if (leida?.tipo === "p") {
    const suya = preguntasDeTemas(paquete).get(leida.id);
    return suya ? solucionDePregunta(suya.pregunta, partes.test, suya.tema) : null;
  }
  if (leida?.tipo === "s") {
    const suya = preguntasDeSupuestos(paquete).get(leida.id);
    return suya ? solucionDeSupuesto(suya.supuesto, suya.pregunta, partes.supuestos) : null;
  }
  const suya = leida && buscarPreguntaDeExamen(paquete, leida.examen, leida.n);
  return suya ? solucionDeExamen(suya.examen, suya.pregunta, partes.test) : null;
}

/** Lo que ve quien la contesta: ni la buena ni nada que la diga. */
export const preguntaAPresentar = (
  { ref, n, enunciado, opciones, parte, anulada, reserva, tema }: PreguntaConSolucion,
  escenario: number | null,
): PreguntaDePrueba => ({ ref, n, enunciado, opciones, parte, escenario, anulada, reserva, tema });
