/** Lo que le falta a un tema para darse por dominado según las respuestas. */
export type FaltaParaDominar = "respuestas" | "aciertos" | "empeora" | "tarjetas_sin_madurar" | "olvidos_recientes";

export interface DominioDelTema {
  readonly dominado: boolean;
  readonly falta: readonly FaltaParaDominar[];
  readonly tarjetas: number;
  readonly maduras: number;
  readonly olvidos_recientes: number;
}

interface Tanda {
  readonly aciertos: number;
  readonly total: number;
}

export interface EstadisticaDeTema {
  readonly tema_id: number | null;
  readonly titulo: string;
  readonly aciertos: number;
  readonly total: number;
  /** De 0 a 1; nada mientras haya muy pocas respuestas. */
  readonly dominio: number | null;
  readonly asignatura_id: number | null;
  readonly tendencia: "mejora" | "empeora" | "igual" | null;
  readonly recientes: Tanda;
  readonly anteriores: Tanda;
  readonly dominio_del_tema: DominioDelTema;
}

/** Cuántos temas de una asignatura dicen las respuestas que están dominados, y cuáles. */
export interface TemarioDominado {
  readonly temas: number;
  readonly dominados: number;
  readonly titulos: readonly string[];
}

export interface RejillaDeSemanas {
  /** Los lunes, del más viejo al de esta semana. */
  readonly semanas: readonly string[];
  readonly filas: readonly {
    readonly tema_id: number | null;
    readonly titulo: string;
    /** Una por semana. */
    readonly celdas: readonly Tanda[];
  }[];
}

export interface TemarioDominadoDeAsignatura {
  readonly id: number;
  readonly nombre: string;
  readonly temario: TemarioDominado;
}

export interface NotaDelHistorial {
  readonly examen_id: number;
  readonly titulo: string;
  readonly fecha: string;
  readonly nota: number;
  readonly asignatura_nombre: string | null;
}
