import type { ReactNode } from "react";
import estilos from "../formularios.module.css";
import type { PropsDePaso } from "./AsistenteDeCursoNuevo.tsx";
import type { AsignaturaEnMarcha } from "./cursoEnMarcha.ts";
import { SelectorDeAsignaturas } from "./SelectorDeAsignaturas.tsx";

interface Props extends Pick<PropsDePaso, "curso" | "cambiar"> {
  /** Dónde se recuerda la asignatura elegida en este paso. */
  readonly campo: "profesorDe" | "temarioDe";
  readonly marca: (asignatura: AsignaturaEnMarcha) => string | null;
  readonly children: (
    asignatura: AsignaturaEnMarcha,
    cambiar: (cambios: Partial<AsignaturaEnMarcha>) => void,
  ) => ReactNode;
}

/** Un paso que se rellena asignatura por asignatura. */
export function PorAsignatura({ curso, cambiar, campo, marca, children }: Props) {
  const { asignaturas } = curso;
  const elegida = asignaturas.find(({ clave }) => clave === curso[campo]) ?? asignaturas[0];
  if (!elegida) {
    return (
      <p className={estilos.nota}>
        No hay asignaturas todavía. Vuelve atrás si quieres añadir alguna, o crea el curso y hazlo después desde la
        ficha.
      </p>
    );
  }
  const cambiarla = (cambios: Partial<AsignaturaEnMarcha>) =>
    cambiar((antes) => ({
      asignaturas: antes.asignaturas.map((una) => (una.clave === elegida.clave ? { ...una, ...cambios } : una)),
    }));
  return (
    <>
      <SelectorDeAsignaturas
        asignaturas={asignaturas}
        elegida={elegida.clave}
        alElegir={(clave) => cambiar({ [campo]: clave })}
        marca={marca}
      />
      {children(elegida, cambiarla)}
    </>
  );
}
