import type {
  EjercicioDeConjugar,
  EjercicioDeIdentificar,
  LecturaPedida,
  TablaDeConjugacion,
} from "../../../bridge/contrato/verbos.ts";
import type { LenguaDeVerbos, NivelDeVerbos, PersonaDeVerbo } from "../../../comun/verbos/lenguas.ts";
import { esImperativo, nombreDelTiempo, nombreDePersona } from "../../../comun/verbos/nombres.ts";
import { celdaDe, nombreDelSentido, sentidosDe } from "../motor/conjugar.ts";
import { lista } from "../motor/listas.ts";
import { describirLecturas, explicacionDeLaForma } from "./explicar.ts";
import { nivelDelTiempo, nivelMayor } from "./niveles.ts";

/** «Nevar, vosotros» y «are wanting» están en las tablas, pero nadie los dice: no se preguntan. */
const SOLO_EN_TERCERA = lista("llover nevar tronar ocurrir rain snow happen occur");
const SIN_CONTINUO = lista("know want need like love understand mean cost believe");
export const seDice = (verbo: string, tiempo: string, persona: number): boolean =>
  SOLO_EN_TERCERA.has(verbo)
    ? persona === 2 && !esImperativo(tiempo)
    : !(SIN_CONTINUO.has(verbo) && tiempo.includes("continuous"));

/** Nada, si esa persona no tiene forma en ese tiempo. */
export function ejercicioDeConjugar(
  tabla: TablaDeConjugacion,
  tiempo: string,
  persona: PersonaDeVerbo,
  sentido = 0,
): EjercicioDeConjugar | null {
  const { lengua, infinitivo, nivel } = tabla;
  const celda = celdaDe(tabla, tiempo, persona);
  if (!celda) return null;
  const delSentido = nombreDelSentido(lengua, infinitivo, sentido);
  return {
    tipo: "conjugar",
    lengua,
    nivel: nivelMayor(nivel, nivelDelTiempo(lengua, tiempo)),
    enunciado: `Conjuga «${infinitivo}»${delSentido === null ? "" : ` (${delSentido})`} en ${nombreDelTiempo(lengua, tiempo)}, persona «${nombreDePersona(lengua, tiempo, persona)}».`,
    soluciones: celda.formas,
    explicacion: explicacionDeLaForma(tabla, tiempo, persona),
    verbo: infinitivo,
    tiempo,
    persona,
    ...(sentidosDe(lengua, infinitivo) > 1 && { sentido }),
  };
}

export function ejercicioDeIdentificar(
  lengua: LenguaDeVerbos,
  nivel: NivelDeVerbos,
  forma: string,
  lecturas: readonly LecturaPedida[],
): EjercicioDeIdentificar {
  const soluciones = describirLecturas(lengua, lecturas);
  return {
    tipo: "identificar",
    lengua,
    nivel: nivelMayor(nivel, ...lecturas.map(({ tiempo }) => nivelDelTiempo(lengua, tiempo))),
    enunciado: `¿Qué verbo, tiempo y persona es «${forma}»?${lecturas.length > 1 ? " Hay más de una respuesta: basta con una." : ""}`,
    soluciones,
    explicacion: explicarLecturas(forma, lecturas, soluciones),
    forma,
    lecturas: lecturas.map(({ infinitivo, tiempo, persona }) => ({ infinitivo, tiempo, persona })),
  };
}

function explicarLecturas(forma: string, lecturas: readonly LecturaPedida[], soluciones: readonly string[]): string {
  if (soluciones.length === 1) return `«${forma}» es ${soluciones[0]}.`;
  const verbos = [...new Set(lecturas.map(({ infinitivo }) => `«${infinitivo}»`))];
  const deCuales = verbos.length > 1 ? `, de ${verbos.join(" y ")}` : "";
  return `«${forma}» tiene ${soluciones.length} lecturas${deCuales}: ${soluciones.join("; ")}. El contexto decide cuál es.`;
}
