interface Tema {
  readonly titulo: string;
  readonly asignatura_id: number | null;
}
interface Asignatura {
  readonly id: number;
  readonly nombre: string;
}

/** «Tema 1» lo tienen todas las asignaturas: el que no se distingue por su título lleva detrás la suya. */
export function nombrarTemas(temas: readonly Tema[], asignaturas: readonly Asignatura[]): (tema: Tema) => string {
  const porTitulo = Map.groupBy(temas, ({ titulo }) => titulo);
  return ({ titulo, asignatura_id }) => {
    const suya = asignaturas.find(({ id }) => id === asignatura_id);
    return suya && (porTitulo.get(titulo)?.length ?? 0) > 1 ? `${titulo} · ${suya.nombre}` : titulo;
  };
}
