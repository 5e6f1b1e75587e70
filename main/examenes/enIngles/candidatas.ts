import type { NivelMcer } from "../../../comun/idioma.ts";
import { leerLista } from "../../../comun/objetos.ts";
import { consultarTodas } from "../../datos/index.ts";
import { APARTADA, motivosPara, PUEDE_IR_EN_INGLES, parametrosDeVersiones, type VersionGuardada } from "./version.ts";

export interface PreguntaParaIngles {
  readonly id: number;
  readonly enunciado: string;
  readonly opciones: readonly string[];
  /** Por qué se apartó la versión que tiene; ninguno si no tiene. */
  readonly motivos: readonly string[];
}

interface QuePreguntas {
  readonly estudioId: number;
  readonly asignaturaId: number;
  readonly cuantas: number;
  /** Las que se apartaron, para escribirlas más sencillas, en vez de las que no tienen versión. */
  readonly sencillas: boolean;
}

/**
 * Cuántas veces se ha pagado por cada pregunta sin sacar una versión que se use. Van detrás de las demás: si no, las que
 * no se pueden pasar al inglés volverían a ser las primeras en cada tanda, y las de detrás no saldrían nunca.
 */
const pagadasEnBalde = new Map<number, number>();

export const apuntarEnBalde = (pregunta: number): unknown =>
  pagadasEnBalde.set(pregunta, (pagadasEnBalde.get(pregunta) ?? 0) + 1);

/** Primero las que más salen en los exámenes. */
export function preguntasParaIngles(que: QuePreguntas, techo: NivelMcer): PreguntaParaIngles[] {
  const { cuantas, sencillas } = que;
  const filas = consultarTodas<VersionGuardada & { enunciado: string; opciones: string }>(
    `SELECT id, enunciado, opciones, en_techo, en_estado, en_revision FROM preguntas
     WHERE ${PUEDE_IR_EN_INGLES} AND ${sencillas ? APARTADA : "enunciado_en IS NULL"}
     ORDER BY COALESCE((SELECT value FROM json_each(@enBalde) WHERE key = preguntas.id), 0), veces_usada DESC, id
     LIMIT @cuantas`,
    {
      ...parametrosDeVersiones(que, techo),
      enBalde: JSON.stringify(Object.fromEntries(pagadasEnBalde)),
      cuantas: Math.max(1, Math.trunc(cuantas)),
    },
  );
  return filas.map((fila) => ({
    id: fila.id,
    enunciado: fila.enunciado,
    opciones: leerLista(fila.opciones).map(String),
    motivos: sencillas ? motivosPara(fila, techo) : [],
  }));
}
