/** Lo que se usa de él: el paquete no trae los tipos de esta entrada. */
declare module "libheif-js/wasm-bundle.js" {
  interface Lienzo {
    readonly data: Uint8ClampedArray;
    readonly width: number;
    readonly height: number;
  }
  interface Imagen {
    get_width(): number;
    get_height(): number;
    display(lienzo: Lienzo, alDibujarla: (dibujada: Lienzo | null) => void): void;
  }
  const libheif: { readonly HeifDecoder: new () => { decode(bytes: Uint8Array): Imagen[] } };
  export default libheif;
}
