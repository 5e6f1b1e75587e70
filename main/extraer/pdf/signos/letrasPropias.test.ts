import { expect, test } from "vitest";
import { conSusLetrasPropias } from "./letrasPropias.ts";

test("las cifras y las letras unidas que una fuente guarda en sitios suyos se leen, y las de los iconos no cambian", () => {
  const versiones = [
    ["\ue049e pa\ue03aage \ue11a\ue118\ue119\ue11b", "OVMRNG+LinLibertineO-Identity-H"],
    ["\uf6dc\uf640 June \uf63a\uf639\uf6dc\uf63a", "GIIYWA+MinionPro-Regular"],
    ["n\uf6f0 2, 1\uf6ec\uf6f1", "LYEOZC+UtopiaExp-Regular"],
    ["so\ue009ware", "TAUJCW+NewCM10-Regular"],
    ["\ue119 \uf640", "ABCDEF+FontAwesome"],
  ] as const;
  expect(versiones.map(([texto, nombre]) => conSusLetrasPropias(texto, nombre))).toEqual([
    "The package 2013",
    "18 June 2012",
    "nº 2, 1er",
    "software",
    "\ue119 \uf640",
  ]);
});
