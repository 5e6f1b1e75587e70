import { beforeAll, expect, test, vi } from "vitest";
import { iaDePrueba } from "../../../pruebas/iaDePrueba.ts";
import { nucleoDePrueba } from "../../../pruebas/nucleoDePrueba.ts";
import { INSTRUCCIONES_TRADUCTOR } from "./instrucciones.ts";
import { leerTraduccion } from "./leerTraduccion.ts";

const orvela = nucleoDePrueba();
const ia = iaDePrueba();
vi.spyOn(console, "error").mockImplementation(() => {});

const NURSE = { termino_en: "nurse", termino_es: "enfermera" };
let enfermeria: number;
beforeAll(async () => {
  const curso = await orvela.estudios.crear({ nombre: "1.º", asignaturas: [{ nombre: "Enfermería" }] });
  enfermeria = (await orvela.asignaturas.listar(curso))[0]!.id;
});

test("va lo subrayado con su frase, una vez, y se sabe si ya estaba guardado", async () => {
  ia.contesta({ content: JSON.stringify(NURSE), usage: { output_tokens: 900 } }).contesta(JSON.stringify(NURSE));
  const frase = "The nurse is here. ".repeat(50);
  const primera = await orvela.ingles.traducir({ texto: " nurse ", contexto: frase, asignaturaId: enfermeria });
  expect(primera).toMatchObject({ ...NURSE, tipo: "general", ejemplos: [], yaGuardada: null });
  expect(primera.costeCentimos).toBeGreaterThan(0);
  const { id } = await orvela.vocabulario.guardar(NURSE);
  expect((await orvela.ingles.traducir({ texto: "nurse", contexto: "nurse" })).yaGuardada).toBe(id);

  const [conFrase, sola] = ia.peticiones.map(({ texto }) => texto);
  expect(conFrase).toBe(
    "SU NIVEL: B1. No escribas por encima de B2.\n\nASIGNATURA: Enfermería\n\n" +
      `LA FRASE DONDE APARECE:\n${frase.slice(0, 600)}\n\nLO QUE HAY QUE TRADUCIR:\nnurse`,
  );
  expect(sola).toBe("SU NIVEL: B1. No escribas por encima de B2.\n\nLO QUE HAY QUE TRADUCIR:\nnurse");
});

test("el precio se sabe antes, sin pedir nada, y de lo que no se puede traducir no se paga", async () => {
  const [suelta, conFrase] = [{ texto: "nurse" }, { texto: "nurse", contexto: "The nurse is here." }];
  const estimadas = [await orvela.ingles.traducirEstimar(suelta), await orvela.ingles.traducirEstimar(conFrase)];
  expect(estimadas.map(({ conContexto, caracteres }) => [conContexto, caracteres])).toEqual([
    [false, 5],
    [true, 23],
  ]);
  expect(estimadas[0]!.centimos).toBeGreaterThan(0);
  await expect(orvela.ingles.traducir({ texto: "x".repeat(1201) })).rejects.toThrow("Texto: pasa de 1200 caracteres");
  await expect(orvela.ingles.traducir({ texto: "x", asignaturaId: 9999 })).rejects.toThrow(
    "Esa asignatura no es de este curso.",
  );
  expect(ia.peticiones).toEqual([]);
});

test("se aprovecha todo lo que el modelo escriba de más o de otra manera", () => {
  const con = (campos: object) => leerTraduccion(`Aquí tienes:\n${JSON.stringify({ ...NURSE, ...campos })}`);
  expect(con({ tipo: "Tecnico", nivel_mcer: "b2", fonetica: " ", categoria: "x".repeat(50) })).toMatchObject({
    tipo: "general",
    nivel_mcer: "B2",
    fonetica: null,
    categoria: "x".repeat(40),
  });
  const ejemplos = [
    { en: "the  Nurse." },
    "nada",
    { es: "Sin inglés" },
    { en: "Two.", es: "Dos." },
    { en: "3" },
    { en: "4" },
  ];
  expect(con({ ejemplo_en: "The nurse.", ejemplos, otras_acepciones: ["a", 3, " ", "b", "c"] })).toMatchObject({
    ejemplos: [
      { en: "The nurse.", es: null },
      { en: "Two.", es: "Dos." },
      { en: "3", es: null },
    ],
    otras_acepciones: ["a", "b"],
  });
  expect(() => con({ termino_es: " " })).toThrow("La traducción ha vuelto a medias. Vuelve a intentarlo.");
  expect(() => leerTraduccion("No puedo.")).toThrow("No se ha podido traducir. Vuelve a intentarlo.");
});

test("el ejemplo que se le da al modelo se lee entero", () => {
  const leido = leerTraduccion(INSTRUCCIONES_TRADUCTOR);
  expect(leido).toMatchObject({ termino_en: "actually", tipo: "falso_amigo", nivel_mcer: "A2", categoria: "adverbio" });
  expect(leido.ejemplos).toHaveLength(1);
});
