import { useId } from "react";
import {
  type AspectoDelDiario,
  ANCHOS_DEL_DIARIO,
  CARAS,
  LETRAS_DEL_DIARIO,
  PALETAS_DEL_DIARIO,
  PAPELES,
  TAMANOS_DEL_DIARIO,
} from "../../../comun/aspecto/cuaderno.ts";
import { Boton } from "../../kit/index.ts";
import { Plegable } from "../../piezas/index.ts";
import estilos from "./Cuaderno.module.css";
import { NombreDelCuaderno } from "./NombreDelCuaderno.tsx";
import type { Vestir } from "./usarCuaderno.ts";

interface Props {
  readonly aspecto: AspectoDelDiario;
  readonly alVestir: Vestir;
}

/** Todo lo que se puede cambiar del cuaderno, fuera del camino de escribir. */
export const AspectoDelCuaderno = ({ aspecto, alVestir }: Props) => (
  <Plegable titulo="Tu cuaderno: papel, letra, colores y portada">
    <p className={estilos.nota}>
      Se guarda en este ordenador y sólo se ve con el Diario abierto. Nada de esto lo mira ninguna inteligencia.
    </p>
    <Fila titulo="Papel" opciones={PAPELES} actual={aspecto.papel} alElegir={(papel) => alVestir({ papel })} />
    <Fila
      titulo="Letra de la hoja"
      opciones={LETRAS_DEL_DIARIO}
      actual={aspecto.letra}
      alElegir={(letra) => alVestir({ letra })}
    />
    <Fila
      titulo="Tamaño de la letra"
      opciones={TAMANOS_DEL_DIARIO}
      actual={aspecto.tamano}
      alElegir={(tamano) => alVestir({ tamano })}
    />
    <Fila
      titulo="Ancho de la hoja"
      opciones={ANCHOS_DEL_DIARIO}
      actual={aspecto.ancho}
      alElegir={(ancho) => alVestir({ ancho })}
    />
    <Fila
      titulo="Colores del Diario"
      opciones={PALETAS_DEL_DIARIO}
      actual={aspecto.paleta}
      alElegir={(paleta) => alVestir({ paleta })}
    />
    <Fila
      titulo="Portada del cuaderno"
      opciones={CARAS}
      actual={aspecto.cara}
      alElegir={(cara) => alVestir({ cara })}
    />
    <div className={estilos.nombreDeAbajo}>
      <NombreDelCuaderno
        nombre={aspecto.nombre}
        etiqueta="Nombre en la portada"
        etiquetaVisible
        nota="Sale sólo si la portada tiene forma."
        alPoner={(nombre) => alVestir({ nombre })}
      />
    </div>
  </Plegable>
);

interface PropsDeLaFila<Clave extends string> {
  readonly titulo: string;
  readonly opciones: readonly { readonly clave: Clave; readonly nombre: string }[];
  readonly actual: Clave;
  readonly alElegir: (clave: Clave) => void;
}

function Fila<Clave extends string>({ titulo, opciones, actual, alElegir }: PropsDeLaFila<Clave>) {
  const id = useId();
  return (
    <div role="group" aria-labelledby={id}>
      <h3 id={id} className={estilos.titulo}>
        {titulo}
      </h3>
      <div className="fila">
        {opciones.map(({ clave, nombre }) => (
          <Boton key={clave} tamano="sm" activo={clave === actual} onClick={() => alElegir(clave)}>
            {nombre}
          </Boton>
        ))}
      </div>
    </div>
  );
}
