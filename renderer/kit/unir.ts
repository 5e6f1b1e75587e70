/** Junta las clases que haya: `unir("relieve", activo && estilos.activo)`. */
export const unir = (...clases: readonly (string | false | null | undefined)[]): string =>
  clases.filter(Boolean).join(" ");
