import { beforeAll, expect, test } from "vitest";
import type { RespuestaDeJuegoDeMateria, VistaDePreguntaDeMateria } from "../../../bridge/contrato/juegosDeMaterias.ts";
import { JUEGOS_DE_BIOLOGIA } from "../../../comun/juegos/claves.ts";
import { nucleoDePrueba } from "../../../pruebas/nucleoDePrueba.ts";
import { consultarTodas } from "../../datos/index.ts";
import { moduloDeMateria } from "../../materias/index.ts";
import { descartesPorReglas } from "./biologia/arboles/descartar.ts";
import { familiaDeUnSoloModo, semillasDeDescarte, semillasDeModo } from "./biologia/arboles/preguntaDeArbol.ts";
import { idDeTarjetaDeJuego } from "./jugarConMaterias.ts";
import { clavesDelJuego, preguntaPorClave } from "./motores.ts";

const orvela = nucleoDePrueba();
const biologia = moduloDeMateria("biologia")!;

beforeAll(async () => {
  await orvela.materias.interruptor("biologia", true);
});

const responder = (clave: string, respuesta: RespuestaDeJuegoDeMateria) =>
  orvela.juegosDeMaterias.responder({ materia: "biologia", clave, respuesta });
const resultado = async (clave: string, texto: string) => (await responder(clave, { texto })).resultado;

test("cada juego tiene sus preguntas, y las mismas claves dan siempre las mismas", async () => {
  const { juegos } = await orvela.juegosDeMaterias.queSePuede("biologia");
  expect(Object.fromEntries(juegos.map(({ clave, cuantas }) => [clave, cuantas]))).toEqual({
    definiciones: 27,
    cruces: 74,
    arboles: 150,
    codigo: 247,
    orden: 9,
    redes: 15,
    relaciones: 9,
  });
  const [modo, descarte] = [semillasDeModo(), semillasDeDescarte()];
  expect([modo.length, modo[0], descarte[0], descarte.at(-1)]).toEqual([90, 10, 3, 153]);
  expect(descartesPorReglas(familiaDeUnSoloModo(10)!.arbol).caben).toEqual(["AR"]);
});

/** Contesta a cualquier forma, con lo que sea. */
const algo = (pregunta: VistaDePreguntaDeMateria) => ({
  indice: 0,
  juicio: "mal" as const,
  texto: pregunta.forma === "secuencia" ? "Met" : "1",
  marcados: [],
  signos: [0, 0],
  orden: "pasos" in pregunta ? pregunta.pasos.map((_, i) => i) : [],
});

test("lo que la corrección da por bueno está bien al contestarlo, en todas las preguntas", () => {
  for (const clave of JUEGOS_DE_BIOLOGIA.flatMap((juego) => clavesDelJuego(juego, biologia))) {
    const { pregunta, corregir } = preguntaPorClave(clave, biologia)!;
    const { loCorrecto, buenas } = corregir(algo(pregunta));
    const acertada = {
      ...algo(pregunta),
      indice: buenas?.[0] ?? 0,
      juicio: "bien" as const,
      texto: (loCorrecto ?? "").replace(/ \(.*| plantas/, ""),
      marcados: buenas ?? [],
      signos: buenas ?? [],
    };
    expect([clave, corregir(acertada).resultado]).toEqual([clave, "bien"]);
    expect(loCorrecto ?? "").not.toContain("*"); // se enseña tal cual
  }
});

test("una probabilidad vale como se escriba, y un redondeo sólo donde no hay otra cosa", async () => {
  const dosTercios = "g|m|enfermedad|Aa|Aa|psi";
  const tresCuartos = "g|m|enfermedad|Aa|Aa|dom";
  const casos = [
    [dosTercios, ["2/3", "66,67 %", "66,7 %", "67 %", "0,67", "0,6667"], ["66,6 %", "0,7", "66 %"]],
    [tresCuartos, ["3/4", "6/8", "75 %", "75,0 %", "0,75", "0.75", ",75", "P = 3/4.", "3 de cada 4"], ["0,8", "1/4"]],
    ["g|d|AaBb|AaBb|DD|1776", ["999", "999 plantas"], ["1.776", "998"]],
    ["g|d|AaBb|AaBb|DD|p", ["9/16", "56,25 %"], ["56,3 %"]],
  ] as const;
  for (const [clave, buenas, malas] of casos) {
    for (const texto of buenas) expect([texto, await resultado(clave, texto)]).toEqual([texto, "bien"]);
    for (const texto of malas) expect([texto, await resultado(clave, texto)]).toEqual([texto, "mal"]);
  }
  await expect(resultado(tresCuartos, "5/4")).rejects.toThrow("Escribe una fracción («1/4»)");
  await expect(resultado("g|d|AaBb|AaBb|DD|1776", "muchas")).rejects.toThrow("Escribe un número entero");
});

test("una secuencia al revés está a medias, y lo que no se entiende no cuenta como fallo", async () => {
  const molde = "ATGCATAAATTCATA"; // de UAC GUA UUU AAG UAU
  expect(await resultado("c|molde|of-sapiens", `3'-${molde}-5'`)).toBe("bien");
  expect(await resultado("c|molde|of-sapiens", Array.from(molde).toReversed().join(""))).toBe("a_medias");
  expect(await resultado("c|arn|of-sapiens", "tyr, VAL phe-lys · Tyr")).toBe("bien");
  expect((await responder("c|arn|of-sapiens", { texto: "Tyr Val Phe Lys Ala" })).pista).toBe(
    "No coincide el aminoácido 5.",
  );
  await expect(resultado("c|arn|of-sapiens", "Tirosina")).rejects.toThrow("No se entiende «Tirosina».");
});

test("la misma pregunta, fallada dos veces, es la misma tarjeta; y lo mal dicho no deja ninguna", async () => {
  expect(idDeTarjetaDeJuego("cruces", "abc")).toBe("j-cruces-7aigaz");
  const fallar = () => responder("g|m|flor|Aa|Aa|dom", { texto: "1/4" });
  expect([(await fallar()).alRepaso, (await fallar()).alRepaso]).toEqual(["nueva", "ya_estaba"]);
  await expect(responder("o|mitosis", { texto: "1" })).rejects.toThrow("Coloca todos los pasos antes de comprobar.");
  await expect(responder("o|mitosis", { orden: [0, 0, 1, 2] })).rejects.toThrow("Cada paso, una vez.");
  await expect(responder("o|otro", { orden: [0] })).rejects.toThrow("Esa pregunta no existe.");
  expect(consultarTodas("SELECT id FROM tarjetas")).toHaveLength(1);
});

test("la solución se da después de intentarlo, y con el efecto equivocado queda corregida", async () => {
  const pedir = (clave: string, escrito: string, indice: number | null = null) =>
    orvela.juegosDeMaterias.solucion({ materia: "biologia", clave, escrito, indice });
  const definicion = clavesDelJuego("definiciones", biologia).find((clave) => clave.startsWith("d|t|"))!;
  await expect(pedir(definicion, "mitocondria respiración")).rejects.toThrow("Escribe tu respuesta");
  expect((await pedir(definicion, "un orgánulo que respira con oxígeno")).palabras).not.toHaveLength(0);
  await expect(pedir("g|m|flor|Aa|Aa|dom", "la mitad de las veces")).rejects.toThrow("Esta pregunta no se juzga");
  const justificada = "porque comen muchas más orugas";
  expect(await pedir("r|e|carbonero-orugas", justificada, 0)).toMatchObject({
    opcionBien: false,
    apuntada: { resultado: "mal", alRepaso: "nueva" },
  });
  expect(await pedir("r|e|carbonero-orugas", justificada, 1)).toMatchObject({ opcionBien: true, apuntada: null });
});

test("los dos sentidos de una definición no salen en la misma partida, y se avisa si hay menos de las pedidas", async () => {
  const empezar = (juego: "definiciones" | "orden" | "tablas", cuantas: number) =>
    orvela.juegosDeMaterias.empezar({ materia: "biologia", juego, cuantas });
  expect(clavesDelJuego("definiciones", biologia)).toHaveLength(60);
  const { preguntas, aviso } = await empezar("definiciones", 30);
  expect(new Set(preguntas.map(({ clave }) => clave.split("|")[2])).size).toBe(preguntas.length);
  expect(aviso).toBe("Este juego tiene 27 preguntas distintas: salen las 27, no 30.");
  expect((await empezar("orden", 5)).aviso).toBeNull();
  await expect(empezar("tablas", 5)).rejects.toThrow("Ese juego no es de esta materia.");
});
