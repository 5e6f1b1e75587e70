import { useState } from "react";
import { usarPeticionConFallo } from "../../../almacenes/index.ts";
import { orvela } from "../../../puente.ts";

/** Pregunta a Telegram por el bot: contesta cómo se llama, o por qué no va. */
export function usarPrueba() {
  const [probando, pedir, fallo] = usarPeticionConFallo();
  const [bot, ponerBot] = useState<string | null>(null);
  const probar = async () => {
    const leido = await pedir(orvela.telegram.probar);
    ponerBot(leido ? (leido.usuario === "" ? leido.nombre : `@${leido.usuario}`) : null);
  };
  return { probando, bot, fallo, probar };
}
