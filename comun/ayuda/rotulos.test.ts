import { readFileSync } from "node:fs";
import { glob } from "node:fs/promises";
import { join } from "node:path";
import { expect, test } from "vitest";
import { AYUDA } from "./catalogo.ts";

const RAIZ = join(import.meta.dirname, "../..");

/** Lo que se le dice a Orvela o se escribe, y los rótulos que se montan con lo que hay en cada momento. */
const SIN_ROTULO_FIJO = /^(?:dímelo ya|Borrar todo lo de .*|Oír desde el…|Guardar en (?:PDF|Markdown|SVG|PNG))$/;

test("cada botón que la guía manda pulsar está en alguna pantalla, con ese nombre", async () => {
  let pantallas = "";
  for await (const fichero of glob("{renderer,comun,main}/**/*.{ts,tsx}", { cwd: RAIZ })) {
    if (!/comun.ayuda|\.test\./.test(fichero)) pantallas += readFileSync(join(RAIZ, fichero), "utf8");
  }
  const juntas = pantallas.replaceAll('{" "}', " ").replace(/\s+/g, " ");
  const faltan = AYUDA.filter(({ estado }) => estado === "disponible").flatMap(({ id, donde, como = [] }) =>
    [donde, ...como]
      .flatMap((paso) => [...paso.matchAll(/«([^«»]+)»/g)].map(([, rotulo]) => rotulo!))
      .filter((rotulo) => !SIN_ROTULO_FIJO.test(rotulo) && !juntas.includes(rotulo))
      .map((rotulo) => `${id}: «${rotulo}»`),
  );
  expect(faltan).toEqual([]);
});
