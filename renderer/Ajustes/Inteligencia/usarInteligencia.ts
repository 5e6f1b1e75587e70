import { useEffect } from "react";
import type { CambioDeLoAutomatico } from "../../../bridge/contrato/ia.ts";
import { AlmacenDelProveedorDeIA, hacerConAviso } from "../../almacenes/index.ts";
import { usarLectura } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";

async function leerLaInteligencia() {
  const { ia } = orvela;
  const [proveedores, gasto, modos, rutas, soloLocal] = await Promise.all([
    ia.proveedores(),
    ia.gasto(),
    ia.modos(),
    ia.rutas(),
    ia.soloLocal(),
  ]);
  return { proveedores, gasto, modos, rutas, soloLocal };
}

const traerLoAutomatico = () => orvela.ia.automatico();

/**
 * Todo lo de la pestaña, leído de una vez: un cambio en una losa cambia lo que dicen las demás. Con otro proveedor son
 * otros los precios, y al quitar «Sólo local» deja de estar puesto su modo.
 */
export function usarInteligencia() {
  const { releer: leer, ...carga } = usarLectura(leerLaInteligencia);
  const { releer: leerLoAutomatico, ...automatico } = usarLectura(traerLoAutomatico);
  // Lo que ha hecho sola, y lo que hará, cambian con cada trabajo que acaba.
  useEffect(() => orvela.trabajos.alCambiar(automatico.recargar), [automatico.recargar]);
  const releer = async () => {
    await Promise.all([leer(), leerLoAutomatico(), AlmacenDelProveedorDeIA.getState().cargar()]);
  };
  /** Vuelve a leerlo todo también cuando falla, para que se vea lo que ha quedado guardado de verdad. */
  const cambiar = async (accion: () => Promise<unknown>, exito?: string): Promise<boolean> => {
    const hecho = await hacerConAviso(accion, exito);
    await releer();
    return hecho;
  };
  return { carga, automatico, releer, cambiar };
}

export type Inteligencia = ReturnType<typeof usarInteligencia>;
export type CambiarLoAutomatico = (cambio: CambioDeLoAutomatico, exito?: string) => Promise<unknown>;
