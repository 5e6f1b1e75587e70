import { expect, test } from "vitest";
import { nucleoDePrueba } from "../../pruebas/nucleoDePrueba.ts";
import { ejecutar, leerTodosLosAjustes } from "../datos/index.ts";

const orvela = nucleoDePrueba();

test("lo que se está escribiendo se guarda hasta que se olvida o pasa medio año, y lo del Diario nunca llega al disco", async () => {
  await orvela.borradores.guardar("apunte:1", '"a medias"');
  await orvela.borradores.guardar("apunte:2", '"de hace mucho"');
  await orvela.borradores.guardar("apunte:3", '"ya guardado"');
  await orvela.borradores.guardar("apunte:3", null);
  await orvela.borradores.guardar("diario:2026-03-02", '"sólo mío"');
  ejecutar("UPDATE ajustes SET actualizado_en = datetime('now', '-181 days') WHERE valor LIKE '%hace mucho%'");
  expect(await orvela.borradores.leer()).toEqual({ "apunte:1": '"a medias"' });
  expect(JSON.stringify(leerTodosLosAjustes())).not.toMatch(/mío|hace mucho|ya guardado/);
});
