import { PuntoDeColor } from "../../kit/index.ts";
import type { AsignaturaEnMarcha } from "./cursoEnMarcha.ts";
import estilos from "./SelectorDeAsignaturas.module.css";

interface Props {
  readonly asignaturas: readonly AsignaturaEnMarcha[];
  readonly elegida: string;
  readonly alElegir: (clave: string) => void;
  /** Lo que ya tiene cada una: «con profesor», «24 líneas». */
  readonly marca: (asignatura: AsignaturaEnMarcha) => string | null;
}

export const SelectorDeAsignaturas = ({ asignaturas, elegida, alElegir, marca }: Props) => (
  <div role="group" aria-label="Asignaturas" className="fila">
    {asignaturas.map((asignatura) => {
      const suMarca = marca(asignatura);
      return (
        <button
          key={asignatura.clave}
          type="button"
          className={estilos.ficha}
          aria-current={asignatura.clave === elegida ? "true" : undefined}
          onClick={() => alElegir(asignatura.clave)}
        >
          <PuntoDeColor color={asignatura.color} tam={10} />
          {asignatura.nombre}
          {suMarca && <span className={estilos.marca}>· {suMarca}</span>}
        </button>
      );
    })}
  </div>
);
