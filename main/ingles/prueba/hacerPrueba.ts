import type { RespuestaDeItem, RondaDePrueba } from "../../../bridge/contrato/ingles.ts";
import { ErrorDeUso } from "../../../comun/errores.ts";
import type { NivelMcer } from "../../../comun/idioma.ts";
import { escribirMarcaDeTiempo } from "../../../comun/tiempo/fechas.ts";
import { ejecutar, enTransaccionDeLaBase, insertarFila } from "../../datos/index.ts";
import { RONDAS_COMO_MUCHO } from "./escalones.ts";
import { itemDelBanco } from "./preguntas/index.ts";
import {
  apuntarRespuesta,
  itemsPuestos,
  nivelDeLaRonda,
  obtenerPrueba,
  ponerItemsDeLaRonda,
  pruebaAbierta,
} from "./pruebasGuardadas.ts";

/** Sigue la que se dejó a medias, aunque el nivel haya cambiado desde entonces; si no hay, empieza una. */
export function empezarPrueba(nivel: NivelMcer): RondaDePrueba {
  const id =
    pruebaAbierta()?.id ??
    enTransaccionDeLaBase(() => {
      const nueva = insertarFila("ingles_prueba", {
        empezada_en: escribirMarcaDeTiempo(new Date()),
        nivel_inicial: nivel,
        nivel_ronda: nivel,
        escalones_vistos: nivel,
      });
      ponerItemsDeLaRonda(nueva, nivel, 1);
      return nueva;
    });
  const ronda = rondaDeLaPrueba(id);
  if (!ronda) throw new ErrorDeUso("No se ha podido abrir la prueba.");
  return ronda;
}

/** Sin la respuesta buena ni su porqué: la interfaz sólo los sabe después de contestar. */
export function rondaDeLaPrueba(id: number): RondaDePrueba | null {
  const prueba = obtenerPrueba(id);
  if (!prueba) return null;
  const preguntas = itemsPuestos(id).filter(({ ronda }) => ronda === prueba.ronda);
  return {
    pruebaId: id,
    ronda: prueba.ronda,
    rondasComoMucho: RONDAS_COMO_MUCHO,
    nivelDeLaRonda: nivelDeLaRonda(prueba),
    preguntas: preguntas.map(({ item: { clave, area, nivel, texto = null, enunciado, opciones }, elegida }) => ({
      clave,
      area,
      nivel,
      texto,
      enunciado,
      opciones,
      elegida,
    })),
    contestadas: preguntas.filter(({ elegida }) => elegida !== null).length,
    terminada: prueba.terminada_en !== null,
  };
}

export function responderItemDeLaPrueba(prueba: number, clave: string, elegida: number): RespuestaDeItem {
  const item = itemDelBanco(clave);
  const acertada = item?.correcta === elegida;
  if (!item || !apuntarRespuesta(prueba, clave, { elegida, acertada, fecha: escribirMarcaDeTiempo(new Date()) })) {
    throw new ErrorDeUso("Esa pregunta no es de esta prueba, o ya la habías contestado.");
  }
  return { acertada, porque: item.porque, correcta: item.correcta };
}

export function abandonarPrueba(): void {
  const abierta = pruebaAbierta();
  if (abierta) ejecutar("UPDATE ingles_prueba SET abandonada = 1 WHERE id = ?", abierta.id);
}
