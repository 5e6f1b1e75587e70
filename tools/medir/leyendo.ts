import { mkdtempSync, rmSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { AYUDA } from "../../comun/ayuda/catalogo.ts";
import { hacerPdf } from "../../pruebas/documentos.ts";
import { Programa } from "../../pruebas/extremo/programa.ts";
import type { Medida } from "./medida.ts";

const PAGINAS = 500;
const RENGLONES = 28;

/** La respuesta más lenta del núcleo mientras lee y guarda un libro de 500 páginas, frente a la más lenta en reposo. */
export async function* medir(): AsyncGenerator<Medida> {
  const carpeta = mkdtempSync(join(tmpdir(), "orvela-medir-"));
  const libro = join(carpeta, "libro.pdf");
  writeFileSync(libro, hacerPdf(escribirLibro()));
  {
    await using orvela = await Programa.abrir();
    await orvela.puente.estudios.crear({ nombre: "Segundo", asignaturas: [] });
    const referencia = await orvela.pagina.evaluate(peorRespuesta, 5000);
    await orvela.elegir(libro);
    await orvela.puente.fuentes.elegir(null);
    const valor = await orvela.pagina.evaluate(peorRespuesta, null);
    yield { que: "respuesta más lenta mientras se lee un PDF", valor, referencia, unidad: "ms" };
  }
  rmSync(carpeta, { recursive: true });
}

function escribirLibro(): { texto: string }[][] {
  const frases = AYUDA.flatMap(({ que, como = [], porque = "" }) => [que, ...como, porque]).join(" ");
  const texto = frases.replace(/[^\p{L}\p{N} .,]/gu, "");
  const renglon = (numero: number) => ({ texto: texto.slice((numero * 97) % (texto.length - 90)).slice(0, 90) });
  return Array.from({ length: PAGINAS }, (_, pagina) =>
    Array.from({ length: RENGLONES }, (_, i) => renglon(pagina * RENGLONES + i)),
  );
}

/** Corre en la página: pregunta sin parar durante un rato o, si no se dice cuánto, hasta que no quede nada por leer. */
async function peorRespuesta(rato: number | null): Promise<number> {
  const limite = performance.now() + (rato ?? Infinity);
  let peor = 0;
  for (let quedan = 1; performance.now() < limite && (rato !== null || quedan > 0);) {
    const inicio = performance.now();
    const { pendientes, corriendo } = await window.orvela.trabajos.carga();
    peor = Math.max(peor, performance.now() - inicio);
    quedan = pendientes + corriendo;
  }
  return peor;
}
