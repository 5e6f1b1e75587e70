import type { PlanDeRefuerzo } from "../../../bridge/contrato/lotesDePreguntas.ts";
import { ACIERTO_PARA_DOMINADO } from "../../../comun/examen/limites.ts";
import type { NivelBloom } from "../../../comun/examen/cuotaBloom.ts";
import { temasDeAsignatura } from "../../cursos/index.ts";
import { pesoDeTema, repartirPorPeso } from "../repartirPorPeso.ts";
import { estadisticasPorTema } from "./estadisticasPorTema.ts";

const RESPUESTAS_PARA_EL_PLAN = 20;
const DOMINIO_FLOJO = 0.5;

interface PeticionDePlan {
  readonly asignaturaId: number | null;
  /** Sólo de este tema y sus subtemas. */
  readonly temaId?: number | null;
  readonly cuantas: number;
}

/** De qué temas conviene escribir más preguntas, y cómo de difíciles; nada mientras haya muy pocas respuestas. */
export function planDeRefuerzo(curso: number, peticion: PeticionDePlan, ahora = new Date()): PlanDeRefuerzo | null {
  const { asignaturaId, temaId = null } = peticion;
  if (asignaturaId === null) return null;
  const suyos = temasDeAsignatura(asignaturaId).filter(
    ({ id, padre_id }) => temaId === null || id === temaId || padre_id === temaId,
  );
  const porTema = new Map(estadisticasPorTema(curso, null, ahora).map((tema) => [tema.tema_id, tema]));
  const temas = suyos.map(({ id, titulo }) => {
    const { total = 0, dominio = null, dominio_del_tema } = porTema.get(id) ?? {};
    return {
      tema_id: id,
      titulo,
      respuestas: total,
      dominio,
      peso: pesoDeTema(dominio),
      ...exigenciaSegunDominio(dominio),
      dominado: dominio_del_tema?.dominado ?? false,
    };
  });
  const respuestas = temas.reduce((suma, tema) => suma + tema.respuestas, 0);
  const conBase = temas.filter(({ dominio }) => dominio !== null).length;
  if (respuestas < RESPUESTAS_PARA_EL_PLAN || conBase === 0) return null;
  const cuantas = Math.max(0, Math.trunc(peticion.cuantas));
  const reparto = repartirPorPeso(
    temas.map(({ tema_id, peso }) => ({ clave: tema_id, disponibles: cuantas, peso })),
    cuantas,
  );
  return {
    temas: temas
      .map((tema) => ({ ...tema, salen: reparto.get(tema.tema_id) ?? 0 }))
      .toSorted((a, b) => b.peso - a.peso || a.tema_id - b.tema_id),
    respuestas,
    conBase,
    cuantas,
  };
}

/** Al que va flojo se le pregunta más fácil; al que va bien, más difícil. */
function exigenciaSegunDominio(dominio: number | null): { readonly dificultad: number; readonly nivel: NivelBloom } {
  if (dominio !== null && dominio < DOMINIO_FLOJO) return { dificultad: 2, nivel: "comprender" };
  if (dominio !== null && dominio >= ACIERTO_PARA_DOMINADO) return { dificultad: 4, nivel: "analizar" };
  return { dificultad: 3, nivel: "aplicar" };
}
