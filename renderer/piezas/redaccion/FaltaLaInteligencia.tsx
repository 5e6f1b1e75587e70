import { AlmacenDelCurso, AlmacenDeNavegacion } from "../../almacenes/index.ts";
import { Boton } from "../../kit/index.ts";
import estilos from "./redaccion.module.css";
import type { Inteligencia } from "./usarInteligencia.ts";

interface Props {
  readonly inteligencia: Inteligencia;
  /** Lo que no se puede hacer sin ella: «escribir apuntes». */
  readonly para: string;
  /** Al ir a ponerlo, lo que lo pedía encima de la página se quita. */
  readonly alIr?: () => void;
}

/** Qué falta para poder pedirle algo, y el sitio donde se pone. */
export function FaltaLaInteligencia({ inteligencia, para, alIr }: Props) {
  const enElEjemplo = AlmacenDelCurso(({ activo }) => activo?.es_ejemplo === 1);
  const falta = decirQueFalta(inteligencia, para);
  if (falta === null) return null;
  return (
    <div className={estilos.falta}>
      <p>{falta}</p>
      {!enElEjemplo && (
        <Boton
          tamano="sm"
          icono="ajustes"
          onClick={() => {
            alIr?.();
            AlmacenDeNavegacion.getState().ir("ajustes", { pestana: "inteligencia" });
          }}
        >
          Ir a Ajustes
        </Boton>
      )}
    </div>
  );
}

function decirQueFalta(inteligencia: Inteligencia, para: string): string | null {
  switch (inteligencia.estado) {
    case "sin-saber":
    case "lista":
      return null;
    case "sin-clave":
      return `Para ${para} hace falta la clave de tu proveedor de IA. Se pone en Ajustes, en «Inteligencia»; la de Google (Gemini) se puede tener gratis.`;
    case "sin-conexion":
      return `Tienes puesto «Sólo local», y tu proveedor de IA está en internet. Para ${para}, quítalo en Ajustes o elige un modelo de tu ordenador.`;
    case "no-se-puede":
      return inteligencia.motivo;
    default:
      return inteligencia satisfies never;
  }
}
