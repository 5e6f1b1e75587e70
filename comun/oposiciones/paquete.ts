export const letrasDeOpcion = ["a", "b", "c", "d", "e"] as const;
export type LetraDeOpcion = (typeof letrasDeOpcion)[number];

export const ambitosDeTema = ["transversal", "especifico"] as const;
export type AmbitoDeTema = (typeof ambitosDeTema)[number];

export const lenguasDeOposicion = ["es", "ca"] as const;
export type LenguaDeOposicion = (typeof lenguasDeOposicion)[number];
export const NOMBRE_EN_SU_LENGUA: Readonly<Record<LenguaDeOposicion, string>> = { es: "Castellano", ca: "Català" };

export interface TextoBilingue {
  readonly es: string;
  readonly ca: string;
}

/** Una letra minúscula y de 1 a 39 letras, cifras o guiones bajos: también es el nombre del fichero. */
export const PATRON_DE_CLAVE = /^[a-z][a-z0-9_]{1,39}$/;

export const tamanosDeTest = [10, 20, 40] as const;
export type TamanoDeTest = (typeof tamanosDeTest)[number];

/** Lo que cabe en un simulacro, y lo que puede restar un fallo cuando se monta a medida. */
export const limitesDelSimulacro = { test: 200, preguntasDeSupuestos: 120, minutos: 300 } as const;
export const PENALIZACIONES_A_MEDIDA = [0, 1 / 4, 1 / 3] as const;

/** Con menos respuestas no se dice que un tema cueste. */
export const MINIMO_PARA_FLOJO = 5;

/** La elegida; si el texto sólo está en la otra, la otra. */
export function lenguaDelTexto(texto: TextoBilingue, lengua: LenguaDeOposicion): LenguaDeOposicion {
  const otra = lengua === "es" ? "ca" : "es";
  return texto[lengua].trim() === "" && texto[otra].trim() !== "" ? otra : lengua;
}

export const textoEnLengua = (texto: TextoBilingue | null | undefined, lengua: LenguaDeOposicion): string =>
  texto ? texto[lenguaDelTexto(texto, lengua)] : "";

/** El tema de un apartado, de una pregunta o de un supuesto: T01.2 y T01-12 son del T01, y S-T01-001-3 también. */
export function temaDeId(id: string): string {
  const [primero = "", segundo] = id.split(/[-.]/);
  return primero === "S" && segundo ? segundo : primero;
}
