import type { Tarjeta, TarjetaDelCurso } from "../../bridge/contrato/repaso.ts";
import { consultarTodas, ejecutar } from "../datos/index.ts";

/** En verbos, materias y oposiciones, `modo` es la clave de lo que se pregunta: la pantalla no la entendería. */
const COLUMNAS = `t.id, COALESCE(t.anverso, '') AS anverso, COALESCE(t.reverso, '') AS reverso, t.origen, t.estado,
  t.vence_en, t.repeticiones, t.lapsos, t.familia,
  CASE WHEN t.familia NOT IN ('verbos', 'materia', 'oposicion') THEN t.modo END AS modo, t.vocabulario_id, t.estudio_id,
  v.termino_en, a.nombre AS asignatura_nombre, m.titulo AS tema_titulo, t.escrita_por, t.suspendida, t.estabilidad`;

/** Las que cumplen una condición SQL sobre `tarjetas`, tal como salen en el repaso: antes la que antes vence. */
export const buscarTarjetas = (condicion: string, parametros: object, cuantas: number): TarjetaDelCurso[] =>
  consultarTodas<TarjetaDelCurso>(
    `SELECT ${COLUMNAS} FROM (SELECT * FROM tarjetas WHERE ${condicion} ORDER BY vence_en, id LIMIT @cuantas) t
     LEFT JOIN vocabulario v ON v.id = t.vocabulario_id
     LEFT JOIN asignaturas a ON a.id = COALESCE(v.asignatura_id, t.asignatura_id) LEFT JOIN temas m ON m.id = t.tema_id
     ORDER BY t.vence_en, t.id`,
    { ...parametros, cuantas },
  );

export const obtenerTarjeta = (id: number): Tarjeta | null => buscarTarjetas("id = @id", { id }, 1)[0] ?? null;

export const suspenderTarjeta = (id: number, si: boolean): void =>
  void ejecutar("UPDATE tarjetas SET suspendida = ? WHERE id = ?", si, id);

/** Deja de salir para siempre. Lo que se repasó de ella se queda. */
export const archivarTarjeta = (id: number): void =>
  void ejecutar(
    "UPDATE tarjetas SET archivada_en = ? WHERE id = ? AND archivada_en IS NULL",
    new Date().toISOString(),
    id,
  );
