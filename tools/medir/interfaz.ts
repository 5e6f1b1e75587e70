import { readFileSync } from "node:fs";
import { resolve } from "node:path";
import { gzipSync } from "node:zlib";
import { build } from "rolldown";
import { Programa } from "../../pruebas/extremo/programa.ts";
import { mediana, type Medida } from "./medida.ts";

const INTERFAZ = resolve(import.meta.dirname, "../../dist/renderer");
const VECES = 15;

/** Lo que se nota al usarla: cuánto pesa abrirla y cuánto tarda otra sección. */
export async function* medir(): AsyncGenerator<Medida> {
  yield {
    que: "carga antes de pintar",
    valor: pesarLaPrimeraCarga(),
    referencia: await pesarReactASolas(),
    unidad: "kB",
  };
  yield* medirCambioDeSeccion();
}

const enKilos = (contenido: string | Uint8Array) => gzipSync(contenido).length / 1000;

/** Los guiones y hojas que nombra la página: todo lo demás llega cuando hace falta. */
function pesarLaPrimeraCarga(): number {
  const pagina = readFileSync(`${INTERFAZ}/index.html`, "utf8");
  const ficheros = [...pagina.matchAll(/(?:src|href)="(\.\/[^"]+\.(?:js|css))"/g)].map(([, ruta]) => ruta!);
  return ficheros.reduce((suma, ruta) => suma + enKilos(readFileSync(resolve(INTERFAZ, ruta))), enKilos(pagina));
}

/** Una página que sólo dice hola, con React. */
async function pesarReactASolas(): Promise<number> {
  const hola = `
    import { createElement } from "react";
    import { createRoot } from "react-dom/client";
    createRoot(document.body).render(createElement("h1", null, "Hola"));`;
  const { output } = await build({
    input: "hola",
    plugins: [
      { name: "hola", resolveId: (id) => (id === "hola" ? id : null), load: (id) => (id === "hola" ? hola : null) },
    ],
    platform: "browser",
    transform: { define: { "process.env.NODE_ENV": '"production"' } },
    output: { minify: true },
    write: false,
  });
  return enKilos(output[0].code);
}

/** De pulsar el atajo a tener la otra sección pintada, frente a cambiar una palabra de la página. */
async function* medirCambioDeSeccion(): AsyncGenerator<Medida> {
  await using orvela = await Programa.abrir();
  await orvela.puente.ajustes.escribir("animaciones", "ninguna");
  await orvela.pagina.reload({ waitUntil: "networkidle" });
  const { seccion, palabra } = await orvela.pagina.evaluate(async (veces) => {
    const titulo = document.querySelector("h1")!;
    const pintado = () => new Promise((seguir) => requestAnimationFrame(() => setTimeout(seguir)));
    const cronometrar = async (cambiar: () => void, hecho: () => boolean) => {
      const inicio = performance.now();
      cambiar();
      do await pintado();
      while (!hecho());
      return performance.now() - inicio;
    };
    const ir = (key: string, nombre: string) =>
      cronometrar(
        () => void window.dispatchEvent(new KeyboardEvent("keydown", { key, ctrlKey: true })),
        () => titulo.textContent === nombre && !document.querySelector("[data-cargando-seccion]"),
      );
    await ir("2", "Estudios"); // la primera vez se trae la página, y eso no se mide
    const tiempos = { seccion: [] as number[], palabra: [] as number[] };
    for (let vez = 0; vez < veces; vez++) {
      await ir("3", "Biblioteca");
      tiempos.seccion.push(await ir("2", "Estudios"));
      tiempos.palabra.push(
        await cronometrar(
          () => (document.title = `Vez ${vez}`),
          () => true,
        ),
      );
    }
    return tiempos;
  }, VECES);
  yield { que: "cambiar de sección", valor: mediana(seccion), referencia: mediana(palabra), unidad: "ms" };
}
