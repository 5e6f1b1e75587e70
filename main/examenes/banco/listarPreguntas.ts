import type { FiltroDelBanco, Pregunta, PreguntaDelBanco } from "../../../bridge/contrato/preguntas.ts";
import { PREGUNTAS_LISTADAS } from "../../../comun/examen/limites.ts";
import { leerLista } from "../../../comun/objetos.ts";
import { plegarParaFiltrar } from "../../../comun/texto/textos.ts";
import { consultarTodas, consultarUna } from "../../datos/index.ts";
import { preguntasConInglesPendiente, tieneInglesPendiente } from "../../ingles/index.ts";

const COLUMNAS = `p.id, p.asignatura_id, p.estudio_id, p.tema_id, p.apunte_id, p.fuente_id, p.tipo, p.enunciado, p.opciones,
  p.correcta, p.explicacion, p.cita_origen, p.nivel_bloom, p.dificultad, p.origen, p.revisada, p.revisor_nota, p.veredicto,
  p.sin_revisar, p.lote_id, p.activa, p.reportada, p.motivo_reporte, p.veces_usada, p.veces_acertada, p.creado_en,
  p.editada_en, p.enunciado_en, p.en_estado`;

const EN_CUARENTENA = "(p.sin_revisar = 1 OR p.veredicto = 'descartar')";

type Fila<P> = Omit<P, "opciones" | "tapada"> & { readonly opciones: string | null };

export function listarPreguntas(curso: number, filtro: FiltroDelBanco): PreguntaDelBanco[] {
  const pendientes = preguntasConInglesPendiente(curso);
  return consultarTodas<Fila<PreguntaDelBanco>>(
    `SELECT ${COLUMNAS}, t.titulo AS tema_titulo, a.nombre AS asignatura_nombre,
       CASE (SELECT MAX(c.archivada_en IS NULL) FROM tarjetas c WHERE c.pregunta_id = p.id)
         WHEN 1 THEN 'viva' WHEN 0 THEN 'quitada' ELSE 'ninguna' END AS tarjeta
     FROM json_each(?) elegida JOIN preguntas p ON p.id = elegida.value
     LEFT JOIN temas t ON t.id = p.tema_id LEFT JOIN asignaturas a ON a.id = p.asignatura_id
     ORDER BY elegida.key`,
    JSON.stringify(elegirDelBanco(curso, filtro)),
  ).map((fila) => taparSi(pendientes.has(fila.id), { ...fila, opciones: leerLista(fila.opciones).map(String) }));
}

/** Las más recientes que pasan el filtro. */
function elegirDelBanco(curso: number, filtro: FiltroDelBanco): number[] {
  const { asignaturaId = null, temaId = null, nivel = null, texto, soloCuarentena, soloReportadas } = filtro;
  return consultarTodas<{ id: number }>(
    `SELECT p.id FROM preguntas p
     WHERE p.estudio_id = @curso AND p.archivada_en IS NULL AND ${soloCuarentena ? "" : "NOT "}COALESCE(${EN_CUARENTENA}, 0)
       ${soloReportadas ? "AND p.reportada = 1" : soloCuarentena ? "" : "AND p.activa = 1"}
       AND (@asignaturaId IS NULL OR p.asignatura_id = @asignaturaId) AND (@temaId IS NULL OR p.tema_id = @temaId)
       AND (@nivel IS NULL OR p.nivel_bloom = @nivel)
       AND (@conTexto IS NULL OR p.id IN (SELECT value FROM json_each(@conTexto)))
     ORDER BY p.creado_en DESC, p.id DESC LIMIT ${PREGUNTAS_LISTADAS}`,
    { curso, asignaturaId, temaId, nivel, conTexto: texto ? JSON.stringify(buscarEnElEnunciado(curso, texto)) : null },
  ).map(({ id }) => id);
}

/** Se mira aquí, y no en la base, porque SQLite no sabe que «Época» lleva «epoca» dentro. */
function buscarEnElEnunciado(curso: number, texto: string): number[] {
  const buscado = plegarParaFiltrar(texto);
  return consultarTodas<{ id: number; enunciado: string }>(
    "SELECT id, enunciado FROM preguntas WHERE estudio_id = ?",
    curso,
  ).flatMap(({ id, enunciado }) => (plegarParaFiltrar(enunciado).includes(buscado) ? id : []));
}

type FilaSuelta = Fila<Omit<PreguntaDelBanco, "asignatura_nombre" | "tarjeta" | "tema_titulo">>;

export function obtenerPregunta(id: number): Pregunta | null {
  const fila = consultarUna<FilaSuelta>(`SELECT ${COLUMNAS} FROM preguntas p WHERE p.id = ?`, id);
  if (!fila) return null;
  return taparSi(tieneInglesPendiente(id), {
    ...fila,
    opciones: leerLista(fila.opciones).map(String),
    revisada: fila.revisada === 1,
    activa: fila.activa === 1,
    reportada: fila.reportada === 1,
    tema_titulo: null,
  });
}

/** Lo que diría cuál es la buena, fuera: la está contestando en inglés y todavía no la ha comprobado. */
const taparSi = <P extends Pick<Pregunta, "correcta" | "explicacion" | "cita_origen">>(
  pendiente: boolean,
  pregunta: P,
) => (pendiente ? { ...pregunta, correcta: "", explicacion: "", cita_origen: null, tapada: true as const } : pregunta);
