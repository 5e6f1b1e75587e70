import { useEffect } from "react";
import { AlmacenDeNavegacion, usarBorrador, usarEncargo } from "../../almacenes/index.ts";
import { borradorDeLaFicha } from "./borradores.ts";

/** Las que tienen ya lo suyo, en su orden. */
export const pestanasDeAsignatura = [
  { clave: "temario", titulo: "Temario", icono: "temario" },
  { clave: "material", titulo: "Material", icono: "biblioteca" },
  { clave: "profesor", titulo: "Profesor", icono: "persona" },
  { clave: "notas", titulo: "Notas", icono: "diario" },
] as const;
type ClaveDePestana = (typeof pestanasDeAsignatura)[number]["clave"];

const PRIMERA = pestanasDeAsignatura[0].clave;

/** La pestaña a la vista, que se recuerda. Otra sección puede pedir una; si esa no existe, se abre la primera. */
export function usarPestana(asignatura: number, soloLectura: boolean) {
  const encargo = usarEncargo("estudios");
  const pedida = !soloLectura && encargo?.asignaturaId === asignatura ? encargo.pestana : null;
  const [ultima, irA, olvidar] = usarBorrador<ClaveDePestana>(borradorDeLaFicha(asignatura, "pestana"), PRIMERA);
  const actual =
    pedida === null ? ultima : (pestanasDeAsignatura.find(({ clave }) => clave === pedida)?.clave ?? PRIMERA);

  useEffect(() => {
    if (pedida === null) return;
    irA(actual);
    AlmacenDeNavegacion.getState().atender("estudios");
  });

  return [actual, irA, olvidar] as const;
}
