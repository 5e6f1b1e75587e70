import type { Lector } from "../canal.ts";
import {
  conDefecto,
  esCierto,
  exigirId,
  exigirLista,
  exigirObjeto,
  exigirTexto,
  leerFicha,
  leerTextoOpcional,
  LIMITES_DE_ENTRADA,
} from "../comprobadores.ts";

const { nombre, asignaturasPorAlta, cursoAcademico } = LIMITES_DE_ENTRADA;

/** Las fechas del calendario que aún no han pasado, las tareas sin hacer y las notas de la bandeja sin resolver. */
export interface PorVenir {
  /** Los exámenes y las entregas que antes llegan, con su nombre. */
  readonly examenes: readonly {
    readonly titulo: string;
    readonly inicio: string;
    readonly asignatura_nombre: string | null;
  }[];
  /** Todas, contando esos exámenes. */
  readonly fechas: number;
  readonly tareas: number;
  readonly notas: number;
}

export interface PeticionDeTraspaso {
  readonly origen: number;
  readonly destino:
    | { readonly id: number }
    | { readonly nuevo: { readonly nombre: string; readonly curso_academico: string | null } };
  readonly asignaturas: readonly number[];
  readonly profesores: boolean;
  readonly tarjetas: boolean;
  /** También las tarjetas sin estrenar. Las escritas a mano y las de lo fallado en un examen vienen siempre. */
  readonly nuevas: boolean;
  readonly ajustes: boolean;
  /** Lo único que se muda en vez de copiarse: una fecha que aún no ha llegado no es del archivo. */
  readonly porVenir: boolean;
}

export interface AsignaturaDelTraspaso {
  readonly id: number;
  readonly nombre: string;
  readonly destino: {
    readonly id: number | null;
    readonly nombre: string;
    readonly como: "nueva" | "traida_antes" | "mismo_nombre";
  };
  readonly temas: { readonly nuevos: number; readonly yaEstan: number };
  readonly profesor: string | null;
  readonly tarjetas: TarjetasDelTraspaso;
}

export interface TarjetasDelTraspaso {
  readonly traer: number;
  readonly maduras: number;
  readonly jovenes: number;
  readonly nuevas: number;
  readonly yaTraidas: number;
  readonly sinEstrenarFuera: number;
}

export interface PreviaDelTraspaso {
  readonly origen: { readonly id: number; readonly nombre: string };
  readonly destino: { readonly id: number | null; readonly nombre: string; readonly nuevo: boolean };
  readonly asignaturas: readonly AsignaturaDelTraspaso[];
  readonly ajustesDelCurso: readonly string[];
  readonly modelos: number;
  readonly tarjetas: number;
  /** Las del curso que no son de ninguna asignatura. */
  readonly tarjetasSinAsignatura: TarjetasDelTraspaso;
  readonly temas: number;
  readonly porVenir: Omit<PorVenir, "examenes">;
}

export interface ResultadoDelTraspaso {
  readonly destino: number;
  readonly asignaturas: number;
  readonly temas: number;
  readonly tarjetas: number;
  readonly modelos: number;
}

const leerCursoDelTraspaso = leerFicha("Curso nuevo", {
  nombre: exigirTexto(nombre, "Nombre del curso nuevo"),
  curso_academico: leerTextoOpcional(cursoAcademico, "Curso académico"),
});

const leerDestino: Lector<PeticionDeTraspaso["destino"]> = (valor) => {
  const destino = exigirObjeto("Curso al que se lleva")(valor);
  return destino["nuevo"] == null
    ? { id: exigirId("Curso", "Curso al que se lleva")(destino["id"]) }
    : { nuevo: leerCursoDelTraspaso(destino["nuevo"]) };
};

export const leerTraspaso: Lector<PeticionDeTraspaso> = leerFicha("Lo que se trae", {
  destino: leerDestino,
  origen: exigirId("Curso", "Curso de origen"),
  asignaturas: conDefecto(exigirLista(asignaturasPorAlta, "Asignaturas", exigirId("Asignatura")), []),
  profesores: esCierto,
  tarjetas: esCierto,
  nuevas: esCierto,
  ajustes: esCierto,
  porVenir: esCierto,
});
