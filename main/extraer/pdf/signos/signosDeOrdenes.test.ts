import { expect, test } from "vitest";
import { teclearOrdenes } from "./signosDeOrdenes.ts";

test("en un manual de órdenes, cada signo es el que se teclea; en una fórmula, el de restar sigue siéndolo", () => {
  const casos = [
    [
      ["Con −−help y −h", "gpg−agent −k 2", "la tecla M−^"],
      ["Con --help y -h", "gpg-agent -k 2", "la tecla M-^"],
    ],
    [["uso [−v] [−o salida]"], ["uso [-v] [-o salida]"]],
    [["AWK(1) Órdenes AWK(1)\n\nawk − busca −F"], ["AWK(1) Órdenes AWK(1)\n\nawk − busca -F"]],
    [["El criterio de Kullback−Leibler y pon−aviso−de−fin"], ["El criterio de Kullback-Leibler y pon-aviso-de-fin"]],
    [["de ˜/.bashrc salen 2ˆ20, y x̂ es xˆ"], ["de ~/.bashrc salen 2^20, y x̂ es xˆ"]],
    ...[
      "ad−bc = −x, [−a b], f(1) − f(1)",
      "ln(2) y ln(3), en [−a, a] [−b, b], dan −x",
      "beneficio = ingresos−gastos",
      "ingresos−gastos = beneficio",
    ].map((formula) => [[formula], [formula]] as const),
  ] as const;
  for (const [llega, leido] of casos) expect(teclearOrdenes(llega)).toEqual(leido);
});
