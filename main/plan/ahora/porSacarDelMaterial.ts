import { temarioDeUnaGuia } from "../../../comun/curso/guiaDocente.ts";
import { hoy, sumarDias } from "../../../comun/tiempo/fechas.ts";
import { LO_COPIADO } from "../../biblioteca/index.ts";
import { consultarTodas } from "../../datos/index.ts";
import { PREGUNTA_EN_EL_BANCO } from "../../examenes/index.ts";
import { TARJETA_VIVA } from "../../tarjetas/index.ts";

/** Lo que entró antes y se quedó así es que no hacía falta. */
const DIAS_DE_LO_RECIENTE = 14;
const LO_QUE_SE_MIRA = 20;
/** Una guía docente pone su temario al principio, y un libro no hay que leerlo entero para saber que no lo es. */
const PRINCIPIO = 20_000;

export interface PorSacar {
  readonly titulo: string;
  readonly fuente: number;
  readonly apunte: number | null;
  /** La asignatura que aún no tiene temario, si este material lo trae. */
  readonly temarioDe: { readonly id: number; readonly nombre: string } | null;
  /** Es una foto sin leer: lo que pone lo tiene que copiar el estudiante. Y antes, decir de qué asignatura es. */
  readonly foto: { readonly asignatura: string | null } | null;
}

interface Reciente extends Pick<PorSacar, "titulo" | "fuente" | "apunte"> {
  readonly sinLeer: 0 | 1;
  readonly principio: string;
  /** La suya, si no tiene ningún tema. */
  readonly sinTemario: number | null;
  readonly asignatura: string | null;
}

/** De lo último que ha entrado, lo que está a un paso de poder estudiarse. */
export function porSacarDelMaterial(curso: number, ahora: Date): PorSacar | null {
  const recientes = consultarTodas<Reciente>(
    `SELECT f.id AS fuente, COALESCE(NULLIF(f.titulo, ''), NULLIF(f.nombre_original, ''), 'Material sin título') AS titulo,
       COALESCE(octet_length(f.texto_bruto), 0) = 0 AS sinLeer, a.nombre AS asignatura,
       COALESCE(substr(CASE WHEN octet_length(f.texto_bruto) > 0 THEN f.texto_bruto ELSE (${LO_COPIADO}) END, 1, ${PRINCIPIO}), '')
         AS principio,
       CASE WHEN NOT EXISTS (SELECT 1 FROM temas WHERE asignatura_id = a.id) THEN a.id END AS sinTemario,
       (SELECT MAX(id) FROM apuntes WHERE fuente_id = f.id AND vigente = 1) AS apunte
     FROM (SELECT * FROM fuentes WHERE estudio_id = @curso AND creado_en >= @desde
           ORDER BY creado_en DESC, id DESC LIMIT ${LO_QUE_SE_MIRA}) f
     LEFT JOIN asignaturas a ON a.id = f.asignatura_id
     WHERE f.estado = 'lista' AND (octet_length(f.texto_bruto) > 0 OR f.tipo = 'foto')
       AND NOT EXISTS (SELECT 1 FROM preguntas WHERE ${PREGUNTA_EN_EL_BANCO} AND (fuente_id = f.id OR ${DE_SUS_APUNTES} OR ${DE_SU_CURSO}))
       AND NOT EXISTS (SELECT 1 FROM tarjetas WHERE ${TARJETA_VIVA} AND ${DE_SUS_APUNTES})
     ORDER BY f.creado_en DESC, f.id DESC`,
    { curso, desde: sumarDias(hoy(ahora), -DIAS_DE_LO_RECIENTE) },
  );
  const esUnaGuia = ({ principio }: Reciente) => temarioDeUnaGuia(principio).length > 0;
  const sinCopiar = recientes.filter(({ sinLeer, apunte }) => sinLeer === 1 && apunte === null);
  const elegido =
    recientes.find((una) => una.sinTemario !== null && esUnaGuia(una)) ??
    recientes.find((una) => una.apunte !== null && !(una.sinLeer === 1 && esUnaGuia(una))) ??
    // De la guía de la asignatura no se hacen apuntes: dice lo que hay que estudiar.
    recientes.find((una) => una.sinLeer === 0 && !esUnaGuia(una)) ??
    sinCopiar.find(({ asignatura }) => asignatura !== null) ??
    sinCopiar[0];
  if (!elegido) return null;
  const { titulo, fuente, apunte, sinLeer, sinTemario, asignatura } = elegido;
  const temarioDe = sinTemario !== null && esUnaGuia(elegido) ? { id: sinTemario, nombre: asignatura! } : null;
  const foto = sinLeer === 1 && apunte === null ? { asignatura } : null;
  return { titulo, fuente, apunte, temarioDe, foto };
}

/** Un curso importado trae por un lado los apuntes de cada tema, sin fichero, y por otro sus preguntas. */
const DE_SU_CURSO = "(f.ruta_fichero IS NULL AND tema_id = f.tema_id)";
const DE_SUS_APUNTES = "apunte_id IN (SELECT id FROM apuntes WHERE fuente_id = f.id)";
