import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { abrirBase, cerrarBase } from "../main/datos/index.ts";

/** Una carpeta con la base recién creada y abierta, hasta que termina quien la pide: `using base = baseParaMedir()`. */
export function baseParaMedir(): Disposable & { readonly carpeta: string } {
  const carpeta = mkdtempSync(join(tmpdir(), "orvela-medir-"));
  const { log } = console;
  console.log = () => {}; // la base cuenta cómo se crea, y aquí sólo salen cifras
  abrirBase(carpeta);
  console.log = log;
  return {
    carpeta,
    [Symbol.dispose]() {
      cerrarBase();
      rmSync(carpeta, { recursive: true, force: true });
    },
  };
}
