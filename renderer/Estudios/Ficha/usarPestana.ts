import { useEffect, useState } from "react";
import { AlmacenDeNavegacion, usarEncargo } from "../../almacenes/index.ts";

/** Las que tienen ya lo suyo, en su orden. */
export const pestanasDeAsignatura = [
  { clave: "temario", titulo: "Temario", icono: "temario" },
  { clave: "material", titulo: "Material", icono: "biblioteca" },
  { clave: "profesor", titulo: "Profesor", icono: "persona" },
  { clave: "notas", titulo: "Notas", icono: "diario" },
] as const;
type ClaveDePestana = (typeof pestanasDeAsignatura)[number]["clave"];

const PRIMERA = pestanasDeAsignatura[0].clave;

/** Para volver a la misma tras pasar por otra sección. Salir de la asignatura la olvida. */
const ultimas = new Map<number, ClaveDePestana>();

/** La pestaña a la vista. Otra sección puede pedir una; si esa no existe, se abre la primera. */
export function usarPestana(asignatura: number, soloLectura: boolean) {
  const encargo = usarEncargo("estudios");
  const pedida = !soloLectura && encargo?.asignaturaId === asignatura ? encargo.pestana : null;
  const [ultima, poner] = useState(() => ultimas.get(asignatura) ?? PRIMERA);
  const actual =
    pedida === null ? ultima : (pestanasDeAsignatura.find(({ clave }) => clave === pedida)?.clave ?? PRIMERA);

  const irA = (pestana: ClaveDePestana) => {
    ultimas.set(asignatura, pestana);
    poner(pestana);
  };

  useEffect(() => {
    if (pedida === null) return;
    irA(actual);
    AlmacenDeNavegacion.getState().atender("estudios");
  });

  return [actual, irA, () => void ultimas.delete(asignatura)] as const;
}
