import { asignaturasDelCurso } from "../../../cursos/index.ts";
import type { BotonDeTelegram } from "../mandar.ts";

/** Lo que hace un botón. Sin asignatura, «Déjala así». */
export type AccionDeBoton =
  | { readonly que: "nota" | "material"; readonly id: number; readonly asignaturaId: number | null }
  | { readonly que: "ver-respuesta"; readonly tarjetaId: number }
  | { readonly que: "otra-tarjeta" };

/** Lo que se ve en el teléfono al pulsar uno. */
export interface LoDelBoton {
  /** Sale un momento encima del chat. */
  readonly aviso: string;
  /** Los botones se quedan donde están, por si más tarde sirven. */
  readonly siguenLosBotones?: true;
  readonly mensaje?: { readonly texto: string; readonly filas: readonly BotonDeTelegram[][] };
}

const MAXIMO_DE_BOTONES_DE_ASIGNATURA = 8;

/** Los mensajes de hace meses siguen en el teléfono con sus botones: lo que dicen no puede cambiar de forma. */
export function datosDeBoton(accion: AccionDeBoton): string {
  switch (accion.que) {
    case "nota":
      return `n:${accion.id}:${accion.asignaturaId ?? 0}`;
    case "material":
      return `m:${accion.id}:${accion.asignaturaId ?? 0}`;
    case "ver-respuesta":
      return `r:v:${accion.tarjetaId}`;
    case "otra-tarjeta":
      return "r:o";
    default:
      return accion satisfies never;
  }
}

export function leerDatosDeBoton(datos: string): AccionDeBoton | null {
  if (datos === "r:o") return { que: "otra-tarjeta" };
  const [, clase, id, asignatura] = /^(n|m|r:v):([1-9]\d{0,8})(?::(0|[1-9]\d{0,8}))?$/.exec(datos) ?? [];
  if (clase === "r:v") return asignatura === undefined ? { que: "ver-respuesta", tarjetaId: Number(id) } : null;
  if (clase === undefined || asignatura === undefined) return null;
  return { que: clase === "n" ? "nota" : "material", id: Number(id), asignaturaId: Number(asignatura) || null };
}

/** Uno por fila con cada asignatura del curso, y al final «Déjala así». Vacío si no tiene ninguna. */
export function botonesDeAsignaturas(
  curso: number,
  que: "nota" | "material",
  id: number,
): { readonly filas: BotonDeTelegram[][]; readonly sobran: number } {
  const todas = asignaturasDelCurso(curso);
  const caben = todas.slice(0, MAXIMO_DE_BOTONES_DE_ASIGNATURA);
  const boton = (texto: string, asignaturaId: number | null) => [
    { texto, datos: datosDeBoton({ que, id, asignaturaId }) },
  ];
  const filas = caben.map((una) => boton(una.nombre, una.id));
  return { filas: filas.length > 0 ? [...filas, boton("Déjala así", null)] : [], sobran: todas.length - caben.length };
}
