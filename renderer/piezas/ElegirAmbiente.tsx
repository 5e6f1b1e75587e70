import { type ReactNode, useRef } from "react";
import {
  AlmacenDelAspecto,
  type AjustesDeAmbiente,
  type Ambiente,
  ambientes,
  Boton,
  reconocerAmbiente,
  TarjetaDeOpcion,
} from "../kit/index.ts";
import estilos from "./ElegirAmbiente.module.css";
import type { usarUltimoAmbiente } from "./usarUltimoAmbiente.ts";

interface Props {
  /** De `usarUltimoAmbiente`, en quien siga ahí aunque esto se cierre. */
  readonly ultimo: ReturnType<typeof usarUltimoAmbiente>;
  readonly conPie?: boolean;
  /** Para enseñarlo antes de ponerlo: al pasar por encima, y nada al irse. */
  readonly alMirar?: (clave: string | null) => void;
  readonly muestra: (ajustes: AjustesDeAmbiente) => ReactNode;
}

/** Los aspectos enteros ya combinados, y cómo deshacer el último que se ha puesto. */
export function ElegirAmbiente({ ultimo, conPie = false, alMirar, muestra }: Props) {
  const paleta = AlmacenDelAspecto((estado) => estado.paleta);
  const aspecto = AlmacenDelAspecto((estado) => estado.aspecto);
  const { ponerAmbiente, deshacerAmbiente } = AlmacenDelAspecto.getState();
  const lista = useRef<HTMLDivElement>(null);
  const puesto = reconocerAmbiente({ ...aspecto, tema_paleta: paleta });

  const elegir = async ({ clave, nombre }: Ambiente) => {
    alMirar?.(null);
    const antes = await ponerAmbiente(clave);
    if (antes) ultimo.poner({ nombre, antes });
  };
  const volver = () => {
    if (ultimo.puesto) void deshacerAmbiente(ultimo.puesto.antes);
    ultimo.poner(null);
    lista.current?.querySelector("button")?.focus(); // el botón pulsado desaparece
  };
  return (
    <>
      <div ref={lista} className={estilos.lista}>
        {ambientes.map((ambiente) => (
          <TarjetaDeOpcion
            key={ambiente.clave}
            puesta={ambiente.clave === puesto}
            etiqueta={ambiente.nombre}
            pie={conPie && ambiente.pie}
            alElegir={() => void elegir(ambiente)}
            alMirar={() => alMirar?.(ambiente.clave)}
            alDejarDeMirar={() => alMirar?.(null)}
          >
            {muestra(ambiente.ajustes)}
          </TarjetaDeOpcion>
        ))}
      </div>
      <div role="status" className={`fila ${estilos.ultimo}`}>
        {ultimo.puesto && (
          <>
            <p>Puesto «{ultimo.puesto.nombre}».</p>
            <Boton tamano="sm" variante="fantasma" onClick={volver}>
              Volver a como estaba
            </Boton>
          </>
        )}
      </div>
    </>
  );
}
