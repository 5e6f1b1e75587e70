import type { FormatoDeApunte } from "../../../bridge/contrato/apuntes.ts";
import { ErrorDeUso } from "../../../comun/errores.ts";
import { fichaCon, oNada, TEXTO, textoRecortado, unoDe } from "../../ia/index.ts";

interface EsquemaEscrito {
  readonly formato: FormatoDeApunte;
  readonly titulo: string;
  /** Lo que se dibuja. */
  readonly contenido_md: string;
  /** La tabla y las fórmulas, que dentro del dibujo lo romperían; nada si no hay. */
  readonly hoja: string | null;
}

export const FORMA_DEL_ESQUEMA = fichaCon({
  formato: unoDe(["markmap", "mermaid"]),
  titulo: TEXTO,
  contenido: TEXTO,
  porque: TEXTO,
  tabla_md: oNada(TEXTO),
  formulas_md: oNada(TEXTO),
});

const LARGO_DE_LA_HOJA = 40_000;

export function leerEsquema(respuesta: Readonly<Record<string, unknown>>): EsquemaEscrito {
  const { dibujo, tabla } = apartarTabla(quitarVallas(textoRecortado(respuesta["contenido"], 100_000)));
  if (dibujo === "") throw new ErrorDeUso("La inteligencia no ha devuelto ningún esquema. Vuelve a intentarlo.");
  const tablas = [textoRecortado(respuesta["tabla_md"], LARGO_DE_LA_HOJA), tabla].filter(Boolean).join("\n\n");
  const formulas = textoRecortado(respuesta["formulas_md"], LARGO_DE_LA_HOJA);
  const hoja = [tablas && `## Tabla\n\n${tablas}`, formulas && `## Fórmulas\n\n${formulas}`].filter(Boolean);
  return {
    formato: respuesta["formato"] === "mermaid" ? "mermaid" : "markmap",
    titulo: textoRecortado(respuesta["titulo"], 140) || "Esquema",
    contenido_md: dibujo,
    hoja: hoja.length > 0 ? hoja.join("\n\n") : null,
  };
}

const quitarVallas = (texto: string) =>
  texto
    .replace(/^```\w*\n?/, "")
    .replace(/\n?```$/, "")
    .trim();

const esFilaDeTabla = (linea: string) => /^\|.*\|$/.test(linea.trim());

function apartarTabla(contenido: string): { readonly dibujo: string; readonly tabla: string } {
  const lineas = contenido.split("\n");
  return {
    dibujo: lineas
      .filter((linea) => !esFilaDeTabla(linea))
      .join("\n")
      .trim(),
    tabla: lineas.filter(esFilaDeTabla).join("\n"),
  };
}
