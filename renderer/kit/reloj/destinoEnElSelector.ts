export const columnasDelSelectorDeReloj = 3;

/** La opción a la que lleva una flecha: a los lados da la vuelta; arriba y abajo para en los extremos. */
export function destinoEnElSelector(tecla: string, desde: number, cuantas: number): number | null {
  const ultima = cuantas - 1;
  switch (tecla) {
    case "ArrowRight":
      return (desde + 1) % cuantas;
    case "ArrowLeft":
      return (desde - 1 + cuantas) % cuantas;
    case "ArrowDown":
      return Math.min(desde + columnasDelSelectorDeReloj, ultima);
    case "ArrowUp":
      return Math.max(desde - columnasDelSelectorDeReloj, 0);
    case "Home":
      return 0;
    case "End":
      return ultima;
    default:
      return null;
  }
}
