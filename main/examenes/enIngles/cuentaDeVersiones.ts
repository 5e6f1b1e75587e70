import type { PreguntasEnIngles } from "../../../bridge/contrato/preguntas.ts";
import type { NivelMcer } from "../../../comun/idioma.ts";
import { consultarTodas, consultarUna } from "../../datos/index.ts";
import {
  APARTADA,
  motivosPara,
  parametrosDeVersiones,
  pasaDelTecho,
  PUEDE_IR_EN_INGLES,
  type VersionGuardada,
} from "./version.ts";

type Cuentas = Pick<PreguntasEnIngles, "sinVersion" | "enUso" | "porEncima" | "porEncimaDelNivelActual">;

const APARTADAS_QUE_SE_ENSENAN = 20;

/** Cómo está el banco de una asignatura en inglés, con lo que se puede escribir hasta `techo`. */
export function cuentaDeVersionesInglesas(
  estudioId: number,
  asignaturaId: number,
  techo: NivelMcer,
): Cuentas & Pick<PreguntasEnIngles, "apartadas"> {
  const parametros = parametrosDeVersiones({ estudioId, asignaturaId }, techo);
  const cuentas = consultarUna<Cuentas>(
    `SELECT COUNT(*) FILTER (WHERE enunciado_en IS NULL) AS sinVersion,
       COUNT(*) FILTER (WHERE enunciado_en IS NOT NULL AND NOT (${APARTADA})) AS enUso,
       COUNT(*) FILTER (WHERE en_estado = 'por_encima') AS porEncima,
       COUNT(*) FILTER (WHERE ${APARTADA} AND en_estado <> 'por_encima') AS porEncimaDelNivelActual
     FROM preguntas WHERE ${PUEDE_IR_EN_INGLES}`,
    parametros,
  )!;
  const apartadas = consultarTodas<VersionGuardada & { enunciado: string; enunciado_en: string }>(
    `SELECT id, enunciado, enunciado_en, en_techo, en_estado, en_revision
     FROM preguntas WHERE ${PUEDE_IR_EN_INGLES} AND ${APARTADA} ORDER BY id LIMIT ${APARTADAS_QUE_SE_ENSENAN}`,
    parametros,
  );
  return {
    ...cuentas,
    apartadas: apartadas.map((version) => ({
      id: version.id,
      enunciado: version.enunciado,
      enunciado_en: version.enunciado_en,
      motivos: motivosPara(version, techo),
      razon: pasaDelTecho(version, techo) ? "nivel" : "revisor",
    })),
  };
}
