import type { CuentaAtras } from "../../bridge/contrato/estudios.ts";
import { contarDiasEntreLocal, hoy, leerMarcaDeTiempo } from "../../comun/tiempo/fechas.ts";
import { consultarUna } from "../datos/index.ts";

const MS_POR_SEMANA = 7 * 86_400_000;

interface FechasDelCurso {
  readonly meta_en: string | null;
  readonly meta_nombre: string | null;
  readonly empieza: string;
  readonly temas: number;
  readonly temasDados: number;
}

export function cuentaAtrasDeLaMeta(curso: number, ahora = new Date()): CuentaAtras | null {
  const fila = consultarUna<FechasDelCurso>(
    `SELECT meta_en, meta_nombre, COALESCE(fecha_inicio, creado_en) AS empieza,
       (SELECT COUNT(*) FROM temas t JOIN asignaturas a ON a.id = t.asignatura_id WHERE a.estudio_id = @curso) AS temas,
       (SELECT COUNT(*) FROM temas t JOIN asignaturas a ON a.id = t.asignatura_id
        WHERE a.estudio_id = @curso AND t.estado IN ('dado', 'dominado')) AS temasDados
     FROM estudios WHERE id = @curso`,
    { curso },
  );
  return fila && calcularCuentaAtras(fila, ahora);
}

/** Sin una fecha que exista en el calendario no hay cuenta atrás: «2026-99-99» daría «NaN días». */
export function calcularCuentaAtras(curso: FechasDelCurso, ahora: Date): CuentaAtras | null {
  const { meta_en: fecha, temas, temasDados } = curso;
  if (!fecha || leerMarcaDeTiempo(fecha) === null) return null;
  const dias = contarDiasEntreLocal(hoy(ahora), fecha);
  const semanasQueQuedan = dias / 7;
  const semanasPasadas = (ahora.getTime() - empezo(curso.empieza)) / MS_POR_SEMANA;
  return {
    nombre: curso.meta_nombre || "Tu meta",
    fecha,
    dias,
    temas,
    temasDados,
    ritmo: semanasPasadas >= 1 && temasDados > 0 ? temasDados / semanasPasadas : null,
    hacenFalta: semanasQueQuedan >= 0.5 && temas > temasDados ? (temas - temasDados) / semanasQueQuedan : null,
  };
}

/** Un día suelto empieza a medianoche de aquí; una marca de la base va en UTC. */
const empezo = (texto: string) =>
  (/^\d{4}-\d{2}-\d{2}$/.test(texto) ? new Date(`${texto}T00:00`) : leerMarcaDeTiempo(texto))?.getTime() ?? NaN;
