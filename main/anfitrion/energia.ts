import { EventEmitter } from "node:events";
import type { Pagina } from "./tipos.ts";

const CADA = 5000;
/** Un reloj que se salta más que esto no iba retrasado: el ordenador dormía. */
const HUECO = 20_000;
const MINUTO = 60_000;

/** Si el ordenador duerme, si su pantalla está bloqueada y cuánto hace que nadie lo toca. */
export class Energia extends EventEmitter<{ despierta: [dormidaDesde: number]; "pantalla-bloqueada": [] }> {
  #sinUsoDesde: number | undefined;
  #ultimoTic = Date.now();

  vigilar(): void {
    setInterval(() => this.mirarElReloj(), CADA);
  }

  /** El momento en que se durmió es el del último tic que dio. */
  mirarElReloj(ahora = Date.now()): void {
    const anterior = this.#ultimoTic;
    this.#ultimoTic = ahora;
    if (ahora - anterior > HUECO) this.emit("despierta", anterior);
  }

  /** El uso se sabe por la ventana; sin ella no hace falta saberlo, porque cerrarla ya bloquea. */
  atender(ventana: Pagina): void {
    ventana.on("uso", ({ enUso, pantallaBloqueada }) => {
      this.#sinUsoDesde = enUso ? undefined : Date.now() - MINUTO;
      if (pantallaBloqueada) this.emit("pantalla-bloqueada");
    });
    ventana.once("cerrada", () => (this.#sinUsoDesde = undefined));
  }

  segundosSinUso(ahora = Date.now()): number {
    return this.#sinUsoDesde === undefined ? 0 : (ahora - this.#sinUsoDesde) / 1000;
  }
}
