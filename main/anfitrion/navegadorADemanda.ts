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

/** Milisegundos entre un intento y el siguiente. Cada uno puede dejar una ventana suelta en la pantalla: son pocos. */
const ESPERAS = [300, 700, 1500, 3000];

const NO_SE_DEJA_ABRIR =
  "El navegador que ORVELA usa de ventana se cierra nada más abrirlo. Ciérralo del todo y vuelve a abrir ORVELA; si la " +
  "terminal es de administrador, usa una normal. Con ORVELA_NAVEGADOR puedes elegir otro navegador.";

/**
 * Si a ORVELA la mataron hace un momento, su navegador se está yendo y todavía tiene la carpeta: el nuevo le pasaría el
 * encargo y se cerraría.
 */
async function insistir<T>(abrir: () => Promise<T>): Promise<T> {
  for (const espera of ESPERAS) {
    try {
      return await abrir();
    } catch (fallo) {
      if (fallo instanceof ErrorDeUso) throw fallo;
    }
    await esperar(espera);
  }
  return abrir().catch((fallo: unknown) => {
    throw fallo instanceof ErrorDeUso ? fallo : new ErrorDeUso(NO_SE_DEJA_ABRIR, String(fallo));
  });
}
