import type { RunOptions } from "axe-core";
import { expect, test } from "vitest";
import { paletasDeColor } from "../../comun/aspecto/paletas.ts";
import { programa } from "./index.ts";
import { COLORES, ponerColores, reparos } from "./reparos.ts";

const orvela = await programa();
const { pagina } = orvela;

test("el marco, un diálogo y un panel los puede usar cualquiera en todos los temas", async () => {
  await orvela.puente.estudios.crear({ nombre: "2.º de Bachillerato", asignaturas: [{ nombre: "Biología" }] });
  await orvela.puente.ajustes.escribir("animaciones", "ninguna");
  await pagina.reload();
  const curso = pagina.getByRole("button", { name: /2\.º de Bachillerato/ });
  const ayuda = pagina.getByRole("button", { name: "Qué es «Centro de Control»" });
  const vistas = {
    marco: async () => {},
    cursos: () => curso.click(),
    panel: () => ayuda.click(),
    dialogo: () => pagina.keyboard.press("Control+k"),
  };
  const encontrados: string[] = [];
  let reglas: RunOptions | undefined; // la primera vez, todas; en los demás temas sólo cambian los colores
  for (const { clave } of paletasDeColor) {
    for (const brillo of ["claro", "oscuro"]) {
      await ponerColores(pagina, `${clave}-${brillo}`);
      for (const [vista, abrir] of Object.entries(vistas)) {
        await abrir();
        encontrados.push(...(await reparos(pagina, reglas)).map((reparo) => `${clave}-${brillo}, ${vista}: ${reparo}`));
        await pagina.keyboard.press("Escape");
      }
      reglas = COLORES;
    }
  }
  expect(encontrados).toEqual([]);
});
