import { readFileSync } from "node:fs";
import { glob } from "node:fs/promises";
import { join } from "node:path";
import { expect, test } from "vitest";
import { AYUDA } from "./catalogo.ts";

const RAIZ = join(import.meta.dirname, "../..");

/** «Una asignatura», lo que se escribe o se le dice a Orvela, y los rótulos que se montan con lo que hay. */
const SIN_ROTULO_FIJO =
  /^(?:Una? .*|La hoja del día|dímelo ya|Borrar todo lo de .*|Oír desde el…|Guardar en (?:PDF|Markdown|SVG|PNG))$/;

test("cada sitio y cada botón que nombra la guía está en alguna pantalla, con ese nombre", async () => {
  let pantallas = "";
  for await (const fichero of glob("{renderer,comun,main}/**/*.{ts,tsx}", { cwd: RAIZ })) {
    if (!/comun.ayuda|\.test\./.test(fichero)) pantallas += readFileSync(join(RAIZ, fichero), "utf8");
  }
  const juntas = pantallas.replaceAll('{" "}', " ").replace(/\s+/g, " ");
  const faltan = AYUDA.filter(({ estado }) => estado === "disponible").flatMap(({ id, donde, como = [] }) => {
    const pulsables = [donde, ...como].flatMap((paso) => [...paso.matchAll(/«([^«»]+)»/g)].map(([, uno]) => uno!));
    return [...donde.split(" → ").slice(1), ...pulsables]
      .filter((rotulo) => !SIN_ROTULO_FIJO.test(rotulo) && !juntas.includes(rotulo))
      .map((rotulo) => `${id}: «${rotulo}»`);
  });
  expect(faltan).toEqual([]);
});
