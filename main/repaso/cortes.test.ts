import { spawn } from "node:child_process";
import { once } from "node:events";
import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { expect, onTestFinished, test } from "vitest";
import { abrirBase, cerrarBase, consultarTodas, consultarUna } from "../datos/index.ts";

const modulo = (ruta: string) => JSON.stringify(new URL(ruta, import.meta.url).href);

/** Otro programa que contesta una tarjeta tras otra y dice cuántas lleva guardadas, hasta que lo matan. */
const CONTESTAR_SIN_PARAR = (carpeta: string) => `
  import { writeSync } from "node:fs";
  const { abrirBase, insertarFila } = await import(${modulo("../datos/index.ts")});
  const { ponerCursoActivo } = await import(${modulo("../cursos/index.ts")});
  const { contestarTarjeta } = await import(${modulo("contestarTarjeta.ts")});
  abrirBase(${JSON.stringify(carpeta)});
  insertarFila("estudios", { id: 1, nombre: "Segundo" });
  ponerCursoActivo(1);
  for (let id = 1; id <= 50; id++) insertarFila("tarjetas", { id, estudio_id: 1, anverso: "a", reverso: "b" });
  for (let van = 0; ; van++) {
    contestarTarjeta(1 + (van % 50), 3, 5);
    writeSync(1, "\\n" + (van + 1));
  }`;

test("matado mientras se contesta, no falta ninguna respuesta ni se cuenta dos veces", async () => {
  const carpeta = mkdtempSync(join(tmpdir(), "orvela-repaso-cortado-"));
  const programa = spawn(process.execPath, ["--input-type=module", "-e", CONTESTAR_SIN_PARAR(carpeta)], {
    stdio: ["ignore", "pipe", "inherit"],
  });
  onTestFinished(() => {
    cerrarBase();
    rmSync(carpeta, { recursive: true });
  });
  let salida = "";
  programa.stdout.setEncoding("utf8").on("data", (trozo: string) => {
    salida += trozo;
    if (/\n300\b/.test(salida)) programa.kill("SIGKILL");
  });
  await once(programa, "close");

  abrirBase(carpeta);
  const dichas = Number(salida.split("\n").at(-1));
  const { guardadas } = consultarUna<{ guardadas: number }>("SELECT COUNT(*) AS guardadas FROM repasos")!;
  expect(dichas).toBeGreaterThanOrEqual(300);
  expect([dichas, dichas + 1]).toContain(guardadas); // la última pudo guardarse sin que diera tiempo a decirlo
  const descuadradas = consultarTodas(
    `SELECT id, repeticiones FROM tarjetas t
     WHERE repeticiones <> (SELECT COUNT(*) FROM repasos WHERE tarjeta_id = t.id)`,
  );
  expect(descuadradas).toEqual([]);
});
