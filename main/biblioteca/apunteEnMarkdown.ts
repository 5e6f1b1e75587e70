import type { Apunte } from "../../bridge/contrato/apuntes.ts";
import { limpiarNombreDeFichero } from "../../comun/texto/textos.ts";

const seccion = (titulo: string, lineas: readonly string[]): string[] =>
  lineas.length > 0 ? [`## ${titulo}`, lineas.map((linea) => `- ${linea}`).join("\n")] : [];

export function apunteEnMarkdown({
  titulo,
  contenido_md,
  datos,
}: Pick<Apunte, "titulo" | "contenido_md" | "datos">): string {
  const bloques = [
    `# ${titulo}`,
    ...(datos.resumen ? [datos.resumen.replace(/^/gm, "> ")] : []),
    contenido_md,
    ...seccion("Lo importante", datos.destacados),
    ...seccion(
      "Glosario",
      datos.glosario.map(({ termino, definicion }) => `**${termino}**: ${definicion}`),
    ),
    ...seccion("Lo que no ha quedado claro", datos.dudas),
  ];
  return `${bloques.join("\n\n")}\n`;
}

export const nombreDeFicheroDeApunte = (titulo: string): string => limpiarNombreDeFichero(titulo) || "Apunte";
