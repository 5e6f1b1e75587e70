import type { Etapa, OpcionDeRumbo, Orientacion } from "../../../../bridge/contrato/rumbo.ts";
import { duracionEnPalabras } from "../../../../comun/tiempo/duraciones.ts";
import { leerContestacion, listaDe, listaDeTextos, objetoDe, textoRecortado } from "../../../ia/index.ts";
import { caminoHastaEtapa, sumarMeses } from "../caminos.ts";
import { etapaPorClave } from "../mapaDeEtapas.ts";

const SE_MIRAN = 6;
const SE_ENSENAN = 3;

const NO_HE_SABIDO =
  "No he sabido convertir eso en una vía concreta. Cuéntamelo de otra manera: qué te gustaría estar haciendo un día normal.";

/** De la respuesta sólo cuenta a dónde se quiere llegar. Lo que no existe, o a donde no se llega, no se enseña. */
export function leerOpcionesDeRumbo(
  texto: string,
  terminadas: readonly string[],
  edad?: number | null,
): Omit<Orientacion, "costeCentimos" | "degradado"> {
  const leido = leerContestacion(texto, "orientadora", "No he podido leer la respuesta. Vuelve a intentarlo.");
  const opciones: OpcionDeRumbo[] = [];
  let descartadas = 0;
  let yaTerminada: Etapa | undefined;

  for (const propuesta of listaDe(leido["opciones"]).slice(0, SE_MIRAN)) {
    const { meta, destino, porque, ojo } = objetoDe(propuesta);
    const clave = textoRecortado(destino);
    const camino = caminoHastaEtapa(clave, terminadas, edad);
    const quiereSer = textoRecortado(meta, 200);
    if (camino?.length === 0) yaTerminada ??= etapaPorClave(clave);
    else if (!camino || quiereSer === "") descartadas += 1;
    else {
      const meses = sumarMeses(camino);
      opciones.push({
        meta: quiereSer,
        destino: clave,
        porque: textoRecortado(porque, 900),
        ojo: textoRecortado(ojo, 600),
        pasos: camino.map(pasoDeOpcion),
        meses,
        cuanto: duracionEnPalabras(meses),
      });
      if (opciones.length === SE_ENSENAN) break;
    }
  }

  const pregunta = textoRecortado(leido["preguntar"], 400);
  const sinNada = yaTerminada ? pedirQueLaQuite(yaTerminada) : NO_HE_SABIDO;
  return {
    entiendo: textoRecortado(leido["entiendo"], 500),
    preguntar: pregunta || (opciones.length === 0 ? sinNada : ""),
    opciones: pregunta ? [] : opciones,
    ademas: listaDeTextos(leido["ademas"], 8).map((uno) => uno.slice(0, 300)),
    descartadas,
  };
}

const pasoDeOpcion = ({ nombre, que, meses, estimado, ademas, fuente }: Etapa) => ({
  nombre,
  que,
  meses,
  estimado: estimado ?? false,
  ademas: ademas ?? null,
  fuente,
});

/** Quien ya tiene una carrera y quiere otra no tiene que oír que no se le ha entendido. */
const pedirQueLaQuite = ({ nombre }: Etapa) =>
  `Para eso hace falta «${nombre}», y lo tienes marcado como terminado. Si tienes que hacer otro, quita esa marca, pon la de lo que tenías al entrar y vuelve a preguntármelo.`;
