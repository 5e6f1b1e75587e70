import { canal } from "../canal.ts";
import { exigirTexto, leerTextoOpcional } from "../comprobadores.ts";

/** Lo que el estudiante escribió y nadie ha guardado todavía, como JSON y por la clave de su campo. */
export const borradores = {
  leer: canal<() => Record<string, string>>("borradores:leer"),
  /** Sin texto, ese borrador se olvida. */
  guardar: canal<(clave: string, texto: string | null) => void>(
    "borradores:guardar",
    exigirTexto(200, "Borrador"),
    leerTextoOpcional(4_000_000, "Borrador"),
  ),
};
