import { quitarDiacriticos } from "../../../comun/texto/textos.ts";

/** El comienzo que comparten una palabra inglesa y la española de su familia: «physiology» y «fisiología» dan «fisio». */
export const claveDeCognado = (palabra: string): string =>
  quitarDiacriticos(palabra.toLowerCase())
    .replaceAll("ph", "f")
    .replaceAll("th", "t")
    .replaceAll("y", "i")
    .replaceAll("k", "c")
    .replace(/(.)\1/g, "$1")
    .slice(0, 5);
