import { ErrorDeUso } from "../../comun/errores.ts";
import type { SitioDelMaterial } from "../biblioteca/index.ts";

// Un modelo tarda minutos en contestar, y mientras tanto el estudiante sigue con lo suyo.

/**
 * Una tarea cada vez por cosa: pedirla otra vez mientras dura se rechaza con su frase. La cosa se nombra con todo lo
 * que la distingue, porque su número puede pasar a otra.
 */
export function deUnaEnUna(frase: string) {
  const enMarcha = new Set<string>();
  return async <T>(cosa: readonly (string | number | null)[], hacer: () => Promise<T>): Promise<T> => {
    const cual = JSON.stringify(cosa);
    if (enMarcha.has(cual)) throw new ErrorDeUso(frase);
    enMarcha.add(cual);
    try {
      return await hacer();
    } finally {
      enMarcha.delete(cual);
    }
  };
}

/** Antes de pagar otra llamada y antes de guardar. Devuelve dónde está ahora, que puede no ser donde estaba. */
export function exigirQueSiga<S extends SitioDelMaterial>(
  sitio: S | null,
  cosa: "El fichero" | "El apunte",
  mientras: string,
): Omit<S, "curso_cerrado"> {
  const yNada = `mientras ${mientras}. No se ha guardado nada.`;
  if (!sitio) throw new ErrorDeUso(`${cosa} se ha borrado ${yNada}`);
  const { curso_cerrado, ...donde } = sitio;
  if (curso_cerrado) throw new ErrorDeUso(`El curso se ha cerrado ${yNada}`);
  return donde;
}
