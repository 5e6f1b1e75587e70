import { useRef, useState } from "react";
import {
  AlmacenDelAspecto,
  type Ambiente,
  type AjustesDeAmbiente,
  ambientes,
  Boton,
  EsferaDeReloj,
  Losa,
  reconocerAmbiente,
  TarjetaDeOpcion,
  usarBrillo,
} from "../../kit/index.ts";
import comunes from "../losas.module.css";
import estilos from "./Ambientes.module.css";

interface Cambio {
  readonly nombre: string;
  readonly antes: AjustesDeAmbiente;
}

/** Aspectos enteros ya combinados. */
export function Ambientes() {
  const paleta = AlmacenDelAspecto((estado) => estado.paleta);
  const aspecto = AlmacenDelAspecto((estado) => estado.aspecto);
  const { ponerAmbiente, deshacerAmbiente } = AlmacenDelAspecto.getState();
  const [ultimo, ponerUltimo] = useState<Cambio | null>(null);
  const lista = useRef<HTMLDivElement>(null);
  const puesto = reconocerAmbiente({ ...aspecto, tema_paleta: paleta });

  const elegir = async ({ clave, nombre }: Ambiente) => {
    const antes = await ponerAmbiente(clave);
    if (antes) ponerUltimo({ nombre, antes });
  };
  const volver = ({ antes }: Cambio) => {
    ponerUltimo(null);
    lista.current?.querySelector("button")?.focus(); // el botón pulsado desaparece
    void deshacerAmbiente(antes);
  };
  return (
    <Losa
      ancla="ajuste-ambientes"
      titulo="Ambientes"
      ayudaDe="aspecto"
      pie="Un ambiente cambia la paleta, la letra, la densidad, el reloj y la portada a la vez. Claro u oscuro sigue siendo tuyo. Después puedes tocar cada cosa por separado."
    >
      <div ref={lista} className={comunes.tarjetas}>
        {ambientes.map((ambiente) => (
          <TarjetaDeOpcion
            key={ambiente.clave}
            puesta={ambiente.clave === puesto}
            etiqueta={ambiente.nombre}
            pie={ambiente.pie}
            alElegir={() => void elegir(ambiente)}
          >
            <Muestra {...ambiente.ajustes} />
          </TarjetaDeOpcion>
        ))}
      </div>
      <div role="status" className={comunes.fila}>
        {ultimo && (
          <>
            <p>Puesto «{ultimo.nombre}».</p>
            <Boton tamano="sm" variante="fantasma" onClick={() => volver(ultimo)}>
              Volver a como estaba
            </Boton>
          </>
        )}
      </div>
    </Losa>
  );
}

function Muestra({ tema_paleta, aspecto_letra, reloj_portada, reloj_estilo }: AjustesDeAmbiente) {
  const brillo = usarBrillo();
  return (
    <span data-tema={`${tema_paleta}-${brillo}`} className={estilos.muestra} aria-hidden="true">
      <span className={estilos[aspecto_letra]}>Aa</span>
      <EsferaDeReloj tipo={reloj_portada} estilo={reloj_estilo} tam="muestra" />
    </span>
  );
}
