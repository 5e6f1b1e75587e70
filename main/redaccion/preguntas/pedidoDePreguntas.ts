import type { Apunte } from "../../../bridge/contrato/apuntes.ts";
import type { LoQueSeLePide, ParteParaPreguntar, PlanDeRefuerzo } from "../../../bridge/contrato/lotesDePreguntas.ts";
import {
  type CuotaBloom,
  cuotaDelLote,
  cuotaDeRefuerzo,
  type GrupoDeRefuerzo,
  leerCuotaBloom,
} from "../../../comun/examen/cuotaBloom.ts";
import { leerAjuste } from "../../datos/index.ts";
import { planDeRefuerzo, preguntasYaHechas } from "../../examenes/index.ts";
import type { BloqueDeTexto, PeticionIa } from "../../ia/index.ts";
import { bloquesDeAsignatura } from "../contexto.ts";
import { conSuOrden } from "../instruccionesComunes.ts";
import { instruccionesDe } from "../instruccionesDe.ts";
import { elegirParte, partesDelApunte, unPocoDeTodo, type YaHechas } from "./partesDelApunte.ts";
import { FORMA_DE_LAS_PREGUNTAS } from "./validarPregunta.ts";

/** Lo más que puede escribir cada uno de los dos modelos, contando lo que piensa. */
export const TOKENS_DE_PREGUNTAS = 32_000;

/** Todo lo que se le cuenta a quien escribe las preguntas. */
export interface PedidoDePreguntas {
  readonly texto: string;
  readonly cuantas: number;
  readonly cuota: CuotaBloom;
  readonly asignatura: readonly BloqueDeTexto[];
  readonly perfil: PlanDeRefuerzo | null;
  readonly yaHay: YaHechas;
}

/** Lo que se quiere de un lote, además de cuántas. */
export interface ComoSePiden {
  /** Sólo las de estos niveles. */
  readonly grupos?: readonly GrupoDeRefuerzo[];
  readonly parte?: ParteParaPreguntar | null | undefined;
}

const YA_HECHAS_QUE_SE_DICEN = 40;

export function prepararPedido(
  apunte: Apunte,
  cuantas: number,
  { grupos = [], parte }: ComoSePiden = {},
  partes = partesDelApunte(apunte),
): PedidoDePreguntas {
  const { texto, yaHay } = parte === "todas" ? unPocoDeTodo(apunte, partes) : partes[elegirParte(partes, parte)]!;
  return {
    texto,
    cuantas,
    cuota: cuotaParaElLote(grupos),
    asignatura: bloquesDeAsignatura(apunte.asignatura_id),
    perfil: perfilDePreguntas(apunte, cuantas),
    yaHay: yaHay.slice(0, YA_HECHAS_QUE_SE_DICEN),
  };
}

const cuotaParaElLote = (grupos: readonly GrupoDeRefuerzo[]): CuotaBloom =>
  grupos.length > 0 ? cuotaDeRefuerzo(grupos) : leerCuotaBloom(leerAjuste("preguntas_cuota_bloom"));

/** De qué temas conviene escribir más. */
const perfilDePreguntas = ({ estudio_id, asignatura_id, tema_id }: Apunte, cuantas: number) =>
  estudio_id === null ? null : planDeRefuerzo(estudio_id, { asignaturaId: asignatura_id, temaId: tema_id, cuantas });

export function loQueSeLePide(apunte: Apunte, cuantas: number): LoQueSeLePide {
  const yaHay = preguntasYaHechas(apunte.id);
  return {
    perfil: perfilDePreguntas(apunte, cuantas),
    yaEnElBanco: yaHay.length,
    tuyos: yaHay.filter(({ tuya }) => tuya).length,
  };
}

export const peticionDePreguntas = (pedido: PedidoDePreguntas): PeticionIa => ({
  funcion: "generar_preguntas",
  sistema: instruccionesDe("a4"),
  bloques: [
    ...pedido.asignatura,
    ...[textoDePesosPorTema(pedido.perfil), textoDePreguntasQueYaHay(pedido.yaHay)].flatMap((texto) =>
      texto === null ? [] : [{ texto }],
    ),
    {
      texto: `${textoDeCuotaBloom(pedido)} ${SI_EL_APUNTE_NO_DA}\n\n${conSuOrden(
        pedido.texto,
        `Escribe ahora ${pedido.cuantas} preguntas de test sobre este apunte. Si no da para tantas, escribe menos.`,
      )}`,
    },
  ],
  maxTokens: TOKENS_DE_PREGUNTAS,
  forma: FORMA_DE_LAS_PREGUNTAS,
});

const SI_EL_APUNTE_NO_DA =
  "Si el apunte no da para el mínimo de un nivel, escribe menos: no inventes preguntas ni les cambies el nivel para que salga la cuenta, porque el revisor lo corrige.";

/** La leen quien las escribe y quien las revisa. */
export function textoDeCuotaBloom({ cuota, cuantas }: Pick<PedidoDePreguntas, "cuota" | "cuantas">): string {
  const { recordarMax, comprenderMin, aplicarOMasMin } = cuotaDelLote(cuota, cuantas);
  return `REPARTO POR NIVELES de este lote de ${cuantas}:
  · recordar: como mucho ${recordarMax}
  · comprender: al menos ${comprenderMin}
  · aplicar, analizar, evaluar o crear: al menos ${aplicarOMasMin}
Se comprueba al recibir el lote, sobre las preguntas que declaran su nivel.`;
}

export function textoDePesosPorTema(perfil: PlanDeRefuerzo | null): string | null {
  const temas = perfil?.temas.filter(({ salen }) => salen > 0) ?? [];
  if (temas.length === 0) return null;
  const lineas = temas.map(
    ({ tema_id, titulo, salen, nivel, dificultad, dominado }) =>
      `  · Tema ${tema_id} (${titulo}): unas ${salen}, de nivel «${nivel}» y dificultad ${dificultad}` +
      (dominado ? " — lo lleva bien, así que apriétalo" : ""),
  );
  return `CÓMO REPARTIRLAS, según lo que se le resiste en los exámenes que lleva hechos:
${lineas.join("\n")}

Es una preferencia, no una orden. Si el apunte no da para un tema, escribe sobre lo que sí da y devuelve menos. La respuesta y la cita siguen saliendo del apunte, palabra por palabra.`;
}

export function textoDePreguntasQueYaHay(yaHay: YaHechas): string | null {
  if (yaHay.length === 0) return null;
  const lineas = yaHay.map(
    ({ enunciado, tuya }) => `  · ${enunciado.slice(0, 300)}${tuya ? "   [la arregló ella]" : ""}`,
  );
  return `PREGUNTAS QUE YA EXISTEN DE ESTE APUNTE. No las repitas ni las reformules:
${lineas.join("\n")}

Las marcadas las ha corregido a mano quien estudia: de ésas no escribas ninguna versión, ni siquiera mejorada. Escribe sobre lo que estas preguntas dejan sin tocar. Si no queda nada por preguntar, devuelve menos.`;
}
