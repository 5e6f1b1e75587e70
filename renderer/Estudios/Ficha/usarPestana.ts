import { useEffect, useState } from "react";
import { AlmacenDeNavegacion, usarEncargo } from "../../almacenes/index.ts";

/** Las que tienen ya lo suyo, en su orden. */
const PESTANAS = [
  { clave: "resumen", titulo: "Resumen", icono: "control" },
  { clave: "temario", titulo: "Temario", icono: "temario" },
  { clave: "material", titulo: "Material", icono: "biblioteca" },
  { clave: "caer", titulo: "Lo que va a caer", icono: "examinacion" },
  { clave: "preguntas", titulo: "Preguntas", icono: "examinacion" },
  { clave: "examenes", titulo: "Exámenes", icono: "repaso" },
  { clave: "profesor", titulo: "Profesor", icono: "persona" },
  { clave: "notas", titulo: "Notas", icono: "diario" },
  { clave: "tareas", titulo: "Tareas", icono: "tareas" },
] as const;
export type ClaveDePestana = (typeof PESTANAS)[number]["clave"];

const PRIMERA = PESTANAS[0].clave;

/** En un curso cerrado ya no hay nada que hacer. */
export const pestanasDeAsignatura = (soloLectura: boolean) =>
  PESTANAS.filter(({ clave }) => !soloLectura || clave !== "tareas");

/** Para volver a la misma tras pasar por otra sección. Salir de la asignatura la olvida. */
const ultimas = new Map<number, ClaveDePestana>();

/** La pestaña a la vista. Otra sección puede pedir una; si esa no existe, se abre la primera. */
export function usarPestana(asignatura: number, soloLectura: boolean) {
  const encargo = usarEncargo("estudios");
  const esSuyo = encargo && "pestana" in encargo && encargo.asignaturaId === asignatura;
  const pedida = !soloLectura && esSuyo ? encargo.pestana : null;
  const [ultima, poner] = useState(() => ultimas.get(asignatura) ?? PRIMERA);
  const actual = pestanasDeAsignatura(soloLectura).find(({ clave }) => clave === (pedida ?? ultima))?.clave ?? PRIMERA;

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
