export const esObjeto = (valor: unknown): valor is Readonly<Record<string, unknown>> =>
  typeof valor === "object" && valor !== null && !Array.isArray(valor);

/** Lo que no es un objeto es uno sin nada. */
export const objetoDe = (valor: unknown): Record<string, unknown> => (esObjeto(valor) ? { ...valor } : {});

/** El objeto guardado como JSON en una columna; lo que no se entiende es un objeto sin nada. */
export function leerObjeto(json: string | null | undefined): Record<string, unknown> {
  try {
    return objetoDe(JSON.parse(json ?? "{}"));
  } catch {
    return {};
  }
}

/** La lista guardada como JSON en una columna; lo que no se entiende es una lista sin nada. */
export function leerLista(json: string | null | undefined): unknown[] {
  try {
    const valor: unknown = JSON.parse(json ?? "[]");
    return Array.isArray(valor) ? valor : [];
  } catch {
    return [];
  }
}
