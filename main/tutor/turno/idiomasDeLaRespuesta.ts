import type { RespuestaDeOrvela } from "../../../bridge/contrato/orvela.ts";
import type { IdiomaDeRespuesta } from "../../../comun/idioma.ts";
import { idiomaDelParrafo, pareceEspanol } from "../../../comun/ingles/proporcionDeIngles.ts";
import { quitarCitas } from "../../../comun/texto/citas.ts";
import { leerRespuestaBilingue } from "../../../comun/texto/respuestaBilingue.ts";
import { nivelDelTexto, techoDeIngles } from "../../ingles/index.ts";

interface IdiomasDeLaRespuesta {
  /** Vacío si no trae nada en ese idioma. */
  readonly es: string;
  readonly en: string;
}

/**
 * Lo que una respuesta dice en cada idioma. Con el modo bilingüe de Ajustes el inglés llega sin marcas, párrafo a
 * párrafo: ni se juzga el español como si fuera inglés, ni lo lee una voz inglesa.
 */
export function separarIdiomas(respuesta: string, idioma: IdiomaDeRespuesta): IdiomasDeLaRespuesta {
  const { bloques, separada, antesDeLaPrimeraMarca } = leerRespuestaBilingue(respuesta);
  if (separada) {
    return {
      es: juntar([antesDeLaPrimeraMarca, ...bloques.map(({ es }) => es)]),
      en: juntar(bloques.map(({ en }) => en)),
    };
  }
  // Aunque se pida en inglés, lo que dice el propio programa va en español, y lo de «Si no puede más» puede ir.
  if (idioma === "ingles" && !pareceEspanol(respuesta)) return { es: "", en: juntar([respuesta]) };
  const parrafos = respuesta.split(/\n\s*\n/);
  const idiomas = parrafos.map(idiomaDelParrafo);
  let anterior = idiomas.find((uno) => uno !== null) ?? "es";
  const suIdioma = idiomas.map((uno) => (anterior = uno ?? anterior));
  const losDe = (cual: "es" | "en") => juntar(parrafos.filter((_parrafo, i) => suIdioma[i] === cual));
  return { es: losDe("es"), en: losDe("en") };
}

const juntar = (trozos: readonly (string | null)[]) => quitarCitas(trozos.filter(Boolean).join("\n\n")).trim();

/** Si el inglés de una respuesta está a la altura de quien la lee; nada si no trae inglés. */
export function revisarInglesDeLaRespuesta(
  respuesta: string,
  idioma: IdiomaDeRespuesta,
): RespuestaDeOrvela["inglesRevisado"] {
  const { en } = separarIdiomas(respuesta, idioma);
  if (en === "") return null;
  // Los términos del examen van también en español, entre paréntesis: pasarían por inglés del difícil.
  const sinAclaraciones = en.replace(/\([^()]*\)/g, "");
  const { dentro, techo, estimado, motivos } = nivelDelTexto(sinAclaraciones, techoDeIngles());
  return { dentro, techo, estimado, motivos };
}
