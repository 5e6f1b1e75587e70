/*
 * Checks the life of a vocabulary word: which cards it gets when saved, how a repeat is
 * recognised, what is left after removing it, and how the list filters and counts. Nearly
 * everything goes through the test core, as the app would use it, and the tables are read directly
 * where the core doesn't show enough. Words and cards are emptied before each test; settings are
 * not, so the test that changes them deletes them again.
 */
import { beforeEach, expect, test } from "vitest";
import { nucleoDePrueba } from "../../../pruebas/nucleoDePrueba.ts";
import { borrarAjuste, consultarTodas, ejecutar, escribirAjuste, insertarFila } from "../../datos/index.ts";
import { listarVocabulario, palabraGuardada, palabrasQueSeResisten, resumenDelVocabulario } from "./vocabulario.ts";

const orvela = nucleoDePrueba();
const { vocabulario } = orvela;

// Cards point at their word, so they go first.
beforeEach(() => {
  ejecutar("DELETE FROM tarjetas");
  ejecutar("DELETE FROM vocabulario");
});

/**
 * Gives the live cards of a word as mode, then front and back. Keyed by mode, so two cards of the
 * same mode would show as one; the number returned by guardar is what tells them apart.
 */
const caras = (palabra: number) =>
  Object.fromEntries(
    consultarTodas<{ modo: string; anverso: string; reverso: string }>(
      "SELECT modo, anverso, reverso FROM tarjetas WHERE vocabulario_id = ? AND archivada_en IS NULL",
      palabra,
    ).map(({ modo, anverso, reverso }) => [modo, [anverso, reverso]]),
  );

test("una palabra se pregunta de todas las maneras que se puede, con su frase y su pronunciación", async () => {
  const run = { termino_en: "run", termino_es: "correr", fonetica: "/rʌn/" };
  const { id, tarjetas } = await vocabulario.guardar({ ...run, contexto_original: "I run every day" });
  // Both directions, the gap in the sentence and listening; the fifth way needs transcription.
  expect(tarjetas).toBe(4);
  expect(caras(id)).toEqual({
    en_es: ["run", "correr"],
    es_en: ["correr", "run"],
    hueco: ["I ··· every day", "run"],
    escucha: ["run", "correr · /rʌn/"],
  });

  // Decirla sólo se puede comprobar con la transcripción puesta.
  escribirAjuste("stt.binario", process.execPath);
  // A binary without a model is not enough, so nothing is added. Once both are set, saving the
  // word again adds only the card it lacked.
  expect((await vocabulario.guardar(run)).tarjetas).toBe(0);
  escribirAjuste("stt.modelo", import.meta.filename);
  expect((await vocabulario.guardar(run)).tarjetas).toBe(1);
  borrarAjuste("stt.binario");
  borrarAjuste("stt.modelo");
  // Removing the settings doesn't take away the pronunciation card already made.
  expect(caras(id)["pronunciacion"]).toEqual(["Dilo en inglés: correr", "run · /rʌn/"]);

  // With listening off and no usable sentence, only the two directions remain.
  escribirAjuste("ingles_tarjeta_escucha", "0");
  const sinFrase = [
    { termino_en: "cell", termino_es: "célula", contexto_original: "Every cells." },
    { termino_en: "ran", termino_es: "corrió", contexto_original: "He ranted a lot about it" },
  ];
  // A gap needs the whole word: "cell" is only part of "cells", and "ran" only the start of
  // "ranted".
  for (const palabra of sinFrase) {
    const nueva = await vocabulario.guardar(palabra);
    expect(Object.keys(caras(nueva.id)), palabra.termino_en).toEqual(["en_es", "es_en"]);
  }
  borrarAjuste("ingles_tarjeta_escucha");
});

// Two words with three cards each give six, and the same word must not come up twice in a row.
test("en el repaso, entre dos tarjetas de una palabra salen las de las demás", async () => {
  for (const termino_en of ["heart", "lung"]) await vocabulario.guardar({ termino_en, termino_es: `${termino_en}-es` });
  const salen = (await orvela.repaso.hoy()).map(({ termino_en }) => termino_en);
  expect(salen).toEqual(["heart", "lung", "heart", "lung", "heart", "lung"]);
});

test("la misma pareja es la misma palabra, y lo que ahora viene vacío no borra lo que se sabía", async () => {
  const primera = await vocabulario.guardar({ termino_en: "acid", termino_es: "Ácido", nota_uso: "Se dice /ˈæsɪd/." });
  // Spaces and capitals don't make another word. The new spelling replaces the old one, but the
  // blank usage note leaves the saved one standing, and no card is added.
  const otra = await vocabulario.guardar({ termino_en: " Acid ", termino_es: "ácido", nota_uso: " ", categoria: "n" });
  expect(otra).toEqual({ id: primera.id, tarjetas: 0 });
  const [guardada, ...demas] = await vocabulario.listar();
  expect(demas).toEqual([]);
  expect(guardada).toMatchObject({
    termino_en: "Acid",
    termino_es: "ácido",
    nota_uso: "Se dice /ˈæsɪd/.",
    tarjetas: 3,
  });
  // Capitals are ignored in accented letters too, while another translation makes it a different
  // word.
  expect([palabraGuardada("ACID", "ÁCIDO"), palabraGuardada("acid", "agrio")]).toEqual([primera.id, null]);

  // Las que quedaron repetidas de antes se pueden volver a guardar: cada una, sobre sí misma.
  const repetida = insertarFila("vocabulario", { termino_en: "acid", termino_es: "ÁCIDO" });
  // Two rows now match this pair, and the one expected is the repeated row, not the first.
  expect((await vocabulario.guardar({ termino_en: "ACID", termino_es: "ÁCIDO" })).id).toBe(repetida);
});

test("una palabra quitada vuelve con tarjetas nuevas, y lo repasado de las de antes se queda", async () => {
  const give = { termino_en: "give up", termino_es: "rendirse" };
  const { id } = await vocabulario.guardar(give);
  // Leaves the single review that must still be there at the end.
  await orvela.repaso.contestar((await orvela.repaso.hoy())[0]!.id, 3, 5);
  await vocabulario.seResiste(id, true);
  expect(palabrasQueSeResisten("2000-01-01")).toMatchObject([{ id, termino_en: "give up" }]);
  // Removing the word takes it out of the list, the day's review and the words that resist, all at
  // once.
  await vocabulario.quitar(id);
  expect([await vocabulario.listar(), await orvela.repaso.hoy(), palabrasQueSeResisten("2000-01-01")]).toEqual([
    [],
    [],
    [],
  ]);
  await expect(vocabulario.seResiste(id, true)).rejects.toThrow("Esa palabra ya no está.");
  await expect(vocabulario.quitar(9999)).rejects.toThrow("Esa palabra ya no está.");

  // The double space and the capitals still lead to the same word: it keeps its id and gets three
  // cards from scratch.
  expect(await vocabulario.guardar({ termino_en: "Give  up", termino_es: "Rendirse" })).toEqual({ id, tarjetas: 3 });
  expect((await orvela.repaso.hoy()).map(({ estado }) => estado)).toEqual(["nueva", "nueva", "nueva"]);
  // The review still points at a card, so the answered card has not lost its history.
  expect(consultarTodas("SELECT 1 FROM repasos WHERE tarjeta_id IS NOT NULL")).toHaveLength(1);
});

test("la lista filtra y cuenta, y la palabra es de una asignatura del curso abierto o de ninguna", async () => {
  const celula = { termino_en: "cell", termino_es: "célula", tipo: "tecnico" } as const;
  // No course has been created yet at this point, so a subject can't be accepted.
  await expect(vocabulario.guardar({ ...celula, asignatura_id: 1 })).rejects.toThrow(
    "No hay ningún curso abierto, así que esa palabra no puede ir a una asignatura.",
  );
  const curso = await orvela.estudios.crear({ nombre: "1.º", asignaturas: [{ nombre: "Biología" }] });
  const biologia = (await orvela.asignaturas.listar(curso))[0]!.id;
  await vocabulario.guardar({ ...celula, asignatura_id: biologia });
  await vocabulario.guardar({ termino_en: "look after", termino_es: "cuidar", tipo: "phrasal" });
  // With a course open, the subject still has to belong to it.
  await expect(vocabulario.guardar({ ...celula, asignatura_id: 9999 })).rejects.toThrow(
    "Esa asignatura no es de este curso.",
  );

  const terminos = async (filtro: Parameters<typeof vocabulario.listar>[0]) =>
    (await vocabulario.listar(filtro)).map(({ termino_en }) => termino_en);
  // The word saved last comes first.
  expect(await terminos({})).toEqual(["look after", "cell"]);
  // The search trims spaces, ignores capitals even in É, and finds part of the Spanish term.
  expect(await terminos({ texto: " CÉL " })).toEqual(["cell"]);
  expect(await terminos({ tipo: "phrasal" })).toEqual(["look after"]);
  expect(await terminos({ asignaturaId: biologia })).toEqual(["cell"]);
  // A limit of 0 still returns one word.
  expect(listarVocabulario({ limite: 0 })).toHaveLength(1);

  // Changes two of the three cards of each word. Four cards are touched but aprendidas comes to 2,
  // since it counts words, whereas vencenHoy counts cards: with so distant a date, all 6 are due.
  ejecutar("UPDATE tarjetas SET estado = 'repaso', estabilidad = 30 WHERE modo IN ('en_es', 'es_en')");
  expect(resumenDelVocabulario("2999-12-31")).toEqual({
    total: 2,
    porTipo: { tecnico: 1, phrasal: 1 },
    vencenHoy: 6,
    aprendidas: 2,
  });

  await orvela.ejemplo.ver(true);
  // The word is empty as well, yet the complaint is about the example course: that check comes
  // before the one on the contents.
  await expect(vocabulario.guardar({} as never)).rejects.toThrow("No disponible en el curso de ejemplo.");
  await orvela.ejemplo.ver(false);
});
