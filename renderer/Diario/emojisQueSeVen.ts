const LADO = 32;
/** Ninguna letra lo dibuja: sale el mismo cuadro que con cualquier emoji que falte. */
const SIN_DIBUJO = String.fromCodePoint(0x10fffd);

/** Los que este ordenador sabe dibujar. Si faltan más de la mitad, no se puede fiar de la prueba y van todos. */
export function emojisQueSeVen(emojis: readonly string[]): readonly string[] {
  const buenos = filtrar(emojis);
  return 2 * buenos.length < emojis.length ? emojis : buenos;
}

const probados = new Map<string, boolean>();

/** Si salen todos. Cada grupo se prueba una vez. */
export function seDibujan(emojis: readonly string[]): boolean {
  const clave = emojis.join("");
  const sabido = probados.get(clave);
  if (sabido !== undefined) return sabido;
  const salen = filtrar(emojis).length === emojis.length;
  probados.set(clave, salen);
  return salen;
}

function filtrar(emojis: readonly string[]): readonly string[] {
  try {
    const dibujar = prepararDibujo();
    const fallidos = [dibujar(SIN_DIBUJO), dibujar(" ")];
    return emojis.filter((emoji) => !fallidos.includes(dibujar(emoji)));
  } catch {
    return emojis;
  }
}

function prepararDibujo(): (texto: string) => string {
  const lienzo = Object.assign(document.createElement("canvas"), { width: LADO, height: LADO });
  const pincel = lienzo.getContext("2d", { willReadFrequently: true })!;
  pincel.font = "24px sans-serif";
  pincel.textBaseline = "alphabetic";
  return (texto) => {
    pincel.clearRect(0, 0, LADO, LADO);
    pincel.fillText(texto, 0, 24);
    return pincel.getImageData(0, 0, LADO, LADO).data.join();
  };
}
