import type { ApartadoEstudiable } from "../../../../bridge/contrato/juegosDeVerbos.ts";
import type { LenguaDeVerbos } from "../../../../comun/verbos/lenguas.ts";
import { apartadosDelTemario } from "../../../verbos/index.ts";
import { textoPlano } from "./textoPlano.ts";

export const capitulosDeBanco: Readonly<Record<LenguaDeVerbos, { readonly banco: string; readonly fuentes: string }>> =
  {
    es: { banco: "16", fuentes: "17" },
    ca: { banco: "15", fuentes: "16" },
    en: { banco: "12", fuentes: "13" },
  };

/** Lo que el temario marca como discutido no se pregunta nunca. «variació» suelto es una palabra más del catalán. */
export const PATRON_DE_USO_DISCUTIDO =
  /discutid|cambio reciente|variaci(?:ón|on|o)(?![a-z\d_])|admet variació|disputed|both used|controvertid/i;

const capituloDe = (numero: string): string => numero.split(".")[0] ?? numero;

/** Los que pueden dar preguntas: con texto, con fuentes, y sin la introducción de un capítulo que tiene apartados. */
export function apartadosEstudiables(lengua: LenguaDeVerbos, temario: string): ApartadoEstudiable[] {
  const { banco, fuentes } = capitulosDeBanco[lengua];
  const apartados = apartadosDelTemario(temario);
  const conApartados = new Set(apartados.filter(({ numero }) => numero.includes(".")).map((a) => capituloDe(a.numero)));
  return apartados
    .filter(({ numero }) => ![banco, fuentes].includes(capituloDe(numero)) && !conApartados.has(numero))
    .filter((apartado) => apartado.texto !== "" && apartado.fuentes.length > 0)
    .map(({ numero, titulo }) => ({ numero, titulo: textoPlano(titulo), capitulo: capituloDe(numero) }));
}
