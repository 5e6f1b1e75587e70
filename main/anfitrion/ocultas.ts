import { Navegador } from "./navegador.ts";
import { type Nucleo, PaginaDelNavegador } from "./pagina.ts";
import type { Medidas, Pagina } from "./tipos.ts";

/** El navegador sin ventanas tarda un segundo en arrancar y ocupa 300 MB: se queda un minuto por si vuelve a hacer falta. */
const REPOSO = 60_000;

/** Las páginas que nadie ve, todas en un navegador aparte que sólo está en marcha mientras hace falta. */
export class PaginasOcultas {
  readonly #nucleo: Nucleo;
  readonly #perfil: string;
  readonly #abiertas = new Set<Pagina>();
  #navegador: Promise<Navegador> | undefined;
  #despedida: Promise<void> | undefined;
  #descanso: NodeJS.Timeout | undefined;

  constructor(nucleo: Nucleo, perfil: string) {
    this.#nucleo = nucleo;
    this.#perfil = perfil;
  }

  async abrir(medidas: Medidas): Promise<Pagina> {
    const { conexion } = await (this.#navegador ??= this.#arrancar());
    const { targetId } = await conexion.mandar("Target.createTarget", { url: "about:blank" });
    const pagina = await PaginaDelNavegador.tomar(conexion, targetId, this.#nucleo);
    this.#abiertas.add(pagina);
    pagina.once("cerrada", () => {
      this.#abiertas.delete(pagina);
      clearTimeout(this.#descanso);
      this.#descanso = setTimeout(() => void (this.#abiertas.size === 0 && this.cerrar()), REPOSO).unref();
    });
    await pagina.medir(medidas);
    return pagina;
  }

  async #arrancar(): Promise<Navegador> {
    await this.#despedida; // el que se está yendo todavía tiene la carpeta
    try {
      const navegador = await Navegador.abrir({ perfil: this.#perfil, opciones: ["--headless", "about:blank"] });
      void navegador.terminado.then(() => (this.#navegador = undefined));
      return navegador;
    } catch (fallo) {
      this.#navegador = undefined;
      throw fallo;
    }
  }

  async cerrar(): Promise<void> {
    const navegador = this.#navegador;
    this.#navegador = undefined;
    this.#despedida = navegador?.then((abierto) => abierto.cerrar());
    await this.#despedida;
  }
}
