type EstadoDelDictado = "parado" | "abriendo" | "grabando" | "transcribiendo";
type SucesoDelDictado = "pulsar" | "abierto" | "parar" | "texto" | "fallo" | "salir";

const PASOS: Readonly<Record<EstadoDelDictado, Partial<Record<SucesoDelDictado, EstadoDelDictado>>>> = {
  parado: { pulsar: "abriendo" },
  abriendo: { abierto: "grabando" },
  grabando: { parar: "transcribiendo" },
  transcribiendo: { texto: "parado" },
};

/** Un suceso que no toca en ese estado no cambia nada: pulsar dos veces seguidas manda una sola grabación. */
export const pasarDictado = (estado: EstadoDelDictado, suceso: SucesoDelDictado): EstadoDelDictado =>
  suceso === "salir" || suceso === "fallo" ? "parado" : (PASOS[estado][suceso] ?? estado);

const ROTULOS: Readonly<Record<Exclude<EstadoDelDictado, "parado">, string>> = {
  abriendo: "Abriendo el micrófono",
  grabando: "Parar y escribirlo",
  transcribiendo: "Escribiendo lo que has dicho",
};

export const rotularDictado = (estado: EstadoDelDictado, enReposo: string) =>
  estado === "parado" ? enReposo : ROTULOS[estado];

export function explicarDictado(estado: EstadoDelDictado, topeSegundos: number): string | null {
  switch (estado) {
    case "parado":
      return null;
    case "abriendo":
      return "Pidiendo el micrófono al sistema.";
    case "grabando":
      return `Grabando. Habla y pulsa «Parar y escribirlo». ${escribirTopeDeDictado(topeSegundos)} se para sola y se escribe lo dicho.`;
    case "transcribiendo":
      return "Pasando tu voz a texto en este ordenador. Tarda un poco.";
  }
}

function escribirTopeDeDictado(segundos: number): string {
  if (segundos < 60) return `A los ${segundos} segundos`;
  const minutos = Math.round(segundos / 60);
  return minutos === 1 ? "Al minuto" : `A los ${minutos} minutos`;
}

/** Lo dictado, detrás de lo que ya había escrito. */
export function juntarDictado(texto: string, dictado: string): string {
  const nuevo = dictado.trim();
  const antes = texto.trimEnd();
  if (nuevo === "") return texto;
  return antes === "" ? nuevo : `${antes} ${nuevo}`;
}
