/** El cuerpo de una respuesta, o nada si pasa del tope: se corta en cuanto se ve, diga lo que diga su cabecera. */
export async function leerConTope(respuesta: Response, tope: number): Promise<Uint8Array | null> {
  if (Number(respuesta.headers.get("content-length")) > tope) {
    await respuesta.body?.cancel();
    return null;
  }
  const trozos: Uint8Array[] = [];
  let largo = 0;
  for await (const trozo of respuesta.body ?? []) {
    largo += trozo.length;
    if (largo > tope) return null; // salir del bucle cancela el resto
    trozos.push(trozo);
  }
  return Buffer.concat(trozos);
}
