import type { EstadoDeGoogle } from "../../../../bridge/contrato/google.ts";
import { Boton, Insignia } from "../../../kit/index.ts";
import { orvela } from "../../../puente.ts";
import comunes from "../../losas.module.css";
import estilos from "./Google.module.css";
import type { AccionesDeGoogle } from "./usarAccion.ts";

interface Props extends Pick<AccionesDeGoogle, "haciendo" | "hacer"> {
  readonly estado: EstadoDeGoogle;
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

export function CuentaDeGoogle({ estado: { conectada, cuenta }, haciendo, hacer, alCambiarElCliente }: Props) {
  const esperando = haciendo === "conectar" && !conectada;
  return (
    <>
      <div className={estilos.sitio}>
        <div>
          <p className={comunes.fila}>
            <strong>{conectada ? "Conectada" : "Sin conectar"}</strong>
            {cuenta && <Insignia tono="acento">{cuenta}</Insignia>}
          </p>
          {!conectada && (
            <p className={comunes.nota}>
              Se abrirá tu navegador para dar permiso. ORVELA no ve tu contraseña de Google.
            </p>
          )}
        </div>
        {conectada ? (
          <Boton variante="peligro" onClick={() => hacer("desconectar", desconectar)}>
            Desconectar
          </Boton>
        ) : (
          <div className={comunes.fila}>
            <Boton variante="fantasma" onClick={alCambiarElCliente}>
              Cambiar el identificador
            </Boton>
            <Boton variante="primario" onClick={() => hacer("conectar", conectar)}>
              Conectar con Google
            </Boton>
          </div>
        )}
      </div>
      {esperando && (
        <p role="status" className={estilos.espera}>
          Esperando en tu navegador. Da permiso ahí y vuelve; si has cerrado la pestaña sin querer, pulsa «Conectar»
          otra vez.
        </p>
      )}
    </>
  );
}
