import type { EstimacionDeDesarrollo, EstimacionDeEntrega } from "../../../bridge/contrato/desarrollo.ts";
import { MATERIAL_MAXIMO } from "../../../comun/examen/limites.ts";
import type { FuncionIa } from "../../../comun/inteligencia/funciones.ts";
import { contarPalabras } from "../../../comun/texto/textos.ts";
import { costeEnCentimos, modeloDeLaFuncion, respuestasPagadas } from "../../ia/index.ts";
import { respuestasConPeticion } from "./corregirRespuesta.ts";
import { MINIMO_DE_MATERIAL } from "./escribirExamen.ts";
import { instruccionesDeCorreccion, instruccionesDeDesarrollo } from "./instrucciones.ts";
import type { ExamenConRubricas } from "./leerDesarrollo.ts";
import type { MaterialDelTema } from "./materialDelTema.ts";

const TEXTO_GENERICO =
  "Sin el formato oficial de esta asignatura: hasta tres preguntas de respuesta escrita, de 150 a 250 palabras cada una, " +
  "sobre 10. Si tus apuntes no dan para tres, salen menos y cada una vale más.";

const TOKENS_DE_UN_EXAMEN = 4000;
const TOKENS_DE_UNA_CORRECCION = 1500;
/** De una respuesta larguísima no se cuenta todo: casi nadie llega, y la estimación asustaría. */
const RESPUESTA_CONTADA = 20_000;

function costeDe(funcion: FuncionIa, caracteres: number, salida: number): number {
  const entrada = Math.ceil((caracteres + 200) / 4);
  return costeEnCentimos(modeloDeLaFuncion(funcion).modelo, { entrada, salida, cacheLectura: 0, cacheEscritura: 0 });
}

export function estimarExamenDesarrollo(tema: MaterialDelTema): EstimacionDeDesarrollo {
  const { asignatura, material, apuntes, modelo, formato, porFalta, delModelo } = tema;
  const caracteres = instruccionesDeDesarrollo().length + formato.length + Math.min(material.length, MATERIAL_MAXIMO);
  return {
    asignatura,
    tema: tema.tema,
    caracteres: material.length,
    minimo: MINIMO_DE_MATERIAL,
    llega: material.trim().length >= MINIMO_DE_MATERIAL,
    apuntes,
    oficial: modelo && {
      nombre: modelo.nombre,
      fuente: modelo.fuente,
      verificado_en: modelo.verificado_en,
      formato,
    },
    generico: modelo ? null : TEXTO_GENERICO,
    por_falta: porFalta,
    por_falta_del_modelo: delModelo,
    centimos: costeDe("examen_desarrollo", caracteres, TOKENS_DE_UN_EXAMEN),
  };
}

/** Sólo cuestan las que tienen algo escrito y no se han corregido ya en otro intento. */
export function estimarEntrega(examen: ExamenConRubricas): EstimacionDeEntrega {
  const escritas = respuestasConPeticion(examen).filter(({ escrito }) => escrito !== "");
  const pagadas = respuestasPagadas(
    "correccion",
    escritas.map(({ peticion }) => peticion),
  );
  const porPagar = escritas.filter(({ peticion }) => !pagadas.has(peticion));
  return {
    escritas: escritas.length,
    palabras: escritas.reduce((suma, { escrito }) => suma + contarPalabras(escrito), 0),
    centimos: porPagar.reduce((suma, { pregunta: { enunciado, rubrica }, escrito }) => {
      const criterios = rubrica.reduce((largo, { criterio }) => largo + criterio.length + 12, 0);
      const mandado = enunciado.length + criterios + Math.min(escrito.length, RESPUESTA_CONTADA);
      const caracteres = instruccionesDeCorreccion().length + mandado;
      return suma + costeDe("corregir_desarrollo", caracteres, TOKENS_DE_UNA_CORRECCION);
    }, 0),
  };
}
