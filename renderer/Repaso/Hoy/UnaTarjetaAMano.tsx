import { Boton, Losa } from "../../kit/index.ts";
import { usarHayTarjetaAMedias } from "../../piezas/index.ts";

export function UnaTarjetaAMano({ alEscribir }: { readonly alEscribir: () => void }) {
  const aMedias = usarHayTarjetaAMedias();
  return (
    <Losa
      titulo="Una tarjeta a mano"
      accion={
        <Boton tamano="sm" icono="lapiz" onClick={alEscribir}>
          Escribir una
        </Boton>
      }
    >
      <p>
        Para lo que no sale de ningún examen: una fecha, una fórmula, algo que te cuesta. Entra como nueva y sigue el
        mismo calendario que las demás.
      </p>
      {aMedias && <p role="status">Tienes una a medio escribir. Está como la dejaste.</p>}
    </Losa>
  );
}
