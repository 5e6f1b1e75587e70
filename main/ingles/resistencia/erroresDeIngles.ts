import { quitarDiacriticos } from "../../../comun/texto/textos.ts";
import { consultarUna, ejecutar, insertarFila } from "../../datos/index.ts";

/** Algo mal dicho en inglés, con su clase de error: «preposicion_in_on_at». */
export interface ErrorDeIngles {
  readonly patron: string;
  readonly titulo: string;
  readonly porque: string;
  readonly dijo: string;
  readonly mejor: string;
}

const LARGO = 400;
const LARGO_DEL_TITULO = 120;

/** Los errores de una clase se juntan por su nombre, que escribe un modelo y no siempre igual. */
export function slugDeError(patron: string): string | null {
  const slug = quitarDiacriticos(patron.toLowerCase())
    .replace(/[^a-z0-9]+/g, "_")
    .replace(/^_|_$/g, "")
    .slice(0, 40);
  return slug.length < 3 ? null : slug;
}

/** Devuelve cuántos se han apuntado. De cada clase se guardan el primer porqué y el último ejemplo. */
export function apuntarErroresDeIngles(errores: readonly ErrorDeIngles[], contexto: string): number {
  let apuntados = 0;
  for (const { patron, titulo, porque, dijo, mejor } of errores) {
    const slug = slugDeError(patron);
    if (slug === null || dijo.trim() === "" || mejor.trim() === "") continue;
    const [mal, bien] = [dijo.slice(0, LARGO), mejor.slice(0, LARGO)];
    ejecutar(
      `INSERT INTO ingles_errores (patron, titulo, explicacion, ejemplo_mal, ejemplo_bien, veces, ultima_vez)
       VALUES (?, ?, NULLIF(?, ''), ?, ?, 1, datetime('now'))
       ON CONFLICT (patron) DO UPDATE SET veces = veces + 1, ultima_vez = excluded.ultima_vez,
         ejemplo_mal = excluded.ejemplo_mal, ejemplo_bien = excluded.ejemplo_bien`,
      slug,
      titulo.trim().slice(0, LARGO_DEL_TITULO) || slug,
      porque.slice(0, LARGO).trim(),
      mal,
      bien,
    );
    const { id } = consultarUna<{ id: number }>("SELECT id FROM ingles_errores WHERE patron = ?", slug)!;
    insertarFila("ingles_errores_casos", { error_id: id, texto_original: mal, correccion: bien, contexto });
    apuntados += 1;
  }
  return apuntados;
}
