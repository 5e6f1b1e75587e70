import { hayAlgoEncima } from "../../kit/index.ts";
import { esEditable, usarTeclado } from "../../piezas/index.ts";
import type { ExamenEnMarcha } from "./examenEnMarcha.ts";

/**
 * Del 1 al 4 contestan la pregunta que se ve, o su versión en español si ya se está comprobando, y las flechas cambian de
 * pregunta si se puede volver atrás.
 */
export function usarTeclas(enMarcha: ExamenEnMarcha, sinVolver: boolean): void {
  const { elegir, ir, actual, comprobarEnEspanol } = enMarcha;
  usarTeclado((suceso) => {
    const { key: tecla, metaKey, ctrlKey, altKey, repeat } = suceso;
    if (metaKey || ctrlKey || altKey || hayAlgoEncima() || esEditable(suceso.target)) return;
    const paso = tecla === "ArrowRight" ? 1 : tecla === "ArrowLeft" ? -1 : 0;
    if (/^[1-4]$/.test(tecla)) {
      suceso.preventDefault();
      if (!repeat) void (estaEnEspanol(enMarcha) ? comprobarEnEspanol : elegir)(Number(tecla) - 1);
    } else if (paso !== 0 && !sinVolver) {
      suceso.preventDefault();
      ir(actual + paso);
    }
  });
}

function estaEnEspanol({ preguntas, actual, comprobaciones, enEspanol }: ExamenEnMarcha): boolean {
  const { respuesta_id: id } = preguntas[actual]!;
  return comprobaciones[id]?.idioma?.pendiente === true && typeof enEspanol[id] === "object";
}
