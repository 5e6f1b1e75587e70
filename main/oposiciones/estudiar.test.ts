import { mkdirSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import { afterEach, beforeAll, expect, test, vi } from "vitest";
import type { BorradorDeOposicion, RespuestaDePrueba } from "../../bridge/contrato/oposiciones.ts";
import type { PaqueteDeOposicion } from "../../bridge/contrato/paqueteDeOposicion.ts";
import { nucleoDePrueba } from "../../pruebas/nucleoDePrueba.ts";
import { ficheroDeOposicion, oposicionDePrueba } from "../../pruebas/oposicionDePrueba.ts";
import { consultarTodas, obtenerCarpetaDeDatos } from "../datos/index.ts";

const orvela = nucleoDePrueba();
const clave = "aux_sumas";
const EXAMEN = "SUM-2024-A";

async function poner(paquete: PaqueteDeOposicion): Promise<void> {
  mkdirSync(join(obtenerCarpetaDeDatos(), "oposiciones"), { recursive: true });
  const nombre = paquete.manifest.clave;
  writeFileSync(join(obtenerCarpetaDeDatos(), "oposiciones", `${nombre}.oposicion`), ficheroDeOposicion(paquete));
  await orvela.oposiciones.interruptor(nombre, true);
}
beforeAll(() => poner(oposicionDePrueba()));
afterEach(() => void vi.useRealTimers());

const delExamen = (n: number, elegida: RespuestaDePrueba["elegida"]) => ({ ref: `e:${EXAMEN}:${n}`, elegida });
const entregarExamen = (...respuestas: RespuestaDePrueba[]) =>
  orvela.oposiciones.entregar({ clave, que: "examen", referencia: EXAMEN, respuestas });
const testDeFallos = () => orvela.oposiciones.test({ clave, cuantas: 40, alcance: { que: "fallos", tema: "T01" } });
const enElRepaso = async () => (await orvela.repaso.hoy()).map(({ anverso, reverso }) => `${anverso}\n${reverso}`);

test("lo fallado en un examen vuelve en el repaso y en «Practicar los fallos» con su caso, hasta que sale bien", async () => {
  const corregido = await entregarExamen(delExamen(1, "b"), delExamen(2, "a"), delExamen(4, "a"));
  expect(corregido).toMatchObject({ aciertos: 1, errores: 0, blancos: 1, anuladas: 1, nota: 5, alRepaso: 1 });
  expect(corregido.reservas).toEqual({ aciertos: 0, errores: 1, blancos: 0 });

  const tarjetas = await enElRepaso();
  expect(tarjetas).toHaveLength(1);
  for (const trozo of ["Quant fan 3 més 1? — a) 3 · b) 4", "Hi ha una pera.", "**b) 4**", "Oficina de Sumas 2024"]) {
    expect(tarjetas[0]).toContain(trozo);
  }
  const { preguntas, que, referencia } = await testDeFallos();
  expect(preguntas).toMatchObject([{ deExamen: true, escenario: { texto: { ca: "Hi ha una pera." } } }]);
  const respuestas = [delExamen(3, "b")];
  const indice = await orvela.oposiciones.intento({ clave, que, referencia, respuestas });
  expect(indice.analisis.porTema[0]).toMatchObject({ respondidas: 2, acertadas: 1, fallos: 0 });
  await expect(testDeFallos()).rejects.toThrow("De este tema no te queda nada fallado.");
});

test("un test se corrige al guardarlo, y lo que no es suyo no se guarda", async () => {
  const pedido = { clave, cuantas: 10, alcance: { que: "todo" } } as const;
  const { preguntas, que, referencia } = await orvela.oposiciones.test(pedido);
  expect(preguntas.map(({ id }) => id).toSorted()).toEqual(["T01-1", "T01-2", "T01-3", "T02-1", "T02-2", "T02-3"]);
  const intento = { clave, que, referencia };
  const respuestas = preguntas.map(({ id }, i) => ({ ref: `p:${id}`, elegida: i < 4 ? "b" : null }) as const);
  const indice = await orvela.oposiciones.intento({ ...intento, respuestas });
  expect(indice.analisis).toMatchObject({ respondidas: 6 });
  expect(indice.analisis.porTema.reduce((suma, { acertadas }) => suma + acertadas, 0)).toBe(4);
  const mal = [
    [[{ ref: "p:T09-1", elegida: "a" }], "Una de las preguntas no está en esta oposición."],
    [[delExamen(1, "a")], "Una pregunta de examen sólo se practica después de haber entregado su examen."],
    [[respuestas[0]!, respuestas[0]!], "Una pregunta va contestada dos veces."],
    [[{ ref: "p:T01-1", elegida: "e" }], "Una respuesta no es ninguna de sus opciones."],
    [[], "Un intento sin ninguna pregunta no se guarda."],
  ] as const;
  for (const [unas, frase] of mal) {
    await expect(orvela.oposiciones.intento({ ...intento, respuestas: [...unas] }), frase).rejects.toThrow(frase);
  }
});

test("un simulacro se sigue con sus mismas preguntas hasta que se entrega o se empieza otro", async () => {
  const medida = { test: 4, preguntasDeSupuestos: 1, minutos: 0, penalizacion: 0.3 };
  const empezar = () => orvela.oposiciones.simulacro({ clave, formato: "medida", medida });
  const primero = await empezar();
  expect(primero).toMatchObject({
    minutos: null,
    penalizacion: 0.25,
    detalle: expect.stringMatching(/^4 de test \+ 1 supuesto de 1 · sin reloj/),
  });
  const borrador = (referencia: string, mas = {}): BorradorDeOposicion => ({
    que: "simulacro",
    referencia,
    elegidas: { [primero.preguntas[0]!.ref]: "b" },
    marcadas: [],
    segundos: 1_000_000,
    i: 500,
    conPausas: false,
    ...mas,
  });
  const guardar = (cual: BorradorDeOposicion | null) =>
    orvela.oposiciones.borrador({ clave, que: "simulacro", borrador: cual });
  await guardar(borrador(primero.referencia));
  const enCurso = () => orvela.oposiciones.enCurso({ clave, que: "simulacro" });
  expect(await enCurso()).toEqual({
    prueba: primero,
    borrador: borrador(primero.referencia, { segundos: 604_800, i: 4 }),
  });
  await expect(guardar(borrador(primero.referencia, { elegidas: { "p:T09-1": "a" } }))).rejects.toThrow(
    "Una respuesta no es de esta prueba.",
  );

  const segundo = await empezar();
  expect(await enCurso()).toBeNull();
  const entregar = (referencia: string) =>
    orvela.oposiciones.entregar({
      clave,
      que: "simulacro",
      referencia,
      respuestas: segundo.preguntas.map(({ ref }) => ({ ref, elegida: "b" })),
    });
  await expect(entregar(primero.referencia)).rejects.toThrow("Ese simulacro ya no está");
  expect(await entregar(segundo.referencia)).toMatchObject({ nota: 10, aprobaria: true });
  await expect(guardar(borrador(segundo.referencia))).rejects.toThrow("Ese simulacro ya no está");
});

test("quien pide pocas preguntas de supuestos recibe uno entero, y se le dice", async () => {
  const original = oposicionDePrueba();
  const [supuesto] = original.supuestos;
  const preguntas = [1, 2, 3].map((n) => ({ ...supuesto!.preguntas[0]!, id: `${supuesto!.id}-${n}` }));
  await poner({ ...original, supuestos: [{ ...supuesto!, preguntas }] });
  const medida = { test: 2, preguntasDeSupuestos: 1 };
  const prueba = await orvela.oposiciones.simulacro({ clave, formato: "medida", medida });
  expect(prueba.escenarios).toHaveLength(1);
  expect(prueba.aviso).toBe("Con supuestos enteros no sale una sola pregunta: el simulacro lleva 1 supuesto de 3.");
});

test("dos horas y media de examen cuentan enteras, y no los dos minutos de empezar y los de entregar", async () => {
  vi.useFakeTimers({ toFake: ["Date"], now: new Date("2026-03-02T10:00:00") });
  await orvela.oposiciones.examen({ clave, id: EXAMEN });
  const borrador = { que: "examen", referencia: EXAMEN, elegidas: {}, marcadas: [], i: 0, conPausas: false } as const;
  for (let minuto = 10; minuto < 150; minuto += 10) {
    vi.setSystemTime(new Date(2026, 2, 2, 10, minuto));
    await orvela.oposiciones.borrador({ clave, que: "examen", borrador: { ...borrador, segundos: minuto * 60 } });
  }
  vi.setSystemTime(new Date("2026-03-02T12:30:00"));
  await entregarExamen(delExamen(1, "b"));
  await orvela.oposiciones.terminar();
  expect(consultarTodas("SELECT minutos FROM sesiones_estudio")).toEqual([{ minutos: 150 }]);
});

test("una oposición apagada, quitada o puesta al día no estropea la otra ni lo que se llevaba hecho", async () => {
  const otra = oposicionDePrueba();
  await poner({ ...otra, manifest: { ...otra.manifest, clave: "otra" } });
  const borrador = {
    que: "examen",
    referencia: EXAMEN,
    elegidas: {},
    marcadas: [],
    segundos: 5,
    i: 0,
    conPausas: false,
  } as const;
  await orvela.oposiciones.borrador({ clave, que: "examen", borrador });
  const enCurso = () => orvela.oposiciones.enCurso({ clave, que: "examen" });
  await orvela.oposiciones.interruptor(clave, false);
  await expect(enCurso()).rejects.toThrow("Auxiliar de sumas está apagada. Se enciende en Ajustes → Estudio");
  expect(await orvela.oposiciones.indice("otra")).toMatchObject({ clave: "otra", preguntas: 6 });
  await expect(orvela.oposiciones.indice("No vale")).rejects.toThrow("Esa oposición no está instalada.");

  await orvela.oposiciones.interruptor(clave, true);
  expect((await enCurso())?.borrador).toEqual(borrador);
  await poner({ ...oposicionDePrueba(), examenes: [] });
  expect(await enCurso()).toBeNull();
});
