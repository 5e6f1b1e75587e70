import type { FormatoDeSimulacro } from "../../../bridge/contrato/oposiciones.ts";
import type { PaqueteDeOposicion, SupuestoDeOposicion } from "../../../bridge/contrato/paqueteDeOposicion.ts";
import { type Azar, barajarCon } from "../../../comun/azar.ts";
import { detallar } from "../../../comun/oposiciones/detalleDeFormato.ts";
import type { AmbitoDeTema } from "../../../comun/oposiciones/paquete.ts";
import { refDeExamen, refDelOrigen } from "../../../comun/oposiciones/referencias.ts";
import { contar } from "../../../comun/texto/textos.ts";
import {
  esDeReserva,
  nombresDePartes,
  type PreguntaConSolucion,
  solucionDeExamen,
  solucionDePregunta,
  solucionDeSupuesto,
  supuestoDeLaPregunta,
} from "../preguntas.ts";
import { ultimoExamenDeTuConvocatoria } from "./formatos.ts";

export interface SimulacroMontado {
  readonly preguntas: readonly { readonly pregunta: PreguntaConSolucion; readonly escenario: number | null }[];
  /** Los elegidos, por su id: cada `escenario` es su sitio aquí. */
  readonly supuestos: readonly string[];
  readonly aviso: string | null;
  readonly detalle: string;
}

/** Al azar, sin repetir, y con cada bloque en la proporción en que suele caer. */
export function montarSimulacro(
  paquete: PaqueteDeOposicion,
  formato: FormatoDeSimulacro,
  azar: Azar = Math.random,
): SimulacroMontado {
  const partes = nombresDePartes(paquete);
  const test = elegirPreguntasDeTest(paquete, formato.test, partes.test, azar);
  const supuestos = elegirSupuestos(paquete.supuestos, formato, azar);
  const deSupuestos = supuestos.flatMap((supuesto, escenario) =>
    supuesto.preguntas.map((pregunta) => ({
      pregunta: solucionDeSupuesto(supuesto, pregunta, partes.supuestos),
      escenario,
    })),
  );
  const lleva = supuestos.map(({ preguntas }) => preguntas.length);
  const conSupuestos = lleva.length > 0 ? ` + ${describirSupuestos(lleva)}` : "";
  return {
    preguntas: [...test.map((pregunta) => ({ pregunta, escenario: null })), ...deSupuestos],
    supuestos: supuestos.map(({ id }) => id),
    aviso:
      [avisoDelTest(test.length, formato.test), avisoDeLosSupuestos(lleva, formato)].filter(Boolean).join(" ") || null,
    detalle: detallar(`${test.length} de test${conSupuestos}`, formato),
  };
}

function elegirPreguntasDeTest(
  paquete: PaqueteDeOposicion,
  cuantas: number,
  parte: string,
  azar: Azar,
): PreguntaConSolucion[] {
  const porBloque = preguntasPorBloque(paquete, parte);
  const comunes = barajarCon(porBloque.transversal, azar);
  const especificas = barajarCon(porBloque.especifico, azar);
  // Lo que le falta a un bloque lo pone el otro, hasta donde llegue.
  const pedidas = Math.min(comunes.length, Math.round(cuantas * repartoDeBloques(paquete).transversal));
  const deEspecificas = Math.min(especificas.length, cuantas - pedidas);
  const deComunes = Math.min(comunes.length, cuantas - deEspecificas);
  return barajarCon([...comunes.slice(0, deComunes), ...especificas.slice(0, deEspecificas)], azar);
}

function preguntasPorBloque(paquete: PaqueteDeOposicion, parte: string): Record<AmbitoDeTema, PreguntaConSolucion[]> {
  const bloques = new Map(paquete.manifest.temas.map(({ id, bloque }) => [id, bloque]));
  const porBloque: Record<AmbitoDeTema, PreguntaConSolucion[]> = { transversal: [], especifico: [] };
  const poner = (pregunta: PreguntaConSolucion) => porBloque[bloques.get(pregunta.tema ?? "")!]?.push(pregunta);
  for (const { id, preguntas } of paquete.temas) {
    for (const pregunta of preguntas) poner(solucionDePregunta(pregunta, parte, id));
  }
  // Una pregunta propia puede ser la de un examen, copiada: entraría dos veces.
  const propias = [...paquete.temas, ...paquete.supuestos].flatMap(({ preguntas }) => preguntas);
  const yaEstan = new Set(propias.map(({ origen }) => refDelOrigen(origen)));
  for (const examen of paquete.examenes) {
    for (const pregunta of examen.preguntas) {
      const { n, anulada, correcta } = pregunta;
      const vale = !anulada && correcta !== null && !esDeReserva(examen, pregunta);
      const suelta = supuestoDeLaPregunta(examen, n) === null && !yaEstan.has(refDeExamen(examen.id, n));
      if (vale && suelta) poner(solucionDeExamen(examen, pregunta, parte));
    }
  }
  return porBloque;
}

/** Menos preguntas no dicen cómo reparte un examen. */
const MINIMO_PARA_EL_REPARTO = 10;

export function repartoDeBloques(paquete: PaqueteDeOposicion): {
  readonly transversal: number;
  readonly deDonde: string;
} {
  const { temas } = paquete.manifest;
  const comunes = new Set(temas.filter(({ bloque }) => bloque === "transversal").map(({ id }) => id));
  const porTemas = comunes.size / temas.length;
  const examen = ultimoExamenDeTuConvocatoria(paquete);
  const conTema = (examen?.preguntas ?? []).filter(
    (una) => una.tema !== null && supuestoDeLaPregunta(examen!, una.n) === null && !esDeReserva(examen!, una),
  );
  if (conTema.length < MINIMO_PARA_EL_REPARTO) {
    return { transversal: porTemas, deDonde: "En proporción a cuántos temas tiene cada bloque." };
  }
  const enElExamen = conTema.filter(({ tema }) => comunes.has(tema!)).length / conTema.length;
  return {
    transversal: (enElExamen + porTemas) / 2,
    deDonde: `La media entre cómo repartió el examen ${examen!.id} y cuántos temas tiene cada bloque.`,
  };
}

function elegirSupuestos(
  todos: readonly SupuestoDeOposicion[],
  { preguntasDeSupuestos, supuestos, porSupuesto }: FormatoDeSimulacro,
  azar: Azar,
): SupuestoDeOposicion[] {
  if (preguntasDeSupuestos <= 0 || todos.length === 0) return [];
  const barajados = barajarCon(todos, azar);
  if (supuestos) {
    const tamano = porSupuesto ?? preguntasDeSupuestos / supuestos;
    const lejos = ({ preguntas }: SupuestoDeOposicion) => Math.abs(preguntas.length - tamano);
    return barajados.toSorted((a, b) => lejos(a) - lejos(b)).slice(0, supuestos);
  }
  let llevan = 0;
  const elegidos = barajados.filter(({ preguntas: { length } }) => {
    const acerca = Math.abs(preguntasDeSupuestos - llevan - length) < Math.abs(preguntasDeSupuestos - llevan);
    if (acerca) llevan += length;
    return acerca;
  });
  // Si todos pasan de lo pedido, el más corto: quien pide supuestos quiere alguno.
  if (elegidos.length > 0) return elegidos;
  return barajados.toSorted((a, b) => a.preguntas.length - b.preguntas.length).slice(0, 1);
}

function describirSupuestos(lleva: readonly number[]): string {
  if (lleva.length === 0) return "ningún supuesto";
  const cuantos = contar(lleva.length, "supuesto", "supuestos");
  if (new Set(lleva).size === 1) return `${cuantos} de ${lleva[0]}`;
  if (lleva.length > 3) return `${cuantos} (${lleva.reduce((suma, uno) => suma + uno, 0)} preguntas)`;
  const ordenados = lleva.toSorted((a, b) => a - b);
  return `${cuantos}, de ${ordenados.slice(0, -1).join(", ")} y ${ordenados.at(-1)} preguntas`;
}

function avisoDelTest(hay: number, pedidas: number): string | null {
  if (hay >= pedidas) return null;
  const preguntas = hay === 1 ? "1 pregunta de test que se pueda" : `${hay} preguntas de test que se puedan`;
  return `El paquete trae ${preguntas} usar: el simulacro lleva ${hay}, no ${pedidas}.`;
}

function avisoDeLosSupuestos(
  lleva: readonly number[],
  { preguntasDeSupuestos, supuestos, porSupuesto }: FormatoDeSimulacro,
): string | null {
  if (preguntasDeSupuestos <= 0) return null;
  if (lleva.length === 0) return "El paquete no trae supuestos: el simulacro es sólo de test.";
  const enPalabras = describirSupuestos(lleva);
  if (supuestos) {
    if (lleva.length < supuestos) {
      const hay = contar(lleva.length, "supuesto", "supuestos");
      return `El paquete trae ${hay}: el simulacro lleva ${enPalabras}, no ${supuestos}.`;
    }
    return porSupuesto && lleva.some((cuantas) => cuantas !== porSupuesto)
      ? `En tu oposición no todos los supuestos son de ${porSupuesto} preguntas: el simulacro lleva ${enPalabras}.`
      : null;
  }
  const total = lleva.reduce((suma, uno) => suma + uno, 0);
  if (total === preguntasDeSupuestos) return null;
  const justas =
    preguntasDeSupuestos === 1 ? "no sale una sola pregunta" : `no salen ${preguntasDeSupuestos} preguntas justas`;
  return `Con supuestos enteros ${justas}: el simulacro lleva ${enPalabras}.`;
}
