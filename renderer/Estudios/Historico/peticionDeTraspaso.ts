import type { Asignatura } from "../../../bridge/contrato/asignaturas.ts";
import type { PeticionDeTraspaso } from "../../../bridge/contrato/traspaso.ts";

export const UNO_NUEVO = "nuevo";

/** Lo elegido en el diálogo de traer de un curso a otro. */
interface LoQueSeTrae {
  /** El número del curso de destino, o `UNO_NUEVO`. */
  readonly destino: string;
  readonly nombre: string;
  readonly cursoAcademico: string;
  /** Mientras no se toquen, las que no estén archivadas. */
  readonly asignaturas: readonly number[] | null;
  readonly profesores: boolean;
  readonly tarjetas: boolean;
  readonly nuevas: boolean;
  readonly ajustes: boolean;
  readonly porVenir: boolean;
}

export function empezarTraspaso(abiertos: readonly { readonly id: number }[], activo: number | null): LoQueSeTrae {
  const destino = abiertos.find(({ id }) => id === activo) ?? abiertos[0];
  return {
    destino: destino ? String(destino.id) : UNO_NUEVO,
    nombre: "",
    cursoAcademico: "",
    asignaturas: null,
    profesores: true,
    tarjetas: true,
    nuevas: false,
    ajustes: true,
    porVenir: true,
  };
}

export const asignaturasElegidas = (
  { asignaturas }: LoQueSeTrae,
  todas: readonly Pick<Asignatura, "id" | "archivada">[],
): readonly number[] => asignaturas ?? todas.filter(({ archivada }) => archivada === 0).map(({ id }) => id);

/** Sin nombre para el curso nuevo todavía no hay nada que pedir. */
export function prepararTraspaso(
  origen: number,
  elegido: LoQueSeTrae,
  todas: readonly Pick<Asignatura, "id" | "archivada">[],
): PeticionDeTraspaso | null {
  const nombre = elegido.nombre.trim();
  const esNuevo = elegido.destino === UNO_NUEVO;
  if (esNuevo && nombre === "") return null;
  return {
    origen,
    destino: esNuevo
      ? { nuevo: { nombre, curso_academico: elegido.cursoAcademico.trim() || null } }
      : { id: Number(elegido.destino) },
    asignaturas: asignaturasElegidas(elegido, todas).toSorted((a, b) => a - b),
    profesores: elegido.profesores,
    tarjetas: elegido.tarjetas,
    nuevas: elegido.tarjetas && elegido.nuevas,
    ajustes: elegido.ajustes,
    porVenir: elegido.porVenir,
  };
}
