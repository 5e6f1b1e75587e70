import { mkdtempSync, readdirSync, readFileSync, rmSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { expect, onTestFinished, test } from "vitest";
import { darPorBueno, darPorBuenoDeUnaVez } from "./index.ts";
import { insistir, insistirDeUnaVez } from "./insistir.ts";

/** Falla con esos códigos, uno cada vez, y luego sale bien. */
function fallando(...codigos: string[]): () => string {
  return () => {
    const code = codigos.shift();
    if (code) throw Object.assign(new Error(code), { code });
    return "hecho";
  };
}

test("si el antivirus tiene cogido un fichero se insiste; con cualquier otro fallo, no", async () => {
  const aparte = (hacer: () => string) => insistir(async () => hacer());
  expect(await aparte(fallando("EPERM", "EACCES", "EBUSY"))).toBe("hecho");
  expect(insistirDeUnaVez(fallando("EBUSY", "EPERM"))).toBe("hecho");
  await expect(aparte(fallando("EBUSY", "ENOSPC"))).rejects.toThrow("ENOSPC");
  expect(() => insistirDeUnaVez(fallando("ENOENT"))).toThrow("ENOENT");
});

test("lo nuevo ocupa el sitio de lo viejo", async () => {
  const carpeta = mkdtempSync(join(tmpdir(), "orvela-disco-"));
  onTestFinished(() => rmSync(carpeta, { recursive: true }));
  const [aMedias, destino] = [join(carpeta, "a medias"), join(carpeta, "el bueno")];
  const sinEsperar = async (...rutas: [string, string]) => darPorBuenoDeUnaVez(...rutas);
  for (const [i, poner] of [darPorBueno, sinEsperar].entries()) {
    writeFileSync(destino, "viejo");
    writeFileSync(aMedias, `nuevo ${i}`);
    await poner(aMedias, destino);
    expect(readFileSync(destino, "utf8")).toBe(`nuevo ${i}`);
    expect(readdirSync(carpeta)).toEqual(["el bueno"]);
  }
});
