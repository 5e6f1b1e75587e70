import { readdirSync, readFileSync } from "node:fs";
import { join } from "node:path";
import { expect, test } from "vitest";
import { programa } from "./index.ts";

const orvela = await programa();
const SECRETO = "zurriburdina";

/** Al navegador le puede quedar un instante de vida, y en él aún quita ficheros suyos. */
function leer(ruta: string): Buffer {
  try {
    return readFileSync(ruta);
  } catch (fallo) {
    if ((fallo as NodeJS.ErrnoException).code === "ENOENT") return Buffer.alloc(0);
    throw fallo;
  }
}

/**
 * Los ficheros de la carpeta de datos que llevan dentro la palabra, escrita como sea. La copia de la semana no cuenta: es
 * para tener el Diario en ella, y en un ordenador lento le da tiempo a hacerse.
 */
function dondeEsta(palabra: string): string[] {
  const buscadas = [Buffer.from(palabra), Buffer.from(palabra, "utf16le")];
  return readdirSync(orvela.datos, { recursive: true, withFileTypes: true })
    .filter((cosa) => cosa.isFile() && !cosa.name.startsWith("de_la_noche_"))
    .map((cosa) => join(cosa.parentPath, cosa.name))
    .filter((ruta) => buscadas.some((buscada) => leer(ruta).includes(buscada)))
    .map((ruta) => ruta.slice(orvela.datos.length + 1));
}

test("lo que se escribe en el Diario sólo está en la base de datos, y al borrar el día no queda en ninguna parte", async () => {
  const { pagina } = orvela;
  await orvela.irA("Diario");
  await pagina.getByLabel("Lo que quieras escribir").click();
  // Lo bastante largo para que ocupe varias páginas del fichero.
  await pagina.keyboard.insertText(`${SECRETO} y más cosas mías. `.repeat(400));
  await pagina.keyboard.type(`Hoy ${SECRETO}`);
  await pagina.getByText(/^Guardado a las/).waitFor();
  await pagina.getByLabel("Añadir una etiqueta").click();
  await pagina.keyboard.type(SECRETO);
  await pagina.keyboard.press("Enter");
  await pagina.getByRole("tab", { name: "Buscar" }).click();
  await pagina.getByRole("searchbox").fill(SECRETO);
  await pagina
    .getByText(/^\d\d\/\d\d\/\d{4}/)
    .first()
    .waitFor();
  await orvela.salir();
  expect(dondeEsta(SECRETO)).toEqual(["orvela.db"]);

  await orvela.arrancar();
  await orvela.irA("Diario");
  await orvela.pagina.getByRole("tab", { name: "Buscar" }).click(); // puede que ya no sea el mismo día
  await orvela.pagina
    .getByText(/^\d\d\/\d\d\/\d{4}/)
    .first()
    .click();
  await orvela.pagina.getByRole("button", { name: "Borrar el día" }).click();
  await orvela.pagina.getByRole("button", { name: "Borrar", exact: true }).click();
  await expect.poll(() => orvela.pagina.getByLabel("Lo que quieras escribir").inputValue()).toBe("");
  await orvela.matar(); // ni siquiera hace falta cerrar bien
  expect(dondeEsta(SECRETO)).toEqual([]);
});
