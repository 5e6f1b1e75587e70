import type { ClaveDeSeccion } from "../secciones.ts";
import type { GrupoDeAyuda, INDICE_DE_AYUDA } from "./indice.ts";

interface TextoDeAyuda {
  /** Un camino con «→», o una frase corta. */
  readonly donde: string;
  /** Como los textos, con «⌘» o «Ctrl+»: al enseñarlos se pasan al teclado de la máquina. */
  readonly atajo?: string;
  readonly que: string;
  readonly como?: readonly string[] | undefined;
  readonly porque?: string | undefined;
  /** Lo que escribiría quien lo busca: en minúsculas y sin acentos. */
  readonly claves: readonly string[];
  readonly relacionado: readonly string[];
  /** Del Diario no se habla con ningún modelo, tampoco de su ayuda. */
  readonly privada?: true;
}

/** Una cosa del programa: dónde está, qué es, cómo se usa y por qué es así. */
export interface EntradaDeAyuda extends TextoDeAyuda {
  readonly id: string;
  readonly seccion: "general" | ClaveDeSeccion;
  readonly titulo: string;
  /** «llega» es lo anunciado que aún no está. */
  readonly estado: "disponible" | "llega";
  readonly llegaEn?: string;
}

/** Los textos de un grupo de la guía: uno por cada entrada de su índice, ni más ni menos. */
export type TextosDeAyuda<G extends GrupoDeAyuda> = {
  readonly [Id in keyof (typeof INDICE_DE_AYUDA)[G]]: TextoDeAyuda;
};
