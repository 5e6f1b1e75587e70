import { leerObjeto } from "../../comun/objetos.ts";
import { consultarTodas, consultarUna, ejecutar } from "../datos/index.ts";

interface Sitio {
  readonly asignatura_id: number | null;
  readonly tema_id: number | null;
}

/**
 * Lo que ha salido de un material cambia de sitio con él: quien hace los apuntes antes de colocar el fichero no los
 * encontraría después en ninguna asignatura. Lo que no estaba donde el material se queda donde está.
 */
export function llevarLoQueHaSalido(id: number, deAntes: Sitio): void {
  const ahora = consultarUna<Sitio>("SELECT asignatura_id, tema_id FROM fuentes WHERE id = ?", id)!;
  const esOtra = ahora.asignatura_id !== deAntes.asignatura_id;
  if (!esOtra && ahora.tema_id === deAntes.tema_id) return;
  for (const tabla of ["apuntes", "notas_sueltas"]) {
    // Un tema de la asignatura de antes no vale en la nueva.
    ejecutar(
      `UPDATE ${tabla} SET asignatura_id = :asignatura_id, tema_id = :tema_id
       WHERE fuente_id = :id AND asignatura_id IS :antes AND (:esOtra OR tema_id IS :temaDeAntes)`,
      { ...ahora, id, esOtra: Number(esOtra), antes: deAntes.asignatura_id, temaDeAntes: deAntes.tema_id },
    );
  }
  llevarSusPreguntas(id, deAntes, ahora);
}

interface ConTema {
  readonly id: number;
  readonly tema_id: number | null;
}

/**
 * Si cada una es de su tema, no siguen al del material: quien lo cambia y se arrepiente, o pasa por él con las flechas,
 * las juntaría a todas en uno.
 */
function llevarSusPreguntas(fuente: number, deAntes: Sitio, { asignatura_id, tema_id }: Sitio): void {
  const esOtra = asignatura_id !== deAntes.asignatura_id;
  const preguntas = consultarTodas<ConTema>(
    "SELECT id, tema_id FROM preguntas WHERE fuente_id = ? AND asignatura_id IS ?",
    fuente,
    deAntes.asignatura_id,
  );
  if (!esOtra && preguntas.some((pregunta) => pregunta.tema_id !== deAntes.tema_id)) return;
  const deAqui = esOtra ? temasQueTenian(fuente, preguntas, asignatura_id) : new Map<number, number>();
  for (const { id } of preguntas) {
    const suyo = deAqui.get(id) ?? tema_id;
    ejecutar("UPDATE preguntas SET asignatura_id = ?, tema_id = ? WHERE id = ?", asignatura_id, suyo, id);
  }
  ejecutar(
    `UPDATE tarjetas SET asignatura_id = p.asignatura_id, tema_id = p.tema_id FROM preguntas p
     WHERE p.id = tarjetas.pregunta_id AND p.fuente_id = ? AND tarjetas.asignatura_id IS ?`,
    fuente,
    deAntes.asignatura_id,
  );
}

/** Al irse de su asignatura pierden el tema. Queda apuntado en el material, y lo recuperan si vuelve. */
function temasQueTenian(fuente: number, preguntas: readonly ConTema[], asignatura: number | null): Map<number, number> {
  const { apuntados } = consultarUna<{ apuntados: string | null }>(
    `SELECT CASE WHEN json_valid(metadatos) THEN metadatos -> '$.temas_de_sus_preguntas' END AS apuntados
     FROM fuentes WHERE id = ?`,
    fuente,
  )!;
  const temas = { ...leerObjeto(apuntados) };
  for (const { id, tema_id } of preguntas) if (tema_id !== null) temas[id] = tema_id;
  if (Object.keys(temas).length === 0) return new Map();
  ejecutar(
    `UPDATE fuentes SET metadatos = json_set(COALESCE(metadatos, '{}'), '$.temas_de_sus_preguntas', json(?))
     WHERE id = ? AND (metadatos IS NULL OR json_valid(metadatos))`,
    JSON.stringify(temas),
    fuente,
  );
  const deAqui = new Set(
    consultarTodas<{ id: number }>("SELECT id FROM temas WHERE asignatura_id IS ?", asignatura).map(({ id }) => id),
  );
  return new Map(
    preguntas.flatMap(({ id }) => (deAqui.has(Number(temas[id])) ? [[id, Number(temas[id])] as const] : [])),
  );
}
