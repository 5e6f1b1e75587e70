import type { ClaveDeSeccion } from "../secciones.ts";

/** Una cosa del programa: dónde está, qué es, cómo se usa y por qué es así. */
export interface EntradaDeAyuda {
  readonly id: string;
  readonly seccion: "general" | ClaveDeSeccion;
  readonly titulo: string;
  readonly donde: string;
  /** Como los textos, con «⌘» o «Ctrl+»: al enseñarlos se pasan al teclado de la máquina. */
  readonly atajo?: string;
  readonly que: string;
  readonly como?: readonly string[];
  readonly porque?: string;
  readonly estado: "disponible" | "llega";
  readonly llegaEn?: string;
  /** Lo que escribiría quien lo busca: en minúsculas y sin acentos. */
  readonly claves: readonly string[];
  readonly relacionado: readonly string[];
  /** Del Diario no se habla con ningún modelo, tampoco de su ayuda. */
  readonly privada?: true;
}
