/*
 * Picks the two texts that tell where the data goes by trying conditions in order and stopping at
 * the first that holds. The closing lines are reached only when the provider isn't local, «Sólo
 * local» is off and there is a key.
 */
import type { ProveedorIa } from "../../../bridge/contrato/ia.ts";

interface Situacion {
  readonly proveedor: Pick<ProveedorIa, "clave" | "nombre">;
  readonly esLocal: boolean;
  readonly soloLocal: boolean;
  readonly hayClave: boolean;
}

/** A quién le llega lo que se le manda a la inteligencia: lo que va en negrita, y lo que sigue. */
export function aQuienVa({ proveedor, esLocal, soloLocal, hayClave }: Situacion): readonly [string, string] {
  const { clave, nombre } = proveedor;
  // Comes before soloLocal, so a local provider is named as the one in use even when both flags
  // are set.
  if (esLocal) {
    return [
      "A ninguna inteligencia de fuera.",
      `Tienes puesto ${nombre}, que corre en este ordenador: lo de abajo se le manda a un programa tuyo.`,
    ];
  }
  if (soloLocal) {
    return [
      "A ninguna inteligencia de fuera: tienes «Sólo local» puesto.",
      "Con él, ninguna función llama a ninguna inteligencia de la nube. Lo de abajo es lo que saldría al quitarlo.",
    ];
  }
  if (!hayClave) {
    return ["A ninguna inteligencia: no has puesto ninguna clave.", `Lo de abajo es lo que iría a ${nombre} con ella.`];
  }
  if (clave === "ollama") {
    return [
      "Lo que les toca a los modelos que acaban en «cloud» va a los servidores de Ollama.",
      "Tienes puesto alguno. Lo de los demás se queda en este ordenador.",
    ];
  }
  // With clave "openrouter" the second part ends in «que lo pasa a la empresa de cada modelo.»;
  // any other clave that gets this far ends in «y a nadie más.»
  const yQuienMas = clave === "openrouter" ? "que lo pasa a la empresa de cada modelo" : "y a nadie más";
  return [`Todo esto va a ${nombre},`, `que es el proveedor que tienes puesto, ${yQuienMas}.`];
}
