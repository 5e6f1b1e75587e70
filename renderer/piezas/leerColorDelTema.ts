/** El valor que tiene ahora un color del tema, para lo que se dibuja fuera de las hojas de estilo. */
export const leerColorDelTema = (propiedad: string, respaldo: string): string =>
  getComputedStyle(document.documentElement).getPropertyValue(propiedad).trim() || respaldo;
