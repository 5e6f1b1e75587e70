/*
 * Drives the settings channels of a test core from the outside: values go in through
 * orvela.ajustes and are read back with leerAjuste, straight from the data layer. The first test
 * is a table of settings with values to accept and values to refuse, the latter paired with the
 * sentence expected in the error. The second sends whole groups and checks that one bad entry
 * keeps its good neighbours from being stored. Both use the same core, so settings written by one
 * test can matter to the next.
 */
import { expect, test } from "vitest";
import type { ClaveDeAjusteEscribible, GrupoDeAjustes } from "../../../bridge/contrato/ajustes.ts";
import { nucleoDePrueba } from "../../../pruebas/nucleoDePrueba.ts";
import { leerAjuste } from "../../datos/index.ts";

const orvela = nucleoDePrueba();

const ENCENDIDO = "Este ajuste sólo puede estar encendido o apagado.";
const TOPE = "El tope diario va de 5 a 500 tarjetas, sin decimales.";

// Every row runs as a separate test, with its key in place of %s. Refused values sit close to a
// rule: 4 and 501 lie just outside 5 to 500, the minimums 60 and 41 add up to 101 %, and 5e1 is
// refused although it equals 50, because the text must be plain digits.
test.each<[ClaveDeAjusteEscribible, readonly string[], readonly (readonly [string, string])[]]>([
  ["repaso_tope_diario", ["5", " 500 "], "4 501 12.5 -5 5e1".split(" ").map((valor) => [valor, TOPE])],
  ["ingles_examen_porcentaje", ["25"], [["30", "La parte en inglés de una práctica es 0, 10, 25 o 50 %."]]],
  [
    "preguntas_cuota_bloom",
    ['{"recordarMax":40,"comprenderMin":20,"aplicarOMasMin":25}'],
    [
      ["[]", "La cuota de niveles no se entiende."],
      ['{"recordarMax":101}', "El máximo de recordar va de 0 a 100, sin decimales."],
      ['{"recordarMax":1,"comprenderMin":100,"aplicarOMasMin":0}', "Cada mínimo va de 0 a 99, sin decimales."],
      [
        '{"recordarMax":1,"comprenderMin":60,"aplicarOMasMin":41}',
        "Los dos mínimos suman más de 100 %: ningún lote podría cumplirlos.",
      ],
    ],
  ],
  [
    "plan_semana",
    ['{"sola":true,"minutosAlDia":15,"bloque":180}'],
    [
      ["null", "Las preferencias de la semana no se entienden."],
      ['{"sola":1}', "Falta decir si la semana se propone sola."],
      ['{"sola":true,"minutosAlDia":14}', "Los minutos al día van de 15 a 960."],
      ['{"sola":true,"minutosAlDia":15,"bloque":45.5}', "Un bloque va de 15 a 180 minutos."],
    ],
  ],
  ["tema_paleta", ["ambar"], [["Ciruela", "Esa paleta no existe."]]],
  ["reloj_estilo", ["estacion"], [["arena", "Ese valor no es uno de los que se pueden elegir."]]],
  [
    "portada_zoom",
    ["100", "200"],
    "99 201 050 150.0 +150".split(" ").map((v) => [v, "Ese valor no es uno de los que se pueden elegir."]),
  ],
  ["musica_conectada", ["1"], [["true", ENCENDIDO]]],
  ["actualizaciones_auto", ["0"], [["2", ENCENDIDO]]],
  [
    "mensajes_intensidad",
    ["cercano"],
    [["alto", "«alto» no es una intensidad de mensajes: apagado, discreto, normal, cercano."]],
  ],
  [
    "intensidad_relieve",
    ["0", "0.3", "1.6"],
    [
      ["abc", "«abc» no es una intensidad de relieve: un número entre 0 y 1.6."],
      ["1.65", "La intensidad del relieve va de 0.1 en 0.1, y 1.65 no cae en ninguna."],
      ["1.7", "La intensidad del relieve va de 0 a 1.6, y 1.7 se sale."],
    ],
  ],
  [
    "perfil_nombre",
    ["😀".repeat(80), "  "], // quitarse el nombre también se guarda
    [
      ["a".repeat(81), "El nombre puede tener como mucho 80 letras."],
      ["Ana\nRuiz", "El nombre no puede llevar saltos de línea ni caracteres invisibles."],
      ["Ana\u200bRuiz", "El nombre no puede llevar saltos de línea ni caracteres invisibles."],
    ],
  ],
  ["ingles_chat_idioma", ["los_dos"], [["frances", "Ese idioma de respuesta no está en la lista."]]],
  ["ingles_voz_respuesta", ["1"], [["si", "Eso se guarda como «0» o «1»."]]],
  [
    "widgets_barra",
    ["[]", '["repaso","reloj"]'],
    [
      ["{}", "Los widgets de la barra se guardan como una lista."],
      ["[1,2,3,4,5,6,7]", "Hay más widgets de los que existen."],
      ['["reloj","bolsa"]', "Ese widget no existe."],
      ['["reloj","reloj"]', "Un widget no puede estar dos veces en la barra."],
    ],
  ],
  [
    "animaciones",
    ["ninguna"],
    [
      [" ", "Valor de ajuste: no puede estar vacío"],
      ["x".repeat(8193), "Valor de ajuste: pasa de 8192 caracteres"],
    ],
  ],
])("%s guarda lo que vale y explica lo que no", async (clave, valen, noValen) => {
  for (const valor of valen) {
    await orvela.ajustes.escribir(clave, valor);
    // Text is stored trimmed: " 500 " comes back as "500", and the name made of two spaces as an
    // empty string.
    expect(leerAjuste(clave)).toBe(valor.trim());
  }
  // The last accepted value is the reference for the refusals, for example "200" for portada_zoom.
  const guardado = leerAjuste(clave);
  for (const [valor, frase] of noValen) {
    // toThrow with a string looks for it inside the message, so the sentence need not be the whole
    // text.
    await expect(orvela.ajustes.escribir(clave, valor)).rejects.toThrow(frase);
  }
  expect(leerAjuste(clave)).toBe(guardado);
});

test("un grupo se guarda entero o no se guarda", async () => {
  // The 21 keys run from "0" to "20", one more than a group may hold, and the size sentence must
  // win over the one about unknown keys. The last three cases put a valid tema_modo before the bad
  // entry, which would expose a save made entry by entry.
  const casos: readonly (readonly [unknown, string])[] = [
    [["tema"], "Eso no es un grupo de ajustes."],
    [{}, "No hay nada que guardar."],
    [Object.fromEntries(Array.from({ length: 21 }, (_, i) => [i, "1"])), "Demasiados ajustes de una vez."],
    [{ tema_modo: "oscuro", "app.pin": "1" }, "Clave de ajuste no permitida: app.pin"],
    [{ tema_modo: "oscuro", estudio_activo: "1" }, "Ese ajuste no se cambia por aquí: estudio_activo"],
    [{ tema_modo: "oscuro", tema_paleta: "verde" }, "Esa paleta no existe."],
  ];
  for (const [grupo, frase] of casos) {
    // The cast gets shapes past the compiler that the type forbids, such as the list.
    await expect(orvela.ajustes.escribirVarios(grupo as GrupoDeAjustes)).rejects.toThrow(frase);
  }
  // Relies on the table above having no row for tema_modo.
  expect(leerAjuste("tema_modo")).toBeNull();
  await orvela.ajustes.escribirVarios({ tema_modo: "oscuro", tema_paleta: "indigo" });
  expect(await orvela.ajustes.todos()).toMatchObject({ tema_modo: "oscuro", tema_paleta: "indigo" });
});
