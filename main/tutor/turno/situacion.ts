import type { IdiomaDeRespuesta } from "../../../comun/idioma.ts";
import { formatearFechaConDia, hoy } from "../../../comun/tiempo/fechas.ts";
import { asignaturasDelCurso, cursoConResumen } from "../../cursos/index.ts";
import { leerAjuste } from "../../datos/index.ts";
import { techoDeIngles } from "../../ingles/index.ts";
import { COMO_CITAR } from "./instrucciones.ts";

const MANDA_ESTA_REGLA =
  "Esta regla manda sobre cualquier otra sobre el idioma, salvo que te escriba en otro o te pida otro, y salvo «Si dice que no puede más».";

/** En qué idioma escribe el tutor mientras no se le pida otra cosa. */
export function lineaDeIdioma(): string {
  const techo = techoDeIngles();
  const reglas: Readonly<Record<string, string>> = {
    espanol: "escríbele en español.",
    bilingue_real: `explica en español y repite en inglés las ideas importantes, con un inglés de nivel ${techo} como mucho.`,
    english: `escríbele en inglés, de nivel ${techo} como mucho; los términos que tenga que usar en el examen, también en español, entre paréntesis.`,
  };
  const deSiempre = `escribe en español; cuando salga un término que merezca la pena saber en inglés, ponlo entre paréntesis la primera vez, con un inglés de nivel ${techo} como mucho.`;
  const modo = leerAjuste("idioma_modo")?.trim() ?? "";
  return `Idioma: ${Object.hasOwn(reglas, modo) ? reglas[modo] : deSiempre} ${MANDA_ESTA_REGLA}`;
}

/** Lo que se pide para una sola respuesta; nada si vale lo de siempre. */
export function instruccionDeIdioma(idioma: IdiomaDeRespuesta): string | null {
  const techo = techoDeIngles();
  const manda = "Esto manda sobre cualquier otra instrucción de idioma, menos la de «Si dice que no puede más».";
  switch (idioma) {
    case "como_tengas":
      return null;
    case "espanol":
      return `IDIOMA DE ESTA RESPUESTA: español, toda entera. ${manda}`;
    case "ingles":
      return `IDIOMA DE ESTA RESPUESTA: inglés, toda entera, de nivel ${techo} como mucho. ${manda}
Frases cortas y palabras corrientes. Los términos que hagan falta en el examen, también en español entre paréntesis la primera vez.`;
    case "los_dos":
      return `IDIOMA DE ESTA RESPUESTA: español e inglés, intercalados. ${manda}
Cada idea va dos veces seguidas: primero en español y después en inglés, de nivel ${techo} como mucho.
Cada trozo empieza en su propia línea con [ES] o con [EN], en ese orden y uno por idea:
[ES] La célula es la unidad de los seres vivos.
[EN] The cell is the unit of living things.
No mezcles los dos idiomas en un trozo ni dejes una idea en uno solo.`;
    default:
      return idioma satisfies never;
  }
}

/** Lo que el tutor sabe siempre de quien pregunta. */
export function situacionDelEstudiante(curso: number | null, ahora = new Date()): string {
  if (curso === null) {
    return `${lineaDeIdioma()}\nAhora no tiene ningún curso abierto, así que casi nada de lo que puedes consultar va a devolver algo.`;
  }
  const asignaturas = asignaturasDelCurso(curso).map(({ nombre }) => nombre);
  return [
    lineaDeIdioma(),
    COMO_CITAR,
    "No ves su pantalla. Si la pregunta trae «Lo que tiene delante», eso es todo lo que sabes de dónde está; si no lo trae, no lo supongas.",
    `Curso abierto: ${cursoConResumen(curso)?.nombre ?? "sin nombre"}.`,
    asignaturas.length > 0 ? `Asignaturas: ${asignaturas.join(", ")}.` : "Todavía no tiene asignaturas dadas de alta.",
    // Sin la hora: cambiaría en cada pregunta, y el proveedor cobraría entero lo que ya tenía leído.
    `Hoy es ${formatearFechaConDia(hoy(ahora)).toLowerCase()}.`,
  ].join("\n");
}
