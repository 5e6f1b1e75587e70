import { normalizarNombre } from "../texto/textos.ts";

/** Lo que el buscador mira de unos estudios del catálogo. */
export interface TitulacionBuscada {
  readonly clave: string;
  readonly nombre: string;
  readonly grupo: string;
  readonly curso?: string;
  readonly asignaturas?: readonly string[];
}

/** Los estudios que responden a lo escrito o dicho, en el orden del catálogo. Sin nada escrito, ninguno. */
export function buscarTitulaciones<T extends TitulacionBuscada>(catalogo: readonly T[], escrito: string): T[] {
  const buscado = normalizarNombre(escrito);
  if (buscado === "") return [];
  return catalogo.filter(({ nombre, grupo, curso = "" }) =>
    normalizarNombre(`${nombre} ${grupo} ${curso}`).includes(buscado),
  );
}
