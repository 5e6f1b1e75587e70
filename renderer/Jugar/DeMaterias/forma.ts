import type {
  CorreccionDeJuegoDeMateria,
  RespuestaDeJuegoDeMateria,
  VistaDePreguntaDeMateria,
} from "../../../bridge/contrato/juegosDeMaterias.ts";
import type { ClaveDeMateria } from "../../../comun/materias/catalogo.ts";

export interface PropsDeForma {
  readonly materia: ClaveDeMateria;
  /** Nada mientras no se ha contestado. */
  readonly correccion: CorreccionDeJuegoDeMateria | null;
  readonly enviando: boolean;
  /** Nada, si no se ha podido corregir: ya se ha dicho por qué, y se puede volver a contestar. */
  readonly responder: (respuesta: RespuestaDeJuegoDeMateria) => Promise<CorreccionDeJuegoDeMateria | undefined>;
  /** Para la que ya ha corregido el núcleo al pedir la solución. */
  readonly corregida: (correccion: CorreccionDeJuegoDeMateria) => void;
}

type Forma = VistaDePreguntaDeMateria["forma"];

/** Lo que recibe quien pregunta de una de esas formas. */
export type Preguntando<F extends Forma> = PropsDeForma & {
  readonly pregunta: Extract<VistaDePreguntaDeMateria, { readonly forma: F }>;
};
