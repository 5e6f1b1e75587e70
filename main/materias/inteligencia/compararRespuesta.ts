import type { CorreccionOrientativa, PreguntaDelBanco, RespuestaAPregunta } from "../../../bridge/contrato/materias.ts";
import type { CosteDeFuncion } from "../../../bridge/contrato/modulos.ts";
import type { ClaveDeMateria } from "../../../comun/materias/catalogo.ts";
import { conComa } from "../../../comun/texto/numeros.ts";
import { enTransaccionDeLaBase } from "../../datos/index.ts";
import {
  costeDeFuncion,
  exigirRespuestaEntera,
  fichaCon,
  instruccionesPuestas,
  leerSiSeEntiende,
  listaCon,
  llamarIa,
  TEXTO,
  TOPES_DE_LO_QUE_SALE,
  unoDe,
} from "../../ia/index.ts";
import { apuntarActividadDeMateria } from "../modulo.ts";
import { exigirModulo, exigirPregunta } from "../moduloDeMateria.ts";
import { datosDePregunta, enunciadoDePregunta } from "../preguntas/enunciado.ts";
import { loQueNecesita } from "../preguntas/reglas.ts";
import { guardarRespuesta } from "../preguntas/respuestas.ts";
import { guardarComparada } from "./comparada.ts";
import { PROMPT_COMPARAR_RESPUESTA } from "./instrucciones.ts";
import { leerComparacion, VEREDICTOS } from "./leerComparacion.ts";

const FUNCION = "materia_corregir";
const TOKENS_DE_SALIDA = 900;
const FORMA = fichaCon({
  puntos: listaCon(fichaCon({ cita: TEXTO, veredicto: unoDe(VEREDICTOS), porque: TEXTO })),
  resumen: TEXTO,
});

const sistema = () => instruccionesPuestas("a24", PROMPT_COMPARAR_RESPUESTA);

const entreComillas = (titulo: string, texto: string) => [``, `${titulo}:`, `"""`, texto, `"""`];

function mensajeDeComparar(materia: ClaveDeMateria, pregunta: PreguntaDelBanco, respuesta: string): string {
  const datos = datosDePregunta(pregunta, loQueNecesita(materia, exigirModulo(materia), pregunta));
  const enunciado = [datos, enunciadoDePregunta(pregunta)].filter(Boolean).join("\n\n");
  return [
    `Pregunta ${pregunta.id} (vale ${conComa(pregunta.puntos)}).`,
    ...entreComillas("Enunciado", enunciado),
    ...entreComillas("La solución y sus criterios de corrección", pregunta.solucion),
    ...entreComillas("Su respuesta", respuesta.slice(0, TOPES_DE_LO_QUE_SALE.respuestaDeMateria)),
  ].join("\n");
}

export const costeDeComparar = ({ materia, pregunta, respuesta }: RespuestaAPregunta): CosteDeFuncion =>
  costeDeFuncion(
    FUNCION,
    sistema() + mensajeDeComparar(materia, exigirPregunta(materia, pregunta), respuesta),
    TOKENS_DE_SALIDA,
  );

/** La respuesta se guarda antes de pedir nada: si la llamada falla, lo escrito no se pierde. */
export async function compararRespuesta({
  materia,
  pregunta: id,
  respuesta,
}: RespuestaAPregunta): Promise<CorreccionOrientativa> {
  const pregunta = exigirPregunta(materia, id);
  enTransaccionDeLaBase(() => {
    guardarRespuesta({ materia, pregunta: id, respuesta, maximo: pregunta.puntos });
    apuntarActividadDeMateria(materia);
  });
  const contestado = await llamarIa({
    funcion: FUNCION,
    sistema: sistema(),
    bloques: [{ texto: mensajeDeComparar(materia, pregunta, respuesta) }],
    maxTokens: 2000,
    forma: FORMA,
  });
  exigirRespuestaEntera(contestado);
  const correccion = {
    ...leerComparacion(pregunta, leerSiSeEntiende(contestado.texto, FUNCION)),
    costeCentimos: contestado.costeCentimos,
  };
  guardarComparada(materia, { pregunta: id, respuesta, correccion });
  return correccion;
}
