import { PLANO_DEL_PUENTE } from "../../bridge/canales.ts";
import { montarPuente } from "../../bridge/puente.ts";

declare global {
  /** La pone quien abre la página: contesta por el núcleo. */
  var pedirAlNucleo: (canal: string, args: unknown[]) => Promise<unknown>;
}

// La interfaz entera sobre el núcleo que haya al otro lado de `pedirAlNucleo`. Los avisos del núcleo no llegan.
Object.assign(window, {
  orvela: montarPuente(
    PLANO_DEL_PUENTE,
    { pedir: (canal, args) => pedirAlNucleo(canal, args), enviar() {}, escuchar: () => () => {} },
    { controlesVentanaPropios: false, alturaBarraTitulo: 0, teclaComando: "Ctrl", musicaDisponible: false },
  ),
});

await import("../../renderer/entrada.tsx");
