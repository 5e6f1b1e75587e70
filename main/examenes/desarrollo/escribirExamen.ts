import type { CriterioDeRubrica } from "../../../bridge/contrato/desarrollo.ts";
import { ErrorDeUso } from "../../../comun/errores.ts";
import { MATERIAL_MAXIMO } from "../../../comun/examen/limites.ts";
import {
  ENTERO,
  exigirRespuestaEntera,
  fichaCon,
  leerContestacion,
  listaCon,
  listaDe,
  llamarIa,
  NUMERO,
  oNada,
  TEXTO,
  textoRecortado,
} from "../../ia/index.ts";
import { instruccionesDeDesarrollo } from "./instrucciones.ts";
import { aCentesimas, leerPreguntas, type PreguntaConRubrica } from "./leerDesarrollo.ts";
import type { MaterialDelTema } from "./materialDelTema.ts";

/** Caracteres de apuntes que hacen falta. */
export const MINIMO_DE_MATERIAL = 400;
export const NOTA_MAXIMA_DE_DESARROLLO = 10;
const PREGUNTAS_MAXIMAS = 15;

interface ExamenEscrito {
  readonly texto: string | null;
  readonly aviso: string;
  readonly preguntas: readonly PreguntaConRubrica[];
}

export async function generarExamenDesarrollo(tema: MaterialDelTema) {
  if (tema.material.trim().length < MINIMO_DE_MATERIAL) {
    throw new ErrorDeUso(
      "No hay bastante material de este tema para montar un examen de desarrollo. Mete apuntes o genera un resumen antes.",
    );
  }
  const respuesta = await llamarIa({
    funcion: "examen_desarrollo",
    sistema: instruccionesDeDesarrollo(),
    bloques: [{ texto: pedirExamen(tema) }],
    maxTokens: 12_000,
    forma: FORMA_DEL_EXAMEN,
  });
  exigirRespuestaEntera(respuesta);
  const { costeCentimos, degradado } = respuesta;
  return { ...leerExamenGenerado(respuesta.texto), costeCentimos, degradado };
}

const pedirExamen = ({ asignatura, tema, formato, material }: MaterialDelTema) => `ASIGNATURA: ${asignatura}
TEMA: ${tema}
NOTA MÁXIMA: ${NOTA_MAXIMA_DE_DESARROLLO}

FORMATO DEL EXAMEN OFICIAL:
${formato}

SUS APUNTES:
${material.slice(0, MATERIAL_MAXIMO)}

Monta ahora el examen. Contesta sólo con el objeto JSON.`;

export const FORMA_DEL_EXAMEN = fichaCon({
  texto: oNada(TEXTO),
  aviso: TEXTO,
  preguntas: listaCon(
    fichaCon({
      bloque: TEXTO,
      enunciado: TEXTO,
      puntos: NUMERO,
      palabras: oNada(fichaCon({ minimo: ENTERO, maximo: ENTERO })),
      rubrica: listaCon(fichaCon({ criterio: TEXTO, puntos: NUMERO })),
    }),
  ),
});

/** Sin criterios no se puede corregir: esas preguntas no entran. Los puntos se ajustan a la nota máxima. */
export function leerExamenGenerado(texto: string, sobre = NOTA_MAXIMA_DE_DESARROLLO): ExamenEscrito {
  const examen = leerContestacion(texto, "desarrollo", "No se ha podido montar el examen. Vuelve a intentarlo.");
  const preguntas = leerPreguntas(listaDe(examen["preguntas"]))
    .filter(({ rubrica }) => rubrica.length > 0)
    .slice(0, PREGUNTAS_MAXIMAS);
  return {
    texto: textoRecortado(examen["texto"], Infinity) || null,
    aviso: textoRecortado(examen["aviso"], 400),
    preguntas: escalar(preguntas, sobre).map((pregunta) => ({
      ...pregunta,
      rubrica: escalar<CriterioDeRubrica>(pregunta.rubrica, pregunta.puntos),
    })),
  };
}

/** Para que los puntos sumen lo que tienen que sumar, céntimo arriba o abajo. */
function escalar<T extends { readonly puntos: number }>(partes: readonly T[], objetivo: number): readonly T[] {
  const total = partes.reduce((suma, { puntos }) => suma + puntos, 0);
  if (total === 0 || Math.abs(total - objetivo) <= 0.01) return partes;
  return partes.map((parte) => ({ ...parte, puntos: aCentesimas((parte.puntos * objetivo) / total) }));
}
