import type { ChildProcess } from "node:child_process";
import { type Encargo, ejecutarPrograma } from "./ejecutarPrograma.ts";

const PLAZO_DE_LA_VOZ = 60_000;

let hablando: ChildProcess | null = null;

/** Dice un texto en alto. Que la callen a media frase es terminar bien. */
export async function decir(encargo: Encargo): Promise<void> {
  let mio: ChildProcess | null = null;
  const { codigo, queja, agotado } = await ejecutarPrograma({
    ...encargo,
    plazo: PLAZO_DE_LA_VOZ,
    alArrancar: (proceso) => (mio = hablando = proceso),
  });
  if (hablando === mio) hablando = null;
  if (agotado) throw new Error("La voz del sistema se ha quedado colgada.");
  if (codigo !== 0 && codigo !== null) throw new Error(conQueja("La voz del sistema ha fallado.", queja));
}

export async function decirAFichero(encargo: Encargo): Promise<void> {
  const { codigo, queja } = await ejecutarPrograma(encargo);
  if (codigo !== 0) throw new Error(conQueja("La voz del sistema no ha podido escribir el fichero.", queja));
}

export function callarLaVoz(): void {
  hablando?.kill();
  hablando = null;
}

const conQueja = (frase: string, queja: string) => `${frase} ${queja.slice(0, 400).trim()}`.trim();

const porNombre = new Intl.Collator("es");

export const ordenarVoces = (nombres: readonly string[]): string[] =>
  [...new Set(nombres)].filter((nombre) => nombre !== "" && nombre.length <= 80).toSorted(porNombre.compare);
