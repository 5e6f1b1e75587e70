/*
 * Passes five texts with their font names through conSusLetrasPropias in one go and compares the
 * results in the same order; the FontAwesome row also uses private-use characters, but must come
 * back untouched.
 */
import { expect, test } from "vitest";
import { conSusLetrasPropias } from "./letrasPropias.ts";

test("las cifras y las letras unidas que una fuente guarda en sitios suyos se leen, y las de los iconos no cambian", () => {
  const versiones = [
    ["\ue049e ro\ue03a \ue119\ue11a\ue118", "ABCDEF+LinLibertineO-Identity-H"],
    ["\uf63a\uf639 de mayo, \uf6dc\uf640 h", "ABCDEF+MinionPro-Regular"],
    ["n\uf6f0 2, 1\uf6ec\uf6f1", "ABCDEF+UtopiaExp-Regular"],
    ["so\ue009ware", "ABCDEF+NewCM10-Regular"],
    ["\ue119 \uf640", "ABCDEF+FontAwesome"],
  ] as const;
  expect(versiones.map(([texto, nombre]) => conSusLetrasPropias(texto, nombre))).toEqual([
    "The rock 120",
    "20 de mayo, 18 h",
    "nº 2, 1er",
    "software",
    "\ue119 \uf640",
  ]);
});
