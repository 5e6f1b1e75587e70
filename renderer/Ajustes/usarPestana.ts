import { useEffect, useState } from "react";
import { AlmacenDeNavegacion } from "../almacenes/index.ts";
import { pestanas } from "./pestanas.ts";

/** La pestaña a la vista: la primera, salvo que desde otra sección se haya pedido una, o algo de la Guía. */
export function usarPestana() {
  const [actual, ponerActual] = useState<(typeof pestanas)[number]["clave"]>("perfil");
  const pedida = AlmacenDeNavegacion(({ guiaPedida, ajustesPedidos }) => (guiaPedida ? "guia" : ajustesPedidos));
  const destino = pestanas.find(({ clave }) => clave === pedida)?.clave ?? actual;
  if (destino !== actual) ponerActual(destino);
  useEffect(() => AlmacenDeNavegacion.getState().ajustesAtendidos(), [pedida]);
  return [actual, ponerActual] as const;
}
