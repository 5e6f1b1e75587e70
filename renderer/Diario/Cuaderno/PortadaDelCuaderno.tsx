import { type ReactNode, useId, useRef, useState } from "react";
import { type AspectoDelDiario, CARAS, PALETAS_DEL_DIARIO, PAPELES } from "../../../comun/aspecto/cuaderno.ts";
import {
  AlmacenDelAspecto,
  Boton,
  MuestraDeTema,
  PanelFlotante,
  TarjetaDeOpcion,
  unir,
  usarBrillo,
} from "../../kit/index.ts";
import hoja from "../Hoja/Hoja.module.css";
import estilos from "./Cuaderno.module.css";
import { NombreDelCuaderno } from "./NombreDelCuaderno.tsx";
import type { Vestir } from "./usarCuaderno.ts";

interface Props {
  readonly aspecto: AspectoDelDiario;
  readonly alVestir: Vestir;
}

/** La tapa del cuaderno, que es también por donde se cambia. */
export function PortadaDelCuaderno({ aspecto, alVestir }: Props) {
  const [abierto, ponerAbierto] = useState(false);
  const ancla = useRef<HTMLButtonElement>(null);
  const id = useId();
  const delBoton = {
    ref: ancla,
    "aria-expanded": abierto,
    "aria-controls": abierto ? id : undefined,
    onClick: () => ponerAbierto(!abierto),
  };
  return (
    <>
      {aspecto.cara === "ninguna" ? (
        <Boton {...delBoton} variante="fantasma" tamano="sm" icono="lapiz">
          Tu cuaderno
        </Boton>
      ) : (
        <button
          {...delBoton}
          type="button"
          title="Cambiar la portada de tu cuaderno"
          className={estilos.tapa}
          data-cara={aspecto.cara}
        >
          <span className={estilos.nombre}>{aspecto.nombre || "La portada de tu cuaderno"}</span>
        </button>
      )}
      <PanelFlotante
        id={id}
        abierto={abierto}
        ancla={ancla}
        titulo="Tu cuaderno"
        ancho={360}
        alCerrar={() => ponerAbierto(false)}
      >
        <div className="columna-16">
          <Apartado titulo="Nombre en la portada">
            <NombreDelCuaderno
              nombre={aspecto.nombre}
              etiqueta="Nombre en la portada del cuaderno"
              nota="Sale sólo si la portada tiene forma. No sube a la copia de Drive."
              alPoner={(nombre) => alVestir({ nombre })}
            />
          </Apartado>
          <Vestidor aspecto={aspecto} alVestir={alVestir} />
          <p className={estilos.nota}>
            La letra, el tamaño y el ancho de la hoja siguen abajo, en «Tu cuaderno», fuera del camino de escribir.
          </p>
        </div>
      </PanelFlotante>
    </>
  );
}

function Vestidor({ aspecto, alVestir }: Props) {
  const paletaDeOrvela = AlmacenDelAspecto(({ paleta }) => paleta);
  const brillo = usarBrillo();
  return (
    <>
      <Apartado titulo="Portada">
        {CARAS.map(({ clave, nombre }) => (
          <TarjetaDeOpcion
            key={clave}
            puesta={clave === aspecto.cara}
            etiqueta={nombre}
            alElegir={() => alVestir({ cara: clave })}
          >
            <CaraDelCuaderno cara={clave} />
          </TarjetaDeOpcion>
        ))}
      </Apartado>
      <Apartado titulo="Colores">
        {PALETAS_DEL_DIARIO.map(({ clave, nombre }) => (
          <TarjetaDeOpcion
            key={clave}
            puesta={clave === aspecto.paleta}
            etiqueta={nombre}
            alElegir={() => alVestir({ paleta: clave })}
          >
            <MuestraDeTema tema={`${clave === "orvela" ? paletaDeOrvela : clave}-${brillo}`} />
          </TarjetaDeOpcion>
        ))}
      </Apartado>
      <Apartado titulo="Papel">
        {PAPELES.map(({ clave, nombre }) => (
          <TarjetaDeOpcion
            key={clave}
            puesta={clave === aspecto.papel}
            etiqueta={nombre}
            alElegir={() => alVestir({ papel: clave })}
          >
            <span className={unir(hoja.muestraDePapel, hoja.papel)} data-rayado={clave} />
          </TarjetaDeOpcion>
        ))}
      </Apartado>
    </>
  );
}

const CaraDelCuaderno = ({ cara }: Pick<AspectoDelDiario, "cara">) =>
  cara === "ninguna" ? (
    <span className={estilos.sinCara} aria-hidden="true">
      Sin portada
    </span>
  ) : (
    <span className={estilos.muestraDeCara} data-cara={cara} />
  );

function Apartado({ titulo, children }: { readonly titulo: string; readonly children: ReactNode }) {
  const id = useId();
  return (
    <section aria-labelledby={id}>
      <h3 id={id} className={estilos.titulo}>
        {titulo}
      </h3>
      <div className={estilos.tarjetas}>{children}</div>
    </section>
  );
}
