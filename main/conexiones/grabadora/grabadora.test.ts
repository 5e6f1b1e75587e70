import { afterAll, beforeAll, beforeEach, expect, test, vi } from "vitest";
import { nucleoDePrueba } from "../../../pruebas/nucleoDePrueba.ts";
import { PlaudDePrueba } from "../../../pruebas/plaudDePrueba.ts";
import { consultarTodas, ejecutar, escribirAjuste } from "../../datos/index.ts";
import { estadoDePlaud, minutosDePlaud } from "./ajustesDePlaud.ts";
import { quienEsElProfesor } from "./grabaciones.ts";
import { pararSondeoDePlaud, sondeandoPlaud } from "./sondearPlaud.ts";

const orvela = nucleoDePrueba();
const fabricante = new PlaudDePrueba();

beforeAll(() => {
  for (const [nombre, valor] of Object.entries(fabricante.entorno)) vi.stubEnv(nombre, valor);
  vi.spyOn(console, "error").mockImplementation(() => {});
});
beforeEach(() => {
  fabricante.poner({ sesion: true });
  fabricante.averiar("files");
});
afterAll(() => {
  pararSondeoDePlaud();
  vi.restoreAllMocks();
  vi.unstubAllEnvs();
  fabricante.cerrar();
});

const trozo = (start: number, speaker: string, text: string) => ({ start, speaker, text });
const traidas = () =>
  consultarTodas<{ id: number; id_externo: string }>("SELECT id, id_externo FROM fuentes ORDER BY id").map(
    ({ id_externo }) => id_externo,
  );

test("una clase entra una vez, con su texto y sus minutos, cuando hay curso y Plaud la ha terminado", async () => {
  fabricante.poner({
    grabaciones: [
      { id: "lunes", title: " Biología ", created_at: "2026-03-02T09:05:00Z", duration: 3600.4 },
      { id: "martes", name: "", recorded_at: "ayer", duration_seconds: "mucho" },
      { titulo: "sin identificador" },
    ],
    transcripciones: {
      lunes: [
        trozo(0, "Marta", "La célula es la unidad."),
        trozo(60, "Marta", "Y tiene núcleo."),
        trozo(120.2, "Luis", "¿Siempre?"),
        trozo(130, "", "No."),
      ],
    },
  });
  expect(await orvela.plaud.sondear()).toEqual({ estado: "sin_curso", nuevas: 0, miradas: 2 });
  expect(await orvela.plaud.estado()).toMatchObject({
    ultimoFallo: "Hay clases nuevas en Plaud, pero no había ningún curso abierto para colocarlas.",
  });

  const curso = await orvela.estudios.crear({ nombre: "Curso", asignaturas: [{ nombre: "Biología" }] });
  const llegan: number[] = [];
  const dejar = orvela.plaud.alLlegar((cuantas) => void llegan.push(cuantas));
  const [primera, aLaVez] = await Promise.all([orvela.plaud.sondear(), orvela.plaud.sondear()]);
  expect([primera, aLaVez]).toEqual([
    { estado: "bien", nuevas: 1, miradas: 2 },
    { estado: "ya_estaba", nuevas: 0, miradas: 0 },
  ]);
  expect(await orvela.plaud.sondear()).toMatchObject({ nuevas: 0 });
  fabricante.poner({ transcripciones: { martes: [trozo(0, "Eva", "Hola")] } });
  expect(await orvela.plaud.sondear()).toMatchObject({ nuevas: 1 });
  dejar();
  expect([llegan, traidas()]).toEqual([
    [1, 1],
    ["lunes", "martes"],
  ]);

  const [clase, otra] = consultarTodas<Record<string, string>>("SELECT * FROM fuentes ORDER BY id");
  expect(clase).toMatchObject({
    titulo: "Biología",
    tipo: "plaud",
    estudio_id: curso,
    estado: "lista",
    texto_bruto: "Marta: La célula es la unidad. Y tiene núcleo.\nLuis: ¿Siempre?\nSin identificar: No.",
  });
  expect(JSON.parse(clase!["metadatos"]!)).toEqual({
    duracion_seg: 3600,
    empezada_en: "2026-03-02T09:05:00.000Z",
    hablantes: { Marta: 2, Luis: 0.2, "Sin identificar": 0.5 },
    profesor: "Marta",
    trozos: 4,
  });
  expect(JSON.parse(clase!["tiempos"]!)).toMatchObject({
    origen: "plaud",
    segmentos: [{}, { desde_ms: 60_000 }, {}, {}],
  });
  expect(otra).toMatchObject({ titulo: "Grabación sin título", fecha_material: null });
  expect(
    consultarTodas("SELECT carga ->> '$.fuente_id' AS fuente FROM trabajos WHERE tipo = 'clasificar_fuente'"),
  ).toEqual([{ fuente: clase!["id"] }, { fuente: otra!["id"] }]);
});

test("después de dos semanas sin poder traer nada se mira también lo de esas dos semanas", async () => {
  fabricante.poner({ grabaciones: [] });
  const haceDias = (dias: number) => new Date(Date.now() - dias * 86_400_000).toISOString();
  const casos = [
    ["", 7],
    [haceDias(0), 7],
    [haceDias(14), 21],
    [haceDias(400), 90],
    [haceDias(-400), 7], // el reloj estaba adelantado
  ] as const;
  for (const [alDia, dias] of casos) {
    escribirAjuste("plaud.al_dia", alDia);
    fabricante.llamadas();
    await orvela.plaud.sondear();
    expect(fabricante.llamadas()[0], alDia).toBe(`files --recent ${dias} --json`);
  }
  expect(await orvela.plaud.sondear()).toMatchObject({ estado: "bien" });
  expect(fabricante.llamadas()[0]).toBe("files --recent 7 --json");
});

test("si algo se corta al guardar una clase, no queda a medias: entra entera la próxima vez", async () => {
  fabricante.poner({
    grabaciones: [{ id: "cortada" }, { id: "x".repeat(150) }, { id: "detras" }],
    transcripciones: { cortada: [trozo(0, "Eva", "Hola")], detras: [trozo(0, "Eva", "Adiós")] },
  });
  await orvela.estudios.crear({ nombre: "Curso", asignaturas: [] });
  ejecutar("CREATE TRIGGER corte BEFORE INSERT ON trabajos BEGIN SELECT RAISE(ABORT, 'corte'); END");
  await expect(orvela.plaud.sondear()).rejects.toThrow("Algo ha fallado por dentro");
  expect(traidas()).not.toContain("cortada");
  ejecutar("DROP TRIGGER corte");
  await expect(orvela.plaud.sondear()).rejects.toThrow("con un identificador que no entiendo");
  expect(traidas().slice(-1)).toEqual(["cortada"]);
});

test("cada cosa que le pasa al programa de Plaud tiene su frase", async () => {
  const raro = "Plaud ha contestado algo que no se entiende. Vuelve a intentarlo.";
  const sinLinea = "No se ha podido hablar con Plaud. Se vuelve a intentar solo dentro de un rato.";
  const casos = [
    [0, "¡Bienvenida a Plaud!", raro],
    [0, '{"recordings": []}', raro],
    [3, "", sinLinea],
    [4, "", sinLinea],
    [1, "unknown option '--recent'", "ha fallado y no ha dicho por qué"],
    [1, "Error: recording not found", "ha fallado y no ha dicho por qué"],
    [1, "'plaud' is not recognized as an internal or external command", "no está instalado"],
    [1, '"plaud" no se reconoce como un comando interno', "no está instalado"],
  ] as const;
  for (const [codigo, averia, frase] of casos) {
    const decir = codigo === 0 ? "log" : "error";
    fabricante.averiar("files", `console.${decir}(${JSON.stringify(averia)}); process.exitCode = ${codigo}`);
    await expect(orvela.plaud.sondear(), averia).rejects.toThrow(frase);
    expect(estadoDePlaud().ultimoFallo).toContain(frase);
  }
  fabricante.averiar("files", "process.exit(3)");
  expect(await orvela.plaud.estado()).toMatchObject({ instalada: true, sesion: false, motivo: sinLinea });
  fabricante.averiar("files");
  expect(await orvela.plaud.estado()).toMatchObject({ instalada: true, sesion: true, motivo: "" });
});

test("al programa que se queda callado se le para a los dos minutos, con lo que tuviera detrás", async () => {
  await fabricante.callar("files");
  vi.useFakeTimers({ toFake: ["setInterval", "clearInterval"] });
  try {
    const fallo = orvela.plaud.sondear().catch(String);
    await expect.poll(fabricante.callados).toBe(1);
    vi.advanceTimersByTime(120_000);
    expect(await fallo).toContain("No se ha podido hablar con Plaud.");
  } finally {
    vi.useRealTimers();
  }
  await expect.poll(fabricante.callados).toBe(0);
});

test("la sesión caducada apaga la búsqueda y lo avisa hasta que se vuelve a entrar", async () => {
  fabricante.poner({ grabaciones: [], sesion: false });
  await orvela.plaud.activar(true);
  await expect.poll(sondeandoPlaud).toBe(false);
  expect(await orvela.plaud.estado()).toMatchObject({ instalada: true, sesion: false, motivo: "", activo: false });
  expect(await orvela.conexiones.parte()).toMatchObject([{ estado: "error", reconectar: "plaud" }]);
  expect(await orvela.plaud.entrar()).toEqual({ sesion: true });
  expect(await orvela.conexiones.parte()).toEqual([]);

  const partes: Promise<unknown>[] = [];
  const dejar = orvela.conexiones.alCambiar(() => void partes.push(orvela.conexiones.parte()));
  await orvela.plaud.activar(true);
  await expect.poll(sondeandoPlaud).toBe(false);
  dejar();
  expect(await Promise.all(partes)).toMatchObject([[{ estado: "trabajando" }], [{ estado: "esperando" }]]);
  await orvela.plaud.minutos(30);
  await expect.poll(sondeandoPlaud).toBe(false);
  expect(await orvela.conexiones.parte()).toMatchObject([{ estado: "esperando", titulo: "Tus clases de Plaud" }]);
  expect(await orvela.plaud.estado()).toMatchObject({ activo: true, minutos: 30, ultimoFallo: "" });
  await orvela.plaud.activar(false);
  const leidos = ["0.5", "", "x", "500"].map((guardado) => {
    escribirAjuste("plaud.minutos", guardado);
    return minutosDePlaud();
  });
  expect(leidos).toEqual([10, 10, 10, 120]);
});

test("se instala el programa del fabricante y no otro, con un Node que valga", async () => {
  fabricante.desinstalar();
  expect(await orvela.plaud.estado()).toMatchObject({ instalada: false, sesion: false, motivo: "" });
  fabricante.orden("node", "process.exit(127)");
  await expect(orvela.plaud.instalar()).rejects.toThrow("no tiene Node.js instalado");
  fabricante.orden("node", 'console.log("v18.20.4")');
  await expect(orvela.plaud.instalar()).rejects.toThrow("tiene Node.js v18.20.4 y el programa de Plaud necesita la 20");
  fabricante.orden("node", 'console.log("v20.0.0")');
  fabricante.llamadas();
  expect(await orvela.plaud.instalar()).toEqual({ instalada: true });
  expect(fabricante.llamadas()).toEqual(["npm install -g @plaud-ai/cli", "--version"]);
  await expect(orvela.plaud.instalar()).rejects.toThrow("No se ha podido instalar el programa de Plaud."); // ya no hay qué
});

test("el profesor es quien habla al menos el doble que el siguiente", () => {
  const casos = [
    [{}, null],
    [{ A: 0 }, null],
    [{ A: 0.5 }, "A"],
    [{ B: 19.9, A: 40 }, "A"],
    [{ A: 40, B: 20.1 }, null],
    [{ A: 5, B: 5 }, null],
  ] as const;
  for (const [minutos, quien] of casos) expect(quienEsElProfesor(minutos), JSON.stringify(minutos)).toBe(quien);
});
