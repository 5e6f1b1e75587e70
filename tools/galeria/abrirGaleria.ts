import { extname } from "node:path";
import { type BrowserContextOptions, chromium, type Page } from "playwright-core";
import { build, type Rolldown } from "vite";
import { buscarNavegador } from "../../main/anfitrion/navegador.ts";

const TIPOS: Readonly<Record<string, string>> = { ".html": "text/html", ".js": "text/javascript", ".css": "text/css" };

export interface Galeria extends AsyncDisposable {
  readonly pagina: Page;
  /** La carga de cero, con estos atributos en la raíz: `{ tema: "oliva-oscuro", densidad: "amplia" }`. */
  estrenar(atributos?: Readonly<Record<string, string>>): Promise<void>;
}

/** La galería en un Chromium de verdad, construida en memoria: ni deja ficheros ni ocupa un puerto. */
export async function abrirGaleria(opciones: BrowserContextOptions = {}): Promise<Galeria> {
  const configuracion = { configFile: "tools/galeria/vite.config.ts", logLevel: "error" } as const;
  const { output } = (await build({ ...configuracion, build: { write: false } })) as Rolldown.RolldownOutput;
  const ficheros = new Map(output.map((salida) => [`/${salida.fileName}`, salida]));

  const navegador = await chromium.launch({ executablePath: buscarNavegador()! });
  const pagina = await navegador.newPage({ locale: "es-ES", ...opciones });
  pagina.setDefaultTimeout(180_000); // sólo para lo que se cuelga
  pagina.on("pageerror", (fallo) => console.error(`[galería] ${fallo.stack}`));
  await pagina.route("http://galeria/**", (ruta) => {
    const nombre = new URL(ruta.request().url()).pathname;
    const fichero = ficheros.get(nombre === "/" ? "/index.html" : nombre);
    if (!fichero) return ruta.fulfill({ status: 404 });
    const cuerpo = fichero.type === "chunk" ? fichero.code : Buffer.from(fichero.source);
    return ruta.fulfill({ body: cuerpo, contentType: TIPOS[extname(fichero.fileName)] ?? "application/octet-stream" });
  });
  return {
    pagina,
    async estrenar({ pagina: cual = "", ...atributos } = {}) {
      await pagina.goto(`http://galeria/${cual}?${new URLSearchParams(atributos).toString()}`);
      await pagina.getByRole("main").waitFor();
      await pagina.evaluate("document.fonts.ready");
    },
    [Symbol.asyncDispose]: () => navegador.close(),
  };
}
