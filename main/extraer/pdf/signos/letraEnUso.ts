import type { PDFPageProxy } from "unpdf/pdfjs";
import { aumentoDe, type Fuente, fuenteDe, medidaDeFuente } from "./fuente.ts";
import { type Inclinada, inclinadaDe } from "./letrasInclinadas.ts";

/** Lo que hay que saber de una letra para seguir lo que se escribe con ella. */
export interface LetraEnUso {
  readonly fuente: Fuente | null;
  readonly escala: number;
  readonly aumento: number;
  /** Es de signos que crecen. */
  readonly deSignos: boolean;
  /** Tiene signos en el sitio de los saltos de línea: «α», «β» y «γ»; «⊖» y «⊗». */
  readonly deFormula: boolean;
  readonly inclinada: Inclinada;
  /** Es la de los signos de las fórmulas de LibreOffice. */
  readonly deWriter: boolean;
  /** Tiene partes con las que hacer un signo tan alto o tan ancho como haga falta. */
  readonly tienePartes: boolean;
}

export function letraEnUso(pagina: PDFPageProxy, letra: string): LetraEnUso {
  const fuente = fuenteDe(pagina, letra);
  const nombre = fuente?.name ?? "";
  return {
    fuente,
    escala: medidaDeFuente(fuente),
    aumento: aumentoDe(fuente),
    deSignos: /(?:^|\+)cmex\d+$/i.test(nombre),
    deFormula: /(?:^|\+)(?:cm(?:ex|mi|sy)|euex)\d+$/i.test(nombre),
    inclinada: inclinadaDe(nombre),
    deWriter: /(?:^|\+)OpenSymbol/.test(nombre),
    tienePartes: Boolean(fuente?.composite) && /math/i.test(nombre),
  };
}
