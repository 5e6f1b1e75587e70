import { beforeAll, expect, test, vi } from "vitest";
import { iaDePrueba } from "../../../pruebas/iaDePrueba.ts";
import { nucleoDePrueba } from "../../../pruebas/nucleoDePrueba.ts";
import { crearApunte, crearFuente, guardarTextoDeFuente } from "../../biblioteca/index.ts";
import { partirEnBloques, repartirBloques } from "./bloques.ts";
import { INSTRUCCIONES_AL_LADO } from "./instrucciones.ts";
import { leerParrafosTraducidos } from "./traducirAlLado.ts";

const orvela = nucleoDePrueba();
const ia = iaDePrueba();

const FRASE = "The heart has four chambers and it pumps blood around the whole body every day. ";
let sitio: { estudio_id: number; asignatura_id: number };
beforeAll(async () => {
  const curso = await orvela.estudios.crear({ nombre: "Uno", asignaturas: [{ nombre: "Anatomy", temario: [] }] });
  sitio = { estudio_id: curso, asignatura_id: (await orvela.asignaturas.listar(curso))[0]!.id };
});

const apunteEn = (idioma: "es" | "en", contenido_md: string) =>
  crearApunte({ ...sitio, tipo: "resumen", titulo: "The heart", contenido_md, idioma });
const traduccion = (...parrafos: unknown[]) => JSON.stringify({ parrafos });

test("un texto se parte por sus párrafos, y un trozo de programa queda entero", () => {
  const casos: [texto: string, bloques: string[]][] = [
    ["", []],
    [" \n\t\n", []],
    ["uno\r\ndos\n\ntres  \n", ["parrafo:uno\ndos", "parrafo:tres"]],
    ["uno\n## dos\ntres", ["parrafo:uno", "titulo:## dos", "parrafo:tres"]],
    ["uno\n#dos\n    # tres", ["parrafo:uno\n#dos\n    # tres"]],
    ["- a\n- b\n\n2) c\n\n> d", ["lista:- a\n- b", "lista:2) c", "cita:> d"]],
    [
      "antes\n````js\n# a\n\n```\n~~~~\n````\ndespués",
      ["parrafo:antes", "codigo:````js\n# a\n\n```\n~~~~\n````", "parrafo:después"],
    ],
    ["~~~\nsin\n\ncerrar", ["codigo:~~~\nsin\n\ncerrar"]],
  ];
  for (const [texto, bloques] of casos) {
    expect(
      partirEnBloques(texto).map(({ clase, texto: suyo }) => `${clase}:${suyo}`),
      texto,
    ).toEqual(bloques);
  }
});

test("una parte junta párrafos hasta su tope, y ninguno se reparte entre dos", () => {
  const partes = (largos: readonly number[], tope?: number) =>
    repartirBloques(
      largos.map((largo, n) => ({ n, texto: "x".repeat(largo), clase: "parrafo" })),
      tope,
    ).map(({ desde, hasta, caracteres }) => `${desde}-${hasta}:${caracteres}`);
  expect(partes(Array(20).fill(500))).toEqual(["0-7:3500", "7-14:3500", "14-20:3000"]);
  expect(partes([3000, 600, 5000])).toEqual(["0-1:3000", "1-2:600", "2-3:5000"]);
  expect(partes([150, 50, 1], 100)).toEqual(["0-2:200", "2-3:1"]);
  expect(partes([])).toEqual([]);
});

test("una clase de una hora, que llega en un solo párrafo, se traduce por partes y cada una tiene su precio", async () => {
  const seguidos = (texto: string) => texto.replace(/\s+/g, "");
  const conPuntos = FRASE.repeat(700);
  const textos = [conPuntos, conPuntos.replaceAll(".", ""), `\`\`\`js\n${`${FRASE}\n`.repeat(700)}\`\`\``];
  for (const texto of textos) {
    const bloques = partirEnBloques(texto);
    expect(Math.max(...bloques.map((bloque) => bloque.texto.length))).toBeLessThan(3500);
    expect(
      seguidos(bloques.map((bloque) => bloque.texto).join(""))
        .replaceAll("```js", "")
        .replaceAll("```", ""),
    ).toBe(seguidos(texto).replaceAll("```js", "").replaceAll("```", ""));
  }
  expect(partirEnBloques(conPuntos).every(({ texto }) => texto.endsWith("."))).toBe(true);
  expect(partirEnBloques(`${"😀".repeat(9000)}`).every(({ texto }) => texto.isWellFormed())).toBe(true);

  const fuenteId = crearFuente({ ...sitio, tipo: "texto", origen: "manual", titulo: "Lecture 1" });
  guardarTextoDeFuente(fuenteId, conPuntos);
  const plan = await orvela.ingles.documento({ fuenteId });
  expect(plan).toMatchObject({ titulo: "Lecture 1", asignatura: "Anatomy", porque: null });
  expect(plan.partes.length).toBeGreaterThan(10);
  expect(plan.partes.every(({ centimos, caracteres }) => centimos > 0 && caracteres <= 3500)).toBe(true);
  expect(plan.centimosEnTotal).toBeCloseTo(plan.partes.reduce((suma, { centimos }) => suma + centimos, 0));
});

test("se traduce la parte pedida, y cada párrafo queda enfrente del suyo", async () => {
  const apunteId = apunteEn("en", Array.from({ length: 20 }, () => FRASE.repeat(7).trim()).join("\n\n"));
  const { partes } = await orvela.ingles.documento({ apunteId });
  const { desde, hasta } = partes[1]!;
  const extras = [{ n: 0, es: "De otra parte" }, { n: desde, es: "Otra vez" }, { n: 2.5, es: "x" }, { es: "x" }, "x"];
  ia.contesta({
    usage: { input_tokens: 1000, output_tokens: 1000 },
    content: `Aquí va:\n\`\`\`json\n${traduccion(
      { n: String(desde), es: " Uno " },
      { n: desde + 1, es: "  " },
      { n: desde + 1, es: "Dos" },
      { n: desde + 2, es: FRASE.repeat(2) },
      ...extras,
    )}\n\`\`\``,
  });
  const parte = await orvela.ingles.documentoParte({ apunteId, parte: 1 });
  const vacios = hasta - desde - 2;
  expect(parte.parejas.map(({ n, es }) => [n, es])).toEqual([
    [desde, "Uno"],
    [desde + 1, "Dos"],
    ...Array.from({ length: vacios }, (_, i) => [desde + 2 + i, null]),
  ]);
  expect(parte.aviso).toBe(
    `${vacios} párrafos han vuelto sin traducir y se quedan vacíos al lado, no con la de otro. Han vuelto 2 ` +
      "traducciones de párrafos que no se habían mandado, y se han tirado. Puedes pedir esa parte otra vez.",
  );
  expect(parte.costeCentimos).toBeGreaterThan(0);
  const { texto } = ia.peticiones[0]!;
  expect(texto).toContain("ASIGNATURA: Anatomy");
  expect(texto.match(/### PÁRRAFO \d+/g)).toEqual(
    Array.from({ length: hasta - desde }, (_, i) => `### PÁRRAFO ${desde + i}`),
  );
  await expect(orvela.ingles.documentoParte({ apunteId, parte: partes.length })).rejects.toThrow(/^Parte/);
});

test("lo que no se puede poner al lado se dice, y no se paga", async () => {
  const vacia = crearFuente({ ...sitio, tipo: "pdf", origen: "manual", titulo: "" });
  const casos = [
    [{ apunteId: apunteEn("es", FRASE.repeat(9)) }, "Este apunte está en español"],
    [{ apunteId: apunteEn("en", "The cat is on the table.") }, "Esto no parece estar en inglés"],
    [{ fuenteId: vacia }, "De este material todavía no hay texto leído"],
  ] as const;
  for (const [documento, frase] of casos) {
    expect((await orvela.ingles.documento(documento)).porque).toContain(frase);
    await expect(orvela.ingles.documentoParte({ ...documento, parte: 99 })).rejects.toThrow(frase);
  }
  const imposibles = [
    [{}, "Hay que decir un apunte o un material, y sólo uno."],
    [{ apunteId: 1, fuenteId: 1 }, "Hay que decir un apunte o un material, y sólo uno."],
    [{ apunteId: 999 }, "Ese apunte ya no está."],
    [{ fuenteId: 999 }, "Ese material ya no está."],
  ] as const;
  for (const [documento, frase] of imposibles) await expect(orvela.ingles.documento(documento)).rejects.toThrow(frase);
  expect(ia.peticiones).toEqual([]);
});

test("el ejemplo que se le da al modelo lo entiende quien leerá sus respuestas", () => {
  expect(leerParrafosTraducidos(INSTRUCCIONES_AL_LADO)).toEqual([
    { n: 7, es: "## El corazón" },
    { n: 8, es: "El corazón tiene cuatro cavidades." },
  ]);
});

test("una respuesta cortada o sin forma se rechaza con su frase", async () => {
  vi.spyOn(console, "error").mockImplementation(() => {});
  const apunteId = apunteEn("en", FRASE.repeat(9));
  const casos = [
    [{ content: traduccion({ n: 0, es: "Uno" }), finishReason: "length" }, "ha salido cortada"],
    ["No puedo ayudarte con eso.", "La traducción ha vuelto sin forma de leerla."],
    ['{"parrafos": "uno"}', "La traducción ha vuelto sin forma de leerla."],
  ] as const;
  for (const [respuesta, frase] of casos) {
    ia.contesta(respuesta);
    await expect(orvela.ingles.documentoParte({ apunteId, parte: 0 })).rejects.toThrow(frase);
  }
});
