/** "a1".."a8" son los colores de asignatura del tema; otro texto ya es un color; sin nada, el de la acción. */
export function resolverColorDeAsignatura(color?: string | null): string {
  if (!color) return "var(--accion)";
  return /^a[1-8]$/.test(color) ? `var(--asig-${color})` : color;
}
