import type { ModeloDeExamen } from "../../../bridge/contrato/modelos.ts";
import { ErrorDeUso } from "../../../comun/errores.ts";
import { contenidoDeTema } from "../../biblioteca/index.ts";
import { exigirAsignatura, temasDeAsignatura } from "../../cursos/index.ts";
import { describirModelo } from "../modelos/describirModelo.ts";
import { modeloDeAsignatura } from "../modelos/modelos.ts";
import { penalizacionPorFalta, type PenalizacionPorFalta } from "./penalizacionPorFalta.ts";

/** El formato cuando la asignatura no tiene un examen oficial con preguntas de desarrollo. */
const PLAN_GENERICO = `Formato: desarrollo. No hay formato oficial para esta asignatura: es un examen de práctica genérico.
Sin texto de partida.
- Pregunta 1 (3 puntos): explicar con sus palabras una idea central del tema, entre 150 y 250 palabras.
- Pregunta 2 (3 puntos): justificar o comparar, entre 150 y 250 palabras.
- Pregunta 3 (4 puntos): relacionar varias partes del tema, entre 150 y 250 palabras.`;

export interface MaterialDelTema extends PenalizacionPorFalta {
  readonly asignatura: string;
  readonly tema: string;
  /** El texto de los apuntes del tema y de sus subtemas. */
  readonly material: string;
  readonly apuntes: number;
  readonly modelo: ModeloDeExamen | null;
  readonly formato: string;
}

/** Con lo que se monta un examen de desarrollo: los apuntes del estudiante y la forma que tiene el de verdad. */
export function materialDelTema(curso: number, asignatura: number, tema: number): MaterialDelTema {
  const { nombre } = exigirAsignatura(asignatura);
  const suyos = temasDeAsignatura(asignatura).filter(({ id, padre_id }) => id === tema || padre_id === tema);
  const elegido = suyos.find(({ id }) => id === tema);
  if (!elegido) throw new ErrorDeUso("Ese tema no es de la asignatura elegida.");
  const apuntes = suyos.flatMap(({ id }) => contenidoDeTema(id));
  const modelo = modeloConDesarrollo(curso, asignatura);
  return {
    asignatura: nombre,
    tema: elegido.titulo,
    material: apuntes.map(({ titulo, contenido_md }) => `## ${titulo}\n\n${contenido_md}`).join("\n\n---\n\n"),
    apuntes: apuntes.length,
    modelo,
    formato: describirFormato(modelo),
    ...penalizacionPorFalta(modelo),
  };
}

function modeloConDesarrollo(curso: number, asignatura: number): ModeloDeExamen | null {
  const modelo = modeloDeAsignatura(curso, asignatura);
  return modelo?.formato === "desarrollo" || modelo?.formato === "mixto" ? modelo : null;
}

function describirFormato(modelo: ModeloDeExamen | null): string {
  if (modelo === null) return PLAN_GENERICO;
  const descrito = describirModelo(modelo);
  return modelo.formato === "mixto"
    ? `${descrito}\n\nDe este formato, escribe sólo las partes de desarrollo: las de test no entran en este examen.`
    : descrito;
}
