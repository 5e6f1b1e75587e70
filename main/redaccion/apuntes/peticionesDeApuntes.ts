import { type ParteDeTexto, partirPorTitulos } from "../../../comun/texto/titulos.ts";
import { textoConMarcas } from "../../../comun/transcripcion/marcas.ts";
import type { Fuente } from "../../biblioteca/index.ts";
import type { BloqueDeTexto, PeticionIa } from "../../ia/index.ts";
import { contextoDeAsignatura, LARGO_DE_PARTE } from "../contexto.ts";
import { instruccionesDe } from "../instruccionesDe.ts";

export interface MaterialPartido {
  readonly partes: readonly ParteDeTexto[];
  /** Los segundos de la grabación que llevan marca. */
  readonly marcas: ReadonlySet<number>;
}

/** El texto de una fuente, con sus minutos, en trozos que caben en una petición. */
export function partirMaterial(fuente: Fuente): MaterialPartido {
  const { texto, marcas } = textoConMarcas(fuente);
  return { partes: partirPorTitulos(texto, LARGO_DE_PARTE), marcas };
}

/** Lo más que puede escribir de cada parte. */
export const TOKENS_DE_APUNTES = 16_000;

/** Cuál de las partes de un material largo es ésta, contando desde 1. */
interface Pista {
  readonly indice: number;
  readonly de: number;
  readonly titulo: string;
}

export const peticionDeApuntes = (
  texto: string,
  contexto: readonly BloqueDeTexto[] = [],
  pista: Pista | null = null,
): PeticionIa => ({
  funcion: "transcripcion_a_apuntes",
  sistema: instruccionesDe("a2"),
  bloques: [
    ...contexto,
    ...(pista ? [{ texto: textoDeLaPista(pista) }] : []),
    { texto: `Material de la clase:\n\n${texto}` },
  ],
  maxTokens: TOKENS_DE_APUNTES,
});

const textoDeLaPista = ({ indice, de, titulo }: Pista) =>
  `El material es largo y va por partes. Ésta es la parte ${indice} de ${de}${titulo ? `, «${titulo}»` : ""}. Escribe los apuntes sólo de esta parte, sin introducción general y sin resumir las demás.`;

/** Una por parte, en su orden. */
export function peticionesDeApuntes(fuente: Fuente, partes: readonly ParteDeTexto[]): PeticionIa[] {
  const contexto = contextoDeAsignatura(fuente);
  const de = partes.length;
  return partes.map(({ texto, titulo }, i) =>
    peticionDeApuntes(texto, contexto, de > 1 ? { indice: i + 1, de, titulo } : null),
  );
}
