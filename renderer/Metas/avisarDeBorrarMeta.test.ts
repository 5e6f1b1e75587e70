import { expect, test } from "vitest";
import { avisarDeBorrarMeta } from "./avisarDeBorrarMeta.ts";

test("antes de borrar una meta se dice lo que se pierde de verdad, y cómo no perderlo", () => {
  const ayer = "2026-12-29T10:00:00Z";
  const casos = [
    [ayer, null, true, /^Se pierde la meta y la fecha en que la conseguiste\. No se puede recuperar\.$/],
    [null, null, true, /sigue contado en el resto de ORVELA.*«Guardarla» la deja en su pestaña/],
    [null, ayer, false, /con lo que llevabas apuntado\. Ya no podrás volver a ponerla desde Guardadas\.$/],
  ] as const;
  for (const [conseguida_en, archivada_en, seMideSola, frase] of casos) {
    expect(avisarDeBorrarMeta({ conseguida_en, archivada_en, seMideSola })).toMatch(frase);
  }
});
