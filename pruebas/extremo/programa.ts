import { randomBytes } from "node:crypto";
import { type ChildProcess, spawn } from "node:child_process";
import { once } from "node:events";
import { existsSync, mkdtempSync, readFileSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join, resolve } from "node:path";
import { type Browser, type CDPSession, chromium, type Locator, type Page } from "playwright-core";
import { PLANO_DEL_PUENTE } from "../../bridge/canales.ts";
import { type Entorno, montarPuente, type Puente } from "../../bridge/puente.ts";
import { vigilarLasPulsaciones } from "./manos.ts";

const RAIZ = resolve(import.meta.dirname, "../..");
/** Sólo para lo que se cuelga: un ordenador muy ocupado tarda diez veces más en todo. */
const PLAZO = 60_000;

/** Como dirección: Node no admite aquí las rutas de Windows. */
const IRSE_CON_LA_PRUEBA = new URL("irseConLaPrueba.mjs", import.meta.url).href;

export interface OpcionesDelPrograma {
  /** Carpeta de datos que ya existe; sin ella se estrena una y se borra al cerrar. */
  readonly datos?: string;
  /** Variables de entorno de más. */
  readonly entorno?: Readonly<Record<string, string>>;
  /** Con la ventana a la vista, en la pantalla que diga DISPLAY. */
  readonly visible?: boolean;
  /** Sin tarjeta gráfica, dibujar es lo que más cuesta: pasa todo, pero más deprisa, y se pinta diez veces más pequeño. */
  readonly aprisa?: boolean;
}

/** El programa entero, tal como lo abre el estudiante, con las manos de la prueba en su ventana. */
export class Programa implements AsyncDisposable {
  readonly datos: string;
  readonly #opciones: OpcionesDelPrograma;
  readonly #llave = randomBytes(32).toString("hex");
  #proceso!: ChildProcess;
  #navegador: Browser | undefined;
  #pagina: Page | undefined;
  #sesion: CDPSession | undefined;
  #registro = "";

  private constructor(opciones: OpcionesDelPrograma) {
    this.#opciones = opciones;
    this.datos = opciones.datos ?? mkdtempSync(join(tmpdir(), "orvela-extremo-"));
  }

  static async abrir(opciones: OpcionesDelPrograma = {}): Promise<Programa> {
    const programa = new Programa(opciones);
    await programa.arrancar();
    return programa;
  }

  /** La página de verdad, con todo lo que sabe hacer Playwright. */
  get pagina(): Page {
    if (!this.#pagina) throw new Error(`El programa no tiene ventana.\n${this.#registro}`);
    return this.#pagina;
  }

  /** Todo lo que el programa ha escrito en la terminal desde que arrancó. */
  get registro(): string {
    return this.#registro;
  }

  get proceso(): ChildProcess {
    return this.#proceso;
  }

  /** El puente con sus tipos, para preparar datos o mirar qué ha quedado guardado: `orvela.puente.temas.listar(3)`. */
  readonly puente: Puente = montarPuente(
    PLANO_DEL_PUENTE,
    {
      pedir: (canal, args) => {
        const [miembro, operacion] = PLANO_DEL_PUENTE.find((fila) => fila[3] === canal)!;
        return this.pagina.evaluate(
          ([miembro, operacion, args]) => {
            const { orvela } = globalThis as unknown as { orvela: Record<string, never> };
            const donde: Record<string, (...args: unknown[]) => unknown> = miembro === null ? orvela : orvela[miembro]!;
            return donde[operacion]!(...args);
          },
          [miembro, operacion, args] as const,
        );
      },
      enviar: () => {},
      escuchar: () => () => {},
    },
    {} as Entorno,
  );

  async arrancar(): Promise<void> {
    rmSync(this.#chivato, { force: true });
    this.#registro = "";
    this.#proceso = spawn(process.execPath, ["--import", IRSE_CON_LA_PRUEBA, join(RAIZ, "dist/main/orvela.js")], {
      stdio: ["pipe", "pipe", "pipe"],
      env: {
        ...process.env,
        ORVELA_DATOS: this.datos,
        ORVELA_LLAVE: this.#llave,
        ORVELA_DEPURAR: "0",
        ORVELA_OCULTA: this.#opciones.visible ? "" : "1",
        ...this.#opciones.entorno,
      },
    });
    for (const salida of [this.#proceso.stdout!, this.#proceso.stderr!]) {
      salida.setEncoding("utf8").on("data", (texto: string) => (this.#registro += texto));
    }
    await this.espera(/\babierta en \d+ ms/);
    await this.mirar();
  }

  /** El navegador deja aquí escrito por qué puerto se le puede mirar. */
  get #chivato(): string {
    return join(this.datos, "navegador", "ventana", "DevToolsActivePort");
  }

  /** Se engancha a la ventana. Sólo hace falta llamarla si la ventana es otra o su página se ha caído. */
  async mirar(): Promise<void> {
    await this.#navegador?.close();
    const [puerto] = readFileSync(this.#chivato, "utf8").split("\n");
    this.#navegador = await chromium.connectOverCDP(`http://127.0.0.1:${puerto}`);
    this.#pagina = this.#navegador.contexts()[0]!.pages()[0]!;
    this.#pagina.setDefaultTimeout(PLAZO);
    await vigilarLasPulsaciones(this.#pagina, PLAZO);
    if (this.#opciones.aprisa) await this.#darPrisa();
    const sesion = await this.#navegador.newBrowserCDPSession();
    await sesion.send("Browser.setDownloadBehavior", { behavior: "allow", downloadPath: this.guardado });
  }

  async #darPrisa(): Promise<void> {
    this.#sesion = await this.pagina.context().newCDPSession(this.pagina);
    await this.#sesion.send("Animation.enable");
    await this.#sesion.send("Animation.setPlaybackRate", { playbackRate: 10 });
    await this.#pintarEnPequeno(0, 0); // con las medidas que tenga
  }

  /** Sólo cambia lo que se pinta: para la página y para quien la pulsa, todo mide lo mismo y está en el mismo sitio. */
  async #pintarEnPequeno(width: number, height: number): Promise<void> {
    const viewport = { x: 0, y: 0, width: 1, height: 1, scale: 0.1 };
    const medidas = { width, height, deviceScaleFactor: 0, mobile: false, viewport };
    await this.#sesion?.send("Emulation.setDeviceMetricsOverride", medidas);
  }

  /** Espera a que salga algo en el registro; si el programa termina antes, falla y lo enseña entero. */
  async espera(texto: RegExp): Promise<void> {
    const limite = Date.now() + PLAZO;
    while (!texto.test(this.#registro)) {
      if (this.#proceso.exitCode !== null || Date.now() > limite) {
        throw new Error(`No ha salido ${texto} (fin: ${this.#proceso.exitCode}). El registro dice:\n${this.#registro}`);
      }
      await new Promise((seguir) => setTimeout(seguir, 20));
    }
  }

  /** Lo cierra como lo haría el sistema y devuelve con qué estado ha terminado. */
  async salir(senal: NodeJS.Signals = "SIGTERM"): Promise<number | null> {
    await this.#navegador?.close();
    this.#pagina = undefined;
    if (this.#proceso.exitCode === null && this.#proceso.signalCode === null) {
      // Windows no sabe pedirle a un programa que termine: se le cierra la entrada, y él hace como si se lo pidieran.
      if (senal === "SIGTERM") this.#proceso.stdin!.end();
      else this.#proceso.kill(senal);
      await once(this.#proceso, "exit");
    }
    return this.#proceso.exitCode;
  }

  async reiniciar(): Promise<void> {
    await this.salir();
    await this.arrancar();
  }

  /** Como un corte de luz: nadie tiene tiempo de guardar nada. */
  async matar(): Promise<void> {
    await this.salir("SIGKILL");
  }

  /** Con el PIN que ponen las pruebas. */
  async abrirElCandado(): Promise<void> {
    await this.pagina.getByLabel("PIN", { exact: true }).fill("2468");
    await this.pagina.keyboard.press("Enter");
  }

  async bloquearYAbrir(): Promise<void> {
    await this.puente.app.bloquear().catch(() => {}); // la ventana se recarga sin llegar a contestar
    await this.abrirElCandado();
  }

  /** Va a una sección por la barra, con el teclado, y espera a que no quede nada de la de antes. */
  async irA(seccion: string): Promise<void> {
    const entrada = this.pagina.getByRole("navigation", { name: "Secciones" }).getByRole("button", { name: seccion });
    // De una vez: recién abierto el candado, la sección puede cambiar sola entre una pregunta y la otra.
    const laDeAntes = await entrada.evaluateHandle((boton) =>
      boton.hasAttribute("aria-current") ? null : document.querySelector("#contenido > *"),
    );
    await entrada.press("Enter");
    await this.pagina.waitForFunction(
      (hoja) => !hoja?.isConnected && document.querySelector("#contenido > *")?.getAnimations().length === 0,
      laDeAntes,
    );
  }

  /** Cambia el aspecto en los ajustes y recarga: `tema("ciruela-oscuro")`. */
  async tema(nombre: string): Promise<void> {
    const [paleta = "", modo = ""] = nombre.split("-");
    await this.puente.ajustes.escribir("tema_paleta", paleta);
    await this.puente.ajustes.escribir("tema_modo", modo);
    await this.pagina.reload();
  }

  async medidas(ancho: number, alto: number): Promise<void> {
    await this.pagina.setViewportSize({ width: ancho, height: alto });
    await this.#pintarEnPequeno(ancho, alto);
  }

  async foto(fichero: string): Promise<void> {
    await this.pagina.screenshot({ path: fichero, animations: "disabled" });
  }

  /** Carpeta donde acaba lo que el programa guarda preguntando dónde: aquí nadie puede contestar a ese diálogo. */
  get guardado(): string {
    return join(this.datos, "guardado");
  }

  /** Contesta con estos ficheros al próximo diálogo de abrir. Sin avisar antes, es como si se cancelara. */
  async elegir(...rutas: string[]): Promise<void> {
    const sesion = await this.pagina.context().newCDPSession(this.pagina);
    await sesion.send("Page.enable");
    await sesion.send("Page.setInterceptFileChooserDialog", { enabled: true });
    const files = rutas.map((ruta) => resolve(ruta));
    sesion.once("Page.fileChooserOpened", ({ backendNodeId }) => {
      void sesion
        .send("DOM.setFileInputFiles", { backendNodeId: backendNodeId!, files })
        .then(() => sesion.detach().catch(() => {})); // la prueba puede haber cerrado ya el programa
    });
  }

  /** Suelta ficheros del disco sobre algo de la página, como si vinieran del explorador. */
  async soltar(donde: Locator, ...rutas: string[]): Promise<void> {
    const caja = (await donde.boundingBox())!;
    const sitio = { x: caja.x + caja.width / 2, y: caja.y + caja.height / 2 };
    const sesion = await this.pagina.context().newCDPSession(this.pagina);
    const data = { items: [], files: rutas.map((ruta) => resolve(ruta)), dragOperationsMask: 1 };
    for (const type of ["dragEnter", "dragOver", "drop"] as const) {
      await sesion.send("Input.dispatchDragEvent", { type, ...sitio, data });
    }
    await sesion.detach();
  }

  async cerrar(): Promise<void> {
    await this.salir();
    if (!this.#opciones.datos && existsSync(this.datos)) {
      rmSync(this.datos, { recursive: true, force: true, maxRetries: 5, retryDelay: 200 });
    }
  }

  [Symbol.asyncDispose](): Promise<void> {
    return this.cerrar();
  }
}
