/**
 * Retrata la galería para mirarla: `npx node tools/galeria/retratar.ts tema=oliva-oscuro ancho=860 densidad=amplia`.
 * Los temas y anchos separados por comas se combinan; las imágenes quedan en dist/galeria.
 */
import { mkdirSync } from "node:fs";
import { abrirGaleria } from "./abrirGaleria.ts";

const CARPETA = "dist/galeria";
const pedidos = Object.fromEntries(process.argv.slice(2).map((par) => par.split("=") as [string, string]));
const { tema = "ciruela-claro,ciruela-oscuro", ancho = "1440", movimiento, pulsar, ...atributos } = pedidos;

mkdirSync(CARPETA, { recursive: true });
await using galeria = await abrirGaleria({ reducedMotion: movimiento === "no" ? "reduce" : "no-preference" });
const { pagina } = galeria;

for (const unTema of tema.split(",")) {
  for (const unAncho of ancho.split(",")) {
    await pagina.setViewportSize({ width: Number(unAncho), height: 900 });
    await galeria.estrenar({ tema: unTema, ...atributos });
    for (const name of pulsar?.split(">") ?? []) await pagina.getByRole("button", { name, exact: true }).click();
    await pagina.waitForTimeout(350);
    const path = `${CARPETA}/${[unTema, unAncho, ...Object.values(atributos)].join("-")}.png`;
    await pagina.screenshot({ path, fullPage: !pulsar });
    console.log(path);
  }
}
