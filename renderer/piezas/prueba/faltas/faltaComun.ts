/** Una forma que el temario de una lengua da siempre por falta al escribir. */
export interface FaltaComun {
  /** «ca-», «es-» o «en-», y la forma en minúsculas, sin acentos y con guiones. */
  readonly id: string;
  /** Como la enseña tachada el temario. Dos faltas pueden compartirla. */
  readonly tachada: string;
  /** Con «**» en lo que cambia. Nada, si no hay una sola manera de decirlo bien. */
  readonly correcta: string | null;
  /** Una frase que la tiene. */
  readonly ejemplo: string;
  /** El apartado del temario que la explica: «2.5». */
  readonly seccion: string;
  /**
   * La expresión regular que la encuentra. Casi siempre basta la palabra: se busca entera, sin mirar las mayúsculas y con
   * el apóstrofo recto.
   */
  readonly patron: string;
}
