import type { ClaveDeSeccion } from "../../comun/secciones.ts";

/** Por qué lo del Diario no se traduce ni se lee en voz alta; de las demás secciones no hay nada que decir. */
export const avisoDelDiarioSinModelo = (seccion: ClaveDeSeccion): string | null =>
  seccion === "diario"
    ? "Esto es del Diario, y el Diario no pasa por ningún modelo: no se traduce ni se lee en voz alta. Si quieres traducir una frase tuya, cópiala a una nota o a un apunte y subráyala allí."
    : null;
