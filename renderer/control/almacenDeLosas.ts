import { create } from "zustand";
import { AlmacenDeAvisos, hacerConAviso, limpiarError } from "../almacenes/index.ts";
import { orvela } from "../puente.ts";
import { type Colocacion, desplazar, normalizarColocacion, soltarSobre } from "./colocacion.ts";

export interface Losas extends Colocacion {
  readonly colocando: boolean;
  /** Ya se sabe cómo están colocadas, o se ha dejado de intentar. */
  readonly cargado: boolean;
  readonly cargar: () => Promise<void>;
  readonly colocar: (colocando: boolean) => void;
  readonly desplazar: (id: string, paso: 1 | -1) => Promise<void>;
  readonly soltarSobre: (arrastrada: string, destino: string) => Promise<void>;
  readonly ocultar: (id: string) => Promise<void>;
  readonly ensenar: (id: string) => Promise<void>;
  readonly aFabrica: () => Promise<void>;
}

const avisarDelFallo = (fallo: unknown) =>
  AlmacenDeAvisos.getState().mostrar(
    `No se ha podido leer cómo tienes colocado el Centro de Control, así que sale en su orden de siempre: ${limpiarError(fallo)}`,
    "error",
  );

export const crearAlmacenDeLosas = (ids: readonly string[]) => {
  const deFabrica: Colocacion = { orden: ids, ocultas: [] };
  /** Lo que se ve es de verdad lo guardado. Sin esto, mover una losa tras una lectura fallida borraría la colocación. */
  let leido = false;
  return create<Losas>()((set, get) => {
    async function leer(): Promise<void> {
      try {
        const guardada = (await orvela.ajustes.todos())["control_losas"];
        leido = true;
        if (guardada !== undefined) set(normalizarColocacion(JSON.parse(guardada), deFabrica.orden));
      } catch (fallo) {
        avisarDelFallo(fallo);
      }
    }

    async function cambiar(calcular: (colocacion: Colocacion) => Colocacion | null): Promise<void> {
      if (!leido) await leer();
      const nueva = leido && calcular(get());
      if (!nueva) return;
      const { orden, ocultas } = nueva;
      set({ orden, ocultas });
      await hacerConAviso(() => orvela.ajustes.escribir("control_losas", JSON.stringify({ orden, ocultas })));
    }

    return {
      ...deFabrica,
      colocando: false,
      cargado: false,
      async cargar() {
        if (get().cargado) return;
        await leer();
        set({ cargado: true });
      },
      colocar: (colocando) => set({ colocando }),
      desplazar: (id, paso) => cambiar((colocacion) => desplazar(colocacion, id, paso)),
      soltarSobre: (arrastrada, destino) => cambiar((colocacion) => soltarSobre(colocacion, arrastrada, destino)),
      ocultar: (id) =>
        cambiar(({ orden, ocultas }) => (ocultas.includes(id) ? null : { orden, ocultas: [...ocultas, id] })),
      ensenar: (id) => cambiar(({ orden, ocultas }) => ({ orden, ocultas: ocultas.filter((otra) => otra !== id) })),
      aFabrica: () => cambiar(() => deFabrica),
    };
  });
};
