import type { TarjetaDePregunta } from "../../bridge/contrato/repaso.ts";
import { pedirConAviso } from "../almacenes/index.ts";
import { orvela } from "../puente.ts";

const POR_QUE_NO: Readonly<Record<NonNullable<TarjetaDePregunta["motivo"]>, string>> = {
  ya_tiene: "Ya estaba en el repaso.",
  quitada: "Esta tarjeta la quitaste tú, y quitarla es para siempre. No vuelve.",
  no_viva: "Está apartada o en cuarentena, así que no entra en el repaso.",
  sin_respuesta: "No se puede leer cuál es la correcta, y el reverso diría «la B».",
};

export interface PaseAlRepaso {
  readonly creada: boolean;
  /** La pregunta está en el repaso, la haya pasado éste u otro antes. */
  readonly dentro: boolean;
  readonly frase: string;
}

/** Pasa una pregunta al repaso; nada si ha fallado, que ya se ha dicho en un aviso. */
export async function pasarAlRepaso(pregunta: number): Promise<PaseAlRepaso | undefined> {
  const pase = await pedirConAviso(() => orvela.repaso.dePregunta(pregunta));
  if (!pase) return undefined;
  if (pase.creada) {
    const frase = pase.entraHoy ? "Al repaso. Sale hoy." : "Al repaso. Hoy ya no cabe; sale un día de éstos.";
    return { creada: true, dentro: true, frase };
  }
  return { creada: false, dentro: pase.motivo === "ya_tiene", frase: POR_QUE_NO[pase.motivo ?? "no_viva"] };
}
