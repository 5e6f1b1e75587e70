import { IDENTIDAD } from "./identidad.ts";

export const LECTURAS_POR_FUENTE = 5;
export const LARGO_MAXIMO_DE_UN_APUNTE = 400_000;
/** Con esto en el filtro de estado, la lista de material trae sólo los errores que nadie ha descartado. */
export const ESTADO_CON_ERROR = "error_sin_descartar";
export const LARGO_DE_CITA = 600;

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

/** Días de estabilidad que hacen madura una tarjeta. */
export const ESTABILIDAD_MADURA = 21;
export const REPASOS_PARA_RETENCION = 30;
export const MINUTOS_DEL_REPASO_CORTO = 5;
export const TARJETAS_PARA_RITMO = 20;
export const rangoDelTopeDiario = { minimo: 5, maximo: 500 } as const;

export const MODOS_AUTOMATICOS = ["no", "apuntes", "apuntes_y_preguntas"] as const;
export type ModoAutomatico = (typeof MODOS_AUTOMATICOS)[number];

export const DIAS_DE_PAPELERA = 180;

/** Minutos sin uso que se pueden elegir antes de que se bloquee sola; con 0 no se bloquea nunca. */
export const MINUTOS_DE_BLOQUEO = [0, 5, 15, 30, 60] as const;

export const fraseDeBorrarTodo = `Borrar todo lo de ${IDENTIDAD.nombre}`;
export const DIAS_DE_LA_COPIA_FINAL = 30;

export const maxCaracteresATraducir = 1200;

/** Parte de las preguntas de una práctica que sale en inglés. */
export const partesDeIngles = [
  { valor: 0, titulo: "Ninguna" },
  { valor: 10, titulo: "Una de cada diez" },
  { valor: 25, titulo: "Una de cada cuatro" },
  { valor: 50, titulo: "La mitad" },
] as const;

export const semanasDeEvolucion = 13;
export const temasFlojosMostrados = 5;
export const examenesParaNotaProbable = 3;
export const diasDeTareasAdelante = 7;

export const diasHastaLoProximo = 60;
export const diasDeTareasVencidas = 30;
export const diasDeEstaSemana = 7;
export const notasEnLaGrafica = 12;
