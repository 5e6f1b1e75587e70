import { EventEmitter } from "node:events";
import type { Readable, Writable } from "node:stream";
import type { Protocol } from "../../node_modules/playwright-core/types/protocol.d.ts";

export type { Protocol };

type Ordenes = Protocol.CommandParameters;
type Respuestas = Protocol.CommandReturnValues;
type Sucesos = { [S in keyof Protocol.Events]: [Protocol.Events[S]] } & { fin: [] };

interface Pendiente {
  readonly orden: string;
  readonly sesion: string | undefined;
  cumplir(valor: unknown): void;
  fallar(fallo: Error): void;
}

interface MensajeDelNavegador {
  readonly id?: number;
  readonly result?: unknown;
  readonly error?: { readonly message: string };
  readonly method?: string;
  readonly params?: unknown;
  readonly sessionId?: string;
}

/** Habla con el navegador por las dos tuberías con las que se le arrancó: no hay ningún puerto abierto. */
export class Conexion extends EventEmitter<Sucesos> {
  readonly #escritura: Writable;
  readonly #pendientes = new Map<number, Pendiente>();
  readonly #sesiones = new Map<string, Sesion>();
  #ultimaOrden = 0;
  #aMedias: Buffer[] = [];
  #terminada = false;

  constructor(escritura: Writable, lectura: Readable) {
    super();
    this.#escritura = escritura;
    escritura.on("error", () => {}); // el cierre llega por la otra tubería
    lectura.on("error", () => {});
    lectura.on("data", (bytes: Buffer) => this.#recibir(bytes));
    lectura.on("close", () => this.#terminar());
  }

  mandar<O extends keyof Ordenes>(orden: O, parametros?: Ordenes[O], sesion?: string): Promise<Respuestas[O]> {
    return new Promise((cumplir, fallar) => {
      if (this.#terminada) return fallar(new Error(`${orden}: el navegador se ha cerrado`));
      const id = ++this.#ultimaOrden;
      this.#pendientes.set(id, { orden, sesion, cumplir: cumplir as (valor: unknown) => void, fallar });
      this.#escritura.write(`${JSON.stringify({ id, method: orden, params: parametros, sessionId: sesion })}\0`);
    });
  }

  /** Se engancha a una página: sus sucesos llegan por la sesión y no se mezclan con los de otras. */
  async enganchar(destino: string): Promise<Sesion> {
    const { sessionId } = await this.mandar("Target.attachToTarget", { targetId: destino, flatten: true });
    const sesion = new Sesion(this, sessionId);
    this.#sesiones.set(sessionId, sesion);
    return sesion;
  }

  /** Los mensajes acaban en un byte nulo y pueden llegar partidos. */
  #recibir(bytes: Buffer): void {
    let desde = 0;
    for (let fin = bytes.indexOf(0); fin >= 0; fin = bytes.indexOf(0, desde)) {
      this.#aMedias.push(bytes.subarray(desde, fin));
      const texto = Buffer.concat(this.#aMedias).toString("utf8");
      this.#aMedias = [];
      desde = fin + 1;
      this.#repartir(JSON.parse(texto) as MensajeDelNavegador);
    }
    if (desde < bytes.length) this.#aMedias.push(bytes.subarray(desde));
  }

  #repartir({ id, result, error, method, params, sessionId }: MensajeDelNavegador): void {
    if (id !== undefined) {
      const pendiente = this.#pendientes.get(id);
      this.#pendientes.delete(id);
      if (error) pendiente?.fallar(new Error(`${pendiente.orden}: ${error.message}`));
      else pendiente?.cumplir(result);
      return;
    }
    const destino: EventEmitter | undefined = sessionId === undefined ? this : this.#sesiones.get(sessionId);
    destino?.emit(method!, params);
    if (method === "Target.detachedFromTarget") this.#soltar((params as { sessionId: string }).sessionId);
  }

  #soltar(id: string): void {
    this.#abandonar((pendiente) => pendiente.sesion === id);
    this.#sesiones.get(id)?.emit("fin");
    this.#sesiones.delete(id);
  }

  #terminar(): void {
    this.#terminada = true;
    for (const id of this.#sesiones.keys()) this.#soltar(id);
    this.#abandonar(() => true);
    this.emit("fin");
  }

  /** El navegador no contesta a lo que se le pidió a una página ya cerrada: quien espera tiene que enterarse. */
  #abandonar(es: (pendiente: Pendiente) => boolean): void {
    for (const [id, pendiente] of this.#pendientes) {
      if (!es(pendiente)) continue;
      this.#pendientes.delete(id);
      pendiente.fallar(new Error(`${pendiente.orden}: la página se ha cerrado`));
    }
  }
}

/** Lo que se le manda a una página y lo que ella cuenta. «fin» llega una vez, cuando la página deja de existir. */
export class Sesion extends EventEmitter<Sucesos> {
  readonly #conexion: Conexion;
  readonly #id: string;

  constructor(conexion: Conexion, id: string) {
    super();
    this.#conexion = conexion;
    this.#id = id;
  }

  mandar<O extends keyof Ordenes>(orden: O, parametros?: Ordenes[O]): Promise<Respuestas[O]> {
    return this.#conexion.mandar(orden, parametros, this.#id);
  }
}
