import { once } from "node:events";
import { existsSync, mkdtempSync, readFileSync, renameSync, rmSync, writeFileSync } from "node:fs";
import { type AddressInfo, createServer, type Socket } from "node:net";
import { tmpdir } from "node:os";
import { delimiter, join } from "node:path";
import { programaDePrueba } from "./programaDePrueba.ts";

const APUNTAR = `
process.chdir(process.env.PLAUD_DE_PRUEBA);
const [peticion, id] = process.argv.slice(2);
const apuntar = (...antes) => fs.appendFileSync("llamadas", [...antes, ...process.argv.slice(2)].join(" ") + "\\n");`;

/** Lo que hace la orden «plaud». */
const PLAUD = `${APUNTAR}
apuntar();
if (fs.existsSync("averia" + peticion)) eval(fs.readFileSync("averia" + peticion, "utf8"));
else if (peticion === "--version") console.log("1.4.0");
else if (peticion === "login") fs.writeFileSync("sesion", "");
else if (!fs.existsSync("sesion")) {
  console.error("Session expired. Run: plaud login");
  process.exitCode = 2;
} else {
  const fichero = peticion === "files" ? "files.json" : "de-" + id + ".json";
  console.log(fs.existsSync(fichero) ? fs.readFileSync(fichero, "utf8") : '{"segments":null}');
}`;

interface LoQueHayEnPlaud {
  readonly sesion?: boolean;
  readonly grabaciones?: readonly object[];
  /** La de cada grabación, por su identificador. La que falta es que aún se está haciendo. */
  readonly transcripciones?: Readonly<Record<string, readonly object[]>>;
}

/**
 * El ordenador de quien tiene una grabadora: la orden «plaud» del fabricante, y el Node y el npm con los que se instala.
 * Ninguna sale de aquí.
 */
export class PlaudDePrueba {
  readonly carpeta = mkdtempSync(join(tmpdir(), "orvela-plaud-"));
  readonly entorno = {
    PATH: `${this.carpeta}${delimiter}${process.env["PATH"]}`,
    PLAUD_DE_PRUEBA: this.carpeta,
  };

  readonly #callados = new Set<Socket>();
  readonly #servidor = createServer((programa) => {
    this.#callados.add(programa);
    programa.on("error", () => {}).resume(); // al que matan se le corta la línea
    programa.on("close", () => this.#callados.delete(programa));
  });

  readonly #plaud = this.orden("plaud", PLAUD);

  constructor() {
    this.poner({ sesion: true, grabaciones: [] });
    this.orden("node", 'console.log("v24.1.0")');
    const instalar = `fs.renameSync("sin-instalar", ${JSON.stringify(this.#plaud)})`;
    this.orden("npm", `${APUNTAR}\napuntar("npm");\n${instalar};`);
  }

  poner({ sesion, grabaciones, transcripciones = {} }: LoQueHayEnPlaud): void {
    if (sesion === true) this.#escribir("sesion", "");
    if (sesion === false) rmSync(join(this.carpeta, "sesion"), { force: true });
    if (grabaciones) this.#escribir("files.json", JSON.stringify({ files: grabaciones }));
    for (const [id, segments] of Object.entries(transcripciones)) {
      this.#escribir(`de-${id}.json`, JSON.stringify({ segments }));
    }
  }

  /** Lo que hace «plaud» con esa petición en vez de contestarla; sin nada, vuelve a ir bien. */
  averiar(peticion: "files" | "--version", hacer?: string): void {
    if (hacer === undefined) rmSync(join(this.carpeta, `averia${peticion}`), { force: true });
    else this.#escribir(`averia${peticion}`, hacer);
  }

  /** No contesta ni termina hasta que lo maten. */
  async callar(peticion: "files"): Promise<void> {
    this.#servidor.listen(0, "127.0.0.1");
    await once(this.#servidor, "listening");
    const { port } = this.#servidor.address() as AddressInfo;
    const callarse = JSON.stringify(`net.connect(${port}, "127.0.0.1")`);
    this.averiar(peticion, `require("node:child_process").spawnSync(process.execPath, ["-e", ${callarse}])`);
  }

  /** Cuántos hay ahora mismo así. */
  readonly callados = (): number => this.#callados.size;

  desinstalar(): void {
    renameSync(this.#plaud, join(this.carpeta, "sin-instalar"));
  }

  orden(nombre: string, hacer: string): string {
    return programaDePrueba(this.carpeta, nombre, hacer);
  }

  /** Con qué se ha llamado a las órdenes desde la última vez que se preguntó. */
  llamadas(): string[] {
    const fichero = join(this.carpeta, "llamadas");
    const todas = existsSync(fichero) ? readFileSync(fichero, "utf8").trimEnd().split("\n") : [];
    rmSync(fichero, { force: true });
    return todas;
  }

  cerrar(): void {
    this.#servidor.close();
    rmSync(this.carpeta, { recursive: true, force: true, maxRetries: 10 });
  }

  #escribir(nombre: string, contenido: string): void {
    writeFileSync(join(this.carpeta, nombre), contenido);
  }
}
