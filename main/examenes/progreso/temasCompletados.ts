import { hoy } from "../../../comun/tiempo/fechas.ts";
import { consultarTodas, consultarUna, ejecutar, enTransaccionDeLaBase } from "../../datos/index.ts";
import { DE_QUE_ASIGNATURA } from "../tituloDelTema.ts";
import { temasDominados } from "./temarioDominado.ts";

interface TemaCompletado {
  readonly id: number;
  readonly titulo: string;
}

/**
 * Los que se acaban de dominar y nadie ha contado todavía. La primera vez que se mira un curso se apuntan todos y no se
 * cuenta ninguno: lo que ya se sabía no es noticia.
 */
export function temasRecienDominados(curso: number, ahora = new Date()): TemaCompletado[] {
  const nuevos = consultarTodas<TemaCompletado>(
    `SELECT id, titulo || ${DE_QUE_ASIGNATURA} AS titulo FROM temas t
     WHERE id IN (SELECT value FROM json_each(?)) AND id NOT IN (SELECT tema_id FROM temas_completados)
     ORDER BY asignatura_id, orden, id`,
    JSON.stringify([...temasDominados(curso, ahora)]),
  );
  const yaSeMiro = consultarUna("SELECT 1 FROM temas_completados WHERE estudio_id = ?", curso) !== null;
  if (yaSeMiro || nuevos.length === 0) return nuevos;
  apuntar(nuevos, curso, ahora, true);
  return [];
}

export const marcarTemasCompletados = (temas: readonly TemaCompletado[], curso: number, ahora = new Date()): void =>
  apuntar(temas, curso, ahora, false);

function apuntar(temas: readonly TemaCompletado[], curso: number, ahora: Date, sembrado: boolean): void {
  enTransaccionDeLaBase(() => {
    for (const { id } of temas) {
      ejecutar(
        "INSERT OR IGNORE INTO temas_completados (tema_id, estudio_id, dia_local, sembrado) VALUES (?, ?, ?, ?)",
        id,
        curso,
        hoy(ahora),
        sembrado,
      );
    }
  });
}
