import { join } from "node:path";
import Database from "better-sqlite3";
import { Programa } from "../../pruebas/extremo/programa.ts";
import { mediana, type Medida } from "./medida.ts";

const MUCHOS = 5000;
const POCOS = 20;
const LETRAS_POR_MATERIAL = 10_000;
const VECES = 5;

/** De pulsar «Biblioteca» a ver las primeras tarjetas con miles de materiales, frente a un curso recién empezado. */
export async function* medir(): AsyncGenerator<Medida> {
  await using orvela = await Programa.abrir();
  const lleno = await orvela.puente.estudios.crear({ nombre: "Lleno", asignaturas: [] });
  const vacio = await orvela.puente.estudios.crear({ nombre: "Recién empezado", asignaturas: [] });
  await orvela.salir();
  const base = new Database(join(orvela.datos, "orvela.db"));
  llenar(base, lleno, MUCHOS);
  llenar(base, vacio, POCOS);
  base.close();
  await orvela.arrancar();

  const abrir = async (curso: number) => {
    await orvela.puente.estudios.activar(curso);
    await orvela.pagina.reload();
    await orvela.pagina.waitForLoadState("networkidle");
    return orvela.pagina.evaluate(verTarjetas);
  };
  const [conMuchos, conPocos]: [number[], number[]] = [[], []];
  for (let vez = 0; vez < VECES; vez++) {
    conPocos.push(await abrir(vacio));
    conMuchos.push(await abrir(lleno));
  }
  const que = `primeras tarjetas de ${MUCHOS} materiales`;
  yield { que, valor: mediana(conMuchos), referencia: mediana(conPocos), unidad: "ms" };
}

function llenar(base: Database.Database, curso: number, cuantos: number): void {
  const meter = base.prepare(
    `INSERT INTO fuentes (tipo, origen, titulo, hash_contenido, bytes, estado, estudio_id, texto_bruto)
     VALUES ('pdf', 'arrastrar', ?, lower(hex(randomblob(32))), 120000, 'lista', ?, ?)`,
  );
  const texto = "La célula es la unidad de los seres vivos. ".repeat(LETRAS_POR_MATERIAL / 43);
  base.transaction(() => {
    for (let i = 0; i < cuantos; i++) meter.run(`Apuntes de la clase ${i}`, curso, texto);
  })();
}

/** Corre en la página. */
async function verTarjetas(): Promise<number> {
  const pintar = () => new Promise(requestAnimationFrame);
  const botones = [...document.querySelectorAll("nav button")] as HTMLElement[];
  const inicio = performance.now();
  botones.find(({ textContent }) => textContent.startsWith("Biblioteca"))!.click();
  while (!document.querySelector("[data-fuente]")) await pintar();
  await pintar();
  return performance.now() - inicio;
}
