export const esObjeto = (valor: unknown): valor is Readonly<Record<string, unknown>> =>
  typeof valor === "object" && valor !== null && !Array.isArray(valor);

/** Lo que no es un objeto es uno sin nada. */
export const objetoDe = (valor: unknown): Record<string, unknown> => (esObjeto(valor) ? { ...valor } : {});

/** Lo que dice un JSON; sin definir, si no lo es. */
export function valorDeJson(json: string): unknown {
  try {
    return JSON.parse(json);
  } catch {
    return undefined;
  }
}

/** El objeto guardado como JSON en una columna; lo que no se entiende es un objeto sin nada. */
export const leerObjeto = (json: string | null | undefined): Record<string, unknown> =>
  objetoDe(valorDeJson(json ?? ""));

/** La lista guardada como JSON en una columna; lo que no se entiende es una lista sin nada. */
export function leerLista(json: string | null | undefined): unknown[] {
  const valor = valorDeJson(json ?? "");
  return Array.isArray(valor) ? valor : [];
}

/** Lo que una tabla dice de una palabra de fuera. «constructor» también lo es, y un objeto corriente la trae puesta. */
export const buscarEn = <T>(tabla: Readonly<Record<string, T>>, palabra: string): T | undefined =>
  Object.hasOwn(tabla, palabra) ? tabla[palabra] : undefined;
