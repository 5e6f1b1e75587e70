import { NIVELES_MCER, type NivelMcer } from "../../../comun/idioma.ts";
import { formatearPorcentaje } from "../../../comun/texto/numeros.ts";
import type { PreguntaParaIngles } from "../../examenes/index.ts";
import type { PeticionIa } from "../../ia/index.ts";
import {
  ESTRUCTURAS_POR_NIVEL,
  LIMITES_POR_NIVEL,
  nivelDeIngles,
  rarasPermitidas,
  techoDeIngles,
} from "../../ingles/index.ts";
import { instruccionesDe } from "../instruccionesDe.ts";
import { FORMA_DE_LAS_PREGUNTAS_EN_INGLES } from "./leerPreguntasEnIngles.ts";

const PALABRAS_DEL_EJEMPLO = 20;

export const peticionDePreguntasEnIngles = (
  preguntas: readonly PreguntaParaIngles[],
  sencillas: boolean,
): PeticionIa => ({
  funcion: "preguntas_en_ingles",
  sistema: instruccionesDe("a18"),
  bloques: [{ texto: pedidoDePreguntasEnIngles(preguntas, nivelDeIngles(), techoDeIngles(), sencillas) }],
  maxTokens: 4000 + 500 * preguntas.length,
  forma: FORMA_DE_LAS_PREGUNTAS_EN_INGLES,
});

function pedidoDePreguntasEnIngles(
  preguntas: readonly PreguntaParaIngles[],
  nivel: NivelMcer,
  techo: NivelMcer,
  sencillas: boolean,
): string {
  const lista = preguntas.map(({ motivos, ...pregunta }) => ({ ...pregunta, ...(motivos.length > 0 && { motivos }) }));
  return [
    `SU NIVEL: ${nivel}. TECHO: ${techo}. No escribas por encima de ${techo}.`,
    limitesDelTecho(techo),
    ...(sencillas
      ? [
          "La vez anterior estas preguntas pasaron de su nivel, y cada una trae los motivos: escríbelas más sencillas, atacando justo esos motivos.",
        ]
      : []),
    `LAS PREGUNTAS:\n${JSON.stringify(lista, null, 1)}`,
    "Pásalas ahora al inglés. Contesta sólo con el objeto JSON.",
  ].join("\n\n");
}

/** Los mismos números con los que se juzga lo que vuelve. */
export function limitesDelTecho(techo: NivelMcer): string {
  const limites = LIMITES_POR_NIVEL[techo];
  if (limites.fraseMasLarga === Infinity) return "LÍMITES QUE SE COMPRUEBAN: con techo C2 no se comprueba ninguno.";
  const { fraseMasLarga, mediaPorFrase, rarasEnCorto, parteRara } = limites;
  const demasiado = ESTRUCTURAS_POR_NIVEL.filter(
    ({ desde }) => NIVELES_MCER.indexOf(desde) > NIVELES_MCER.indexOf(techo),
  ).map(({ nombre }) => nombre);
  return [
    "LÍMITES QUE SE COMPRUEBAN AL VOLVER (lo que los pase se aparta y no sale):",
    `- Frases: el enunciado y cada opción cuentan por separado. Ninguna de más de ${fraseMasLarga} palabras, y de media, ${mediaPorFrase} como mucho.`,
    `- Palabras inglesas poco corrientes, contando cada una una vez en toda la pregunta: ${rarasEnCorto} como mucho, o el ${formatearPorcentaje(parteRara)} de sus palabras si son más (con ${PALABRAS_DEL_EJEMPLO} palabras, ${rarasPermitidas(limites, PALABRAS_DEL_EJEMPLO)}).`,
    "- No cuentan como poco corrientes las que están tal cual en el español de la misma pregunta, si las apuntas en «terminos», ni las que se parecen a una de sus palabras («information» e «información»). Un término de «terminos» que no cumpla eso sí cuenta.",
    demasiado.length === 0 ? "- Estructuras: cualquiera." : `- No uses: ${demasiado.join("; ")}.`,
  ].join("\n");
}
