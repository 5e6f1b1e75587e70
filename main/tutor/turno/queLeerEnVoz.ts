import type { IdiomaDeRespuesta } from "../../../comun/idioma.ts";
import { quitarMarcas } from "../../../comun/sonido/quitarMarcas.ts";
import { leerRespuestaBilingue } from "../../../comun/texto/respuestaBilingue.ts";

export interface LecturaEnVoz {
  /** Vacío si no hay nada que leer. */
  readonly texto: string;
  readonly idioma: "es" | "en";
  /** Por qué no se lee, si quien pregunta esperaba oírlo. */
  readonly porque: string | null;
}

export interface ComoSeLee {
  readonly idioma: IdiomaDeRespuesta;
  readonly leeLasRespuestas: boolean;
  readonly vozEnIngles: boolean;
}

const leer = (texto: string, idioma: "es" | "en" = "es"): LecturaEnVoz => ({ texto, idioma, porque: null });
const nadaPorque = (porque: string | null): LecturaEnVoz => ({ texto: "", idioma: "es", porque });

/** De una respuesta, la parte que se lee en alto y con qué voz. */
export function queLeerEnVoz(respuesta: string, { idioma, leeLasRespuestas, vozEnIngles }: ComoSeLee): LecturaEnVoz {
  const { bloques, separada, antesDeLaPrimeraMarca } = leerRespuestaBilingue(respuesta);
  const juntar = (textos: readonly (string | null)[]) => quitarMarcas(textos.filter(Boolean).join("\n\n"));
  const entera = quitarMarcas(respuesta);
  const enIngles = separada ? juntar(bloques.map(({ en }) => en)) : idioma === "ingles" ? entera : "";

  if (vozEnIngles && enIngles !== "") return leer(enIngles, "en");
  if (!leeLasRespuestas) {
    return nadaPorque(vozEnIngles ? "Esta respuesta no trae inglés, así que no hay nada que leerte en inglés." : null);
  }
  if (!separada) return leer(entera, idioma === "ingles" ? "en" : "es");
  const enEspanol = juntar([antesDeLaPrimeraMarca, ...bloques.map(({ es }) => es)]);
  if (enEspanol !== "") return leer(enEspanol);
  return nadaPorque(
    "Esta respuesta ha venido sólo en inglés y tienes la lectura en voz puesta en español, así que no se lee. Enciende «Léemelo en inglés» si quieres oírla.",
  );
}
