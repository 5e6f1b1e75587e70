import type { IdiomaDeRespuesta } from "../../../comun/idioma.ts";
import { leerRespuestaBilingue } from "../../../comun/texto/respuestaBilingue.ts";
import { quitarMarcas } from "../../habla/index.ts";
import { separarIdiomas } from "./idiomasDeLaRespuesta.ts";

interface LecturaEnVoz {
  /** Vacío si no hay nada que leer. */
  readonly texto: string;
  readonly idioma: "es" | "en";
  /** Por qué no se lee, si quien pregunta esperaba oírlo. */
  readonly porque: string | null;
}

interface ComoSeLee {
  readonly idioma: IdiomaDeRespuesta;
  readonly leeLasRespuestas: boolean;
  readonly vozEnIngles: boolean;
}

const leer = (texto: string, idioma: "es" | "en" = "es"): LecturaEnVoz => ({ texto, idioma, porque: null });
const nadaPorque = (porque: string | null): LecturaEnVoz => ({ texto: "", idioma: "es", porque });

/** De una respuesta, la parte que se lee en alto y con qué voz. */
export function queLeerEnVoz(respuesta: string, { idioma, leeLasRespuestas, vozEnIngles }: ComoSeLee): LecturaEnVoz {
  const { es, en } = separarIdiomas(respuesta, idioma);
  const [enEspanol, enIngles] = [quitarMarcas(es), quitarMarcas(en)];

  if (vozEnIngles && enIngles !== "") return leer(enIngles, "en");
  if (!leeLasRespuestas) {
    return nadaPorque(vozEnIngles ? "Esta respuesta no trae inglés, así que no hay nada que leerte en inglés." : null);
  }
  if (enEspanol !== "") return leer(enEspanol);
  if (!leerRespuestaBilingue(respuesta).separada) return leer(enIngles, "en");
  return nadaPorque(
    "Esta respuesta ha venido sólo en inglés y tienes la lectura en voz puesta en español, así que no se lee. Enciende «Léemelo en inglés» si quieres oírla.",
  );
}
