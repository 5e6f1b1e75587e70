import { useCallback } from "react";
import { AlmacenDeAvisos } from "../../almacenes/index.ts";
import { Esqueleto, Insignia, Losa, usarLectura } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import comunes from "../losas.module.css";
import { FormularioDePin } from "./FormularioDePin.tsx";

export function CandadoDelDiarioEnAjustes() {
  const { datos: estado, fallo, recargar } = usarLectura(useCallback(() => orvela.diario.estado(), []));
  const hayCandado = estado?.hayCandado === true;

  const cambiar = async (cambio: { readonly actual: string; readonly nuevo: string }) => {
    await orvela.diario.ponerCandado(cambio);
    AlmacenDeAvisos.getState().mostrar(cambio.nuevo === "" ? "Candado quitado." : "Candado puesto.");
    recargar();
  };

  return (
    <Losa
      ancla="ajuste-candado-diario"
      titulo="El candado del Diario"
      ayudaDe="diario"
      pie="Un PIN para que el Diario no se abra solo al abrir ORVELA."
    >
      {estado === null && fallo === null ? (
        <Esqueleto alto={150} rotulo="Mirando si hay candado" />
      ) : (
        <div className="columna-24">
          <p className="fila">
            Ahora mismo{" "}
            <Insignia tono={hayCandado ? "acento" : "neutro"}>{hayCandado ? "Con candado" : "Sin candado"}</Insignia>
          </p>
          <FormularioDePin hayPin={hayCandado} fallo={fallo} alCambiar={cambiar} />
          <div className={comunes.caja}>
            <p>
              <strong>Lo que hace:</strong> que el Diario no se abra al abrir ORVELA. Su PIN se pide cada vez que el
              programa arranca o se bloquea. De él sólo se guarda una huella, así que no se puede ver ni recuperar.
            </p>
            <p>
              <strong>Lo que no hace:</strong> cifrar lo que escribes. El texto está en la base de datos, como todo lo
              demás, y quien tenga tu ordenador y sepa dónde mirar lo puede leer. Es para quien pasa por al lado
              mientras estudias, no para quien se empeñe en leerlo.
            </p>
            <p>
              <strong>Si lo olvidas:</strong> no hay código de recuperación. Lo que has escrito sigue en tu ordenador,
              pero desde el programa ya no se llega. Apunta el PIN en un sitio seguro.
            </p>
          </div>
        </div>
      )}
    </Losa>
  );
}
