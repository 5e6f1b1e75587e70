import { Boton } from "../kit/index.ts";
import estilos from "./Cabecera.module.css";
import { type DondeEsta, esDeDias, mesDe, pasar, titular, VISTAS } from "./vistas.ts";

interface Props {
  readonly donde: DondeEsta;
  readonly hoy: string;
  readonly alIr: (donde: DondeEsta) => void;
  readonly alApuntar: () => void;
}

/** Qué se está viendo, cómo pasar a lo de al lado y cómo apuntar algo. */
export function Cabecera({ donde, hoy, alIr, alApuntar }: Props) {
  const { vista, dia } = donde;
  const enElMesDeHoy = vista === "mes" && mesDe(dia) === mesDe(hoy);
  return (
    <header className={estilos.cabecera}>
      <div className={estilos.sitio}>
        {esDeDias(vista) && (
          <Boton
            variante="fantasma"
            tamano="sm"
            icono="izquierda"
            aria-label="Anterior"
            title="Anterior"
            onClick={() => alIr({ vista, dia: pasar(vista, dia, -1) })}
          />
        )}
        <h2 aria-live="polite" className={estilos.titulo}>
          {titular(donde)}
        </h2>
        {esDeDias(vista) && (
          <Boton
            variante="fantasma"
            tamano="sm"
            icono="derecha"
            aria-label="Siguiente"
            title="Siguiente"
            onClick={() => alIr({ vista, dia: pasar(vista, dia, 1) })}
          />
        )}
        {esDeDias(vista) && !enElMesDeHoy && (
          <Boton tamano="sm" onClick={() => alIr({ vista, dia: hoy })}>
            Hoy
          </Boton>
        )}
      </div>
      <div role="group" aria-label="Vista" className={estilos.vistas}>
        {VISTAS.map(({ clave, titulo }) => (
          <Boton key={clave} tamano="sm" activo={clave === vista} onClick={() => alIr({ vista: clave, dia })}>
            {titulo}
          </Boton>
        ))}
      </div>
      {vista !== "horario" && (
        <Boton variante="primario" icono="mas" onClick={alApuntar}>
          Nuevo
        </Boton>
      )}
    </header>
  );
}
