import { useEffect, useState } from "react";
import { AlmacenDeNavegacion } from "../../almacenes/index.ts";
import { descartarBorradores } from "./borradores.ts";

const PESTANAS = ["temario", "material", "profesor", "notas"] as const;
export type ClaveDePestana = (typeof PESTANAS)[number];

/** La pestaña a la vista. Otra sección puede pedir una; si esa no existe, se abre la primera. */
export function usarPestana(asignatura: number, soloLectura: boolean) {
  const pedida = AlmacenDeNavegacion(({ asignaturaPedida }) =>
    !soloLectura && asignaturaPedida?.asignaturaId === asignatura ? asignaturaPedida.pestana : null,
  );
  const [actual, ponerActual] = useState<ClaveDePestana>(PESTANAS[0]);
  const irA = (pestana: ClaveDePestana) => {
    if (pestana === actual) return;
    descartarBorradores(asignatura);
    ponerActual(pestana);
  };

  const destino = pedida === null ? actual : (PESTANAS.find((pestana) => pestana === pedida) ?? PESTANAS[0]);
  if (destino !== actual) ponerActual(destino);
  useEffect(() => {
    if (pedida !== null) AlmacenDeNavegacion.getState().asignaturaAtendida();
  }, [pedida]);

  return [destino, irA] as const;
}
