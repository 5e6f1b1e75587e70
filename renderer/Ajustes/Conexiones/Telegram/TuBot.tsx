import type { EstadoDeTelegram } from "../../../../bridge/contrato/telegram.ts";
import { hacerConAviso } from "../../../almacenes/index.ts";
import { Boton } from "../../../kit/index.ts";
import { orvela } from "../../../puente.ts";
import { Alerta } from "../../Alerta.tsx";
import comunes from "../../losas.module.css";
import estilos from "../Conexiones.module.css";
import { usarPrueba } from "./usarPrueba.ts";
import { Vinculo } from "./Vinculo.tsx";

export interface PropsDelBot {
  readonly estado: EstadoDeTelegram;
  readonly releer: () => Promise<void>;
}

/** El bot con su token ya puesto: encenderlo, vincular un móvil y probar que contesta. */
export function TuBot({ estado, releer }: PropsDelBot) {
  const { activo, chatId } = estado;
  const { probando, bot, fallo, probar } = usarPrueba();
  const hacer = async (pedir: () => Promise<unknown>, hecho?: string) => {
    await hacerConAviso(pedir, hecho);
    await releer();
  };
  const vincular = () => void hacer(() => orvela.telegram.vincular());
  return (
    <>
      <div className={estilos.sitio}>
        <div role="status">
          <p>
            <strong>{comoEsta(estado)}</strong>
          </p>
          <p className={comunes.nota}>
            {chatId === null
              ? "Todavía no está vinculado a ningún móvil."
              : "Sólo te contesta a ti. A cualquier otro que le escriba, no le responde nada."}
          </p>
        </div>
        <Boton activo={activo} onClick={() => void hacer(() => orvela.telegram.activar(!activo))}>
          {activo ? "Está encendido" : "Encenderlo"}
        </Boton>
      </div>
      <Vinculo estado={estado} alPedirlo={vincular} />
      <div className="fila">
        <Boton cargando={probando} onClick={() => void probar()}>
          Probar la conexión
        </Boton>
        {chatId !== null && (
          <Boton variante="fantasma" onClick={vincular}>
            Vincular otro móvil
          </Boton>
        )}
        <Boton variante="peligro" onClick={() => void hacer(() => orvela.telegram.olvidarToken(), "Token olvidado.")}>
          Olvidar el token
        </Boton>
      </div>
      {bot !== null && (
        <p role="status" className={estilos.espera}>
          Funciona: tu bot es {bot}. Búscalo en Telegram y escríbele.
        </p>
      )}
      {fallo !== null && <Alerta>{fallo}</Alerta>}
    </>
  );
}

function comoEsta({ activo, escuchando }: EstadoDeTelegram): string {
  if (!activo) return "Apagado";
  return escuchando ? "Escuchando" : "Encendido, pero no está escuchando";
}
