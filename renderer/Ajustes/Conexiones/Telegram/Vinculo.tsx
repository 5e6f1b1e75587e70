import type { EstadoDeTelegram } from "../../../../bridge/contrato/telegram.ts";
import { Boton } from "../../../kit/index.ts";
import comunes from "../../losas.module.css";
import estilos from "./Vinculo.module.css";

interface Props {
  readonly estado: EstadoDeTelegram;
  readonly alPedirlo: () => void;
}

/** El código que se le escribe al bot desde el móvil, o cómo pedirlo. */
export function Vinculo({ estado: { codigo, chatId, activo }, alPedirlo }: Props) {
  if (codigo !== null) {
    return (
      <div role="status" className={estilos.codigo}>
        <p>Busca tu bot en Telegram y escríbele este código:</p>
        <p className={`${estilos.cifras} cifra`}>{codigo}</p>
        <p>
          Vale diez minutos. Hasta que llegue, el bot no le contesta a nadie: si le escribe otra persona, no recibe
          respuesta y no se queda con el bot.
          {!activo && " Enciéndelo primero, o no llegará a leerlo."}
        </p>
      </div>
    );
  }
  if (chatId !== null) return null;
  return (
    <div className={comunes.caja}>
      <h3 className={comunes.titulo}>Sin vincular</h3>
      <p>Hasta que lo vincules, el bot no contesta a nadie. Pide un código y escríbeselo desde tu móvil.</p>
      <div className="fila">
        <Boton variante="primario" onClick={alPedirlo}>
          Pedir un código
        </Boton>
      </div>
    </div>
  );
}
