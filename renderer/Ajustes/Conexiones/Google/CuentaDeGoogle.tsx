import type { EstadoDeGoogle } from "../../../../bridge/contrato/google.ts";
import { rotulosDeReconectar } from "../../../../comun/serviciosDeFuera.ts";
import { Boton, Insignia } from "../../../kit/index.ts";
import { orvela } from "../../../puente.ts";
import comunes from "../../losas.module.css";
import estilos from "../Conexiones.module.css";
import type { AccionesDeGoogle } from "./accionesDeGoogle.ts";

interface Props extends Pick<AccionesDeGoogle, "haciendo" | "hacer"> {
  readonly estado: EstadoDeGoogle;
  /** Google se lo ha quitado a ORVELA, aunque aquí siga guardado. */
  readonly sinPermiso: boolean;
  readonly alCambiarElCliente: () => void;
}

async function conectar(): Promise<string> {
  const { cuenta } = await orvela.google.conectar();
  return cuenta === "" ? "Conectada." : `Conectada como ${cuenta}.`;
}

async function desconectar(): Promise<string> {
  const { revocado } = await orvela.google.desconectar();
  return revocado
    ? "Desconectada. ORVELA ya no tiene acceso a tu Google."
    : "Desconectada aquí, pero no se ha podido avisar a Google. Quítale el acceso a ORVELA desde tu cuenta, en «Aplicaciones de terceros».";
}

export function CuentaDeGoogle({ estado, sinPermiso, haciendo, hacer, alCambiarElCliente }: Props) {
  const { conectada, cuenta } = estado;
  const botonDeConectar = (
    <Boton variante="primario" onClick={() => hacer("conectar", conectar)}>
      {conectada ? rotulosDeReconectar.google : "Conectar con Google"}
    </Boton>
  );
  return (
    <>
      <div className={estilos.sitio}>
        <div>
          <p className="fila">
            <strong>{conectada ? "Conectada" : "Sin conectar"}</strong>
            {cuenta && <Insignia tono="acento">{cuenta}</Insignia>}
          </p>
          {!conectada && (
            <p className={comunes.nota}>
              Se abrirá tu navegador para dar permiso. ORVELA no ve tu contraseña de Google.
            </p>
          )}
        </div>
        <div className="fila">
          {conectada ? (
            <Boton variante="peligro" onClick={() => hacer("desconectar", desconectar)}>
              Desconectar
            </Boton>
          ) : (
            <Boton variante="fantasma" onClick={alCambiarElCliente}>
              Cambiar el identificador
            </Boton>
          )}
          {(!conectada || sinPermiso) && botonDeConectar}
        </div>
      </div>
      {haciendo === "conectar" && (
        <p role="status" className={estilos.espera}>
          Esperando en tu navegador. Da permiso ahí y vuelve; si has cerrado la pestaña sin querer, pulsa «Conectar»
          otra vez.
        </p>
      )}
    </>
  );
}
