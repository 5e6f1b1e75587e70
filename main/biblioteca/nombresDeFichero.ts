import { extname } from "node:path";
import type { TipoDeFuente } from "../../bridge/contrato/fuentes.ts";

const OFFICE = "application/vnd.openxmlformats-officedocument";
const TIPOS_MIME: Readonly<Record<string, string>> = {
  pdf: "application/pdf",
  docx: `${OFFICE}.wordprocessingml.document`,
  pptx: `${OFFICE}.presentationml.presentation`,
  md: "text/markdown",
  texto: "text/plain",
  audio: "audio/*",
  ".jpg": "image/jpeg",
  ".jpeg": "image/jpeg",
  ".png": "image/png",
  ".heic": "image/heic",
  ".heif": "image/heif",
  ".webp": "image/webp",
};

export const mimeDeFichero = (tipo: TipoDeFuente, nombre: string): string | null =>
  TIPOS_MIME[tipo === "foto" ? extname(nombre).toLowerCase() : tipo] ?? null;

/** «tema_3-la_celula.pdf» → «tema 3 la celula». Donde hay espacios, un guion es un guion: «Tema 1 - La célula». */
export function tituloDesdeNombre(nombre: string): string {
  const titulo = nombre
    .slice(0, nombre.length - extname(nombre).length)
    .replace(nombre.includes(" ") ? /_+/g : /[_-]+/g, " ")
    .replace(/\s+/g, " ")
    .trim()
    .slice(0, 140);
  return titulo || nombre;
}
