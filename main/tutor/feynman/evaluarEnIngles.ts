import { costeEnCentimos, exigirFuncionesEncendidas, modeloDeLaFuncion } from "../../ia/index.ts";
import {
  evaluarFeynman,
  LARGO_DE_LO_EXPLICADO,
  LARGO_DEL_MATERIAL,
  type LoEvaluado,
  type LoExplicado,
} from "./evaluarFeynman.ts";
import { type ExplicacionTraducida, promptDeFeynmanEnIngles, traducirExplicacion } from "./traducirExplicacion.ts";

/** Una traducción pagada cuya evaluación falló: al volver a intentarlo, no se paga otra vez. */
let porEvaluar: { readonly de: string; readonly traducida: ExplicacionTraducida } | null = null;

/** El inglés no baja la nota: se evalúa la versión en español, como si se hubiera explicado así. */
export async function evaluarFeynmanEnIngles({ tema, transcripcion, material }: LoExplicado): Promise<LoEvaluado> {
  exigirFuncionesEncendidas("feynman_en_ingles", "evaluar_feynman");
  const de = JSON.stringify([tema, transcripcion]);
  const traducida = porEvaluar?.de === de ? porEvaluar.traducida : await traducirExplicacion(tema, transcripcion);
  porEvaluar = { de, traducida };
  const { nota, errores, degradado } = traducida;
  const { evaluacion, enEspanol } = await evaluarFeynman({ tema, transcripcion: nota.version_es, material });
  porEvaluar = null;
  return {
    enEspanol,
    evaluacion: {
      ...evaluacion,
      coste_centimos: evaluacion.coste_centimos + nota.coste_traduccion,
      degradado: evaluacion.degradado || degradado,
    },
    idioma_nota: nota,
    erroresDeIngles: errores,
  };
}

/** En céntimos, lo que suelen costar las dos llamadas. */
export function costeFeynmanEnIngles(transcripcion: string, material: string) {
  const tokens = Math.ceil(Math.min(transcripcion.length, LARGO_DE_LO_EXPLICADO) / 4);
  const instrucciones = Math.ceil(promptDeFeynmanEnIngles().length / 4);
  const apuntes = Math.ceil(Math.min(material.length, LARGO_DEL_MATERIAL) / 4);
  const coste = (funcion: "feynman_en_ingles" | "evaluar_feynman", entrada: number, salida: number) =>
    costeEnCentimos(modeloDeLaFuncion(funcion).modelo, { entrada, salida, cacheLectura: 0, cacheEscritura: 0 });
  const traduccion = coste("feynman_en_ingles", instrucciones + tokens + 50, Math.ceil(1.3 * tokens) + 600);
  const evaluacion = coste("evaluar_feynman", 1200 + apuntes + Math.ceil(1.1 * tokens), 1500);
  return { traduccion, evaluacion, total: traduccion + evaluacion };
}
