import type { CorreccionDeRespuesta, PuntuacionDeRespuesta } from "../../../bridge/contrato/materias.ts";
import type { ClaveDeMateria } from "../../../comun/materias/catalogo.ts";
import { AlmacenDeBorradores } from "../../almacenes/index.ts";

export interface PreguntaCorregida {
  /** La que se corrigió: en otra pestaña se puede haber escrito otra después. */
  readonly respuesta: string;
  readonly correccion: CorreccionDeRespuesta;
  /** Nada mientras no se puntúe lo escrito. */
  readonly puntuada: PuntuacionDeRespuesta | null;
}

/** Lo escrito en una pregunta es uno, se escriba en la pestaña que se escriba. */
export const claveDelBorrador = (materia: ClaveDeMateria, pregunta: string): string => `prueba:${materia}:${pregunta}`;

export const claveDeLoCorregido = (borrador: string) => `${borrador}:corregida`;
export const claveDePorPuntuar = (borrador: string) => `${borrador}:por-puntuar`;

/** Como si no se hubiera contestado. */
export function olvidarLoContestado(borrador: string): void {
  const { olvidar } = AlmacenDeBorradores.getState();
  olvidar(borrador);
  olvidar(claveDeLoCorregido(borrador));
  olvidar(claveDePorPuntuar(borrador));
}
