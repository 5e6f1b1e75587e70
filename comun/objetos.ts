/** El objeto guardado como JSON en una columna; lo que no se entiende es un objeto sin nada. */
export function leerObjeto(json: string | null | undefined): Record<string, unknown> {
  try {
    const valor: unknown = JSON.parse(json ?? "{}");
    return valor !== null && typeof valor === "object" && !Array.isArray(valor) ? { ...valor } : {};
  } catch {
    return {};
  }
}
