/** El tamaño con más caracteres; si empatan, el que salió antes. */
export function masFrecuente(tamanos: ReadonlyMap<number, number>): number {
  let elegido = 0;
  let mayor = -1;
  for (const [tam, caracteres] of tamanos) if (caracteres > mayor) [elegido, mayor] = [tam, caracteres];
  return elegido;
}
