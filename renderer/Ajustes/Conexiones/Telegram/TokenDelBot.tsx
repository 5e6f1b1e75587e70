import { type FormEvent, useState } from "react";
import { hacerConAviso } from "../../../almacenes/index.ts";
import { Boton, CampoDeTexto } from "../../../kit/index.ts";
import { orvela } from "../../../puente.ts";
import comunes from "../../losas.module.css";
import estilos from "../Conexiones.module.css";

/** Cómo se consigue un bot, y dónde se pega su token. */
export function TokenDelBot({ alGuardar }: { readonly alGuardar: () => Promise<void> }) {
  const [token, escribir] = useState("");
  const guardar = async (suceso: FormEvent) => {
    suceso.preventDefault();
    if (await hacerConAviso(() => orvela.telegram.guardarToken(token.trim()), "Token guardado.")) escribir("");
    await alGuardar();
  };
  return (
    <div className={comunes.grupo}>
      <p className={comunes.nota}>
        El bot es tuyo y de nadie más. Lo creas en Telegram, en un par de minutos y gratis, hablando con BotFather, que
        es el bot que hace bots. Te da un token, que es la llave del tuyo: aquí se guarda cifrado con el llavero de tu
        ordenador, y ORVELA no puede volver a enseñártelo.
      </p>
      <ol className={estilos.pasos}>
        <li>
          En Telegram, busca <strong>@BotFather</strong> y escríbele <code>/newbot</code>.
        </li>
        <li>
          Te pide un nombre, que puede ser «ORVELA», y un nombre de usuario, que tiene que acabar en <code>bot</code>.
        </li>
        <li>Copia el token que te da, pégalo aquí y guárdalo.</li>
      </ol>
      <form className={estilos.formulario} onSubmit={(suceso) => void guardar(suceso)}>
        <CampoDeTexto
          type="password"
          etiqueta="Token del bot"
          placeholder="123456789:ABC…"
          autoComplete="off"
          ayuda="Te lo da @BotFather al crear el bot. Empieza por números y lleva dos puntos."
          value={token}
          onChange={({ currentTarget }) => escribir(currentTarget.value)}
        />
        <Boton type="submit" variante="primario" disabled={token.trim() === ""}>
          Guardar el token
        </Boton>
      </form>
    </div>
  );
}
