const DE_QUIEN =
  "img|image|imagen|dsc[fn]?|pxl|mvimg|p|foto|photo|picture|whatsapp image|screenshot|captura(?: de pantalla)?|scan|escaneo";
/** Sin nada delante, sólo la fecha entera: un tema de Historia se puede llamar «1898». */
const NOMBRE_DE_CAMARA = new RegExp(
  `^(?:(?:${DE_QUIEN})[\\s_-]*\\d|\\d{8})[\\d\\s._:()-]*(?:at [\\d.\\s()]+|wa\\d+)?$`,
  "i",
);

/** «IMG 20261214 171203» y «WhatsApp Image 2026-12-14 at 17.20.01» no dicen nada de lo que hay en la foto. */
export const esNombreDeCamara = (titulo: string): boolean => NOMBRE_DE_CAMARA.test(titulo.trim());
