import { contestar } from "../../../pruebas/puenteDePrueba.ts";
import { expect, test } from "vitest";
import type { EntradaDeTraduccion } from "../../../bridge/contrato/ingles.ts";
import { repaso, type ResumenDeRepaso } from "../../../bridge/contrato/repaso.ts";
import { vocabulario } from "../../../bridge/contrato/vocabulario.ts";
import { AlmacenDeAvisos } from "../../almacenes/index.ts";
import { guardarYAvisar } from "./guardarYAvisar.ts";

const NURSE = { termino_en: "nurse", termino_es: "enfermera" } as EntradaDeTraduccion;

test("sólo se promete que sale hoy si el repaso de hoy ha crecido", async () => {
  const casos = [
    [4, [0, 4], "Guardada, con 4 tarjetas. Ya salen en el repaso de hoy."],
    [4, [8, 8], "Guardada, con 4 tarjetas."],
    [1, [0, 1], "Guardada. Ya sale en el repaso de hoy."],
    [0, [2, 2], "Guardada."],
    [4, [], "Guardada, con 4 tarjetas."],
  ] as const;
  for (const [tarjetas, salen, frase] of casos) {
    const saldran = [...salen];
    contestar(vocabulario.guardar, () => ({ id: 7, tarjetas }));
    contestar(repaso.resumen, () => {
      if (saldran.length === 0) throw new Error("no se ha podido leer");
      return { vocabulario: { saldran: saldran.shift() } } as ResumenDeRepaso;
    });
    expect(await guardarYAvisar(NURSE, null, null)).toBe(7);
    expect(AlmacenDeAvisos.getState().avisos.at(-1)?.texto).toBe(frase);
  }
});
