/**
 * Retrata la galería para mirarla: `npx node tools/galeria/retratar.ts tema=oliva-oscuro ancho=860 densidad=amplia`.
 * Los valores separados por comas se combinan; las imágenes quedan en dist/galeria/retratos.
 */
import { mkdirSync } from "node:fs";
import { chromium, type Page } from "playwright-core";
import { build, preview } from "vite";

const CARPETA = "dist/galeria/retratos";
const pedidos = Object.fromEntries(process.argv.slice(2).map((par) => par.split("=") as [string, string]));
const { tema = "ciruela-claro,ciruela-oscuro", ancho = "1440", movimiento, pulsar, trozo, ...atributos } = pedidos;

async function retratar(pagina: Page, base: string, unTema: string, unAncho: string): Promise<void> {
  await pagina.setViewportSize({ width: Number(unAncho), height: 900 });
  await pagina.goto(`${base}?${new URLSearchParams({ tema: unTema, ...atributos }).toString()}`);
  await pagina.evaluate("document.fonts.ready");
  for (const nombre of pulsar?.split(">") ?? [])
    await pagina.getByRole("button", { name: nombre, exact: true }).click();
  await pagina.waitForTimeout(350);
  const fichero = `${CARPETA}/${[trozo, unTema, unAncho, ...Object.values(atributos)].filter(Boolean).join("-")}.png`;
  if (trozo) await pagina.locator(trozo).first().screenshot({ path: fichero });
  else await pagina.screenshot({ path: fichero, fullPage: !pulsar });
  console.log(fichero);
}

mkdirSync(CARPETA, { recursive: true });
const configuracion = { configFile: "tools/galeria/vite.config.ts", logLevel: "error" } as const;
await build(configuracion);
const servidor = await preview({ ...configuracion, preview: { port: 0 } });
const navegador = await chromium.launch({ executablePath: process.env["CHROMIUM"] ?? "/usr/bin/chromium" });
try {
  const pagina = await navegador.newPage({ reducedMotion: movimiento === "no" ? "reduce" : "no-preference" });
  pagina.on("pageerror", (fallo) => console.error(fallo.message));
  pagina.on("console", (mensaje) => {
    if (mensaje.type() === "error") console.error(mensaje.text());
  });
  const base = servidor.resolvedUrls!.local[0]!;
  for (const unTema of tema.split(",")) {
    for (const unAncho of ancho.split(",")) await retratar(pagina, base, unTema, unAncho);
  }
} finally {
  await navegador.close();
  await servidor.close();
}
