/**
 * La posición a la que lleva una tecla en un grupo de opciones: a los lados da la vuelta; en una cuadrícula, arriba y
 * abajo paran en los extremos. `null` si esa tecla no mueve nada aquí.
 */
export function destinoDeFlecha(tecla: string, desde: number, cuantas: number, columnas?: number): number | null {
  const ultima = cuantas - 1;
  switch (tecla) {
    case "ArrowRight":
      return (desde + 1) % cuantas;
    case "ArrowLeft":
      return desde <= 0 ? ultima : desde - 1;
    case "ArrowDown":
      return columnas === undefined ? null : Math.min(desde + columnas, ultima);
    case "ArrowUp":
      return columnas === undefined ? null : Math.max(desde - columnas, 0);
    case "Home":
      return 0;
    case "End":
      return ultima;
    default:
      return null;
  }
}
