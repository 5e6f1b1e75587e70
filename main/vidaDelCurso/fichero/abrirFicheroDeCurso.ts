import type { FicheroDeCurso } from "./formato.ts";
import { leerDocumento } from "./leerDocumento.ts";
import { validarFicheroDeCurso } from "./validarFicheroDeCurso.ts";

export type FicheroAbierto =
  | { readonly fichero: FicheroDeCurso }
  /** Todo lo que le pasa. */
  | { readonly reparos: readonly string[] };

export function abrirFicheroDeCurso(bytes: Uint8Array): FicheroAbierto {
  const leido = leerDocumento(bytes);
  if ("reparo" in leido) return { reparos: [leido.reparo] };
  const reparos = validarFicheroDeCurso(leido.documento);
  return reparos.length > 0 ? { reparos } : { fichero: leido.documento as FicheroDeCurso };
}
