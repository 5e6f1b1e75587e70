import { canal } from "../canal.ts";
import { exigirId } from "../comprobadores.ts";

/** Lo que se borró de una vez, que de una vez se recupera o se vacía. */
export interface LoteDePapelera {
  readonly lote: number;
  readonly que: string;
  readonly curso: string | null;
  /** En UTC, como la escribe `toISOString`. */
  readonly borradoEn: string;
  readonly diasQuedan: number;
  readonly filas: number;
  /** Se borró antes de que se apuntara lo que colgaba de ahí: eso no vuelve a engancharse solo. */
  readonly sinEnlaces: boolean;
}

export interface LoteRecuperado {
  readonly que: string;
  /** Dónde buscarlo ahora; puede no haber nada que decir. */
  readonly donde: string;
  readonly avisos: readonly string[];
}

export const papelera = {
  /** Lo último que se borró, delante. */
  listar: canal<() => LoteDePapelera[]>("papelera:listar"),
  recuperar: canal<(lote: number) => LoteRecuperado>("papelera:recuperar", exigirId("Lote")),
  vaciar: canal<(lote: number) => void>("papelera:vaciar", exigirId("Lote")),
};
