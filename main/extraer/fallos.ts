/** Lo que dice el sistema operativo de un disco lleno, sin permiso u ocupado. */
export const esDelSistema = (fallo: unknown): boolean =>
  fallo instanceof Error && "code" in fallo && /^E[A-Z]+$/.test(String(fallo.code));
