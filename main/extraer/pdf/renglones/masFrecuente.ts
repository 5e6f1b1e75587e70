/** El tamaño con más caracteres; si empatan, el que salió antes. */
export function masFrecuente(tamanos: ReadonlyMap<number, number>): number {
  let elegido = 0;
  let mayor = -1;
  for (const [tam, caracteres] of tamanos) if (caracteres > mayor) [elegido, mayor] = [tam, caracteres];
  return elegido;
}

/** El tamaño de la letra en que va más texto. */
export function letraDelTexto(lineas: readonly { readonly texto: string; readonly tam: number }[]): number {
  const largos = new Map<number, number>();
  for (const { tam, texto } of lineas) largos.set(tam, (largos.get(tam) ?? 0) + texto.length);
  return masFrecuente(largos);
}
