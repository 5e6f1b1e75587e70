import type { NivelMcer } from "../../../comun/idioma.ts";
import { quitarDiacriticos } from "../../../comun/texto/textos.ts";
import { nivelDelTexto, type OpcionesDeValoracion, type ValoracionDeNivel } from "./nivelDelTexto.ts";

/** El enunciado y cada opción cuentan como una frase suelta. */
export function nivelDeLaPregunta(
  { enunciado, opciones }: { readonly enunciado: string; readonly opciones: readonly string[] },
  techo: NivelMcer,
  queNoPesan: Omit<OpcionesDeValoracion, "lexicoCorto"> = {},
): ValoracionDeNivel {
  const frases = [enunciado, ...opciones].map((texto) => texto.trim().replace(/(?<![.?!])$/, "."));
  return nivelDelTexto(frases.join("\n"), techo, { ...queNoPesan, lexicoCorto: true });
}

/** De unos términos, los que de verdad salen en el texto, con todas sus palabras. */
export function terminosPresentes(terminos: readonly string[], texto: string): string[] {
  const delTexto = new Set(trocear(texto));
  return terminos.filter((termino) => {
    const trozos = trocear(termino);
    return trozos.length > 0 && trozos.every((trozo) => delTexto.has(trozo));
  });
}

const trocear = (texto: string): string[] => quitarDiacriticos(texto.toLowerCase()).match(/[a-z0-9]+/g) ?? [];
