import { expect, test } from "vitest";
import { ponerGuionesBlandos } from "./guionesBlandos.ts";

test("un guion que el documento llama blando vuelve a su sitio, y se quita el espacio que deja su hueco", () => {
  const trozos = ["a 5 °C", " ", "teóricopr áctico", "fin"].map((str) => ({ str }));
  const puestos = ponerGuionesBlandos(trozos, "a \u00ad5 °C teórico\u00adpráctico ﬁn");
  expect(puestos.map(({ str }) => str)).toEqual(["a -5 °C", " ", "teórico-práctico", "fin"]);
});
