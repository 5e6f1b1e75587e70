import { EventEmitter } from "node:events";
import { uptime } from "node:os";
import type { Pagina } from "./tipos.ts";

const CADA = 5000;
/** Un tic que llega más tarde que esto, en segundos, no iba retrasado: el ordenador dormía. */
const HUECO = 20;
const MINUTO = 60;

/**
 * Si el ordenador duerme, si su pantalla está bloqueada y cuánto hace que nadie lo toca. Cuenta con los segundos que el
 * ordenador lleva encendido, que corren también mientras duerme: la hora se puede cambiar, y eso no es una siesta.
 */
export class Energia extends EventEmitter<{ despierta: [dormidaDesde: number]; "pantalla-bloqueada": [] }> {
  #sinUsoDesde: number | undefined;
  #ultimoTic: { readonly encendido: number; readonly hora: number } | undefined;

  vigilar(): void {
    setInterval(() => this.mirarElReloj(), CADA);
  }

  /**
   * El momento en que se durmió es el del último tic que dio. El primero sólo empieza a contar: abrir ORVELA en un
   * ordenador lento no es una siesta.
   */
  mirarElReloj(encendido = uptime(), hora = Date.now()): void {
    const anterior = this.#ultimoTic;
    this.#ultimoTic = { encendido, hora };
    if (anterior && encendido - anterior.encendido > HUECO) this.emit("despierta", anterior.hora);
  }

  /** El uso se sabe por la ventana; sin ella no hace falta saberlo, porque cerrarla ya bloquea. */
  atender(ventana: Pagina): void {
    ventana.on("uso", ({ enUso, pantallaBloqueada }) => {
      this.#sinUsoDesde = enUso ? undefined : uptime() - MINUTO;
      if (pantallaBloqueada) this.emit("pantalla-bloqueada");
    });
    ventana.once("cerrada", () => (this.#sinUsoDesde = undefined));
  }

  segundosSinUso(): number {
    return this.#sinUsoDesde === undefined ? 0 : uptime() - this.#sinUsoDesde;
  }
}
