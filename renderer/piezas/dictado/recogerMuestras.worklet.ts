// Corre en el hilo del audio, donde no existe nada de la página: sólo pasa lo que oye.

declare class AudioWorkletProcessor {
  readonly port: MessagePort;
}
declare function registerProcessor(nombre: string, clase: new () => AudioWorkletProcessor): void;

class RecogerMuestras extends AudioWorkletProcessor {
  process([entrada]: readonly (readonly Float32Array[])[]): boolean {
    const canal = entrada?.[0];
    if (canal) this.port.postMessage(canal);
    return true;
  }
}

registerProcessor("recoger-muestras", RecogerMuestras);
