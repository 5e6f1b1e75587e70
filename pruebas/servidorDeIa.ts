import { type ChatCompletionRequest, type FixtureOpts, type FixtureResponse, LLMock } from "@copilotkit/aimock";

export const CLAVES_DE_PRUEBA = {
  anthropic: "sk-ant-clave-de-prueba-que-no-vale",
  gemini: "AQ.clave-de-prueba-que-no-vale-en-ningun-sitio",
  openai: "sk-clave-de-prueba-que-no-vale",
  openrouter: "sk-or-clave-de-prueba-que-no-vale",
} as const;

interface PeticionRecibida {
  readonly modelo: string;
  readonly sistema: string;
  /** Todo lo demás, seguido. */
  readonly texto: string;
}

type Respuesta = string | FixtureResponse;

function leerPeticion({ model, messages }: ChatCompletionRequest): PeticionRecibida {
  const juntar = (deSistema: boolean) =>
    messages
      .filter(({ role }) => (role === "system") === deSistema)
      .map(({ content }) => (typeof content === "string" ? content : JSON.stringify(content)))
      .join("\n");
  return { modelo: model, sistema: juntar(true), texto: juntar(false) };
}

/** Contesta lo que se le diga en los protocolos de verdad: el programa no sabe que no habla con su proveedor. */
export class IaDePrueba {
  readonly #servidor = new LLMock({ port: 0, host: "127.0.0.1", chunkSize: 7 });
  #turnos: symbol[] = [];
  /** Las apunta ella: el servidor no se queda con las largas. */
  #recibidas: PeticionRecibida[] = [];

  async abrir(): Promise<void> {
    await this.#servidor.start();
    this.#servidor.on({ predicate: () => this.#turnos.length === 0 }, (peticion) => {
      this.#recibidas.push(leerPeticion(peticion));
      return { status: 400, error: { message: "la prueba no ha dicho qué contesta la inteligencia" } };
    });
  }
  cerrar = (): Promise<void> => this.#servidor.stop();

  get url(): string {
    return this.#servidor.url;
  }

  /** Para `programa({ entorno })`: el programa entero habla con esta inteligencia sin saberlo. */
  get entorno(): Readonly<Record<string, string>> {
    // Como dirección: una ruta con espacios se partiría en dos, y las de Windows no valen.
    const { href } = new URL("desviarIa.ts", import.meta.url);
    return { ORVELA_IA_DE_PRUEBA: this.url, NODE_OPTIONS: `--import=${href}` };
  }

  /**
   * Cada respuesta sirve para una petición, en el orden en que se ponen: un texto, o una entera con lo que pide, lo que
   * gasta o su error, como `{ content, usage }`, `{ toolCalls }` o `{ status, error }`. Una función hace lo que tenga que
   * pasar mientras se espera la respuesta, y la da.
   */
  contesta(respuesta: Respuesta | (() => Promise<Respuesta>), opciones?: FixtureOpts): this {
    const turno = Symbol("turno");
    this.#turnos.push(turno);
    const contestar = async (peticion: ChatCompletionRequest): Promise<FixtureResponse> => {
      this.#recibidas.push(leerPeticion(peticion));
      this.#turnos.shift();
      const dada = typeof respuesta === "function" ? await respuesta() : respuesta;
      return typeof dada === "string" ? { content: dada } : dada;
    };
    this.#servidor.on({ predicate: () => this.#turnos[0] === turno }, contestar, opciones);
    return this;
  }

  /** Lo que se le ha mandado, en orden. */
  get peticiones(): readonly PeticionRecibida[] {
    return this.#recibidas;
  }

  olvidar(): void {
    this.#recibidas = [];
    this.#turnos = [];
  }
}
