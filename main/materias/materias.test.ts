import { afterAll, beforeAll, beforeEach, expect, test, vi } from "vitest";
import { ponerInglesDePrueba } from "../../pruebas/inglesDePrueba.ts";
import { iaDePrueba } from "../../pruebas/iaDePrueba.ts";
import { nucleoDePrueba } from "../../pruebas/nucleoDePrueba.ts";
import { puntosMaximosDeLaEleccion } from "../../comun/materias/eleccion.ts";
import { consultarTodas } from "../datos/index.ts";
import { leerModulo, moduloDeMateria } from "./moduloDeMateria.ts";
import { direccionDelPdfOficial } from "./oficial/direcciones.ts";
import { materiasConstruidas } from "./oficial/materiasConstruidas.ts";
import { leerComparacion } from "./inteligencia/leerComparacion.ts";
import type { ClaveDeMateria } from "../../comun/materias/catalogo.ts";

const orvela = nucleoDePrueba();
const { materias } = orvela;
const ia = iaDePrueba();
vi.spyOn(console, "error").mockImplementation(() => {});

const DE_INGLES = { materia: "llengua_estrangera", pregunta: "2026-PR1-1a" } as const;

let quitarIngles: () => void;
beforeAll(async () => {
  quitarIngles = ponerInglesDePrueba();
  for (const materia of ["biologia", "llengua_estrangera"] as const) await materias.interruptor(materia, true);
});
afterAll(() => quitarIngles());
beforeEach(() => ia.olvidar());

const tarjetas = () =>
  consultarTodas<{ modo: string; anverso: string; reverso: string }>(
    "SELECT modo, anverso, reverso FROM tarjetas WHERE familia = 'materia' ORDER BY id",
  );

test("los textos de cada materia cuadran entre ellos y con su examen, que vale 10", () => {
  for (const [clave, { estructura, partes }] of Object.entries(materiasConstruidas)) {
    expect(puntosMaximosDeLaEleccion(estructura, partes), clave).toBe(10);
    const { banco, problemas } = moduloDeMateria(clave as ClaveDeMateria)!;
    expect(problemas, clave).toEqual([]);
    expect(
      banco.preguntas.filter(({ enunciado, termino }) => !enunciado && !termino),
      clave,
    ).toEqual([]);
  }
});

test("lo que no cuadra en los textos se dice, y lo que está sólo en su PDF no falta", () => {
  const temario = "## 1. Uno\n### §1.1 A\n**Lo que cae en el examen:** 2026-PR1-3z";
  const examenes = `## 2026 · Práctica 1 de ORVELA
### Ejercicio 2 · Definiciones (3 p)
**2026-PR1-2a** · §1.2 · **Definición** · 1 p — *gen*
Solución: **Un trozo** de ADN.
## 2022 · Tribunal ordinario`;
  const numeros = { "2026-PR1-2a": [{ etiqueta: "Media", oficial: "3,5", exacto: 3.5, aviso: null }] };
  expect(leerModulo({ temario, examenes }, materiasConstruidas.biologia!, numeros).problemas).toEqual([
    "§1.1: le falta «teoria», «vocabulario», «errores», «fuentes»",
    "2026-PR1-2a: cita §1.2, que no está en el temario",
    "§1.1: «Lo que cae» cita 2026-PR1-3z, que no está en el banco",
    "2026 PR1: le falta el ejercicio 1A",
    "2026 PR1: le falta el ejercicio 1B",
    "2026 PR1: las preguntas del ejercicio 2 suman 1 p y no 3",
    "2026 PR1: le falta el ejercicio 3",
    "2026-PR1-2a: la casilla «Media» dice 3,5, y eso no está en su solución",
  ]);
});

test("los PDF oficiales se llaman como en la web de universidades, y los de práctica no tienen", () => {
  const casos = [
    ["llengua_estrangera", 2022, "ORD", "examen", "convocatoria-2022/documents_pdf/25a_angl22et.pdf"],
    ["llengua_catalana", 2023, "ESP", "correccion", "convocatoria-2023/documents_pdf/25_45a_llca23cs.pdf"],
    ["biologia", 2021, "ORD", "examen", null],
    ["biologia", 2026, "PR1", "examen", null],
  ] as const;
  for (const [materia, anio, tribunal, cual, fichero] of casos) {
    const direccion = direccionDelPdfOficial(materia, { anio, tribunal }, cual);
    expect(direccion?.split("/models-examens/")[1] ?? null).toBe(fichero);
  }
});

test("con una materia apagada, todo lo demás dice dónde se enciende", async () => {
  const apagada = "Inglés (lengua extranjera) está apagada. Se enciende en Ajustes → Estudio → Prueba de acceso.";
  const pregunta = { materia: "llengua_estrangera", pregunta: "", respuesta: "" } as const;
  await materias.interruptor("llengua_estrangera", false);
  for (const pedir of [
    () => materias.temario("llengua_estrangera"),
    () => materias.tarjetas("llengua_estrangera"),
    () => materias.corregir(pregunta),
    () => materias.iaCuesta(pregunta),
  ]) {
    await expect(pedir()).rejects.toThrow(apagada);
  }
  await materias.interruptor("llengua_estrangera", true);
  await expect(materias.temario("quimica")).rejects.toThrow("Esa materia todavía no tiene módulo.");
});

test("una de opciones se corrige con su letra, y lo que no es un acierto vuelve en el repaso con su texto", async () => {
  const contestar = (respuesta: string) => materias.corregir({ ...DE_INGLES, respuesta });
  await expect(contestar("e")).rejects.toThrow("Elige una de las cuatro opciones o déjala en blanco.");
  expect((await materias.examenes("llengua_estrangera")).preguntas[0]?.ultima).toBeNull();
  expect(await contestar("A")).toMatchObject({
    test: { elegida: "a", resultado: "acierto" },
    puntuada: { puntos: 1, comoQuedo: "entera", alRepaso: "no" },
  });
  expect(await contestar(" En blanco ")).toMatchObject({
    test: { elegida: null, resultado: "blanco", penalizacion: 0.33 },
    puntuada: { puntos: 0, comoQuedo: "fallada", alRepaso: "nueva" },
  });
  expect(await contestar("b")).toMatchObject({ test: { resultado: "error" }, puntuada: { alRepaso: "ya_estaba" } });
  const [tarjeta] = tarjetas();
  expect(tarjeta?.anverso).toMatch(/^Práctica 1 · 1a · What does Ana grow in question a\?[^]*d\) Trees\./);
  expect(tarjeta?.anverso).toContain("Ana grows tomatoes behind her house.");
  expect(tarjeta?.reverso).not.toMatch(/oficial|\breal\b/i);
  const { preguntas, examenes } = await materias.examenes("llengua_estrangera");
  expect(preguntas[0]).toMatchObject({ enunciado: "What does Ana grow in [[question a]]?", ultima: { puntos: 0 } });
  expect(preguntas[0]).not.toHaveProperty("solucion");
  expect(examenes.at(-1)).toMatchObject({ tribunal: "ESP", ejercicios: [] });
});

test("lo escrito lo puntúa quien lo escribe, hasta lo que vale la pregunta", async () => {
  const pregunta = { materia: "biologia", pregunta: "2026-PR1-1A-c" } as const;
  const { respuestaId, puntuada } = await materias.corregir({ ...pregunta, respuesta: "Aumentan" });
  expect(puntuada).toBeNull();
  const puntuar = (puntos: number) => materias.puntuar({ respuestaId, puntos });
  await expect(puntuar(1.5)).rejects.toThrow("Puntuación: tiene que estar entre 0 y 1");
  await expect(puntuar(0.255)).rejects.toThrow("Pon cuántos puntos te das.");
  expect(await puntuar(0.5)).toMatchObject({ comoQuedo: "a_medias", alRepaso: "nueva" });
  expect(await puntuar(1)).toMatchObject({ comoQuedo: "entera", alRepaso: "no" });
  // La familia, la laguna o la tabla del ejercicio van en la tarjeta: un mes después no hay examen delante.
  expect(tarjetas().at(-1)?.anverso).toContain("En una laguna viven estos seres vivos");
});

test("el vocabulario y las definiciones se mandan al repaso una vez cada uno", async () => {
  const { definiciones, vocabulario } = await materias.tarjetas("biologia");
  expect(definiciones[0]).toMatchObject({ tipo: "definicion", yaEnElRepaso: false });
  const { tipo, id } = vocabulario[0]!;
  const termino = { materia: "biologia", tipo, id } as const;
  expect(await materias.reverso(termino)).toMatch(/Vocabulario del temario, §1\.1 /);
  expect(await materias.alRepaso(termino)).toBe("nueva");
  expect(await materias.alRepaso(termino)).toBe("ya_estaba");
  expect((await materias.tarjetas("biologia")).vocabulario[0]?.yaEnElRepaso).toBe(true);
  await expect(materias.reverso({ ...termino, materia: "llengua_estrangera" })).rejects.toThrow(
    "Esa tarjeta no está entre las de esta materia.",
  );
});

const SOLUCION = `Solución: Los renacuajos **aumentan**, porque se quedan sin quien se
los coma. Las algas **disminuyen**, porque hay más renacuajos.

- 0,5 p por decir que las algas disminuyen.

Fallos frecuentes: quedarse en el primer paso de la red.`;
const punto = (cita: string, porque = "Lo dices.", veredicto = "esta") => ({ cita, porque, veredicto });

test("de lo que dice la inteligencia sólo queda lo que cita la solución y no pone nota", () => {
  const leer = (puntos: readonly unknown[], resumen = "") =>
    leerComparacion({ solucion: SOLUCION, puntos: 1 }, { puntos, resumen });
  const buenas = [
    punto("los renacuajos aumentan, porque se quedan sin quien se los coma"),
    punto(
      "las algas disminuyen",
      "Lo explicas con suficiente detalle, por el bien común: «1/5 de las algas».",
      "falta",
    ),
  ];
  expect(leer(buenas, "Falta el porqué.")).toMatchObject({
    puntos: buenas,
    motivos: [],
    resumen: "Falta el porqué.",
  });
  const malas: readonly (readonly [unknown, string])[] = [
    [null, "Un punto venía mal escrito."],
    [punto("las algas disminuyen", "x", "bien"), "Un punto no decía si la idea está"],
    [punto("los peces se mueren de hambre"), "Un punto citaba un criterio que no está en la solución"],
    [punto("quedarse en el primer paso"), "Un punto citaba un criterio que no está en la solución"],
    [punto("por decir que las"), "Un punto citaba demasiado poco"],
    [punto("las algas disminuyen", " "), "Un punto no decía por qué."],
    [punto("las algas disminuyen", "Te daría 1,5."), "Un punto ponía una puntuación"],
    [punto("las algas disminuyen", "Es 1/5 de lo que se pide."), "Un punto ponía una puntuación"],
  ];
  for (const [mala, motivo] of malas) {
    expect(leer([mala])).toMatchObject({ puntos: [], motivos: [expect.stringContaining(motivo)] });
  }
  expect(leer([buenas[1], punto("disminuyen, porque hay más renacuajos")]).motivos[0]).toMatch(
    /^Dos puntos citaban el mismo/,
  );
  expect(leer([], "Sacarías un notable.")).toMatchObject({ resumen: null, motivos: [expect.anything()] });
  expect(leerComparacion({ solucion: SOLUCION, puntos: 1 }, null).motivos).toHaveLength(1);
});

test("una comparación se paga una vez: sigue ahí al volver, con su pregunta y lo que se escribió", async () => {
  const pedida = {
    materia: "biologia",
    pregunta: "2026-PR1-1A-c",
    respuesta: "Aumentan porque nadie los come",
  } as const;
  await expect(materias.iaCorregir({ ...DE_INGLES, respuesta: "" })).rejects.toThrow("Esta pregunta es de opciones");
  expect(await materias.iaCuesta(pedida)).toMatchObject({ funcion: "materia_corregir" });
  ia.contesta(JSON.stringify({ puntos: [punto("disminuyen, porque hay más renacuajos que las comen")], resumen: "" }));
  const correccion = await materias.iaCorregir(pedida);
  expect(correccion.puntos).toHaveLength(1);
  const { sistema, texto } = ia.peticiones[0]!;
  expect(texto).toContain("En una laguna viven estos seres vivos");
  expect(sistema + texto).not.toMatch(/oficial|examen real/i);
  const { comparada } = await materias.examenes("biologia");
  expect(comparada).toEqual({ pregunta: pedida.pregunta, respuesta: pedida.respuesta, correccion });
});
