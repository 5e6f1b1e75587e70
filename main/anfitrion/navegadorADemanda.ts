import { setTimeout as esperar } from "node:timers/promises";
import { ErrorDeUso } from "../../comun/errores.ts";
import { Navegador, type OpcionesDelNavegador } from "./navegador.ts";

/** Un navegador que se enciende cuando hace falta. Nunca hay dos a la vez sobre la misma carpeta. */
export class NavegadorADemanda {
  readonly #opciones: OpcionesDelNavegador;
  #encendido: Promise<Navegador> | undefined;
  #despedida: Promise<void> | undefined;

  constructor(opciones: OpcionesDelNavegador) {
    this.#opciones = opciones;
  }

  /** El que está en marcha, si hay alguno. */
  get encendido(): Promise<Navegador> | undefined {
    return this.#encendido;
  }

  encender(): Promise<Navegador> {
    return (this.#encendido ??= this.#arrancar());
  }

  async #arrancar(): Promise<Navegador> {
    await this.#despedida;
    try {
      const navegador = await insistir(() => Navegador.abrir(this.#opciones));
      void navegador.terminado.then(() => (this.#encendido = undefined));
      return navegador;
    } catch (fallo) {
      this.#encendido = undefined;
      throw fallo;
    }
  }

  async apagar(): Promise<void> {
    const encendido = this.#encendido;
    this.#encendido = undefined;
    this.#despedida = encendido?.then(
      (navegador) => navegador.cerrar(),
      () => {}, // no llegó a abrirse
    );
    await this.#despedida;
  }
}

/**
 * Si a ORVELA la mataron hace un momento, su navegador se está yendo y todavía tiene la carpeta: el nuevo le pasaría el
 * encargo y se cerraría.
 */
async function insistir<T>(abrir: () => Promise<T>): Promise<T> {
  for (let quedan = 10; ; quedan--) {
    try {
      return await abrir();
    } catch (fallo) {
      if (quedan === 0 || fallo instanceof ErrorDeUso) throw fallo;
      await esperar(300);
    }
  }
}
