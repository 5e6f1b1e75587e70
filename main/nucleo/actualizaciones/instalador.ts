import { spawn } from "node:child_process";
import { once } from "node:events";
import { mkdir, rm } from "node:fs/promises";
import { join } from "node:path";
import type { Paquete } from "./parteDeVersiones.ts";
import { bajarPaquete, exigirHuella, type Pedir } from "./servidor.ts";

/** Baja la versión nueva y deja su instalador preparado para cuando se cierre el programa. */
export class Instalador {
  readonly #parte: string;
  readonly #carpeta: string;
  readonly #pedir: Pedir;
  #listo: { readonly fichero: string; readonly huella: string } | null = null;
  #reabrir = false;

  constructor(parte: string, carpeta: string, pedir: Pedir = fetch) {
    this.#parte = parte;
    this.#carpeta = carpeta;
    this.#pedir = pedir;
  }

  /** Al abrir, lo que se instaló al salir la vez anterior ya no hace falta. */
  async recoger(): Promise<void> {
    // Windows tarda un poco en soltar lo que se acaba de leer.
    await rm(this.#carpeta, { recursive: true, force: true, maxRetries: 5 });
  }

  async descargar(paquete: Paquete, alAvanzar: (hechos: number, total: number) => void): Promise<void> {
    this.#listo = null;
    await this.recoger();
    await mkdir(this.#carpeta, { recursive: true });
    const fichero = join(this.#carpeta, "instalar-orvela.exe");
    await bajarPaquete(paquete, this.#parte, fichero, alAvanzar, this.#pedir);
    this.#listo = { fichero, huella: paquete.huella };
  }

  /** El estudiante lo ha pedido: al terminar, el instalador vuelve a abrir ORVELA. */
  reabrirAlTerminar(): void {
    this.#reabrir = true;
  }

  /** Último paso de la salida. El fichero lleva ahí un rato, así que se vuelve a comprobar antes de ejecutarlo. */
  async instalarAlSalir(): Promise<void> {
    if (!this.#listo) return;
    const { fichero, huella } = this.#listo;
    await exigirHuella(fichero, huella);
    const proceso = spawn(fichero, [this.#reabrir ? "--reabrir" : "--callado"], { detached: true, stdio: "ignore" });
    proceso.unref();
    await once(proceso, "spawn"); // el programa termina justo después
  }
}
