/** Minutos sin uso que se pueden elegir antes de que se bloquee sola; con 0 no se bloquea nunca. */
export const MINUTOS_DE_BLOQUEO = [0, 5, 15, 30, 60] as const;
