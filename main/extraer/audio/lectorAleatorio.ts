import { open } from "node:fs/promises";

/** Un fichero que se lee a saltos, sin cargarlo entero. */
export interface LectorAleatorio extends AsyncDisposable {
  readonly tamano: number;
  /** Hasta `cuantos` bytes; menos, o ninguno, si ahí se acaba el fichero. Sólo valen hasta la lectura siguiente. */
  leer(desde: number, cuantos: number): Promise<Buffer>;
}

const ADELANTO = 1_048_576;
const NADA = Buffer.alloc(0);

/** Con `adelanto`, cada lectura trae también lo que viene detrás: para recorrer una grabación paquete a paquete. */
export async function abrirLectorAleatorio(ruta: string, adelanto = ADELANTO): Promise<LectorAleatorio> {
  const fichero = await open(ruta);
  const { size: tamano } = await fichero.stat();
  const despensa = Buffer.allocUnsafe(Math.min(adelanto, tamano));
  let inicio = 0;
  let lleno = 0;

  async function traer(destino: Buffer, desde: number): Promise<number> {
    let leidos = 0;
    while (leidos < destino.length) {
      const { bytesRead } = await fichero.read(destino, leidos, destino.length - leidos, desde + leidos);
      if (bytesRead === 0) break;
      leidos += bytesRead;
    }
    return leidos;
  }

  return {
    tamano,
    async leer(desde, cuantos) {
      const largo = Math.min(cuantos, tamano - desde);
      if (desde < 0 || largo <= 0) return NADA;
      if (largo > despensa.length) {
        const suelto = Buffer.allocUnsafe(largo);
        return suelto.subarray(0, await traer(suelto, desde));
      }
      if (desde < inicio || desde + largo > inicio + lleno) {
        lleno = await traer(despensa, desde);
        inicio = desde;
      }
      return despensa.subarray(desde - inicio, Math.min(desde - inicio + largo, lleno));
    },
    [Symbol.asyncDispose]: () => fichero.close(),
  };
}
