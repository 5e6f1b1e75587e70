import type { PDFPageProxy } from "unpdf/pdfjs";
import { expect, test } from "vitest";
import type { Contenido } from "../giro.ts";
import { alargarUnidas, ponerAlargadas } from "./unidasCortadas.ts";

type Dibujo = readonly [llega: string, width: number, nombre?: string];

const leer = (dibujos: readonly Dibujo[], composite = false) => {
  const sitios = [...new Map(dibujos.map((dibujo) => [dibujo.join(), dibujo])).values()];
  const differences = new Map(sitios.flatMap(([, , nombre], sitio) => (nombre ? [[sitio, nombre]] : [])));
  const todas = sitios.map(([unicode, width], originalCharCode) => ({ unicode, width, originalCharCode }));
  // El lector da el mismo objeto cada vez que sale una letra.
  const letras = dibujos.map((dibujo) => todas[sitios.findIndex((otro) => otro.join() === dibujo.join())]!);
  const items = [{ str: dibujos.map(([llega]) => llega).join(""), fontName: "f" }] as unknown as Contenido;
  const commonObjs = new Map([["f", { composite, differences }]]);
  const alargadas = alargarUnidas({ commonObjs } as unknown as PDFPageProxy, new Map([["f", letras]]));
  return ponerAlargadas(items, alargadas).map((una) => ("str" in una ? una.str : ""))[0];
};

const [a, f, i, l, n, o] = Array.from("afilno", (letra) => [letra, "fil".includes(letra) ? 250 : 500] as const);

test("de unas letras unidas de las que sólo llega la última vuelven todas", () => {
  const [fi, th] = [["i", 500, "f_i"] as const, ["h", 1000, "T_h"] as const];
  expect(leer([fi!, n!, a!, l!, th!, i!, n!, fi!, n!, i!])).toBe("finalThinfini");
  // Si no dice cómo se llaman, una «i» el doble de ancha que una «f» no es sólo una «i».
  expect(leer([f!, i!, n!, ["i", 500], n!, ["l", 750], i!], true)).toBe("finfinffli");
  // En versalitas, «Vol» tiene todas sus letras más anchas.
  expect(leer([f!, o!, ["V", 700], ["o", 750], ["l", 500]], true)).toBe("foVol");
});
