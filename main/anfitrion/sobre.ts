/** Cómo viajan los valores entre el núcleo y una página: JSON, con los bytes en base64 bajo una marca. */
export const cerrarSobre = (valor: unknown): string =>
  JSON.stringify(valor, function (this: Record<string, unknown>, clave, escrito: unknown) {
    const original = this[clave]; // un Buffer llega aquí ya convertido en una lista de números
    return original instanceof Uint8Array ? { $bytes: Buffer.from(original).toString("base64") } : escrito;
  });

export const abrirSobre = (texto: string): unknown =>
  // Mirar valor por valor cuesta diez veces más, y casi ningún mensaje lleva bytes.
  texto.includes('"$bytes"') ? JSON.parse(texto, recuperarBytes) : JSON.parse(texto);

const recuperarBytes = (_clave: string, valor: { $bytes?: unknown } | null) =>
  typeof valor?.$bytes === "string" ? new Uint8Array(Buffer.from(valor.$bytes, "base64")) : valor;
