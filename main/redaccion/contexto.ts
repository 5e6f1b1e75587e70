import type { Asignatura } from "../../bridge/contrato/asignaturas.ts";
import { LARGO_DE_UNA_PETICION, LARGO_DE_UNA_PETICION_AQUI } from "../../comun/material/limites.ts";
import { leerObjeto } from "../../comun/objetos.ts";
import type { Fuente } from "../biblioteca/index.ts";
import {
  asignaturaConResumen,
  notasDeAsignatura,
  obtenerProfesor,
  profesorDeAsignatura,
  temasDeAsignatura,
} from "../cursos/index.ts";
import { type BloqueDeTexto, correAqui } from "../ia/index.ts";

// Lo que se cuenta de una asignatura a quien escribe sobre su material.

/** Caracteres de material que se le pueden mandar de una vez al modelo de ahora, si a los de fuera les caben `fuera`. */
export const loQueCabe = (fuera = LARGO_DE_UNA_PETICION): number => (correAqui() ? LARGO_DE_UNA_PETICION_AQUI : fuera);

/** De tantos caracteres, los que van en la primera petición a un modelo de fuera, que es el que cuesta. */
export const enUnaPeticion = (caracteres: number): number => Math.min(LARGO_DE_UNA_PETICION, caracteres);

const AVISOS_DEL_CUADERNO = 20;

export function bloqueDelTemario(asignatura: number | null): BloqueDeTexto[] {
  const ficha = asignatura === null ? null : asignaturaConResumen(asignatura);
  return ficha ? [{ texto: textoDelTemario(ficha), estable: true }] : [];
}

function textoDelTemario({ id, nombre }: Asignatura): string {
  const temas = temasDeAsignatura(id).map(
    (tema) => `  · Tema ${tema.id}: ${tema.titulo}${tema.entra_examen === 0 ? " (no entra en el examen)" : ""}`,
  );
  return [`Asignatura: ${nombre}`, "Temario:", ...(temas.length > 0 ? temas : ["(sin temario)"])].join("\n");
}

/** Su temario y el cuaderno de quien la da. */
export function bloquesDeAsignatura(asignatura: number | null, conAvisos = true): BloqueDeTexto[] {
  if (asignatura === null) return [];
  const cuaderno = cuadernoDelProfesor(asignatura, profesorDeAsignatura(asignatura), conAvisos);
  return [...bloqueDelTemario(asignatura), ...(cuaderno ? [{ texto: cuaderno, estable: true }] : [])];
}

/** Cómo corrige, qué manías tiene y lo que ha avisado en clase. */
export function cuadernoDelProfesor(asignatura: number, profesor: number | null, conAvisos = true): string | null {
  const ficha = profesor === null ? null : obtenerProfesor(profesor);
  const criterios = ficha?.criterios_correccion?.trim();
  const manias = ficha?.manias?.trim();
  const avisos = conAvisos
    ? notasDeAsignatura(asignatura)
        .filter(({ tipo, resuelta }) => tipo === "aviso_profesor" && resuelta === 0)
        .slice(0, AVISOS_DEL_CUADERNO)
        .map(({ texto }) => `  · ${texto.trim().slice(0, 300)}`)
    : [];
  const lineas = [
    ...(criterios ? [`Cómo corrige: ${criterios}`] : []),
    ...(manias ? [`Sus manías: ${manias}`] : []),
    ...(avisos.length > 0 ? ["Lo que ha avisado en clase:", ...avisos] : []),
  ];
  if (lineas.length === 0) return null;
  return [`Cuaderno del profesor${ficha ? ` (${ficha.nombre})` : ""}:`, ...lineas].join("\n");
}

/** El temario de su asignatura y, en una grabación, quién de los que hablan es el profesor. */
export function contextoDeAsignatura({
  asignatura_id,
  metadatos,
}: Pick<Fuente, "asignatura_id" | "metadatos">): BloqueDeTexto[] {
  const profesor = etiquetaDelProfesor(metadatos);
  return [...bloqueDelTemario(asignatura_id), ...(profesor ? [{ texto: quienEsElProfesor(profesor) }] : [])];
}

/** Viene de fuera y acaba entre las instrucciones: sólo pasan los signos que lleva un nombre. */
function etiquetaDelProfesor(metadatos: string | null): string | null {
  const { profesor } = leerObjeto(metadatos);
  if (typeof profesor !== "string") return null;
  const limpia = profesor
    .replace(/[^\p{L}\p{N} .,'·-]/gu, " ")
    .replace(/\s+/g, " ")
    .trim()
    .slice(0, 80);
  return limpia === "" ? null : limpia;
}

const quienEsElProfesor = (etiqueta: string) =>
  `En esta transcripción, quien habla como «${etiqueta}» es el profesor. Se sabe por lo que habla cada uno, no es una suposición. Lo que dicen los demás son compañeros que preguntan: sus preguntas pueden ser dudas abiertas, pero no son avisos del profesor ni puntos en los que insista.`;
