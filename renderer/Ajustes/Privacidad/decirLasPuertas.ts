import { enumerar } from "../../../comun/texto/textos.ts";

/** Por dónde sale algo a internet en este ordenador. Quien abra otra puerta en el programa la apunta aquí. */
export function decirLasPuertas(hayMusica: boolean, miraVersiones: boolean): string {
  const puertas = [
    "la inteligencia",
    "Google",
    "Telegram",
    "tu Plaud",
    ...(hayMusica ? ["la carátula de lo que suena en Spotify"] : []),
    "la descarga de la voz",
  ];
  const deVersiones = miraVersiones
    ? " Aparte, una vez al día comprueba si hay una versión nueva: no manda nada de lo tuyo, y se apaga en Sistema."
    : "";
  return `Las puertas por las que ORVELA sale a internet son ${hayMusica ? "seis" : "cinco"} y las abres tú: ${enumerar(puertas)}.${deVersiones}`;
}
