import { once } from "node:events";
import { chmodSync, existsSync, mkdtempSync, readFileSync, renameSync, rmSync, writeFileSync } from "node:fs";
import { type AddressInfo, createServer, type Socket } from "node:net";
import { tmpdir } from "node:os";
import { delimiter, join } from "node:path";

/** Lo que hace la orden «plaud», con otro programa por delante como en las que deja npm. */
const PLAUD = `
cd "$PLAUD_DE_PRUEBA"
echo "$*" >>llamadas
if [ -f "averia$1" ]; then . "./averia$1"; fi
if [ "$1" = --version ]; then echo 1.4.0; exit; fi
if [ "$1" = login ]; then : >sesion; exit; fi
if [ ! -f sesion ]; then echo 'Session expired. Run: plaud login' >&2; exit 2; fi
if [ "$1" = files ]; then cat files.json; exit; fi
cat "de-$2.json" 2>/dev/null || echo '{"segments":null}'`;

interface LoQueHayEnPlaud {
  readonly sesion?: boolean;
  readonly grabaciones?: readonly object[];
  /** La de cada grabación, por su identificador. La que falta es que aún se está haciendo. */
  readonly transcripciones?: Readonly<Record<string, readonly object[]>>;
}

/**
 * El ordenador de quien tiene una grabadora: la orden «plaud» del fabricante, y el Node y el npm con los que se instala.
 * Todas son guiones del intérprete, y ninguna sale de aquí.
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

  constructor() {
    this.poner({ sesion: true, grabaciones: [] });
    this.orden("node", "echo v24.1.0");
    this.orden("npm", `cd "$PLAUD_DE_PRUEBA"; echo "npm $*" >>llamadas; mv sin-instalar plaud`);
    this.orden("plaud", PLAUD);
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
    this.averiar(peticion, `"${process.execPath}" -e 'net.connect(${port}, "127.0.0.1")'`);
  }

  /** Cuántos hay ahora mismo así. */
  readonly callados = (): number => this.#callados.size;

  desinstalar(): void {
    renameSync(join(this.carpeta, "plaud"), join(this.carpeta, "sin-instalar"));
  }

  orden(nombre: string, hacer: string): void {
    this.#escribir(nombre, `#!/bin/sh\n${hacer}\n`);
    chmodSync(join(this.carpeta, nombre), 0o755);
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
