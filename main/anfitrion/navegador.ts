import { type ChildProcess, execFileSync, spawn } from "node:child_process";
import { once } from "node:events";
import { existsSync, mkdirSync, rmSync, writeFileSync } from "node:fs";
import { homedir } from "node:os";
import { delimiter, join } from "node:path";
import type { Readable, Writable } from "node:stream";
import { ErrorDeUso } from "../../comun/errores.ts";
import { Conexion } from "./cdp.ts";
import { llamar } from "./instancia.ts";

/** Cada uno con el nombre por el que lo conoce el sistema. */
const EN_MAC = [
  ["Google Chrome", "com.google.chrome"],
  ["Chromium", "org.chromium.chromium"],
  ["Microsoft Edge", "com.microsoft.edgemac"],
  ["Brave Browser", "com.brave.browser"],
] as const;
const EN_WINDOWS = [
  "Google\\Chrome\\Application\\chrome.exe",
  "Chromium\\Application\\chrome.exe",
  "Microsoft\\Edge\\Application\\msedge.exe",
];
const EN_LINUX = [
  "chromium",
  "chromium-browser",
  "google-chrome-stable",
  "google-chrome",
  "microsoft-edge-stable",
  "microsoft-edge",
  "brave-browser",
];

/** El primer navegador de la familia de Chromium que haya en el ordenador; `ORVELA_NAVEGADOR` manda sobre la búsqueda. */
export const buscarNavegador = (): string | undefined => sitiosDelNavegador().find((ruta) => existsSync(ruta));

function sitiosDelNavegador(): string[] {
  const { env: entorno, platform: sistema } = process;
  if (entorno["ORVELA_NAVEGADOR"]) return [entorno["ORVELA_NAVEGADOR"]];
  if (sistema === "darwin") {
    const carpetas = ["/Applications", join(homedir(), "Applications")];
    return navegadoresDelMac().flatMap((nombre) =>
      carpetas.map((carpeta) => `${carpeta}/${nombre}.app/Contents/MacOS/${nombre}`),
    );
  }
  if (sistema === "win32") {
    const carpetas = [entorno["ProgramFiles"], entorno["ProgramFiles(x86)"], entorno["LOCALAPPDATA"]];
    return carpetas.flatMap((carpeta) => (carpeta ? EN_WINDOWS.map((ruta) => `${carpeta}\\${ruta}`) : []));
  }
  const carpetas = (entorno["PATH"] ?? "").split(delimiter);
  return EN_LINUX.flatMap((nombre) => carpetas.map((carpeta) => join(carpeta, nombre)));
}

/** El último, el que abre los enlaces: el sistema se los daría a la ventana de ORVELA, que es el mismo programa. */
export function navegadoresDelMac(): string[] {
  const deLosEnlaces = leerElDeLosEnlaces();
  return EN_MAC.toSorted(([, uno], [, otro]) => Number(uno === deLosEnlaces) - Number(otro === deLosEnlaces)).map(
    ([nombre]) => nombre,
  );
}

function leerElDeLosEnlaces(): string | undefined {
  try {
    const ajustes = ["read", "com.apple.LaunchServices/com.apple.launchservices.secure"];
    const dicho = execFileSync("defaults", ajustes, { encoding: "utf8", timeout: 5000, stdio: "pipe" });
    return /LSHandlerRoleAll = "?([\w.]+)"?;\s+LSHandlerURLScheme = https;/.exec(dicho)?.[1]?.toLowerCase();
  } catch {
    return undefined; // nadie ha elegido ninguno
  }
}

/** Abre una dirección en el navegador con el que el estudiante sale a internet, y no en la ventana de ORVELA. */
export function pasarAlDelEstudiante(direccion: string): void {
  const programa = buscarNavegador();
  if (!programa) return;
  const proceso = spawn(programa, [direccion], { stdio: "ignore", detached: true });
  proceso.on("error", (fallo) => console.error("[ventana] no se ha podido pasar un enlace:", fallo.message)).unref();
}

/**
 * El navegador es sólo la ventana: no sale a la red por su cuenta, no sincroniza y no enseña nada suyo.
 * `--test-type` quita la barra amarilla que saldría por cambiar la resolución de nombres.
 */
const OPCIONES = [
  "--remote-debugging-pipe",
  "--test-type",
  "--no-first-run",
  "--no-default-browser-check",
  "--hide-crash-restore-bubble",
  "--no-proxy-server",
  "--no-pings",
  "--disable-background-networking",
  "--disable-component-update",
  "--disable-sync",
  "--disable-extensions",
  "--disable-default-apps",
  "--disable-breakpad",
  "--disable-domain-reliability",
  "--password-store=basic",
  "--use-mock-keychain",
  // Edge en modo de compatibilidad, o cualquiera en una terminal de administrador, se abriría otra vez sin la tubería.
  "--edge-skip-compat-layer-relaunch",
  "--do-not-de-elevate",
  "--lang=es",
  "--accept-lang=es-ES,es",
  // Sin esto, un campo de fecha va en el orden del navegador: en uno en inglés, el 5 de marzo se lee como 3 de mayo.
  "--enable-blink-features=LangAttributeAwareFormControlUI",
  "--autoplay-policy=no-user-gesture-required",
  // Sin apagar HttpsUpgrades, un enlace «http:» llegaría como «https:» y se abriría fuera.
  "--disable-features=HttpsUpgrades,NetworkTimeServiceQuerying,Translate,MediaRouter,OptimizationHints",
];

/** La primera que convierte bytes en texto por sí sola, que es como viajan por el puente. */
const VERSION_MINIMA = 140;

const PREFERENCIAS = {
  download: { prompt_for_download: true },
  translate: { enabled: false },
  credentials_enable_service: false,
  // Sólo el Mac trae quien corrija lo que se escribe; en los demás, el navegador querría bajarse un diccionario.
  browser: { enable_spellchecking: process.platform === "darwin" },
};

export interface OpcionesDelNavegador {
  /** Carpeta propia del navegador: nunca la comparten dos procesos a la vez. */
  readonly perfil: string;
  readonly opciones?: readonly string[];
  /** El único nombre que puede resolver; sin él, ninguno. */
  readonly alcanza?: string;
}

export class Navegador {
  readonly conexion: Conexion;
  /** Se cumple cuando el proceso ha terminado y su carpeta queda libre. */
  readonly terminado: Promise<unknown>;
  readonly #proceso: ChildProcess;

  private constructor(proceso: ChildProcess) {
    this.#proceso = proceso;
    this.terminado = once(proceso, "exit");
    this.conexion = new Conexion(proceso.stdio[3] as Writable, proceso.stdio[4] as Readable);
  }

  static async abrir({ perfil, opciones = [], alcanza }: OpcionesDelNavegador): Promise<Navegador> {
    const programa = buscarNavegador();
    if (!programa) {
      throw new ErrorDeUso(
        "ORVELA necesita Chrome, Edge o Chromium y no ha encontrado ninguno. Instala uno, o di dónde está el tuyo con ORVELA_NAVEGADOR.",
      );
    }
    prepararPerfil(perfil);
    await quitarElCandado(perfil);
    const nombres = `MAP * ~NOTFOUND${alcanza ? `, EXCLUDE ${alcanza}` : ""}`;
    const argumentos = [`--user-data-dir=${perfil}`, `--host-resolver-rules=${nombres}`, ...OPCIONES, ...opciones];
    if (process.getuid?.() === 0) argumentos.push("--no-sandbox"); // con root no arranca de otro modo
    const proceso = spawn(programa, argumentos, {
      stdio: ["ignore", "ignore", "ignore", "pipe", "pipe"],
      env: { ...process.env, ...idiomaDelNavegador() },
      // En su propio grupo, para que un Ctrl+C en la terminal no cierre la ventana antes de que guarde.
      detached: process.platform !== "win32",
    });
    await once(proceso, "spawn");
    const navegador = new Navegador(proceso);
    const [{ product }] = await Promise.all([
      navegador.conexion.mandar("Browser.getVersion"),
      navegador.conexion.mandar("Target.setDiscoverTargets", { discover: true }),
      navegador.conexion.mandar("Browser.setDownloadBehavior", { behavior: "default", eventsEnabled: true }),
    ]);
    if (Number(/\/(\d+)/.exec(product)?.[1]) >= VERSION_MINIMA) return navegador;
    await navegador.cerrar();
    throw new ErrorDeUso(
      `ORVELA necesita la versión ${VERSION_MINIMA} del navegador, y la tuya es ${product}. Actualízalo.`,
    );
  }

  /** Pide el cierre y espera al proceso; si no acaba en dos segundos, lo mata. */
  async cerrar(): Promise<void> {
    this.conexion.mandar("Browser.close").catch(() => {});
    const plazo = setTimeout(() => this.#proceso.kill("SIGKILL"), 2000);
    await this.terminado;
    clearTimeout(plazo);
  }
}

/**
 * En Linux, en qué idioma van sus diálogos y con qué letras sabe escribir el nombre de un fichero: si el sistema no dice
 * UTF-8, «La célula.pdf» se guardaría como «download» y no se podría soltar en la ventana.
 */
function idiomaDelNavegador(): NodeJS.ProcessEnv {
  const { LC_ALL, LC_CTYPE, LANG } = process.env;
  const letras = LC_ALL || LC_CTYPE || LANG || "";
  return { LANGUAGE: "es", ...(/utf-?8/i.test(letras) ? {} : { LC_ALL: "C.UTF-8" }) };
}

function prepararPerfil(perfil: string): void {
  const preferencias = join(perfil, "Default", "Preferences");
  if (existsSync(preferencias)) return;
  mkdirSync(join(perfil, "Default"), { recursive: true, mode: 0o700 });
  writeFileSync(preferencias, JSON.stringify(PREFERENCIAS));
}

/**
 * Un corte de luz deja puesto el candado de la carpeta. Si el ordenador se llama ahora de otro modo, el navegador se cree
 * que lo puso otro y no abre. Aquí sólo entra ORVELA: si nadie contesta, no es de nadie.
 */
async function quitarElCandado(perfil: string): Promise<void> {
  if ((await llamar(join(perfil, "SingletonSocket"))) === "contesta") return;
  for (const parte of ["Lock", "Socket", "Cookie"]) rmSync(join(perfil, `Singleton${parte}`), { force: true });
}
