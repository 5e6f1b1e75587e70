import type { ChildProcessWithoutNullStreams } from "node:child_process";
import { leerObjeto } from "../../../comun/objetos.ts";
import { type AppDeMusica, esAppDeMusica } from "../../../comun/sonido/musica.ts";

const PLAZO_DE_RESPUESTA = 300_000;
const SIN_USO = 120_000;
const CAIDAS_SEGUIDAS = 3;
const VENTANA_DE_CAIDAS = 60_000;
const DESCANSO_TRAS_CAER = 300_000;
const RESTO_MAXIMO = 1_000_000;

export class ErrorDelAyudante extends Error {
  /** Número de error de la automatización del sistema. */
  readonly numero: number | null;
  readonly app: AppDeMusica | null;

  constructor(mensaje: string, numero: number | null = null, app: AppDeMusica | null = null) {
    super(mensaje);
    this.name = "ErrorDelAyudante";
    this.numero = numero;
    this.app = app;
  }
}

export type PeticionAlAyudante =
  | { readonly orden: "leer"; readonly saltar: readonly AppDeMusica[] }
  | { readonly orden: "mandar"; readonly app: AppDeMusica; readonly que: string }
  | { readonly orden: "listas" | "caratula-spotify" }
  | { readonly orden: "poner-lista"; readonly nombre: string };

interface Espera {
  readonly cumplir: (valor: unknown) => void;
  readonly fallar: (fallo: Error) => void;
  readonly reloj: NodeJS.Timeout;
}

/** Un proceso que habla con los reproductores: una línea JSON por petición y otra por respuesta. */
export class AyudanteDeMusica {
  readonly #arrancar: () => ChildProcessWithoutNullStreams;
  readonly #esperando = new Map<unknown, Espera>();
  #hijo: ChildProcessWithoutNullStreams | null = null;
  #ultimo = 0;
  #resto = "";
  #sinUso: NodeJS.Timeout | undefined;
  #caidas: number[] = [];
  #paradoHasta = 0;

  constructor(arrancar: () => ChildProcessWithoutNullStreams) {
    this.#arrancar = arrancar;
  }

  async pedir(peticion: PeticionAlAyudante): Promise<unknown> {
    const hijo = this.#abrir();
    this.#programarCierre();
    const id = ++this.#ultimo;
    return new Promise((cumplir, fallar) => {
      const reloj = setTimeout(() => {
        this.#esperando.delete(id);
        fallar(new ErrorDelAyudante("La música no ha contestado a tiempo."));
        this.apagar();
      }, PLAZO_DE_RESPUESTA);
      this.#esperando.set(id, { cumplir, fallar, reloj });
      hijo.stdin.write(`${JSON.stringify({ id, ...peticion })}\n`);
    });
  }

  apagar(): void {
    clearTimeout(this.#sinUso);
    const hijo = this.#hijo;
    this.#hijo = null; // así su final no cuenta como una caída
    this.#abandonar("El ayudante de la música se ha cerrado.");
    hijo?.stdin.end();
    hijo?.kill();
  }

  #abrir(): ChildProcessWithoutNullStreams {
    if (this.#hijo) return this.#hijo;
    if (Date.now() < this.#paradoHasta) {
      throw new ErrorDelAyudante("El ayudante de la música se ha caído varias veces.");
    }
    const hijo = (this.#hijo = this.#arrancar());
    let queja = "";
    this.#resto = "";
    hijo.stdout.setEncoding("utf8").on("data", (texto: string) => this.#leerSalida(texto));
    hijo.stderr.setEncoding("utf8").on("data", (texto: string) => (queja = (queja + texto).slice(-400)));
    hijo.stdin.on("error", () => {}); // su final llega por «close»
    hijo.once("error", (fallo) =>
      this.#caer(hijo, queja, `No se ha podido abrir el ayudante de la música (${fallo.message}).`),
    );
    hijo.once("close", () => this.#caer(hijo, queja, "El ayudante de la música se ha cerrado."));
    return hijo;
  }

  #caer(hijo: ChildProcessWithoutNullStreams, queja: string, frase: string): void {
    if (this.#hijo !== hijo) return;
    this.#hijo = null;
    const ahora = Date.now();
    this.#caidas = [...this.#caidas.filter((momento) => ahora - momento < VENTANA_DE_CAIDAS), ahora];
    if (this.#caidas.length >= CAIDAS_SEGUIDAS) this.#paradoHasta = ahora + DESCANSO_TRAS_CAER;
    if (queja.trim()) console.error(`[musica] el ayudante se ha cerrado: ${queja.trim()}`);
    this.#abandonar(frase);
  }

  #abandonar(frase: string): void {
    for (const { fallar, reloj } of this.#esperando.values()) {
      clearTimeout(reloj);
      fallar(new ErrorDelAyudante(frase));
    }
    this.#esperando.clear();
  }

  #leerSalida(texto: string): void {
    const lineas = (this.#resto + texto).split("\n");
    this.#resto = lineas.pop()!;
    if (this.#resto.length > RESTO_MAXIMO) this.#resto = "";
    for (const linea of lineas) this.#recibir(linea);
  }

  #recibir(linea: string): void {
    const respuesta = leerObjeto(linea);
    const espera = this.#esperando.get(respuesta["id"]);
    if (!espera) return;
    this.#esperando.delete(respuesta["id"]);
    clearTimeout(espera.reloj);
    if (respuesta["ok"] === true) return espera.cumplir(respuesta["valor"]);
    const { mensaje, numero, app } = respuesta;
    espera.fallar(
      new ErrorDelAyudante(
        typeof mensaje === "string" && mensaje ? mensaje : "fallo",
        typeof numero === "number" ? numero : null,
        esAppDeMusica(app) ? app : null,
      ),
    );
  }

  /** Sin nada que hacer, el proceso sobra; esperar a cerrarlo no mantiene abierto el programa. */
  #programarCierre(): void {
    clearTimeout(this.#sinUso);
    this.#sinUso = setTimeout(
      () => (this.#esperando.size === 0 ? this.apagar() : this.#programarCierre()),
      SIN_USO,
    ).unref();
  }
}
