/** Días de estabilidad que hacen madura una tarjeta. */
export const ESTABILIDAD_MADURA = 21;
export const REPASOS_PARA_RETENCION = 30;
export const MINUTOS_DEL_REPASO_CORTO = 5;
export const TARJETAS_PARA_RITMO = 20;
export const rangoDelTopeDiario = { minimo: 5, maximo: 500 } as const;
/** Las nuevas, y las que vienen de cursos cerrados, no pasan cada una de la cuarta parte del día. */
export const cuartaParteDelTope = (tope: number): number => Math.max(1, Math.round(Math.max(1, tope) / 4));
