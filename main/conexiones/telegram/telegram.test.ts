import { readdirSync } from "node:fs";
import { join } from "node:path";
import { afterAll, beforeAll, expect, test, vi } from "vitest";
import { cursoConBanco } from "../../../pruebas/bancoDePrueba.ts";
import { nucleoDePrueba } from "../../../pruebas/nucleoDePrueba.ts";
import { ANA, TOKEN_DE_PRUEBA } from "../../../pruebas/servidorDeTelegram.ts";
import { telegramDePrueba } from "../../../pruebas/telegramDePrueba.ts";
import { consultarTodas, leerTodosLosAjustes } from "../../datos/index.ts";
import { avisosDeConexion } from "../avisosDeConexion.ts";
import { datosDeBoton, leerDatosDeBoton } from "./conversacion/botones.ts";
import { partirEnTrozos } from "./mandar.ts";

const orvela = nucleoDePrueba();
const telegram = telegramDePrueba();
const contesta = async () => (await telegram.contesta()).texto;
const dice = async (texto: string) => {
  telegram.escribe(texto);
  return contesta();
};

let curso: number;
let anatomia: number;
beforeAll(async () => {
  vi.useFakeTimers({ toFake: ["Date"], now: new Date(2026, 2, 5, 12) }); // nada de esto puede caer a medianoche
  const asignaturas = ["Anatomía", "Farmacología"].map((nombre) => ({ nombre, temario: [] }));
  curso = await orvela.estudios.crear({ nombre: "Segundo", asignaturas });
  anatomia = (await orvela.asignaturas.listar(curso)).find(({ nombre }) => nombre === "Anatomía")!.id;
  await orvela.telegram.guardarToken(TOKEN_DE_PRUEBA);
  await orvela.telegram.activar(true);
  await dice((await orvela.telegram.vincular()).codigo);
});

afterAll(() => void vi.useRealTimers());

test("el bot se vincula a quien escribe el código a solas, y a nadie más le contesta nada", async () => {
  await orvela.telegram.olvidarToken();
  await expect(orvela.telegram.probar()).rejects.toThrow("Todavía no has puesto el token");
  await expect(orvela.telegram.guardarToken("123456789:corto")).rejects.toThrow("no parece el token de un bot");
  await orvela.telegram.guardarToken(` ${TOKEN_DE_PRUEBA} `);
  expect(await orvela.telegram.probar()).toEqual({ nombre: "El bot de Ana", usuario: "ana_estudia_bot" });
  await orvela.telegram.activar(true);

  const { codigo } = await orvela.telegram.vincular();
  const [GRUPO, OTRA] = [-500, ANA + 1];
  telegram.escribe("hola");
  telegram.escribe(codigo, { chat: GRUPO });
  telegram.escribe(`${codigo}0`); // siete cifras no son un intento
  telegram.escribe(`Es el ${codigo.slice(0, 3)} ${codigo.slice(3)}`);
  expect(await telegram.contesta()).toMatchObject({ chat: ANA, texto: expect.stringMatching(/^Vinculado\./) });

  telegram.escribe(codigo, { de: OTRA });
  telegram.escribe("/hoy", { de: OTRA });
  telegram.escribe("/hoy", { chat: GRUPO });
  telegram.escribe("/hoy", { de: OTRA, chat: ANA });
  expect(await dice("/Hoy")).toBe("No conozco «/Hoy». Escribe /ayuda y te digo lo que sé hacer.");
  expect(await orvela.telegram.estado()).toMatchObject({ chatId: ANA, codigo: null, escuchando: true });
  expect(JSON.stringify(leerTodosLosAjustes())).not.toContain("AAtoken");
});

test("una nota va a la asignatura que nombra, o se coloca con un botón", async () => {
  const larga = "x".repeat(4086); // con su prefijo, lo más largo que deja escribir Telegram
  const casos = [
    ["anatomia:  el tema 6 no entra", "Guardada en Anatomía."],
    [`Anatomía: ${larga}`, "Guardada en Anatomía."],
    ["/nota   Farmacología:  traer la bata", "Guardada en Farmacología."],
    ["Historia: repasar", "«Historia» no es ninguna de tus asignaturas"],
    ["https://example.com/apuntes", "Guardada, sin asignatura. ¿De qué es?"],
    ["Mi primera idea de hoy: algo", "Guardada, sin asignatura. ¿De qué es?"],
    ["/nota", "Escribe la nota detrás"],
  ] as const;
  for (const [texto, respuesta] of casos) expect(await dice(texto)).toContain(respuesta);

  telegram.pulsa("Anatomía");
  expect(await contesta()).toContain("Apuntado en Anatomía.");
  telegram.pulsa("Farmacología"); // el botón del mensaje de antes
  expect(await contesta()).toContain("Apuntado en Farmacología.");
  const notas = await orvela.notas.listarAsignatura(anatomia);
  expect(notas.map(({ texto }) => texto).toSorted()).toEqual([
    "Mi primera idea de hoy: algo",
    "el tema 6 no entra",
    larga,
  ]);

  // Pulsado con el ordenador apagado: Telegram ya no espera la respuesta, y no por eso se queda sin hacer.
  await dice("Preguntar por las prácticas");
  telegram.falla = (metodo) => (metodo === "answerCallbackQuery" ? [400] : null);
  telegram.pulsa("Anatomía");
  expect(await contesta()).toContain("Apuntado en Anatomía.");
  await dice("Otra cosa");
  telegram.pulsa("Déjala así");
  expect(await contesta()).toBe("Vale, la dejo como está.");
});

test("lo que se manda desde el móvil está en la biblioteca una sola vez, con su lectura pedida", async () => {
  const foto = Buffer.from([0xff, 0xd8, 0xff, 0xe0, 1, 2, 3]);
  telegram.mandaFichero("photo", foto, "a.jpg", "/hoy la pizarra de Anatomía 🫀");
  expect(await contesta()).toContain("Foto guardada en tu biblioteca. Voy a mirar");
  expect(await contesta()).toBe("¿De qué asignatura es?");
  const bibliotecaALaVista = vi.fn<() => void>();
  const cerrarla = orvela.trabajos.alCambiar(bibliotecaALaVista);
  telegram.pulsa("Anatomía");
  expect(await contesta()).toContain("Colocado en Anatomía.");
  expect(bibliotecaALaVista).toHaveBeenCalledOnce();
  telegram.mandaFichero("photo", foto, "b.jpg");
  expect(await contesta()).toContain("Eso ya lo tienes en tu biblioteca");

  telegram.mandaFichero("document", Buffer.from("Tema 1"), "../../Tema 1.TXT");
  expect(await contesta()).toBe("Recibido. Ya está en tu biblioteca; lo estoy leyendo.");
  await contesta();
  telegram.mandaFichero("document", Buffer.from("1\n00:00:01"), "clase.srt");
  expect(await contesta()).toContain("He guardado «clase.srt», pero todavía no sé leer");
  expect(bibliotecaALaVista).toHaveBeenCalledTimes(3);
  cerrarla();
  telegram.mandaFichero("voice", Buffer.from("OggS… OpusHead"), "voz.oga");
  expect(await contesta()).toContain("hace falta la transcripción: Falta el programa y el modelo.");
  await contesta();
  telegram.mandaFichero("document", Buffer.from("no soy un PDF"), "falso.pdf");
  expect(await contesta()).toContain("PDF");
  telegram.mandaFichero("document", Buffer.alloc(21 * 1_048_576), "enorme.pdf");
  expect(await contesta()).toContain("Si pesa más de 20 MB, Telegram no me deja");
  telegram.mandaOtraCosa({});
  expect(await contesta()).toContain("Eso todavía no sé recogerlo.");

  const fuentes = consultarTodas<Record<string, string>>(
    `SELECT titulo, tipo, mime, asignatura_id, ruta_fichero,
       (SELECT COUNT(*) FROM trabajos WHERE carga ->> 'fuente_id' = fuentes.id) AS lecturas
     FROM fuentes WHERE origen = 'telegram' AND estudio_id = ? ORDER BY id`,
    curso,
  );
  expect(fuentes).toMatchObject([
    {
      titulo: "/hoy la pizarra de Anatomía 🫀",
      tipo: "foto",
      mime: "image/jpeg",
      asignatura_id: anatomia,
      lecturas: 1,
    },
    { titulo: "..·..·Tema 1.TXT", tipo: "texto", lecturas: 1, ruta_fichero: expect.stringMatching(/\.txt$/) },
    { titulo: "clase.srt", tipo: "otro", lecturas: 0, ruta_fichero: expect.stringMatching(/\.bin$/) },
    { titulo: "Nota de voz del 5/3/2026", tipo: "audio", lecturas: 1, ruta_fichero: expect.stringMatching(/\.oga$/) },
  ]);
  expect(readdirSync(join(orvela.carpeta, "medios"))).toHaveLength(fuentes.length);
  expect(readdirSync(join(orvela.carpeta, "copias"))).toEqual([]);
});

test("una tarjeta de la prueba de acceso se lee en el móvil sin tener curso, con su tabla y sin los signos del formato", async () => {
  await orvela.estudios.cerrar(curso);
  expect(await dice("/repaso")).toBe("No tienes ningún curso abierto en ORVELA.");
  await orvela.materias.interruptor("estadistica", true);
  const { respuestaId } = await orvela.materias.corregir({
    materia: "estadistica",
    pregunta: "2026-PR1-6a",
    respuesta: "No lo sé",
  });
  await orvela.materias.puntuar({ respuestaId, puntos: 0 });
  const tarjeta = await dice("/repaso");
  expect(tarjeta).toMatch(/Calcula la media[^]*Visitas[^·]*· Pacientes/);
  expect(tarjeta).not.toMatch(/[|*]|---/);
  telegram.pulsa("Ver la respuesta");
  expect(await contesta()).toMatch(/^La respuesta:/);
  await orvela.estudios.reabrir(curso);
  await orvela.materias.interruptor("estadistica", false);
});

test("en el autobús se repasan varias tarjetas de cabeza, sin cambiar cuándo vuelven ni ver las del examen a medias", async () => {
  expect(await dice("/repaso")).toBe("Hoy no queda nada por repasar.");
  expect(await dice("/hoy")).toBe("Hoy no toca repasar nada.");
  const hechas = ["fémur", "tibia", "peroné"];
  for (const hueso of hechas) {
    await orvela.repaso.crear({ anverso: `¿Dónde está el ${hueso}?`, reverso: "En la pierna" });
  }
  expect(await dice("/hoy")).toBe("Hoy tocan 3 tarjetas. Escribe /repaso y empezamos.");

  const vistas = [await dice("/repaso")];
  for (let i = 0; i < 3; i += 1) {
    telegram.pulsa("Ver la respuesta");
    expect(await contesta()).toMatch(/^La respuesta:\n\nEn la pierna\n\nEsto no puntúa/);
    telegram.pulsa("Otra");
    vistas.push(await contesta());
  }
  expect(new Set(vistas).size).toBe(3);
  expect(vistas[3]).toBe(vistas[0]);
  expect(vistas[0]).toMatch(/^Te quedan 3 tarjetas por repasar\. Ahí va una:\n\n¿Dónde está/);
  expect(await orvela.repaso.resumen()).toMatchObject({ hechasHoy: 0, saldran: 3 });

  const conExamen = await cursoConBanco(orvela, [1], "Con examen");
  const [pregunta] = await orvela.preguntas.listar({});
  await orvela.repaso.dePregunta(pregunta!.id);
  expect(await dice("/repaso")).toContain("¿Cuál es?");
  const examen = await orvela.examenes.crear({ titulo: "Parcial", modo: "examen", temas: [], cuantas: 1 });
  await orvela.examenes.empezar(examen);
  telegram.pulsa("Ver la respuesta");
  await telegram.pregunta("editMessageReplyMarkup");
  expect(telegram.avisos.at(-1)).toBe("Esa tarjeta ya no toca hoy.");
  expect(await dice("/repaso")).toBe("Hoy no queda nada por repasar.");
  expect(conExamen.curso).not.toBe(curso);
  await orvela.examenes.abandonar(examen);
  await orvela.estudios.activar(curso);
});

test("una línea para el Diario se queda en él, y de él no sale nada", async () => {
  expect(await dice("/diario")).toContain("esto escribe, no lee");
  expect(await dice("/diario Hoy me ha\ncundido 🌱")).toBe("Apuntado en el Diario de hoy, debajo de lo que hubiera.");
  await orvela.diario.ponerCandado({ nuevo: "1357" });
  await orvela.diario.cerrar();
  expect(await dice("/diario Y he dormido bien")).toContain("Apuntado");
  expect(await orvela.diario.estado()).toMatchObject({ abierto: false });
  await orvela.diario.abrir("1357");
  const { hoy } = await orvela.diario.estado();
  expect((await orvela.diario.dia(hoy))?.texto).toBe("Hoy me ha cundido 🌱\nY he dormido bien");
  expect(await dice(`/diario ${"x".repeat(3900)}`)).toContain("Apuntado");
});

test("con ORVELA bloqueada entran los ficheros, y lo demás espera", async () => {
  await dice("Antes de bloquear");
  await orvela.app.ponerPin({ actual: "", nuevo: "2468" });
  await orvela.app.bloquear();
  expect(await dice("/hoy")).toBe("ORVELA está bloqueada en tu ordenador. Pon el PIN allí y vuelve a escribirme.");
  telegram.mandaFichero("document", Buffer.from("Tema 2"), "Tema 2.txt");
  expect(await contesta()).toMatch(/^Guardado, no se pierde\. ORVELA está bloqueada/);
  telegram.pulsa("Anatomía");
  await telegram.pregunta("answerCallbackQuery");
  await orvela.app.desbloquear("2468");
  expect(await dice("/orvela")).toContain("Escribe la pregunta detrás: /orvela");
  expect(telegram.avisos.at(-1)).toBe("ORVELA está bloqueada en tu ordenador. Pon el PIN allí.");
});

test("si se corta la línea con fotos en camino, se dice cuál hay que volver a mandar y las demás llegan", async () => {
  telegram.falla = (metodo) => (metodo === "getUpdates" ? null : [502]);
  const [cortada] = [7, 8].map((byte) =>
    telegram.mandaFichero("photo", Buffer.from([0xff, 0xd8, 0xff, byte]), "a.jpg"),
  );
  await expect.poll(async () => (await orvela.telegram.estado()).ultimoFallo).toContain("está teniendo problemas");
  await orvela.telegram.activar(false);
  telegram.falla = () => null;
  await orvela.telegram.activar(true);
  expect(await telegram.contesta()).toMatchObject({
    texto: expect.stringMatching(/^Esto se me quedó a medias/),
    respondeA: cortada,
  });
  expect(await contesta()).toContain("Foto guardada en tu biblioteca.");
  expect(await contesta()).toBe("¿De qué asignatura es?");
});

test("lo que falla se cuenta; apagarlo y encenderlo vuelve a escuchar al momento, y un token retirado lo apaga", async () => {
  const registro = vi.spyOn(console, "error").mockImplementation(() => {});
  const fallos = [
    [[502], "Telegram está teniendo problemas"],
    [[409], "hay otra conexión abierta con este bot"],
    [[200, '{"ok":true,"result":{}}'], "Telegram está teniendo problemas"],
    [[400, '{"ok":false,"description":"Bad Request"}'], "Telegram ha rechazado la petición."],
  ] as const;
  for (const [respuesta, frase] of fallos) {
    telegram.falla = () => respuesta;
    await orvela.telegram.activar(false);
    await orvela.telegram.activar(true);
    await expect.poll(async () => (await orvela.telegram.estado()).ultimoFallo).toContain(frase);
  }
  telegram.falla = () => null;
  await orvela.telegram.activar(false);
  telegram.escribe("Anatomía: escrito con el bot apagado");
  await orvela.telegram.activar(true);
  expect(await contesta()).toContain("Guardada en Anatomía.");
  await orvela.telegram.activar(false);
  await orvela.telegram.activar(true);
  expect(await dice("/nota")).toContain("Escribe la nota detrás"); // lo de antes no vuelve a llegar
  expect((await orvela.telegram.estado()).ultimoFallo).toBe("");

  telegram.falla = () => [401];
  await orvela.telegram.activar(false);
  await orvela.telegram.activar(true);
  await expect.poll(() => orvela.telegram.estado()).toMatchObject({ activo: false, escuchando: false });
  expect(avisosDeConexion()).toMatchObject([{ cual: "telegram", clase: "token", motivo: /^Ese token de bot no vale/ }]);
  await orvela.telegram.olvidarToken();
  expect(avisosDeConexion()).toEqual([]);
  expect(await orvela.telegram.estado()).toMatchObject({ hayToken: false, chatId: null, ultimoFallo: "" });
  expect(JSON.stringify(registro.mock.calls)).not.toContain("AAtoken");
  registro.mockRestore();
});

test("los datos de un botón se entienden enteros o no se entienden", () => {
  const acciones = [
    { que: "nota", id: 3, asignaturaId: 999_999_999 },
    { que: "material", id: 3, asignaturaId: null },
    { que: "ver-respuesta", tarjetaId: 12 },
    { que: "otra-tarjeta" },
  ] as const;
  for (const accion of acciones) expect(leerDatosDeBoton(datosDeBoton(accion))).toEqual(accion);
  for (const roto of ["", "n:1", "n:01:2", "m:0:2", "m:1:2:3", "r:v", "r:v:1:2", "r:o:1", "x:1:2", "n:1:1000000000"]) {
    expect(leerDatosDeBoton(roto), roto).toBeNull();
  }
});

test("una respuesta larga se parte por una línea si puede, y nunca por la mitad de un emoji", () => {
  const lineas = Array.from({ length: 100 }, () => "x".repeat(79)).join("\n");
  expect(partirEnTrozos(lineas).map((trozo) => trozo.length)).toEqual([3439, 3439, 1119]);
  const familias = "👨‍👩‍👧‍👦".repeat(1000);
  const trozos = partirEnTrozos(` a${familias}`);
  expect(trozos.join("")).toBe(`a${familias}`);
  for (const trozo of trozos) expect(trozo).toMatch(/^a?(👨‍👩‍👧‍👦)+$/u);
});
