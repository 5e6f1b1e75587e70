import { useEffect } from "react";
import { AlmacenDeNavegacion, usarBorrador, usarEncargo } from "../../almacenes/index.ts";
import { borradorDeLaFicha, descartarBorradores } from "./borradores.ts";

/** Las que tienen ya lo suyo, en su orden. */
export const pestanasDeAsignatura = [
  { clave: "temario", titulo: "Temario", icono: "temario" },
  { clave: "material", titulo: "Material", icono: "biblioteca" },
  { clave: "profesor", titulo: "Profesor", icono: "persona" },
  { clave: "notas", titulo: "Notas", icono: "diario" },
] as const;
type ClaveDePestana = (typeof pestanasDeAsignatura)[number]["clave"];

const PRIMERA = pestanasDeAsignatura[0].clave;

/**
 * La pestaña a la vista, que se recuerda con lo que se estuviera escribiendo en ella. Otra sección puede pedir una; si esa
 * no existe, se abre la primera.
 */
export function usarPestana(asignatura: number, soloLectura: boolean) {
  const encargo = usarEncargo("estudios");
  const pedida = !soloLectura && encargo?.asignaturaId === asignatura ? encargo.pestana : null;
  const [ultima, recordar] = usarBorrador<ClaveDePestana>(borradorDeLaFicha(asignatura, "pestana"), PRIMERA);
  const actual =
    pedida === null ? ultima : (pestanasDeAsignatura.find(({ clave }) => clave === pedida)?.clave ?? PRIMERA);

  const irA = (pestana: ClaveDePestana) => {
    if (pestana !== ultima) descartarBorradores(asignatura);
    recordar(pestana);
  };

  useEffect(() => {
    if (pedida === null) return;
    irA(actual);
    AlmacenDeNavegacion.getState().atender("estudios");
  });

  return [actual, irA] as const;
}
