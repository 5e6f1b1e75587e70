interface ConId {
  readonly id: number;
}

/**
 * Los que están puestos más los que ya no, cada uno en el sitio que tenía, para que se vean salir.
 * Devuelve la misma lista si nada ha cambiado.
 */
export function juntarConLosQueSeVan<T extends ConId>(pintados: readonly T[], puestos: readonly T[]): readonly T[] {
  const nuevos = puestos.filter(({ id }) => !pintados.some((pintado) => pintado.id === id));
  return nuevos.length === 0 ? pintados : [...pintados, ...nuevos];
}
