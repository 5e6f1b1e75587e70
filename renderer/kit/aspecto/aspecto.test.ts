import { expect, test } from "vitest";
import { leerPlanSemana, planSemanaPorDefecto } from "../../../comun/tiempo/planSemana.ts";
import { ambientes, prepararAmbiente, reconocerAmbiente } from "./ambientes.ts";
import { acercarEncuadre, encuadreAAjustes, leerEncuadre, moverEncuadre } from "./encuadre.ts";
import { leerAspecto } from "./leerAspecto.ts";
import { acotarRelieve, elegirEstiloDeReloj, rotularRelieve } from "./valoresDeAspecto.ts";

test("lo guardado que no vale no llega a la pantalla", () => {
  const leido = leerAspecto({ aspecto_letra: "gótica", aspecto_densidad: "amplia", portada_zoom: "201" });
  expect(leido).toMatchObject({ aspecto_letra: "clasica", aspecto_densidad: "amplia", portada_zoom: "100" });
  expect(["", "  ", "nada", "0.4", "2.5", "-1"].map(acotarRelieve)).toEqual([1, 1, 1, 0.4, 1.6, 0]);
  expect([0, 1.2].map(rotularRelieve)).toEqual(["Plano", "120 %"]);
  expect(elegirEstiloDeReloj("analogico", "mono")).toBe("clasico");
  expect(elegirEstiloDeReloj("ninguno", "mono")).toBe("fina");
});

test("un plan de la semana a medias conserva lo que sí vale", () => {
  for (const roto of [undefined, "", "{", "null", "[]", '"hola"']) {
    expect(leerPlanSemana(roto), String(roto)).toEqual(planSemanaPorDefecto);
  }
  const raro = '{"sola":"sí","minutosAlDia":1000,"bloque":30.4}';
  expect(leerPlanSemana(raro)).toEqual({ sola: false, minutosAlDia: 120, bloque: 30 });
});

test("un ambiente se reconoce, se pone y se deshace", () => {
  for (const { clave, ajustes } of ambientes) expect(reconocerAmbiente(ajustes)).toBe(clave);
  const antes = { tema_paleta: "oliva", aspecto_letra: "sobria", aspecto_densidad: "raro" };
  expect(reconocerAmbiente(antes)).toBeNull();
  expect(prepararAmbiente("madrugada", antes)).toMatchObject({
    escribir: { tema_paleta: "indigo", reloj_estilo: "mono" },
    antes: { tema_paleta: "oliva", aspecto_letra: "sobria", aspecto_densidad: "comoda" },
  });
  expect(prepararAmbiente("playa", antes)).toBeNull();
});

test("la foto de la portada se arrastra sólo por donde sobra", () => {
  const centrado = { x: 0.5, y: 0.5, zoom: 1 };
  const foto = { ancho: 2000, alto: 1000 };
  expect(moverEncuadre(centrado, 90, 90, foto, { ancho: 400, alto: 200 })).toEqual(centrado);
  expect(moverEncuadre(centrado, 100, 90, foto, { ancho: 200, alto: 200 })).toEqual({ x: 0, y: 0.5, zoom: 1 });
  expect(moverEncuadre(centrado, 9, 9, foto, { ancho: 0, alto: 200 })).toBe(centrado);
  expect([acercarEncuadre(2, -50), acercarEncuadre(1, 50), acercarEncuadre(1, -100)]).toEqual([2, 1, 1.22]);

  expect(leerEncuadre({ portada_encuadre: "abajo" }).y).toBe(1);
  expect(leerAspecto({ portada_encuadre: "abajo" }).portada_foco_y).toBe("100");
  expect(leerEncuadre({ portada_encuadre: "abajo", portada_foco_y: "50" }).y).toBe(0.5);
  expect(encuadreAAjustes({ x: NaN, y: 0.333, zoom: 9 })).toEqual({
    portada_foco_x: "0",
    portada_foco_y: "33",
    portada_zoom: "200",
  });
});
