/*
 * Asks the user to wait, with a bar when there are several readings.
 */
import { BarraDeProgreso } from "../../kit/index.ts";

interface Props {
  readonly parte: number;
  readonly partes: number;
}

/**
 * The bar counts finished readings, so during reading 3 of 8 it stands at 2.
 */
export const MientrasSeHace = ({ parte, partes }: Props) => (
  <div className="columna-12">
    <p role="status">
      Leyendo el material y buscando las pruebas. Si hay mucho, puede tardar varios minutos. Puedes ir a otra cosa, pero
      no cierres ORVELA.
    </p>
    {partes > 1 && <BarraDeProgreso valor={parte - 1} total={partes} etiqueta={`Lectura ${parte} de ${partes}`} />}
  </div>
);
