import { useState } from "react";
import { limpiarError } from "../../../almacenes/index.ts";
import { orvela } from "../../../puente.ts";

/** Pregunta a Telegram por el bot: contesta cómo se llama, o por qué no va. */
export function usarPrueba() {
  const [probando, ponerProbando] = useState(false);
  const [bot, ponerBot] = useState<string | null>(null);
  const [fallo, ponerFallo] = useState<string | null>(null);
  const probar = async () => {
    ponerProbando(true);
    ponerFallo(null);
    try {
      const { nombre, usuario } = await orvela.telegram.probar();
      ponerBot(usuario === "" ? nombre : `@${usuario}`);
    } catch (error) {
      ponerBot(null);
      ponerFallo(limpiarError(error));
    }
    ponerProbando(false);
  };
  return { probando, bot, fallo, probar };
}
