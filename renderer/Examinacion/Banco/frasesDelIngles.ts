import type { PreguntasEnIngles } from "../../../bridge/contrato/preguntas.ts";
import { contar } from "../../../comun/texto/textos.ts";

export function decirCuantasHay({ enUso, sinVersion }: PreguntasEnIngles): string {
  const hay =
    enUso === 0
      ? "Ninguna de esta asignatura tiene todavía versión en inglés."
      : enUso === 1
        ? "1 pregunta tiene versión en inglés y puede salir en las prácticas."
        : `${enUso} preguntas tienen versión en inglés y pueden salir en las prácticas.`;
  return sinVersion === 0 ? hay : `${hay} ${sinVersion === 1 ? "Queda 1" : `Quedan ${sinVersion}`} sin ella.`;
}

export const decirAQueNivel = ({ techo, nivel, medido }: PreguntasEnIngles): string =>
  `Se escriben a ${techo} como mucho: tu nivel${medido ? "" : " supuesto"} es ${nivel}. Sólo salen en las prácticas, y fallarlas por el inglés no cuenta en la nota.`;

export const decirLasApartadas = ({ porEncima, porEncimaDelNivelActual: deAntes }: PreguntasEnIngles): string =>
  [
    porEncima > 0 && `${contar(porEncima, "apartada", "apartadas")} por pasar de tu nivel`,
    deAntes > 0 && `${contar(deAntes, "escrita", "escritas")} por encima de tu nivel actual`,
  ]
    .filter(Boolean)
    .join(" · ");

const preguntas = (cuantas: number) => contar(cuantas, "pregunta", "preguntas");

/** `aQuien` es nada si se queda en el ordenador. */
export function decirLoQueSeManda(cuantas: number, sencillas: boolean, aQuien: string | null): string {
  const una = cuantas === 1;
  if (sencillas) {
    return `${una ? "Se vuelve" : "Se vuelven"} a escribir ${preguntas(cuantas)}, diciendo por qué ${una ? "pasaba" : "pasaban"}.`;
  }
  const como =
    aQuien === null
      ? `${una ? "Se escribe" : "Se escriben"} en tu ordenador`
      : `${una ? "Se manda" : "Se mandan"} a ${aQuien}`;
  return `${como} ${preguntas(cuantas)} con sus opciones, y ${una ? "vuelve" : "vuelven"} en inglés.`;
}
