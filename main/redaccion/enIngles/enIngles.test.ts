import { beforeEach, expect, test } from "vitest";
import type { PreguntasEnIngles } from "../../../bridge/contrato/preguntas.ts";
import { cursoConBanco, preguntaDePrueba } from "../../../pruebas/bancoDePrueba.ts";
import { iaDePrueba } from "../../../pruebas/iaDePrueba.ts";
import { nucleoDePrueba } from "../../../pruebas/nucleoDePrueba.ts";
import { ejecutar, escribirAjuste } from "../../datos/index.ts";
import { versionesInglesasUsables } from "../../examenes/enIngles/versionesUsables.ts";
import { PROMPT_DE_PREGUNTAS_EN_INGLES } from "./instrucciones.ts";
import { leerPreguntasEnIngles } from "./leerPreguntasEnIngles.ts";
import { limitesDelTecho } from "./pedidoDePreguntas.ts";

const orvela = nucleoDePrueba();
const ia = iaDePrueba();
let asignaturaId = 0;
let curso = 0;

beforeEach(async () => {
  ({ curso, asignatura: asignaturaId } = await cursoConBanco(orvela, []));
  escribirAjuste("ingles_nivel_actual", "A2");
});

const ENUNCIADO = "¿Qué órgano bombea la sangre?";
const OPCIONES = ["El corazón", "El hígado", "El pulmón", "El riñón"];
const SENCILLA = { enunciado: "What moves the blood?", opciones: ["The heart", "The liver", "The lung", "The kidney"] };
const DIFICIL = { ...SENCILLA, enunciado: "Had the heart stopped, whereby would the blood have been pumped?" };

let numero = 0;
const crear = (datos: Record<string, string | number> = {}) =>
  preguntaDePrueba({
    id: (numero += 1), // de la que ya se pagó en balde el programa se acuerda por su número
    estudio_id: curso,
    asignatura_id: asignaturaId,
    enunciado: ENUNCIADO,
    opciones: JSON.stringify(OPCIONES),
    ...datos,
  });
const escribir = (cuantas = 10, sencillas = false) =>
  orvela.preguntas.inglesEscribir({ asignaturaId, cuantas, sencillas });
const contestar = (...preguntas: readonly object[]) => ia.contesta(JSON.stringify({ preguntas }));
const cuentas = async () => {
  const { sinVersion, enUso, porEncima, porEncimaDelNivelActual } = await orvela.preguntas.ingles(asignaturaId);
  return [sinVersion, enUso, porEncima, porEncimaDelNivelActual];
};
const apartada = async (): Promise<PreguntasEnIngles["apartadas"][number] | undefined> =>
  (await orvela.preguntas.ingles(asignaturaId)).apartadas[0];
/** Los números de las preguntas que se mandaron la última vez. */
const mandadas = () => Array.from(ia.peticiones.at(-1)!.texto.matchAll(/"id": (\d+)/g), ([, id]) => Number(id));

test("sólo se guarda lo que vuelve entero, y de lo demás se dice por qué", async () => {
  const [buena, coja, repetida, iguales, perdida] = [crear(), crear(), crear(), crear(), crear()];
  ia.contesta(
    `Aquí las tienes:\n\`\`\`json\n${JSON.stringify({
      preguntas: [
        { id: buena, ...SENCILLA },
        { id: coja, ...SENCILLA, opciones: SENCILLA.opciones.slice(1) },
        { id: repetida, ...SENCILLA },
        { id: repetida, ...SENCILLA, enunciado: "Another one?" },
        { id: iguales, ...SENCILLA, opciones: ["The heart", "The heart", "The lung", "The kidney"] },
        { id: 999_999, ...SENCILLA },
        "no es una pregunta",
      ],
    })}\n\`\`\``,
  );
  const OTRAS_OPCIONES = "Ha vuelto con otras opciones que la española.";
  expect(await escribir()).toMatchObject({
    pedidas: 5,
    dentro: 2,
    porEncima: 0,
    tiradas: [
      { id: coja, motivo: OTRAS_OPCIONES },
      { id: repetida, motivo: "Ha vuelto dos veces." },
      { id: iguales, motivo: OTRAS_OPCIONES },
      { id: perdida, motivo: "No ha vuelto: el modelo no la ha podido pasar sin cambiar lo que pregunta." },
    ],
  });
  expect(await cuentas()).toEqual([3, 2, 0, 0]);
  expect(versionesInglesasUsables([repetida], "B1").get(repetida)).toEqual(SENCILLA);
  expect(ia.peticiones[0]!.texto).not.toContain("correcta");
});

test("lo que se pagó y no salió va detrás de lo demás, también si la respuesta entera no se entiende", async () => {
  const [terca, otra, laDeDetras] = [crear({ veces_usada: 9 }), crear({ veces_usada: 5 }), crear()];
  contestar({ id: otra, ...SENCILLA });
  await escribir(2);
  expect(mandadas()).toEqual([terca, otra]);

  for (const prosa of ["Lo siento, no puedo.", '{"respuesta": 3}']) {
    ia.contesta(prosa);
    await expect(escribir(1)).rejects.toThrow("han vuelto sin forma de leerlas");
  }
  expect(mandadas()).toEqual([terca]);
  contestar({ id: laDeDetras, ...SENCILLA });
  await escribir(1);
  expect(mandadas()).toEqual([laDeDetras]);

  ia.contesta({ status: 401, error: { message: "la clave no vale" } });
  await expect(escribir(5)).rejects.toThrow("clave");
  expect(await cuentas()).toEqual([1, 2, 0, 0]);
});

test("una asignatura se pasa de una en una, y lo que se retoca mientras tanto no se pisa", async () => {
  const [retocada, igual] = [crear(), crear()];
  ia.contesta(async () => {
    await expect(escribir()).rejects.toThrow("Ya se están pasando al inglés preguntas de esta asignatura.");
    await orvela.preguntas.editar(retocada, { enunciado: "¿Qué órgano limpia la sangre?" });
    return JSON.stringify({ preguntas: [retocada, igual].map((id) => ({ id, ...SENCILLA })) });
  });
  expect(await escribir()).toMatchObject({
    dentro: 1,
    tiradas: [{ id: retocada, motivo: "La pregunta cambió o se borró mientras se escribía." }],
  });
  ejecutar("DELETE FROM preguntas WHERE id = ?", retocada);
  await expect(escribir()).rejects.toThrow("No quedan preguntas de esta asignatura sin versión en inglés.");
});

test("lo que pasa de su nivel se aparta con su porqué, y se puede usar igual, quitar o pedir más sencillo", async () => {
  const id = crear();
  contestar({ id, ...DIFICIL });
  expect(await escribir()).toMatchObject({ dentro: 0, porEncima: 1 });
  expect([await cuentas(), versionesInglesasUsables([id], "B1").size]).toEqual([[0, 0, 1, 0], 0]);
  const { motivos, razon } = (await apartada())!;
  expect([razon, motivos.join(" ")]).toEqual(["revisor", expect.stringContaining("que es de C1.")]);

  expect(await orvela.preguntas.inglesAceptar(id)).toBe(true);
  expect(await orvela.preguntas.inglesAceptar(id)).toBe(false);
  expect([await cuentas(), versionesInglesasUsables([id], "B1").size]).toEqual([[0, 1, 0, 0], 1]);

  escribirAjuste("ingles_nivel_actual", "A1");
  expect(await cuentas()).toEqual([0, 0, 0, 1]);
  const porElNivel = "Se escribió para B1 como mucho, y tu nivel de ahora pide A2 como mucho.";
  expect(await apartada()).toMatchObject({ razon: "nivel", motivos: [porElNivel] });
  expect(await orvela.preguntas.inglesEstimar({ asignaturaId, cuantas: 5, sencillas: true })).toMatchObject({
    cuantas: 1,
  });
  contestar({ id, ...SENCILLA });
  expect(await escribir(5, true)).toMatchObject({ dentro: 1 });
  expect(ia.peticiones.at(-1)!.texto).toContain(porElNivel);
  await expect(escribir(5, true)).rejects.toThrow("No hay preguntas apartadas por pasar de tu nivel.");

  expect(await orvela.preguntas.inglesQuitar(id)).toBe(true);
  expect(await orvela.preguntas.inglesQuitar(id)).toBe(false);
  expect(await cuentas()).toEqual([1, 0, 0, 0]);
});

test("sólo se ofrecen las de test que están en el banco, y pedir de más se rechaza", async () => {
  crear({ tipo: "abierta" });
  crear({ activa: 0 });
  crear({ sin_revisar: 1 });
  crear({ opciones: '["Una sola"]' });
  crear({ opciones: "roto" });
  expect(await cuentas()).toEqual([0, 0, 0, 0]);
  expect(await orvela.preguntas.inglesEstimar({ asignaturaId, cuantas: 20 })).toEqual({ cuantas: 0, centimos: 0 });
  for (const cuantas of [0, 25]) {
    await expect(escribir(cuantas)).rejects.toThrow("Cuántas: tiene que estar entre 1 y 20");
  }
});

test("al modelo se le dicen los mismos límites con los que se juzga, y su ejemplo se lee entero", () => {
  expect(limitesDelTecho("B1")).toMatch(
    /más de 22 palabras.* 15 como mucho[^]*2 como mucho, o el 18\u00a0%.*20 palabras, 3/,
  );
  expect(limitesDelTecho("B1")).toContain("- No uses: perfecto continuo (have been + -ing); ");
  expect(limitesDelTecho("C1")).toContain("- Estructuras: cualquiera.");
  expect(limitesDelTecho("C2")).toBe("LÍMITES QUE SE COMPRUEBAN: con techo C2 no se comprueba ninguno.");
  const mandada = { id: 41, enunciado: ENUNCIADO, opciones: OPCIONES, motivos: [] };
  const { buenas, tiradas } = leerPreguntasEnIngles(PROMPT_DE_PREGUNTAS_EN_INGLES, [mandada]);
  expect([buenas.map(({ terminos }) => terminos), tiradas]).toEqual([[["insulin", "glucose"]], []]);
});
