export type Probabilidad = "alta" | "media" | "baja";

/** Unas palabras del material, comprobadas en él, que prueban lo que se prevé. */
export interface CitaDePrevision {
  /** Negativo si es un aviso del profesor; 0 si ese material ya no está. */
  readonly fuente_id: number;
  readonly fuente: string;
  readonly texto: string;
  /** Las previsiones más antiguas no lo dicen. */
  readonly origen: "clase" | "documento" | "aviso" | null;
  readonly fecha: string | null;
  /** En qué segundo de la grabación empieza. */
  readonly segundo: number | null;
}

export interface ConceptoPrevisto {
  /** Las previsiones más antiguas sólo hablan del tema entero. */
  readonly concepto: string | null;
  readonly probabilidad: Probabilidad;
  readonly porque: string;
  readonly citas: readonly CitaDePrevision[];
}

export interface TemaPrevisto {
  readonly tema_id: number;
  readonly titulo: string;
  readonly probabilidad: Probabilidad;
  readonly conceptos: readonly ConceptoPrevisto[];
}

export interface ExamenPrevisto {
  readonly eventoId: number;
  readonly titulo: string;
  readonly inicio: string;
}

/** Lo que va a caer en el examen de una asignatura. */
export interface Prevision {
  readonly id: number;
  readonly temas: readonly TemaPrevisto[];
  /** Los que el temario da por fuera del examen. Se enseñan igual: el profesor ha podido decir que sí. */
  readonly temasQueNoEntran: readonly number[];
  readonly fuentes: number;
  readonly avisos: number;
  /** Los que han entrado en la asignatura después de hacerla. */
  readonly ficherosNuevos: number;
  /** Las que no estaban en el material tal como se citaban. */
  readonly citasTiradas: number;
  readonly conceptosSinCita: number;
  readonly llamadas: number;
  readonly llamadasPrevistas: number;
  /** Una llamada falló, y esto es lo que se había leído antes. */
  readonly incompleta: boolean;
  /** El examen para el que se hizo sola. */
  readonly examen: ExamenPrevisto | null;
  readonly formaVieja: boolean;
  /** Los tres siguientes no constan en las más antiguas. */
  readonly fuentesTotal: number | null;
  readonly fuentesEnteras: number | null;
  readonly recortado: boolean | null;
  readonly hechaSola: boolean;
  readonly modelo: string | null;
  readonly costeCentimos: number | null;
  readonly creadoEn: string;
}

/** Un examen que ya tiene la suya, hecha sin pedirla. */
export interface PrevisionDeExamen {
  readonly eventoId: number;
  readonly asignaturaId: number;
  readonly creadoEn: string;
}

/** Lo que se leería para hacerla, y lo que costaría. */
export interface EstimacionDePrevision {
  readonly fuentes: number;
  readonly fuentesTotal: number;
  readonly fuentesEnteras: number;
  readonly fuera: number;
  readonly avisos: number;
  readonly caracteres: number;
  readonly centimos: number;
  readonly temas: number;
  readonly recortado: boolean;
  readonly llamadas: number;
  /** Las que ya se contestaron en una previsión que se cortó: no cuestan nada. */
  readonly llamadasPagadas: number;
  readonly llamadasMaximas: number;
  readonly caracteresPorLlamada: number;
}

/** Si se hará sola antes del próximo examen de la asignatura. */
export interface EstadoDePrevisionSola {
  readonly encendida: boolean;
  readonly diasAntes: number;
  readonly examen: (ExamenPrevisto & { readonly dias: number }) | null;
  readonly estado: "hecha" | "en_cola" | "intentada" | "fuera_de_plazo" | "no_se_hace" | null;
  readonly explicacion: string | null;
}
