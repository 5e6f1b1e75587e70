import type { PDFDocumentProxy } from "unpdf/pdfjs";

export interface Programa {
  /** «Skia/PDF m138», «pdfTeX-1.40.25»… */
  readonly quePinta: string;
  readonly esDeNavegador: boolean;
  /** LibreOffice recorta cada fórmula de un documento, y también las celdas de una hoja de cálculo. */
  readonly recortaFormulas: boolean;
  readonly haceDiapositivas: boolean;
}

export async function programaDe(documento: PDFDocumentProxy): Promise<Programa> {
  const { info } = await documento.getMetadata().catch(() => ({ info: {} }));
  const { Creator = "", Producer = "" } = info as { readonly Creator?: string; readonly Producer?: string };
  const quePinta = Producer || Creator;
  const recortaFormulas = /(?:Libre|Open)Office/.test(Producer) && /^(?:Writer|Impress)$/.test(Creator);
  const haceDiapositivas = /^(?:Google|Impress|Draw)$|PowerPoint/.test(Creator);
  return { quePinta, esDeNavegador: quePinta.startsWith("Skia"), recortaFormulas, haceDiapositivas };
}
