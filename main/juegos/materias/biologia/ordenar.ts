import type { RespuestaDeJuegoDeMateria } from "../../../../bridge/contrato/juegosDeMaterias.ts";
import { ErrorDeUso } from "../../../../comun/errores.ts";
import type { ModuloDeMateria } from "../../../materias/index.ts";
import { pasosDelProceso } from "./pasosDelProceso.ts";
import { bienOMal, correccion, encabezar, type PreguntaDeJuegoDeMateria, textoLimpioDeTarjeta } from "../pregunta.ts";
import { PROCESOS_PARA_ORDENAR } from "./textos/procesosParaOrdenar.ts";

export const clavesDeOrden = ({ temario }: ModuloDeMateria): string[] =>
  PROCESOS_PARA_ORDENAR.filter((proceso) => pasosDelProceso(proceso, temario)).map(({ id }) => `o|${id}`);

/** Dos pasos que dicen lo mismo valen el uno por el otro. */
const posicionesBienPuestas = (pasos: readonly string[], orden: readonly number[]): boolean[] =>
  pasos.map((paso, i) => pasos[orden[i] ?? -1] === paso);

export function preguntaDeOrden(clave: string, modulo: ModuloDeMateria): PreguntaDeJuegoDeMateria | null {
  const proceso = PROCESOS_PARA_ORDENAR.find(({ id }) => clave === `o|${id}`);
  const leidos = proceso && pasosDelProceso(proceso, modulo.temario);
  if (!leidos) return null;
  const { seccion, pregunta } = proceso;
  const { inicio, pasos } = leidos;
  const empieza = inicio === null ? "" : `Empieza: ${inicio}.`;
  const enOrden = pasos.map((paso, i) => `${i + 1}. ${paso}`).join("\n");
  return {
    pregunta: { ...encabezar(clave, "orden", seccion, modulo), forma: "ordenar", enunciado: pregunta, inicio, pasos },
    corregir(respuesta) {
      const posiciones = posicionesBienPuestas(pasos, leerOrden(respuesta, pasos.length));
      return correccion({
        resultado: bienOMal(posiciones.every(Boolean)),
        posiciones,
        detalle: [empieza, enOrden].filter(Boolean).join("\n\n"),
        fuentes: [`Temario §${seccion}`],
        corrige: "documento",
        quien: "El orden es el del temario. Dos pasos iguales dan igual en qué orden vayan.",
      });
    },
    paraJuzgar: null,
    tarjeta: {
      tipo: "pregunta",
      seccion,
      anverso: textoLimpioDeTarjeta(
        `${[pregunta, empieza].filter(Boolean).join(" ")}\n\n${pasos
          .toSorted((a, b) => a.localeCompare(b, "es"))
          .map((paso) => `- ${paso}`)
          .join("\n")}`,
      ),
      reverso: textoLimpioDeTarjeta(`${enOrden}\n\nFuente: temario §${seccion}.`),
    },
  };
}

function leerOrden(respuesta: RespuestaDeJuegoDeMateria, cuantos: number): readonly number[] {
  const orden = "orden" in respuesta ? respuesta.orden : [];
  if (orden.length !== cuantos) throw new ErrorDeUso("Coloca todos los pasos antes de comprobar.");
  if (new Set(orden).size !== cuantos || orden.some((paso) => paso >= cuantos)) {
    throw new ErrorDeUso("Cada paso, una vez.");
  }
  return orden;
}
