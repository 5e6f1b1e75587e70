/** Los niveles de inglés del Marco Común Europeo, del más bajo al más alto. */
export const NIVELES_MCER = ["A1", "A2", "B1", "B2", "C1", "C2"] as const;
export type NivelMcer = (typeof NIVELES_MCER)[number];

export const maxCaracteresATraducir = 1200;
/** Parte de las preguntas de una práctica que sale en inglés. */
export const partesDeIngles = [
  { valor: 0, titulo: "Ninguna" },
  { valor: 10, titulo: "Una de cada diez" },
  { valor: 25, titulo: "Una de cada cuatro" },
  { valor: 50, titulo: "La mitad" },
] as const;

/** En qué idioma contesta Orvela; «como_tengas» es el del modo de idioma. */
export const IDIOMAS_DE_RESPUESTA = ["como_tengas", "espanol", "ingles", "los_dos"] as const;
export type IdiomaDeRespuesta = (typeof IDIOMAS_DE_RESPUESTA)[number];

/** Cuánto inglés hay en lo que ORVELA escribe. */
export const MODOS_DE_IDIOMA = ["espanol", "bilingue_suave", "bilingue_real", "english"] as const;
export type ModoDeIdioma = (typeof MODOS_DE_IDIOMA)[number];
