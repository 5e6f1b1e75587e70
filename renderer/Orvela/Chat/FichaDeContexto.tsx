import type { TarjetaDeContexto } from "../../../bridge/contrato/orvela.ts";
import { AlmacenDelPanelDeOrvela } from "../../almacenes/index.ts";
import { BotonDeIcono } from "../../piezas/BotonDeIcono.tsx";
import { centimosEnPalabras } from "../../piezas/index.ts";
import estilos from "./Chat.module.css";

/** Lo que va de la pantalla con la pregunta: se puede leer entero y se puede quitar. */
export function FichaDeContexto({ tarjeta }: { readonly tarjeta: TarjetaDeContexto }) {
  const { clave, etiqueta, aviso, detalle } = tarjeta;
  const quitado = AlmacenDelPanelDeOrvela((chat) => chat.quitado === clave);
  const { quitarContexto, devolverContexto } = AlmacenDelPanelDeOrvela.getState();
  if (etiqueta === null && detalle === "" && aviso === null) return null;
  return (
    <div className={`nota ${estilos.contexto}`}>
      {etiqueta === null ? (
        detalle !== "" && <LoQueSeManda titulo="Qué se le manda además" tarjeta={tarjeta} fin="No se puede quitar." />
      ) : quitado ? (
        <p>
          Sin mirar nada de esta pantalla.{" "}
          <button type="button" className="enlace" onClick={devolverContexto}>
            Volver a ponerlo
          </button>
        </p>
      ) : (
        <>
          <span className={estilos.mirando}>
            <span>Mirando: {etiqueta}</span>
            <BotonDeIcono
              nombre={`Quitar «${etiqueta}»: Orvela no lo mirará en esta pregunta`}
              icono="cruz"
              tam={12}
              alPulsar={() => quitarContexto(clave)}
            />
          </span>
          <LoQueSeManda titulo="Qué se le manda" tarjeta={tarjeta} fin="No ve tu pantalla: sólo esto." />
        </>
      )}
      {aviso !== null && <p>{aviso}</p>}
    </div>
  );
}

interface PropsDeLoQueSeManda {
  readonly titulo: string;
  readonly tarjeta: TarjetaDeContexto;
  readonly fin: string;
}

const LoQueSeManda = ({ titulo, tarjeta: { detalle, centimos }, fin }: PropsDeLoQueSeManda) => (
  <details>
    <summary>{titulo}</summary>
    {/* oxlint-disable-next-line jsx-a11y/no-noninteractive-tabindex -- sin foco, con el teclado no se llegaría al final */}
    <p role="group" aria-label={titulo} tabIndex={0} className={estilos.detalle}>
      {detalle}
    </p>
    <p>
      Va con tu pregunta y añade como mucho {centimosEnPalabras(centimos)}. {fin}
    </p>
  </details>
);
