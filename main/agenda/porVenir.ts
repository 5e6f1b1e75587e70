import type { PorVenir } from "../../bridge/contrato/traspaso.ts";
import { normalizarNombre } from "../../comun/texto/textos.ts";
import { consultarTodas, consultarUna, ejecutar } from "../datos/index.ts";
import { avisarCambioDeEventos, datosDeVigente, VIGENTE } from "./eventos.ts";
import { TAREA_PENDIENTE } from "./tareas.ts";

interface Pendiente {
  readonly id: number;
  readonly titulo: string;
  readonly asignatura_id: number | null;
  readonly asignatura_nombre: string | null;
}
interface Fecha extends Pendiente {
  readonly inicio: string;
  readonly tipo: string;
}

const EXAMENES_CON_NOMBRE = 3;

const fechasPorVenir = (curso: number, ahora: Date) =>
  consultarTodas<Fecha>(
    `SELECT e.id, e.titulo, e.inicio, e.tipo, e.asignatura_id, a.nombre AS asignatura_nombre
     FROM eventos e LEFT JOIN asignaturas a ON a.id = e.asignatura_id
     WHERE e.estudio_id = @curso AND e.borrado_en IS NULL AND ${VIGENTE} ORDER BY e.inicio, e.id`,
    { curso, ...datosDeVigente(ahora) },
  );

const tareasSinHacer = (curso: number) =>
  consultarTodas<Pendiente>(
    `SELECT t.id, t.titulo, t.asignatura_id, a.nombre AS asignatura_nombre
     FROM tareas t LEFT JOIN asignaturas a ON a.id = t.asignatura_id WHERE t.estudio_id = ? AND ${TAREA_PENDIENTE}`,
    curso,
  );

/** Las que no son de ninguna asignatura: al cerrar el curso no se leerían en ningún sitio. */
const EN_LA_BANDEJA = "estudio_id = @curso AND asignatura_id IS NULL AND resuelta = 0";

/** Lo que deja de verse al cerrar el curso y todavía importa: la recuperación de septiembre, un trabajo a medias. */
export function loQueQuedaPorVenir(curso: number, ahora = new Date()): PorVenir {
  const fechas = fechasPorVenir(curso, ahora);
  return {
    examenes: fechas
      .filter(({ tipo }) => tipo === "examen" || tipo === "entrega")
      .slice(0, EXAMENES_CON_NOMBRE)
      .map(({ titulo, inicio, asignatura_nombre }) => ({ titulo, inicio, asignatura_nombre })),
    fechas: fechas.length,
    tareas: tareasSinHacer(curso).length,
    notas: consultarUna<{ n: number }>(`SELECT COUNT(*) AS n FROM notas_sueltas WHERE ${EN_LA_BANDEJA}`, { curso })!.n,
  };
}

/** `asignaturas` dice cuál es ahora cada una de las de antes. */
export function mudarLoPorVenir(
  origen: number,
  destino: number,
  asignaturas: ReadonlyMap<number, number>,
  ahora = new Date(),
): void {
  const mudado = (pendiente: Pendiente) => ({
    id: pendiente.id,
    estudio: destino,
    asignatura: asignaturas.get(pendiente.asignatura_id ?? 0) ?? null,
    titulo: tituloAlMudarse(pendiente, asignaturas),
  });
  const SITIO = "estudio_id = @estudio, asignatura_id = @asignatura, titulo = @titulo";
  for (const fecha of fechasPorVenir(origen, ahora)) {
    // Con otro título tiene que volver a subir al calendario de fuera.
    ejecutar(
      `UPDATE eventos SET ${SITIO}, pendiente_de_subir = MAX(pendiente_de_subir, titulo <> @titulo) WHERE id = @id`,
      mudado(fecha),
    );
  }
  for (const tarea of tareasSinHacer(origen)) ejecutar(`UPDATE tareas SET ${SITIO} WHERE id = @id`, mudado(tarea));
  // Sin el nombre del curso de antes, la base les apunta el de éste.
  ejecutar(`UPDATE notas_sueltas SET estudio_id = @destino, estudio_nombre = NULL WHERE ${EN_LA_BANDEJA}`, {
    curso: origen,
    destino,
  });
  avisarCambioDeEventos();
}

/** Una «Recuperación» cuya asignatura se queda atrás no diría de qué es. */
function tituloAlMudarse(
  { titulo, asignatura_id, asignatura_nombre: nombre }: Pendiente,
  asignaturas: ReadonlyMap<number, number>,
): string {
  const yaSeSabe = nombre === null || asignaturas.has(asignatura_id!);
  return yaSeSabe || normalizarNombre(titulo).includes(normalizarNombre(nombre)) ? titulo : `${titulo} (${nombre})`;
}
