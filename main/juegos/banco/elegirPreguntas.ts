import type { PreguntaDeJuego } from "../../../bridge/contrato/jugar.ts";
import type { TipoDePregunta } from "../../../comun/examen/tiposDePregunta.ts";
import type { CuentaPorTipo } from "../../../comun/juegos/catalogo.ts";
import { fueraDelEjemplo } from "../../cursos/index.ts";
import { consultarTodas } from "../../datos/index.ts";
import { PREGUNTA_EN_EL_BANCO, preguntasDelBancoEnExamen } from "../../examenes/index.ts";
import { preguntasConInglesPendiente } from "../../ingles/index.ts";
import { preguntaParaJugar, type PreguntaGuardada } from "./preguntaParaJugar.ts";

export interface DeQue {
  /** Sin curso abierto se juega con los de todos, menos el de ejemplo y los cerrados, que son un archivo. */
  readonly curso: number | null;
  readonly asignatura?: number | null;
  readonly tema?: number | null;
}

const SIN_CURSO = `${fueraDelEjemplo("estudio_id")}
  AND NOT EXISTS (SELECT 1 FROM estudios WHERE id = asignaturas.estudio_id AND cerrado_en IS NOT NULL)`;

const jugables = ({ curso }: DeQue) => `FROM preguntas
  WHERE ${PREGUNTA_EN_EL_BANCO} AND reportada = 0
    AND asignatura_id IN (SELECT id FROM asignaturas WHERE ${curso === null ? SIN_CURSO : "estudio_id = @curso"})
    AND (@asignatura IS NULL OR asignatura_id = @asignatura) AND (@tema IS NULL OR tema_id = @tema)`;

const valores = ({ curso, asignatura = null, tema = null }: DeQue) => ({
  asignatura,
  tema,
  ...(curso !== null && { curso }),
});

export const contarPreguntasPorTipo = (deQue: DeQue): CuentaPorTipo =>
  Object.fromEntries(
    consultarTodas<{ tipo: TipoDePregunta; n: number }>(
      `SELECT tipo, COUNT(*) AS n ${jugables(deQue)} GROUP BY tipo`,
      valores(deQue),
    ).map(({ tipo, n }) => [tipo, n]),
  );

/** Lo que siempre se falla pesa 1, lo que nunca ha salido la mitad, y lo que siempre se acierta, nada. */
const PESO = "CASE WHEN veces_usada = 0 THEN 0.5 ELSE 1 - 1.0 * veces_acertada / veces_usada END";

interface Eleccion extends DeQue {
  readonly cuantas: number;
  readonly tipos: readonly TipoDePregunta[];
}

/** Primero lo que peor va, y entre iguales, al azar. Lo que enseñaría las respuestas de un examen a medias no sale. */
export function elegirPreguntasParaJugar(eleccion: Eleccion): PreguntaDeJuego[] {
  const { curso } = eleccion;
  const ids = elegir(eleccion, [...preguntasConInglesPendiente(curso), ...preguntasDelBancoEnExamen(curso)]);
  const guardadas = consultarTodas<PreguntaGuardada>(
    `SELECT id, tipo, enunciado, opciones, correcta, explicacion, dificultad FROM preguntas
     WHERE id IN (SELECT value FROM json_each(?))`,
    JSON.stringify(ids),
  );
  const porId = new Map(guardadas.map((pregunta) => [pregunta.id, pregunta]));
  return ids.map((id) => preguntaParaJugar(porId.get(id)!));
}

export const soloQuedanLasDelExamen = (eleccion: Eleccion): boolean =>
  elegir(eleccion, [...preguntasConInglesPendiente(eleccion.curso)]).length > 0;

/** Sólo los números: con un banco grande, ordenar las preguntas enteras tarda seis veces más. */
const elegir = (eleccion: Eleccion, menos: readonly number[]): number[] =>
  consultarTodas<{ id: number }>(
    `SELECT id ${jugables(eleccion)} AND tipo IN (SELECT value FROM json_each(@tipos))
       AND id NOT IN (SELECT value FROM json_each(@menos))
     ORDER BY ${PESO} DESC, random() LIMIT @cuantas`,
    {
      ...valores(eleccion),
      tipos: JSON.stringify(eleccion.tipos),
      menos: JSON.stringify(menos),
      cuantas: Math.max(1, Math.trunc(eleccion.cuantas)),
    },
  ).map(({ id }) => id);
