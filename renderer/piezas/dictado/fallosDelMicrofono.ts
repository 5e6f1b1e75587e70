import { IDENTIDAD, TEXTO_DE_SOPORTE } from "../../../comun/identidad.ts";

const CLASES = [
  ["sin_permiso", /NotAllowed|Permission|SecurityError|permiso/i],
  ["sin_microfono", /NotFound|DevicesNotFound|OverconstrainedError|ningún micrófono/i],
  ["ocupado", /NotReadable|TrackStart|AbortError|lo está usando/i],
  ["sin_transcripcion", /transcripción local|Falta el programa|Falta el modelo|whisper/i],
] as const;
type FalloDeMicrofono = (typeof CLASES)[number][0] | "desconocido";

export const clasificarFalloDeMicrofono = (nombre: string, mensaje: string): FalloDeMicrofono =>
  CLASES.find(([, patron]) => patron.test(`${nombre} ${mensaje}`))?.[0] ?? "desconocido";

export function explicarFalloDeMicrofono(clase: FalloDeMicrofono, falta = ""): string {
  const { nombre } = IDENTIDAD;
  switch (clase) {
    case "sin_microfono":
      return `No encuentro ningún micrófono en este ordenador. Conecta uno y vuelve a abrir ${nombre}.`;
    case "sin_permiso":
      return `${nombre} no tiene permiso para usar el micrófono. Se da en los ajustes de privacidad del sistema, en «Micrófono», y después hay que volver a abrir ${nombre}.`;
    case "ocupado":
      return "El micrófono lo está usando otro programa. Ciérralo y vuelve a intentarlo.";
    case "sin_transcripcion":
      return [
        "Para dictar hace falta la transcripción, que corre en este ordenador.",
        falta.trim(),
        "Se pone en Ajustes → Conexiones → «Voz».",
      ]
        .filter(Boolean)
        .join(" ");
    case "desconocido":
      return `No he podido abrir el micrófono y no sé por qué. Vuelve a intentarlo; si sigue pasando, ${TEXTO_DE_SOPORTE}.`;
  }
}
