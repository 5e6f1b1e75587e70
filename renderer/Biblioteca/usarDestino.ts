import { AlmacenDeBiblioteca, AlmacenDelCurso, AlmacenDelProveedorDeIA, destinoDeLoNuevo } from "../almacenes/index.ts";

/** Qué será de los ficheros que se añadan ahora: «irán a Biología», «quedarán sin clasificar»…. */
export function usarDestino(): string {
  const destino = AlmacenDeBiblioteca(({ filtro }) => destinoDeLoNuevo(filtro));
  // Lo que se añade mirando el curso de ejemplo va al de verdad, que tiene otras asignaturas.
  const asignatura = AlmacenDelCurso(({ activo, asignaturas }) =>
    activo?.es_ejemplo ? undefined : asignaturas.find(({ id }) => id === destino)?.nombre,
  );
  const losColocaOrvela = AlmacenDelProveedorDeIA(({ colocaElMaterial }) => colocaElMaterial);
  if (asignatura) return `irán a ${asignatura}`;
  return losColocaOrvela ? "Orvela mira de qué asignatura son los que llevan texto" : "quedarán sin clasificar";
}
