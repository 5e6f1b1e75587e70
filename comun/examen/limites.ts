/** Respuestas corregidas que necesita un tema para que se diga su porcentaje de aciertos. */
export const RESPUESTAS_PARA_DOMINIO = 4;
export const RESPUESTAS_PARA_DOMINADO = 8;
export const ACIERTO_PARA_DOMINADO = 0.8;
export const DIAS_SIN_OLVIDO = 30;
/** La tendencia de un tema compara sus últimas respuestas con otras tantas de antes. */
export const RESPUESTAS_DE_TENDENCIA = 8;
export const DIFERENCIA_DE_TENDENCIA = 2;
/** Peso de cada tema al montar un examen: cuanto menos se acierta, más sale. */
export const PESO_SIN_DATOS = 0.5;
export const PESO_MINIMO = 0.15;
export const RESPUESTAS_PARA_PREDECIR = 20;
export const semanasDeEvolucion = 13;
export const temasFlojosMostrados = 5;
export const examenesParaNotaProbable = 3;
export const notasEnLaGrafica = 12;
export const PREGUNTAS_LISTADAS = 500;
/** Caracteres que caben en cada respuesta de un examen de desarrollo, y de apuntes en lo que se manda para montarlo. */
export const LARGO_MAXIMO_DE_RESPUESTA = 40_000;
export const MATERIAL_MAXIMO = 40_000;
/** Las que se pasan al inglés de una vez. */
export const MAXIMO_DE_PREGUNTAS_EN_INGLES = 20;
