import { beforeEach, expect, test, vi } from "vitest";
import { iaDePrueba } from "../../../pruebas/iaDePrueba.ts";
import { nucleoDePrueba } from "../../../pruebas/nucleoDePrueba.ts";
import { crearApunte } from "../../biblioteca/index.ts";
import { ponerCursoActivo } from "../../cursos/index.ts";
import { consultarTodas, ejecutar, escribirAjuste, leerAjuste, obtenerBase } from "../../datos/index.ts";
import { validarPregunta } from "./validarPregunta.ts";

const orvela = nucleoDePrueba();
const ia = iaDePrueba();
vi.spyOn(console, "error").mockImplementation(() => {});

const FRASE = "La insulina baja la glucosa de la sangre porque la mete en las células.";
let apunteId: number;

beforeEach(() => {
  obtenerBase().exec(`
    DELETE FROM ajustes WHERE clave = 'preguntas.respuestas_pagadas';
    DELETE FROM preguntas; DELETE FROM lotes_preguntas; DELETE FROM apuntes; DELETE FROM estudios;
    INSERT INTO estudios (id, nombre) VALUES (1, 'Segundo'), (2, 'Otro');
    INSERT INTO asignaturas (id, estudio_id, nombre) VALUES (1, 1, 'Biología');
    INSERT INTO temas (id, asignatura_id, titulo) VALUES (5, 1, 'La diabetes');
  `);
  ponerCursoActivo(1);
  apunteId = crearApunte({
    estudio_id: 1,
    asignatura_id: 1,
    tipo: "resumen",
    titulo: "La insulina",
    contenido_md: `${FRASE} ${"El páncreas la fabrica. ".repeat(10)}`,
  });
});

const pregunta = (enunciado: string, resto: object = {}) => ({
  enunciado,
  opciones: ["La mete en las células", "La saca de ellas", "La elimina", "La fabrica"],
  correcta: 0,
  explicacion: "Porque la mete en las células.",
  cita_origen: FRASE,
  nivel_bloom: "aplicar",
  dificultad: 3,
  tema_id: 5,
  ...resto,
});
const escribe = (...preguntas: object[]) => ia.contesta(JSON.stringify({ preguntas }));
const revisa = (...veredictos: object[]) => ia.contesta(JSON.stringify({ veredictos, nota_del_lote: "Vale." }));
const enElBanco = () => consultarTodas("SELECT enunciado, activa, revisor_nota AS nota FROM preguntas ORDER BY id");

test("una pregunta que no se puede comprobar se tira, y se dice por qué", () => {
  const origen = { tieneCita: (cita: string) => cita === FRASE, temas: new Set([5]) };
  const casos = [
    ["nada", "Vino sin enunciado."],
    [pregunta("¿?", { opciones: ["a", "", "b", "c", "d"] }), "No traía cuatro opciones."],
    [pregunta("¿?", { opciones: ["Sube", "sube", "b", "c"] }), "Dos de las opciones decían lo mismo."],
    [pregunta("¿?", { correcta: "2" }), "No decía cuál es la correcta."],
    [pregunta("¿?", { explicacion: " " }), "Vino sin explicación, que es donde se aprende."],
    [pregunta("¿?", { cita_origen: "La insulina" }), "Su cita es tan corta que podría ser de cualquier texto."],
    [
      pregunta("¿?", { cita_origen: "El hígado la fabrica" }),
      "Su cita no está en el apunte, así que puede habérsela inventado.",
    ],
  ] as const;
  for (const [elemento, motivo] of casos) expect(validarPregunta(elemento, origen)).toMatchObject({ motivo });
  const raros = [
    [
      { dificultad: 4.6, nivel_bloom: " Analizar", tema_id: 9 },
      { dificultad: 5, nivel_bloom: "analizar", tema_id: null },
    ],
    [
      { dificultad: "alta", nivel_bloom: "sabio" },
      { dificultad: 3, nivel_bloom: null, tema_id: 5 },
    ],
  ] as const;
  for (const [dado, leido] of raros) expect(validarPregunta(pregunta("¿?", dado), origen)).toMatchObject(leido);
});

test("al banco sólo entra lo que aguanta al revisor, y el lote lo cuenta todo", async () => {
  escribe(
    pregunta("Buena"),
    pregunta("Arreglable"),
    pregunta("Mal arreglada"),
    pregunta("Mala"),
    pregunta("Olvidada"),
    pregunta("Inventada", { cita_origen: "La insulina sube la glucosa de la sangre." }),
  );
  revisa(
    { indice: 0, veredicto: "Aceptar", motivo: "Bien" },
    {
      indice: 1,
      veredicto: "corregir",
      motivo: "Nivel",
      correccion: pregunta("Arreglada", { nivel_bloom: "recordar" }),
    },
    { indice: 2, veredicto: "corregir", motivo: "Larga", correccion: pregunta("x", { opciones: ["a", "b", "c"] }) },
    { indice: 3, veredicto: "aceptar" },
    { indice: 3, veredicto: "aprobar", motivo: "Floja" },
  );
  const resultado = await orvela.preguntas.fabricar({ apunteId, cuantas: 6 });
  expect(resultado).toMatchObject({
    pedidas: 6,
    escritas: 5,
    aceptadas: 1,
    corregidas: 1,
    descartadas: 3,
    tiradas: [{ enunciado: "Inventada" }],
    parteRecordar: 0.5,
    cuotaPasada: true,
    notaDelLote: "Vale.",
  });
  expect(enElBanco()).toEqual([
    { enunciado: "Buena", activa: 1, nota: "Bien" },
    { enunciado: "Arreglada", activa: 1, nota: "Nivel" },
    {
      enunciado: "Mal arreglada",
      activa: 0,
      nota: "Larga — y la corrección tampoco valía: No traía cuatro opciones.",
    },
    { enunciado: "Mala", activa: 0, nota: "Floja" },
    { enunciado: "Olvidada", activa: 0, nota: "El revisor no llegó a mirarla." },
  ]);
  const [escritor, revisor] = ia.peticiones;
  expect(escritor!.texto).toContain("Tema 5: La diabetes");
  for (const { texto } of [escritor!, revisor!]) expect(texto).toContain("recordar: como mucho 2");
  expect(revisor!.texto).toContain("### Pregunta 4\nEnunciado: Olvidada\n  0. La mete en las células");

  // La siguiente vez sabe lo que ya hay, y un refuerzo pide sólo lo que faltó.
  expect(await orvela.preguntas.loQueSeLePide({ apunteId, cuantas: 3 })).toEqual({
    perfil: null,
    yaEnElBanco: 5,
    tuyos: 0,
  });
  const rehecho = crearApunte({
    estudio_id: 1,
    tipo: "resumen",
    titulo: "x",
    contenido_md: FRASE,
    anterior_id: apunteId,
  });
  expect(await orvela.preguntas.loQueSeLePide({ apunteId: rehecho, cuantas: 3 })).toMatchObject({ yaEnElBanco: 5 });
  escribe();
  const refuerzo = await orvela.preguntas.fabricar({ apunteId, cuantas: 3, refuerzo: ["comprender"] });
  expect(refuerzo).toMatchObject({ escritas: 0, cuotaPasada: false, cuota: { cumple: null } });
  expect(ia.peticiones).toHaveLength(3);
  expect(ia.peticiones[2]!.texto).toMatch(/QUE YA EXISTEN[^]+· Buena[^]+comprender: al menos 3/);
});

test("si ORVELA se cierra entre escribirlas y revisarlas, la próxima vez sólo se paga la revisión", async () => {
  const AJUSTE = "preguntas.respuestas_pagadas";
  const estimar = async () => (await orvela.preguntas.estimar({ apunteId, cuantas: 3 }))!.centimos;
  const entero = await estimar();
  let alCerrarse = "";
  escribe(pregunta("Pagada"));
  ia.contesta(async () => {
    alCerrarse = leerAjuste(AJUSTE)!;
    return JSON.stringify({ veredictos: [] });
  });
  await orvela.preguntas.fabricar({ apunteId, cuantas: 3 });
  expect(leerAjuste(AJUSTE)).toBeNull();

  ejecutar("DELETE FROM preguntas"); // como estaba al cerrarse
  escribirAjuste(AJUSTE, alCerrarse);
  expect(await estimar()).toBeLessThan(entero);
  revisa({ indice: 0, veredicto: "aceptar" });
  expect(await orvela.preguntas.fabricar({ apunteId, cuantas: 3 })).toMatchObject({ aceptadas: 1 });
  expect(ia.peticiones).toHaveLength(3);
  expect(enElBanco()).toMatchObject([{ enunciado: "Pagada", activa: 1 }]);
});

test("si la revisión falla, lo escrito se queda en cuarentena con el porqué, y el fallo dice cuánto se ha salvado", async () => {
  const frase = "La inteligencia ha contestado algo que no se entiende.";
  const casos = [
    [["Pagada"], "una pregunta se ha quedado en cuarentena"],
    [["Otra", "Y otra"], "2 preguntas se han quedado en cuarentena"],
  ] as const;
  for (const [enunciados, salvadas] of casos) {
    escribe(...enunciados.map((enunciado) => pregunta(enunciado)));
    ia.contesta("No soy capaz.");
    await expect(orvela.preguntas.fabricar({ apunteId, cuantas: 3 })).rejects.toThrow(
      `${frase} Lo que ya estaba escrito no se ha perdido: ${salvadas}`,
    );
  }
  expect(enElBanco()).toEqual(["Pagada", "Otra", "Y otra"].map((enunciado) => ({ enunciado, activa: 0, nota: frase })));
  expect(consultarTodas("SELECT escritas, sin_revisar, error_del_lote AS fallo FROM lotes_preguntas")).toEqual([
    { escritas: 1, sin_revisar: 1, fallo: frase },
    { escritas: 2, sin_revisar: 2, fallo: frase },
  ]);
});

test("de unos apuntes de libro se pregunta por partes, y pidiendo varias veces salen de todas", async () => {
  const regla = (i: number) => `La regla número ${i} dice que la célula ${i} se divide en dos.`;
  const capitulos = [1, 2, 3].map(
    (i) => `# Capítulo ${i}\n${regla(i)}\n${"Y se explica despacio, con calma. ".repeat(1700)}`,
  );
  const libro = crearApunte({ estudio_id: 1, tipo: "resumen", titulo: "Libro", contenido_md: capitulos.join("\n") });
  const estimar = async (parte: number | null = null) => {
    const { partes, parte: cual } = (await orvela.preguntas.estimar({ apunteId: libro, cuantas: 3, parte }))!;
    return [cual, ...partes.map(({ titulo, preguntas }) => `${titulo}: ${preguntas}`)];
  };
  const ninguna = ["Capítulo 1: 0", "Capítulo 2: 0", "Capítulo 3: 0"];
  expect([await estimar(), await estimar(2), await estimar(9)]).toEqual([
    [0, ...ninguna],
    [2, ...ninguna],
    [0, ...ninguna],
  ]);
  for (const i of [1, 2]) {
    escribe(pregunta(`¿Qué dice la regla ${i}?`, { cita_origen: regla(i) }));
    revisa({ indice: 0, veredicto: "aceptar" });
    await orvela.preguntas.fabricar({ apunteId: libro, cuantas: 3 });
  }
  const [primera, , segunda] = ia.peticiones;
  expect(primera!.texto).toContain(regla(1));
  expect(primera!.texto).not.toContain(regla(2));
  expect(segunda!.texto).toContain(regla(2));
  expect(segunda!.texto).not.toContain("¿Qué dice la regla 1?");
  expect(await estimar()).toEqual([2, "Capítulo 1: 1", "Capítulo 2: 1", "Capítulo 3: 0"]);

  // También se puede preguntar de todo un poco, y así van las que se hacen solas.
  escribe(pregunta("¿Qué dice la regla 3?", { cita_origen: regla(3) }));
  revisa({ indice: 0, veredicto: "aceptar" });
  const deTodo = { apunteId: libro, cuantas: 3, parte: "todas" } as const;
  expect((await orvela.preguntas.estimar(deTodo))!.caracteres).toBeLessThanOrEqual(60_000);
  await orvela.preguntas.fabricar(deTodo);
  for (const i of [1, 2, 3]) expect(ia.peticiones[4]!.texto).toContain(regla(i));
});

test("de un lote cortado se queda lo que llegó entero, y si no llegó nada se dice qué hacer", async () => {
  const cortar = (texto: string, largo: number) => ({ content: texto.slice(0, largo), finishReason: "length" });
  const lote = JSON.stringify({ preguntas: ["Una", "Dos", "Tres"].map((enunciado) => pregunta(enunciado)) });
  ia.contesta(cortar(lote, lote.length - 60));
  const revision = JSON.stringify({ veredictos: [0, 1].map((indice) => ({ indice, veredicto: "aceptar" })) });
  ia.contesta(cortar(revision, revision.length - 10));
  expect(await orvela.preguntas.fabricar({ apunteId, cuantas: 3 })).toMatchObject({ escritas: 2, aceptadas: 1 });
  ia.contesta(cortar(lote, 40));
  await expect(orvela.preguntas.fabricar({ apunteId, cuantas: 3 })).rejects.toThrow("Prueba a pedir menos de una vez.");
});

test("si el apunte o su curso dejan de estar, no se paga la revisión ni se guarda nada", async () => {
  const casos = [
    ["DELETE FROM apuntes", "El apunte se ha borrado mientras se escribían las preguntas. No se ha guardado nada."],
    [
      "UPDATE ajustes SET valor = '2' WHERE clave = 'estudio_activo'",
      "Ese apunte es de otro curso. No se ha guardado nada.",
    ],
  ] as const;
  for (const [cambio, frase] of casos.toReversed()) {
    ia.contesta(async () => {
      await expect(orvela.preguntas.fabricar({ apunteId, cuantas: 3 })).rejects.toThrow("Ya se están escribiendo");
      ejecutar(cambio);
      return JSON.stringify({ preguntas: [pregunta("Tarde")] });
    });
    await expect(orvela.preguntas.fabricar({ apunteId, cuantas: 3 })).rejects.toThrow(frase);
    ponerCursoActivo(1);
  }
  expect(ia.peticiones).toHaveLength(2);
  expect(enElBanco()).toEqual([]);
});

test("borrar mientras tanto el material del apunte, o el tema de una pregunta, no tira lo que se ha escrito", async () => {
  ejecutar("INSERT INTO fuentes (id, estudio_id, tipo, origen) VALUES (1, 1, 'pdf', 'arrastrar')");
  ejecutar("UPDATE apuntes SET fuente_id = 1");
  escribe(pregunta("Buena"));
  ia.contesta(async () => {
    ejecutar("DELETE FROM temas");
    ejecutar("DELETE FROM fuentes");
    ejecutar("INSERT INTO fuentes (id, estudio_id, tipo, origen) VALUES (1, 1, 'pdf', 'arrastrar')");
    return JSON.stringify({ veredictos: [{ indice: 0, veredicto: "aceptar" }] });
  });
  expect(await orvela.preguntas.fabricar({ apunteId, cuantas: 3 })).toMatchObject({ aceptadas: 1 });
  expect(consultarTodas("SELECT fuente_id, tema_id FROM preguntas")).toEqual([{ fuente_id: null, tema_id: null }]);
});

test("lo que no se puede pedir se dice antes de apuntar ni gastar nada", async () => {
  const corto = crearApunte({ estudio_id: 1, tipo: "resumen", titulo: "x", contenido_md: ` ${"x".repeat(199)}\n` });
  const casos = [
    [{ apunteId, cuantas: 2 }, "Se pueden pedir entre 3 y 30 preguntas de un apunte."],
    [{ apunteId, cuantas: 31 }, "Se pueden pedir entre 3 y 30 preguntas de un apunte."],
    [{ apunteId, cuantas: 101 }, "Cuántas: tiene que estar entre 1 y 100"],
    [{ apunteId: corto, cuantas: 5 }, "Este apunte es demasiado corto"],
  ] as const;
  for (const [peticion, frase] of casos) await expect(orvela.preguntas.fabricar(peticion)).rejects.toThrow(frase);
  await orvela.ia.ponerApagada({ funcion: "revisar_preguntas", apagada: true });
  await expect(orvela.preguntas.fabricar({ apunteId, cuantas: 5 })).rejects.toThrow("está apagada");
  await orvela.ia.ponerApagada({ funcion: "revisar_preguntas", apagada: false });
  expect(consultarTodas("SELECT id FROM lotes_preguntas")).toEqual([]);
  expect(ia.peticiones).toEqual([]);
});
