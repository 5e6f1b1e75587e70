import type { ResultadoDeRecalibracion } from "../../../bridge/contrato/ingles.ts";
import type { NivelMcer } from "../../../comun/idioma.ts";
import { hoy } from "../../../comun/tiempo/fechas.ts";
import { escribirAjuste, leerAjuste } from "../../datos/index.ts";
import { datosDeNivel, VENTANA_DE_NIVEL_DIAS } from "./datosDeNivel.ts";
import { apuntarNivel, haceDias, propuestaPendiente, rechazoReciente, subioSoloDesde } from "./historialDeNivel.ts";
import { nivelDeIngles, nivelMedido, subidaAutomaticaEncendida } from "./nivelDeIngles.ts";
import { veredictoDeNivel } from "./veredictoDeNivel.ts";

/** Lo que saldría de revisar el nivel ahora. No escribe nada. */
export const preverRecalibracion = (base: NivelMcer, ahora = new Date()): ResultadoDeRecalibracion => ({
  ...veredictoDeNivel(datosDeNivel(base, ahora)),
  aplicado: false,
  propuestaId: null,
  callada: null,
});

/** Revisa el nivel con lo repasado: sube solo si se puede, y bajar sólo lo propone. */
export function recalibrarNivel(ahora = new Date()): ResultadoDeRecalibracion {
  const base = nivelDeIngles();
  const resultado = preverRecalibracion(base, ahora);
  const { veredicto, nivelPropuesto, motivo, detalle, respuestas } = resultado;
  if (veredicto !== "sube" && veredicto !== "baja") return resultado;

  const sube = veredicto === "sube";
  const callada = sube ? porQueNoSube(ahora) : porQueNoSeProponeBajar(ahora);
  if (callada !== null) return { ...resultado, callada };
  const propuestaId = apuntarNivel(
    {
      nivel: nivelPropuesto,
      nivelAnterior: base,
      origen: "continua",
      aplicado: sube,
      automatico: sube,
      detalle: { motivo, escalones: detalle, respuestas },
    },
    ahora,
  );
  return { ...resultado, aplicado: sube, propuestaId };
}

function porQueNoSube(ahora: Date): string | null {
  if (nivelMedido() === null) {
    return "Tu nivel todavía no está medido, así que no se mueve solo: haz la prueba y a partir de ahí sí.";
  }
  if (!subidaAutomaticaEncendida()) {
    return "Tienes apagado que el nivel suba solo, así que se queda como está hasta que lo cambies tú.";
  }
  // El repaso trae cada palabra cuando aún se recuerda: casi todo se acierta, sea del nivel que sea. Sin este descanso,
  // las mismas respuestas lo llevarían hasta C2 en tres mañanas.
  return subioSoloDesde(haceDias(ahora, VENTANA_DE_NIVEL_DIAS))
    ? `Tu nivel ya subió solo hace menos de ${VENTANA_DE_NIVEL_DIAS} días. Todavía no se vuelve a subir.`
    : null;
}

function porQueNoSeProponeBajar(ahora: Date): string | null {
  if (nivelMedido() === null) {
    return "Lo que repasas queda por debajo del nivel que se supone, pero ese nivel no está medido. Haz la prueba y a partir de ahí se puede ajustar.";
  }
  if (propuestaPendiente()) return "Ya tienes esta misma propuesta esperando tu respuesta.";
  return rechazoReciente(ahora) ? "Ya dijiste que no hace menos de 30 días. No se vuelve a preguntar todavía." : null;
}

/** Una vez al día, al arrancar. El día se apunta antes: si la revisión falla, no se repite en cada arranque. */
export function revisarNivelAlArrancar(ahora = new Date()): void {
  if (leerAjuste("ingles_tarjeta_escucha") === null) escribirAjuste("ingles_tarjeta_escucha", "1");
  const dia = hoy(ahora);
  if (leerAjuste("ingles_ultima_revision") === dia) return;
  escribirAjuste("ingles_ultima_revision", dia);
  const { aplicado, nivelPropuesto, motivo } = recalibrarNivel(ahora);
  if (aplicado) console.log(`[ingles] el nivel ha subido solo a ${nivelPropuesto}: ${motivo}`);
}
