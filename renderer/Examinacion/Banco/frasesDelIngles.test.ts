import { expect, test } from "vitest";
import type { PreguntasEnIngles } from "../../../bridge/contrato/preguntas.ts";
import { resumirPasadas } from "../../piezas/redaccion/resumirPasadas.ts";
import { decirCuantasHay, decirLasApartadas, decirLoQueSeManda } from "./frasesDelIngles.ts";

test("una sola pregunta se dice en singular, y lo que no hay no se nombra", () => {
  const hay = (datos: Partial<PreguntasEnIngles>) => datos as PreguntasEnIngles;
  const pase = { tiradas: [], costeCentimos: 0, degradado: false };
  const frases = [
    decirCuantasHay(hay({ enUso: 1, sinVersion: 1 })),
    decirCuantasHay(hay({ enUso: 2, sinVersion: 0 })),
    decirLasApartadas(hay({ porEncima: 1, porEncimaDelNivelActual: 2 })),
    decirLasApartadas(hay({ porEncima: 0, porEncimaDelNivelActual: 1 })),
    decirLoQueSeManda(1, false, "OpenAI"),
    decirLoQueSeManda(2, false, null),
    decirLoQueSeManda(1, true, "OpenAI"),
    resumirPasadas({ ...pase, pedidas: 5, dentro: 3, porEncima: 1 }),
    resumirPasadas({ ...pase, pedidas: 2, dentro: 0, porEncima: 0, degradado: true }),
  ];
  expect(frases).toEqual([
    "1 pregunta tiene versión en inglés y puede salir en las prácticas. Queda 1 sin ella.",
    "2 preguntas tienen versión en inglés y pueden salir en las prácticas.",
    "1 apartada por pasar de tu nivel · 2 escritas por encima de tu nivel actual",
    "1 escrita por encima de tu nivel actual",
    "Se manda a OpenAI 1 pregunta con sus opciones, y vuelve en inglés.",
    "Se escriben en tu ordenador 2 preguntas con sus opciones, y vuelven en inglés.",
    "Se vuelve a escribir 1 pregunta, diciendo por qué pasaba.",
    "De 5, 3 a tu nivel y 1 apartada por pasar de él; 1 no ha vuelto bien y no se ha guardado.",
    "De 2, 0 a tu nivel; 2 no han vuelto bien y no se han guardado. Las ha escrito el modelo barato, porque este mes has llegado al tope de gasto.",
  ]);
});
