import { NavegadorADemanda } from "./navegadorADemanda.ts";
import { type Nucleo, PaginaDelNavegador } from "./pagina.ts";
import type { Medidas, Pagina } from "./tipos.ts";

/** El navegador sin ventanas tarda un segundo en arrancar y ocupa 300 MB: se queda un minuto por si vuelve a hacer falta. */
const REPOSO = 60_000;

/** Las páginas que nadie ve, todas en un navegador aparte que sólo está en marcha mientras hace falta. */
export class PaginasOcultas {
  readonly #navegador: NavegadorADemanda;
  readonly #abiertas = new Set<Pagina>();
  #descanso: NodeJS.Timeout | undefined;

  constructor(perfil: string) {
    this.#navegador = new NavegadorADemanda({ perfil, opciones: ["--headless", "about:blank"] });
  }

  async abrir(nucleo: Nucleo, medidas: Medidas): Promise<Pagina> {
    const { conexion } = await this.#navegador.encender();
    const { targetId } = await conexion.mandar("Target.createTarget", { url: "about:blank" });
    const pagina = await PaginaDelNavegador.tomar(conexion, targetId, nucleo);
    this.#abiertas.add(pagina);
    pagina.once("cerrada", () => {
      this.#abiertas.delete(pagina);
      clearTimeout(this.#descanso);
      this.#descanso = setTimeout(() => void (this.#abiertas.size === 0 && this.cerrar()), REPOSO).unref();
    });
    await pagina.medir(medidas);
    return pagina;
  }

  cerrar(): Promise<void> {
    return this.#navegador.apagar();
  }
}
