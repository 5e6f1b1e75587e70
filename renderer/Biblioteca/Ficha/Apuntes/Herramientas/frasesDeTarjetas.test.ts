import { expect, test } from "vitest";
import { decirCuantasSaldrian, decirCuantasSeHanCreado } from "./frasesDeTarjetas.ts";

test("antes de hacer las tarjetas se sabe cuántas salen y por qué las demás no", () => {
  const casos = [
    [0, 0, 0, /^Este apunte no tiene todavía ninguna pregunta viva/],
    [0, 1, 0, /^No sale ninguna tarjeta nueva de este apunte\. Una ya está en el repaso\.$/],
    [0, 5, 2, /apunte\. 3 ya están en el repaso\. 2 las quitaste tú y no vuelven\.$/],
    [1, 0, 0, /^Va a salir 1 tarjeta\.$/],
    [3, 2, 1, /^Van a salir 3 tarjetas\. Otra ya estaba y no se duplica\. Una la quitaste tú y no vuelve\.$/],
    [3, 1, 1, /^Van a salir 3 tarjetas\. Una la quitaste tú y no vuelve\.$/],
    [3, 2, 0, /Otras 2 ya estaban y no se duplican\.$/],
  ] as const;
  for (const [saldrian, yaTienen, quitadas, frase] of casos) {
    expect(decirCuantasSaldrian({ saldrian, yaTienen, quitadas })).toMatch(frase);
  }
});

test("después se sabe cuándo van a salir", () => {
  const casos = [
    [0, 0, /^No se ha creado ninguna: ya estaban todas\.$/],
    [1, 1, /^Se ha creado una tarjeta\. Sale en el repaso de hoy\.$/],
    [5, 9, /^Se han creado 5 tarjetas\. Salen en el repaso de hoy\.$/],
    [5, 0, /Hoy el repaso ya no tiene sitio .* a partir de mañana\.$/],
    [5, 1, /Hoy entra una en el repaso; las demás/],
    [5, 2, /Hoy entran 2 en el repaso; las demás irán saliendo los días siguientes/],
  ] as const;
  for (const [creadas, entranHoy, frase] of casos) {
    expect(decirCuantasSeHanCreado(creadas, entranHoy)).toMatch(frase);
  }
});
