import { expect, test } from "vitest";
import type { RespuestaCorregida, ResultadoDeExamen } from "../../../bridge/contrato/examenes.ts";
import {
  explicarFallos,
  explicarLasQueNoCuentan,
  explicarNota,
  explicarSeguridad,
  explicarTiempos,
} from "./textosDeLaCorreccion.ts";

/** Un examen de tantas preguntas que cuentan, con los fallos de cada tema. */
function corregido(aciertos: number, fallos: readonly number[], enBlanco = 0, resta = 0, fueraDeLaNota = 0) {
  const fallados = fallos.reduce((suma, n) => suma + n, 0);
  const cuentan = aciertos + fallados + enBlanco;
  const restados = fallados * resta;
  const puntos = Math.max(0, aciertos - restados);
  return {
    examen: { aciertos, fallos: fallados, en_blanco: enBlanco },
    cuenta: { aciertos, restados, puntos, nota: (puntos / cuentan) * 10 },
    respuestas: Array.from(
      { length: cuentan + fueraDeLaNota },
      (_, i) => ({ cuenta_en_la_nota: i < cuentan }) as RespuestaCorregida,
    ),
    porTema: fallos.map((n, i) => ({ tema_id: i, titulo: `Tema ${i + 1}`, fallos: n })),
  } as unknown as ResultadoDeExamen;
}

test("la nota se explica con su cuenta hecha", () => {
  const casos = [
    [corregido(7, [3]), "7 de 10."],
    [corregido(7, [2], 1), "7 de 10, y 1 en blanco."],
    [corregido(7, [3], 0, 1 / 3), "7 aciertos menos 1 por los 3 fallos son 6 de 10: un 6,0 sobre 10."],
    [corregido(1, [1], 0, 0.25), "1 acierto menos 0,25 por el fallo son 0,75 de 2: un 3,8 sobre 10."],
    [corregido(1, [3], 0, 1), "1 acierto menos 3 por los 3 fallos daría −2, y la nota no baja de cero: un 0 sobre 10."],
    [corregido(1, [3], 0, 1 / 3), "1 acierto menos 1 por los 3 fallos son 0 de 4: un 0,0 sobre 10."],
    [corregido(0, [], 0, 0, 2), "Ninguna pregunta cuenta para la nota."],
  ] as const;
  for (const [resultado, frase] of casos) expect(explicarNota(resultado)).toBe(frase);
});

test("de los fallos se dice si son de un tema o de todo", () => {
  const casos = [
    [[], ""],
    [[1], "Has fallado 1 de 6. Ésa es exactamente la que ahora sabes que tienes que estudiar."],
    [[3], "Los 3 fallos son todos de Tema 1."],
    [[1, 3], "De los 4 fallos, 3 son de Tema 2. No es la asignatura entera: es ese tema."],
    [[2, 2], "Has fallado 4 de 9. Esas 4 son exactamente las que ahora sabes que tienes que estudiar."],
  ] as const;
  for (const [fallos, frase] of casos) expect(explicarFallos(corregido(5, fallos))).toBe(frase);
  const sinTema = corregido(5, [3]);
  const porTema = sinTema.porTema.map((tema) => ({ ...tema, tema_id: null, titulo: "Sin tema" }));
  expect(explicarFallos({ ...sinTema, porTema })).toMatch(/^Has fallado 3 de 8\./);
});

test("el tiempo, la seguridad y lo que no cuenta se dicen en singular cuando es una", () => {
  const con = (datos: Partial<ResultadoDeExamen>) => ({ ...corregido(2, [1]), ...datos }) as ResultadoDeExamen;
  expect(explicarTiempos(con({ tiempos: { conTiempo: 0, media: null, masLenta: null } }))).toMatch(/^No se registró/);
  expect(explicarTiempos(con({ tiempos: { conTiempo: 1, media: 65, masLenta: { orden: 1, segundos: 65 } } }))).toBe(
    "La única que tiene tiempo te llevó 1 min 05 s.",
  );
  const porConfianza = [
    { confianza: 3, contestadas: 1, aciertos: 0 },
    { confianza: 2, contestadas: 5, aciertos: 5 },
    { confianza: 1, contestadas: 4, aciertos: 3 },
  ] as const;
  expect(explicarSeguridad(con({ porConfianza }))).toBe(
    "La que contestaste «seguro», la fallaste. De las 4 que contestaste «a ciegas», acertaste 3.",
  );
  const casos = [
    [{ porElIdioma: 1, sinDecidir: 0 }, "Una pregunta en inglés no cuenta: 1 por el idioma."],
    [
      { porElIdioma: 1, sinDecidir: 2 },
      "3 preguntas en inglés no cuentan: 1 por el idioma y 2 sin comprobar o en blanco.",
    ],
  ] as const;
  for (const [fuera, frase] of casos) expect(explicarLasQueNoCuentan(fuera)).toContain(frase);
});
