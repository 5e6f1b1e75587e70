import { hayAlgoEncima } from "../../kit/index.ts";
import { esEditable, usarTeclado } from "../../piezas/index.ts";
import type { ExamenEnMarcha } from "./examenEnMarcha.ts";

/** Del 1 al 4 contestan la pregunta que se ve, y las flechas cambian de pregunta si se puede volver atrás. */
export function usarTeclas({ elegir, ir, actual }: ExamenEnMarcha, sinVolver: boolean): void {
  usarTeclado((suceso) => {
    const { key: tecla, metaKey, ctrlKey, altKey, repeat } = suceso;
    if (metaKey || ctrlKey || altKey || hayAlgoEncima() || esEditable(suceso.target)) return;
    const paso = tecla === "ArrowRight" ? 1 : tecla === "ArrowLeft" ? -1 : 0;
    if (/^[1-4]$/.test(tecla)) {
      suceso.preventDefault();
      if (!repeat) void elegir(Number(tecla) - 1);
    } else if (paso !== 0 && !sinVolver) {
      suceso.preventDefault();
      ir(actual + paso);
    }
  });
}
