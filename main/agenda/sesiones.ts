import type { CierreDeSesion, SesionEnMarcha } from "../../bridge/contrato/sesion.ts";
import { MINUTOS_MAXIMOS_DE_SESION } from "../../comun/tiempo/duraciones.ts";
import { ErrorDeUso } from "../../comun/errores.ts";
import { leerMarcaDeTiempo } from "../../comun/tiempo/fechas.ts";
import { asignaturasDelCurso } from "../cursos/index.ts";
import { consultarTodas, consultarUna, ejecutar } from "../datos/index.ts";

/** Lo que se tarda en dejarlo después de la última respuesta. */
const MARGEN_TRAS_LA_ULTIMA_MS = 2 * 60_000;

/** Estas no las para nadie: duran hasta poco después de lo último que se hizo en ellas. */
const TIPOS_POR_ACTIVIDAD: readonly string[] = ["repaso", "examen", "juego", "verbos", "materia", "oposicion"];
const esPorActividad = ({ tipo }: Sesion) => TIPOS_POR_ACTIVIDAD.includes(tipo);

interface Sesion {
  readonly id: number;
  readonly tipo: string;
  readonly inicio: string;
  readonly ultima_actividad: string | null;
}

/** Las demás las pone y las para el estudiante, con asignatura o sin ella. */
const DEL_RELOJ = "tipo IN ('lectura', 'libre')";
const ABIERTA = "SELECT id, tipo, inicio, ultima_actividad FROM sesiones_estudio WHERE fin IS NULL";
const sesionesAbiertas = () => consultarTodas<Sesion>(`${ABIERTA} ORDER BY id`);

export const sesionEnMarcha = (curso: number): SesionEnMarcha | null =>
  consultarUna<SesionEnMarcha>(
    `SELECT s.id, s.inicio, s.asignatura_id, a.nombre AS asignatura
     FROM sesiones_estudio s LEFT JOIN asignaturas a ON a.id = s.asignatura_id
     WHERE s.fin IS NULL AND s.${DEL_RELOJ} AND s.estudio_id = ? ORDER BY s.id DESC LIMIT 1`,
    curso,
  );

const tipoSegunAsignatura = (asignatura: number | null) => (asignatura === null ? "libre" : "lectura");

/** Si el curso ya tiene el reloj en marcha, sigue el mismo. Otro igual que corriera en otro curso se para. */
export function empezarSesion(curso: number, asignatura: number | null, ahora = new Date()): SesionEnMarcha {
  exigirAsignaturaDelCurso(curso, asignatura);
  const enMarcha = sesionEnMarcha(curso);
  if (enMarcha) return enMarcha;
  const tipo = tipoSegunAsignatura(asignatura);
  const deOtroCurso = consultarUna<Sesion>(`${ABIERTA} AND tipo = ? ORDER BY id DESC LIMIT 1`, tipo);
  if (deOtroCurso) cerrarSesion(deOtroCurso, ahora);
  ejecutar(
    "INSERT INTO sesiones_estudio (estudio_id, asignatura_id, tipo, inicio) VALUES (?, ?, ?, ?)",
    curso,
    asignatura,
    tipo,
    ahora.toISOString(),
  );
  return sesionEnMarcha(curso)!;
}

/** Sin parar el reloj: todo el rato pasa a ser de la nueva. */
export function cambiarAsignaturaDeSesion(curso: number, asignatura: number | null): SesionEnMarcha {
  const enMarcha = sesionEnMarcha(curso);
  if (!enMarcha) throw new ErrorDeUso("No hay ninguna sesión en marcha.");
  exigirAsignaturaDelCurso(curso, asignatura);
  ejecutar(
    "UPDATE sesiones_estudio SET asignatura_id = ?, tipo = ? WHERE id = ?",
    asignatura,
    tipoSegunAsignatura(asignatura),
    enMarcha.id,
  );
  return sesionEnMarcha(curso)!;
}

function exigirAsignaturaDelCurso(curso: number, asignatura: number | null): void {
  if (asignatura !== null && !asignaturasDelCurso(curso).some(({ id }) => id === asignatura)) {
    throw new ErrorDeUso("Esa asignatura no es de este curso.");
  }
}

/** Para el reloj que corra, sea del curso que sea. */
export function pararReloj(ahora = new Date()): CierreDeSesion {
  const sesion = consultarUna<Sesion>(`${ABIERTA} AND ${DEL_RELOJ} ORDER BY id DESC LIMIT 1`);
  return sesion ? cerrarSesion(sesion, ahora) : { minutos: 0, recortada: false };
}

function cerrarSesion(sesion: Sesion, ahora: Date): CierreDeSesion {
  const inicio = (leerMarcaDeTiempo(sesion.inicio) ?? ahora).getTime();
  const fin = Math.max(inicio, acabaEn(sesion, inicio, ahora.getTime()));
  const minutos = Math.round((fin - inicio) / 60_000);
  const recortada = minutos > MINUTOS_MAXIMOS_DE_SESION;
  guardarCierre(sesion.id, new Date(fin), Math.min(minutos, MINUTOS_MAXIMOS_DE_SESION), recortada);
  return { minutos: recortada ? 0 : minutos, recortada };
}

function acabaEn(sesion: Sesion, inicio: number, ahora: number): number {
  if (!esPorActividad(sesion)) return ahora;
  const { ultima_actividad: ultima } = sesion;
  return ultima === null ? inicio : Math.min(ahora, Date.parse(ultima) + MARGEN_TRAS_LA_ULTIMA_MS);
}

/** Lo que se cierra solo no cuenta como estudio en ninguna parte. */
const guardarCierre = (id: number, fin: Date, minutos: number, sola: boolean) =>
  ejecutar(
    "UPDATE sesiones_estudio SET fin = ?, minutos = ?, cerrada_sola = ? WHERE id = ?",
    fin.toISOString(),
    minutos,
    sola ? 1 : 0,
    id,
  );

/** Al salir en orden, lo estudiado queda apuntado. */
export const cerrarLasEnMarcha = (ahora = new Date()): void =>
  sesionesAbiertas().forEach((sesion) => cerrarSesion(sesion, ahora));

/** Un corte dejó el reloj puesto, y nadie sabe hasta cuándo se estudió. Lo que apuntaba su última respuesta sí se sabe. */
export function cerrarLasQueQuedaron(ahora = new Date()): number {
  const abiertas = sesionesAbiertas();
  for (const sesion of abiertas) {
    if (esPorActividad(sesion) && sesion.ultima_actividad !== null) cerrarSesion(sesion, ahora);
    else guardarCierre(sesion.id, ahora, 0, true);
  }
  return abiertas.length;
}

/** El reloj se para en el momento en que se durmió el ordenador. Sin ninguno puesto, no devuelve nada. */
export function cerrarPorSuspension(dormido: Date, ahora = new Date()): CierreDeSesion | null {
  const { porActividad = [], delReloj = [] } = Object.groupBy(sesionesAbiertas(), (sesion) =>
    esPorActividad(sesion) ? "porActividad" : "delReloj",
  );
  porActividad.forEach((sesion) => cerrarSesion(sesion, ahora));
  const cierres = delReloj.map((sesion) => cerrarSesion(sesion, dormido));
  if (cierres.length === 0) return null;
  return {
    minutos: cierres.reduce((suma, { minutos }) => suma + minutos, 0),
    recortada: cierres.some(({ recortada }) => recortada),
  };
}
