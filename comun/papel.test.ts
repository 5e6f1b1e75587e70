import { expect, test } from "vitest";
import { consultaDePapel, leerPeticionDePapel } from "./papel.ts";

test("la hoja que se pide es la que se abre, y lo demás abre el programa", () => {
  const peticiones = [
    { que: "apunte", id: 12 },
    { que: "mapa", id: 1 },
    { que: "verbo", lengua: "en", verbo: "lie", sentido: 1 },
    { que: "verbo", lengua: "ca", verbo: "anar-se'n", sentido: 0 },
  ] as const;
  for (const peticion of peticiones) expect(leerPeticionDePapel(`?${consultaDePapel(peticion)}`)).toEqual(peticion);
  for (const otra of [
    "",
    "papel=apunte&id=0",
    "papel=mapa&id=abc",
    "papel=mapa&id=2.5",
    "papel=mapa",
    "papel=verbo&lengua=fr&verbo=ser",
    "papel=verbo&lengua=es&verbo=%20",
    "papel=verbo&lengua=en&verbo=lie&sentido=2",
    `papel=verbo&lengua=es&verbo=${"a".repeat(61)}`,
  ]) {
    expect(leerPeticionDePapel(otra)).toBeNull();
  }
});
