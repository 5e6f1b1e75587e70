import { readFileSync } from "node:fs";
import { parentPort, workerData } from "node:worker_threads";
import libheif from "libheif-js/wasm-bundle.js";

export interface FotoRevelada {
  readonly pixeles: Uint8ClampedArray<ArrayBuffer>;
  readonly ancho: number;
  readonly alto: number;
}

/** Más no cabe en la memoria de un ordenador modesto; las del iPhone llegan a 48. */
const PIXELES_MAXIMOS = 100_000_000;

const [imagen] = new libheif.HeifDecoder().decode(readFileSync((workerData as { readonly ruta: string }).ruta));
if (!imagen) throw new Error("No lleva ninguna imagen dentro");
const ancho = imagen.get_width();
const alto = imagen.get_height();
if (ancho * alto > PIXELES_MAXIMOS) throw new Error(`Mide ${ancho} × ${alto} píxeles`);

const pixeles = new Uint8ClampedArray(ancho * alto * 4);
imagen.display({ data: pixeles, width: ancho, height: alto }, (dibujada) => {
  if (!dibujada) throw new Error("Está dañada");
  const foto: FotoRevelada = { pixeles, ancho, alto };
  parentPort!.postMessage(foto, [pixeles.buffer]);
});
