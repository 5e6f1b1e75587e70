import { NIVELES_MCER, type NivelMcer } from "../../../comun/idioma.ts";
import { leerObjeto } from "../../../comun/objetos.ts";
import { PREGUNTA_EN_EL_BANCO } from "../banco/preguntas.ts";

// La versión en inglés de una pregunta va en sus columnas «en_»; sin `enunciado_en`, no tiene ninguna.

export interface VersionGuardada {
  readonly id: number;
  /** El nivel para el que se escribió. */
  readonly en_techo: string | null;
  readonly en_estado: "dentro" | "por_encima" | "aceptada" | null;
  readonly en_revision: string | null;
}

/** Las preguntas de test del banco de una asignatura, con opciones que poner en inglés. */
export const PUEDE_IR_EN_INGLES = `estudio_id = @estudioId AND asignatura_id = @asignaturaId AND ${PREGUNTA_EN_EL_BANCO}
  AND tipo = 'test' AND iif(json_valid(opciones), json_array_length(opciones) >= 2, 0)`;

const PASA_DEL_TECHO = "COALESCE(en_techo, '') NOT IN (SELECT value FROM json_each(@niveles))";
/** Tiene versión, pero no se usa: es demasiado difícil. */
export const APARTADA = `enunciado_en IS NOT NULL AND (en_estado = 'por_encima' OR ${PASA_DEL_TECHO})`;

export const nivelesHasta = (techo: NivelMcer): NivelMcer[] => NIVELES_MCER.slice(0, NIVELES_MCER.indexOf(techo) + 1);

export const parametrosDeVersiones = (
  { estudioId, asignaturaId }: { readonly estudioId: number; readonly asignaturaId: number },
  techo: NivelMcer,
) => ({ estudioId, asignaturaId, niveles: JSON.stringify(nivelesHasta(techo)) });

export const pasaDelTecho = ({ en_techo }: VersionGuardada, techo: NivelMcer): boolean =>
  !nivelesHasta(techo).some((nivel) => nivel === en_techo);

/** Por qué una versión no vale con este techo: lo que dijo la revisión, y que el nivel haya bajado desde entonces. */
export function motivosPara(version: VersionGuardada, techo: NivelMcer): string[] {
  const { en_estado, en_techo, en_revision } = version;
  const { motivos } = leerObjeto(en_revision);
  const deLaRevision = en_estado === "por_encima" && Array.isArray(motivos) ? motivos.map(String) : [];
  if (!pasaDelTecho(version, techo)) return deLaRevision;
  return [
    ...deLaRevision,
    `Se escribió para ${en_techo ?? "un nivel que no consta"} como mucho, y tu nivel de ahora pide ${techo} como mucho.`,
  ];
}
