import { quitarDiacriticos } from "./textos.ts";

const LARGO_DE_LO_RESALTADO = 80;

/** Lo que un texto en Markdown lleva en negrita, sin repetir. */
export const palabrasResaltadas = (texto: string): string[] => [
  ...new Set(
    [...texto.matchAll(/\*\*([^*]+)\*\*/g)]
      .map(([, resaltado = ""]) => resaltado.trim())
      .filter((resaltado) => resaltado !== "" && resaltado.length <= LARGO_DE_LO_RESALTADO),
  ),
];

/** Para comparar dos textos sin que cuenten las marcas, las tildes, las mayúsculas, las comillas ni los espacios. */
export const normalizarParaComparar = (texto: string): string =>
  quitarDiacriticos(texto)
    .replace(/[*_`]/g, "")
    .replace(/[>|#]/g, " ")
    .toLowerCase()
    .replace(/[«»“”’'"]/g, "")
    .replace(/\s+/g, " ")
    .replace(/ (?=[,.;:!?)\]])/g, "")
    .replace(/(?<=[([]) /g, "")
    .trim();
