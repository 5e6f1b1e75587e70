import { useCallback, useEffect } from "react";
import { type ClaveDeServicio, nombresDeServicio } from "../../../../comun/servicios.ts";
import { formatearFechaLarga } from "../../../../comun/tiempo/fechas.ts";
import { usarLectura } from "../../../kit/index.ts";
import { orvela } from "../../../puente.ts";
import estilos from "./Google.module.css";

/** Una conexión que sólo el estudiante puede arreglar, hasta que vuelva a ir bien. */
export function AvisoDeConexion({ cual }: { readonly cual: ClaveDeServicio }) {
  const { datos, recargar } = usarLectura(useCallback(() => orvela.conexiones.avisos(), []));
  useEffect(() => orvela.conexiones.alCambiar(recargar), [recargar]);
  const aviso = datos?.find((uno) => uno.cual === cual);
  if (!aviso) return null;
  const { motivo, desde, intentos } = aviso;
  return (
    <div role="alert" className={estilos.caida}>
      <strong>{nombresDeServicio[cual]} ha dejado de funcionar</strong>
      <p>{motivo}</p>
      <p>
        Desde {formatearFechaLarga(desde)}. Mientras tanto no entra nada por aquí.
        {intentos > 1 && ` Se ha intentado ${intentos} veces.`}
      </p>
    </div>
  );
}
