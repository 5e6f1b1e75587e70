import { EventEmitter } from "node:events";
import type { Protocol, Sesion } from "./cdp.ts";
import { ORIGEN } from "./origen.ts";

export const MUNDO_PRIVADO = "privado";

type Contexto = Protocol.Runtime.ExecutionContextDescription;
type Mundo = "publico" | "privado";
type OpcionesDeLlamada = Pick<
  Protocol.Runtime.callFunctionOnParameters,
  "awaitPromise" | "returnByValue" | "userGesture"
>;

/**
 * El documento de la interfaz que hay cargado ahora mismo, con sus dos mundos de guiones: el público, donde corre la
 * interfaz, y el privado, que sólo usa el anfitrión. «nuevo» llega con cada carga y «listo» cuando se puede usar.
 */
export class Documento extends EventEmitter<{ nuevo: []; listo: [] }> {
  readonly #sesion: Sesion;
  readonly #marco: string;
  readonly #contextos: Partial<Record<Mundo, Contexto>> = {};

  constructor(sesion: Sesion, marco: string) {
    super();
    this.#sesion = sesion;
    this.#marco = marco;
    sesion.on("Runtime.executionContextCreated", ({ context }) => this.#estrenar(context));
    sesion.on("Page.domContentEventFired", () => this.#contextos.privado && this.emit("listo"));
  }

  /** Sólo cuenta la interfaz servida desde su origen, no cualquier documento que acabe en esta pestaña. */
  #estrenar(contexto: Contexto): void {
    const { frameId, isDefault } = contexto.auxData as unknown as { frameId: string; isDefault: boolean };
    if (frameId !== this.#marco || contexto.origin !== ORIGEN) return;
    if (isDefault) this.#contextos.publico = contexto;
    if (contexto.name !== MUNDO_PRIVADO) return;
    this.#contextos.privado = contexto;
    this.emit("nuevo");
  }

  /** Número del mundo privado, que es de donde tiene que venir todo lo que llega por el puente. */
  get privado(): number | undefined {
    return this.#contextos.privado?.id;
  }

  /** Llama a una función escrita en texto; los datos van aparte, nunca metidos en ella. */
  async llamar(mundo: Mundo, funcion: string, datos: readonly unknown[], opciones: OpcionesDeLlamada = {}) {
    const contexto = this.#contextos[mundo];
    if (!contexto) throw new Error("La página no ha cargado todavía");
    const { result, exceptionDetails } = await this.#sesion.mandar("Runtime.callFunctionOn", {
      uniqueContextId: contexto.uniqueId,
      functionDeclaration: funcion,
      arguments: datos.map((value) => ({ value })),
      ...opciones,
    });
    if (exceptionDetails) throw new Error(exceptionDetails.exception?.description ?? exceptionDetails.text);
    return result;
  }
}
