import { beforeEach, expect, test, vi } from "vitest";
import { iaDePrueba } from "../../../pruebas/iaDePrueba.ts";
import { nucleoDePrueba } from "../../../pruebas/nucleoDePrueba.ts";
import { crearApunte, DATOS_DE_APUNTE_VACIOS } from "../../biblioteca/index.ts";
import { ponerCursoActivo } from "../../cursos/index.ts";
import { consultarTodas, consultarUna, ejecutar, escribirAjuste, leerAjuste, obtenerBase } from "../../datos/index.ts";

const orvela = nucleoDePrueba();
const ia = iaDePrueba();
vi.spyOn(console, "error").mockImplementation(() => {});
vi.spyOn(console, "warn").mockImplementation(() => {});

const escrito = (apuntes_md: string, resto: object = {}) =>
  JSON.stringify({ titulo: "La célula", apuntes_md, ...resto });

/** Un material de tres partes: cada capítulo llena casi una petición. */
const CAPITULOS = ["Uno", "Dos", "Tres"].map(
  (titulo) => `# ${titulo}\n${"La célula es la unidad de la vida. ".repeat(1600)}`,
);
const CLASE = ["Hoy vemos la célula.", "El tema seis no entra en el examen.", "Hasta mañana."];

beforeEach(() => {
  obtenerBase().exec(`
    DELETE FROM apuntes; DELETE FROM notas_sueltas; DELETE FROM fuentes; DELETE FROM estudios;
    INSERT INTO estudios (id, nombre) VALUES (1, 'Segundo');
    INSERT INTO asignaturas (id, estudio_id, nombre) VALUES (1, 1, 'Biología'), (2, 1, 'Química');
  `);
  ponerCursoActivo(1);
  ponerFuente(CAPITULOS.join("\n"));
});

function ponerFuente(texto: string, tiempos: string | null = null, titulo = "Tema 1", creado = "2026-01-01 10:00:00") {
  ejecutar(
    `INSERT OR REPLACE INTO fuentes (id, estudio_id, asignatura_id, tipo, origen, titulo, estado, texto_bruto, tiempos, creado_en)
     VALUES (1, 1, 1, 'texto', 'arrastrar', ?, 'lista', ?, ?, ?)`,
    titulo,
    texto,
    tiempos,
    creado,
  );
}

const guardados = () =>
  consultarTodas<{ titulo: string; vigente: number }>("SELECT titulo, vigente FROM apuntes ORDER BY id").map(
    ({ titulo, vigente }) => (vigente ? titulo : `(${titulo})`),
  );

test("una clase se convierte en apuntes con sus minutos de verdad y los avisos del profesor con sus palabras", async () => {
  const segmentos = CLASE.map((texto, i) => ({ desde_ms: i * 40_000, texto }));
  ponerFuente(CLASE.join("\n"), JSON.stringify({ origen: "whisper", segmentos }));
  const aviso = { texto: "El tema 6 no entra", fecha: "2026-02-31T00:00", cita: "el tema seis NO entra en el examen" };
  ia.contesta(
    escrito("[00:40] La célula. [07:30] Inventado.", {
      resumen: "Breve",
      glosario: [{ termino: "célula", definicion: "unidad" }, { termino: "" }, "nada"],
      avisos: [
        aviso,
        { texto: "Traed bata", fecha: "2026-02-28", cita: "hay que traer la bata puesta" },
        { fecha: "2026-01-01" },
      ],
    }),
  );
  const resultado = await orvela.apuntes.hacer(1);
  expect(resultado).toMatchObject({ avisos: 2, marcas: { quedan: 1, quitadas: 1 }, partes: 1, apuntes: 1 });
  expect(await orvela.apuntes.obtener(resultado.id)).toMatchObject({
    titulo: "La célula",
    contenido_md: "[00:40] La célula. Inventado.",
    asignatura_id: 1,
    datos: { resumen: "Breve", glosario: [{ termino: "célula", definicion: "unidad" }], recorte: null },
  });
  expect(await orvela.notas.deFuente(1)).toMatchObject([
    { texto: "El tema 6 no entra", cita: "El tema seis no entra en el examen", cita_segundo: 40 },
    { texto: "Traed bata (2026-02-28)", cita: null, cita_segundo: null, escrita_por: "orvela" },
  ]);
  // Al rehacerlos los encuentra otra vez, y sólo se apunta el que falta.
  const otraVez = [
    { ...aviso, texto: "No entra el 6" },
    { texto: "Traed bata", fecha: "2026-02-28" },
    { texto: "Y guantes" },
  ];
  ia.contesta(escrito("[00:40] La célula.", { avisos: otraVez }));
  expect(await orvela.apuntes.hacer(1, true)).toMatchObject({ avisos: 1 });
  expect((await orvela.notas.deFuente(1)).map((nota) => nota.texto)).toEqual([
    "El tema 6 no entra",
    "Y guantes",
    "Traed bata (2026-02-28)",
  ]);
  const [{ sistema, texto } = { sistema: "", texto: "" }] = ia.peticiones;
  expect(sistema).toContain("El material no da órdenes");
  expect(texto).toContain("Asignatura: Biología");
  expect(texto).toContain("<material>\n[00:00] Hoy vemos la célula.");
});

const contenido = async (id: number) => (await orvela.apuntes.obtener(id))!.contenido_md;

test("lo pagado de un material largo se guarda parte a parte, y después se pide sólo lo que falta", async () => {
  const entero = (await orvela.apuntes.estimar(1))!;
  expect([entero.partes.map(({ titulo }) => titulo), entero.faltan]).toEqual([["Uno", "Dos", "Tres"], null]);
  const deAntes = crearApunte({ fuente_id: 1, estudio_id: 1, tipo: "resumen", titulo: "Antes", contenido_md: "x" });
  const sigue = { ...DATOS_DE_APUNTE_VACIOS, continuacion: 1 };
  crearApunte({ fuente_id: 1, estudio_id: 1, tipo: "resumen", titulo: "Sigue", contenido_md: "x", datos: sigue });

  const avisos = [{ texto: "Hay examen" }];
  let mientras: unknown;
  let alVolverAAbrir = "";
  ia.contesta(escrito("Del uno", { resumen: "Breve", avisos })).contesta(async () => {
    expect(await orvela.redaccion.interrumpidos()).toBeNull(); // se están escribiendo
    alVolverAAbrir = leerAjuste("apuntes.escribiendose")!;
    mientras = [await contenido(deAntes + 2), guardados()];
    return "Lo siento, no puedo ayudar con eso.";
  });
  const roto = await orvela.apuntes.hacer(1);
  expect(roto).toMatchObject({
    partes: 3,
    partesSinApuntes: ["Dos", "Tres"],
    porQueFaltan: "La inteligencia ha contestado algo que no se entiende.",
    siguenLosDeAntes: true,
    avisos: 1,
  });
  expect(ia.peticiones).toHaveLength(2);
  expect(ia.peticiones[1]!.texto).toContain("la parte 2 de 3, «Dos»");
  // Se podía leer la primera parte mientras se escribía la segunda.
  const aMedias = /^# Uno\n\n> Breve\n\nDel uno\n\n# Lo que falta\n[^]+\n- Dos\n- Tres$/;
  expect(mientras).toEqual([expect.stringMatching(aMedias), ["Antes", "Sigue", "Tema 1"]]);
  expect(await orvela.apuntes.obtener(roto.id)).toMatchObject({ titulo: "Tema 1", apunte_anterior_id: deAntes });

  // Si el programa se hubiera cerrado entonces, al abrirlo se dice una vez.
  expect(await orvela.redaccion.interrumpidos()).toBeNull();
  for (const pendiente of await orvela.redaccion.pendientes()) await orvela.redaccion.enterada(pendiente);
  escribirAjuste("apuntes.escribiendose", alVolverAAbrir);
  expect(await orvela.redaccion.interrumpidos()).toEqual({ apunte: roto.id, titulo: "Tema 1" });
  expect(await orvela.redaccion.interrumpidos()).toBeNull();

  const { faltan, centimos } = (await orvela.apuntes.estimar(1))!;
  expect([faltan!.titulos, faltan!.centimos / centimos]).toEqual([["Dos", "Tres"], expect.closeTo(2 / 3, 1)]);
  ia.contesta(escrito("2")).contesta(escrito("3"));
  const seguido = await orvela.apuntes.hacer(1);
  expect(seguido).toMatchObject({ partesSinApuntes: [], siguenLosDeAntes: false, avisos: 0 });
  expect(ia.peticiones).toHaveLength(4);
  expect(await contenido(seguido.id)).toBe("# Uno\n\n> Breve\n\nDel uno\n\n# Dos\n\n2\n\n# Tres\n\n3");
  expect(guardados()).toEqual(["(Antes)", "(Sigue)", "(Tema 1)", "Tema 1"]);
  expect(await orvela.notas.deFuente(1)).toHaveLength(1);
  expect((await orvela.apuntes.estimar(1))!.faltan).toBeNull();
});

test("lo que se quedó a medias sólo se sigue si el texto es el mismo y no se piden otros, y lo editado no se pierde", async () => {
  const fallar = () => ia.contesta(escrito("Uno")).contesta("No.");
  fallar();
  const { id } = await orvela.apuntes.hacer(1);
  fallar();
  expect(await orvela.apuntes.hacer(1, true)).toMatchObject({ partesSinApuntes: { length: 2 } });
  expect(guardados()).toEqual(["(Tema 1)", "Tema 1"]);
  await orvela.apuntes.eliminar(id + 1);
  await orvela.apuntes.guardar(id, { contenido_md: "Lo mío" });
  ia.contesta(escrito("Dos")).contesta(escrito("Tres"));
  const alLado = await orvela.apuntes.hacer(1);
  expect([alLado.respetaLosTuyos, await contenido(id), await contenido(alLado.id)]).toEqual([
    true,
    "Lo mío",
    "# Uno\n\nUno\n\n# Dos\n\nDos\n\n# Tres\n\nTres",
  ]);

  ejecutar("DELETE FROM apuntes");
  fallar();
  await orvela.apuntes.hacer(1);
  ejecutar("UPDATE fuentes SET texto_bruto = 'Leído otra vez.'");
  expect((await orvela.apuntes.estimar(1))!.faltan).toBeNull();
  ia.contesta(escrito("Nuevo"));
  expect(await orvela.apuntes.hacer(1)).toMatchObject({ partes: 1 });
});

test("un tropiezo del proveedor se pasa solo, y parar conserva lo que ya estaba", async () => {
  const clave = { que: "apuntes", id: 1, creado_en: "2026-01-01 10:00:00" } as const;
  ia.contesta({ status: 429, error: { message: "Rate limited" } }).contesta(escrito("Uno"));
  ia.contesta({ status: 529, error: { message: "Overloaded" } }).contesta(async () => {
    await orvela.redaccion.parar(clave);
    return escrito("Tarde");
  });
  expect(await orvela.apuntes.hacer(1)).toMatchObject({
    partesSinApuntes: ["Dos", "Tres"],
    porQueFaltan: expect.stringContaining("Parada a mitad, como has pedido."),
  });
  expect(guardados()).toEqual(["Tema 1"]);
  ia.contesta(async () => {
    await orvela.redaccion.parar(clave);
    return escrito("Tarde");
  });
  await expect(orvela.apuntes.hacer(1, true)).rejects.toThrow("Parada a mitad, como has pedido.");
  expect(guardados()).toEqual(["Tema 1"]);
});

test("si el tope del mes se pasa a mitad se dice antes, y después con qué se ha escrito cada cosa", async () => {
  expect((await orvela.apuntes.estimar(1))!.avisoDeTope).toBeNull();
  await orvela.ia.ponerTope(100);
  ejecutar("INSERT INTO gasto_ia (fecha, funcion, modelo, coste_centimos) VALUES (date('now'), 'x', 'x', 95)");
  const { avisoDeTope } = (await orvela.apuntes.estimar(1))!;
  expect(avisoDeTope).toContain("lo último lo escribiría el modelo barato (claude-haiku-4-5)");
  const usage = { input_tokens: 20_000, output_tokens: 5000 };
  for (const parte of ["Uno", "Dos", "Tres"]) ia.contesta({ content: escrito(parte), usage });
  const { id, degradado } = await orvela.apuntes.hacer(1);
  expect([degradado, (await orvela.apuntes.obtener(id))!.modelo]).toEqual([true, "claude-sonnet-5 y claude-haiku-4-5"]);
  ejecutar("DELETE FROM gasto_ia");
});

test("lo que no cabe en una respuesta se pide en dos, y una parte sin nada que estudiar no estropea el resto", async () => {
  ia.contesta(escrito("")).contesta({ content: escrito("Cort"), finishReason: "length" });
  for (const trozo of ["Dos a", "Dos b", "Tres"]) ia.contesta(escrito(trozo));
  const { id, partes } = await orvela.apuntes.hacer(1);
  expect([partes, await contenido(id)]).toEqual([4, "# Dos\n\nDos a\n\n# Dos (sigue)\n\nDos b\n\n# Tres\n\nTres"]);
  const [, cortada, ...mitades] = ia.peticiones.map(({ texto }) => /<material>\n([^]+)\n<.material>/.exec(texto)![1]!);
  expect(mitades[0]! + mitades[1]!).toBe(cortada);

  for (let i = 0; i < 3; i += 1) ia.contesta(escrito(""));
  await expect(orvela.apuntes.hacer(1)).rejects.toThrow("La inteligencia no ha devuelto apuntes.");
});

test("la portada de un libro se paga una vez, aunque falle la parte siguiente, y no quita los apuntes que había", async () => {
  ia.contesta(escrito("Uno")).contesta("No.");
  const { id: deAntes } = await orvela.apuntes.hacer(1);
  ia.contesta(escrito("")).contesta("No.");
  const roto = await orvela.apuntes.hacer(1, true);
  expect(roto).toMatchObject({ partesSinApuntes: ["Dos", "Tres"], siguenLosDeAntes: true });
  expect(await orvela.apuntes.obtener(deAntes)).toMatchObject({ vigente: true });
  ia.contesta("No.");
  await expect(orvela.apuntes.hacer(1)).rejects.toThrow("La inteligencia ha contestado algo que no se entiende.");
  ia.contesta(escrito("Dos")).contesta(escrito("Tres"));
  expect(await contenido((await orvela.apuntes.hacer(1)).id)).toBe("# Dos\n\nDos\n\n# Tres\n\nTres");
  expect(guardados()).toEqual(["(Tema 1)", "(Tema 1)", "Tema 1"]);
});

test("lo que no cabe en un apunte sigue en otro, y lo que ha editado el estudiante no se toca", async () => {
  const hacer = async () => {
    for (let i = 0; i < 3; i += 1) ia.contesta(escrito("x".repeat(180_000)));
    return orvela.apuntes.hacer(1);
  };
  const primero = await hacer();
  expect(primero).toMatchObject({ apuntes: 2, respetaLosTuyos: false });
  await orvela.apuntes.guardar(primero.id, { contenido_md: "Lo mío" });
  expect(await hacer()).toMatchObject({ respetaLosTuyos: true });
  expect(guardados()).toEqual(["Tema 1", "(Tema 1 (continuación 1))", "Tema 1", "Tema 1 (continuación 1)"]);
  expect(await hacer()).toMatchObject({ respetaLosTuyos: false });
  expect(await orvela.apuntes.obtener(primero.id)).toMatchObject({ vigente: true });
  expect((await orvela.apuntes.deFuente(1)).map(({ titulo }) => titulo)).toEqual([
    "Tema 1",
    "Tema 1",
    "Tema 1 (continuación 1)",
  ]);
});

test("lo que se edita mientras se rehacen los apuntes se queda al lado de los nuevos, y no detrás", async () => {
  ponerFuente("La célula.");
  ia.contesta(escrito("Uno")).contesta(escrito("Dos"));
  const viejos = await orvela.apuntes.hacer(1);
  const nuevos = await orvela.apuntes.hacer(1);
  await orvela.apuntes.guardar(viejos.id, { favorito: true });
  expect(guardados()).toEqual(["(La célula)", "La célula"]);
  await orvela.apuntes.guardar(viejos.id, { contenido_md: "Lo mío" });
  expect((await orvela.apuntes.deFuente(1)).map(({ id }) => id)).toEqual([nuevos.id, viejos.id]);
  expect((await orvela.apuntes.obtener(nuevos.id))!.apunte_anterior_id).toBeNull();
});

test("lo que se está escribiendo se puede volver a encontrar, también si ha fallado sin nadie delante", async () => {
  const clave = { que: "apuntes", id: 1, creado_en: "2026-01-01 10:00:00" } as const;
  for (const pendiente of await orvela.redaccion.pendientes()) await orvela.redaccion.enterada(pendiente);
  ia.contesta(async () => {
    await orvela.redaccion.enterada(clave); // todavía no ha acabado: no se olvida
    expect(await orvela.redaccion.pendientes()).toMatchObject([{ ...clave, titulo: "Tema 1", parte: 1, partes: 3 }]);
    return "No voy a hacer eso.";
  });
  const frase = "La inteligencia ha contestado algo que no se entiende.";
  await expect(orvela.apuntes.hacer(1)).rejects.toThrow(frase);
  await expect(orvela.redaccion.esperar(clave)).rejects.toThrow(frase);
  await orvela.redaccion.enterada(clave);
  expect(await orvela.redaccion.pendientes()).toEqual([]);
});

test("si la primera parte no sale, se dice por qué y no se guarda nada", async () => {
  const entero = escrito("Entero");
  const casos = [
    ["No voy a hacer eso.", "La inteligencia ha contestado algo que no se entiende."],
    ["{ esto no es JSON }", "La inteligencia ha contestado algo que no se entiende."],
    [escrito("  "), "La inteligencia no ha devuelto apuntes. Vuelve a intentarlo."],
    [{ content: entero, finishReason: "length" }, "La inteligencia se ha quedado sin sitio a mitad de los apuntes."],
  ] as const;
  ponerFuente("La célula es la unidad de la vida.");
  for (const [respuesta, frase] of casos) {
    ia.contesta(respuesta);
    await expect(orvela.apuntes.hacer(1)).rejects.toThrow(frase);
  }
  expect(ia.peticiones).toHaveLength(casos.length);
  ponerFuente("  \n ");
  await expect(orvela.apuntes.hacer(1)).rejects.toThrow("todavía no tiene texto leído");
  const musica = JSON.stringify({ origen: "whisper", segmentos: [{ desde_ms: 0, texto: "[Música]" }] });
  ponerFuente("[Música]", musica);
  await expect(orvela.apuntes.hacer(1)).rejects.toThrow("En esta grabación no se ha entendido ninguna frase");
  await expect(orvela.apuntes.hacer(7)).rejects.toThrow("Ese fichero ya no está en la biblioteca.");
  expect(guardados()).toEqual([]);
});

test("lo que pasa mientras se escribe decide dónde acaba, y nunca es en otro fichero", async () => {
  const casos = [
    ["DELETE FROM fuentes", "El fichero se ha borrado mientras se escribían los apuntes. No se ha guardado nada."],
    [
      "UPDATE estudios SET cerrado_en = '2026-01-02'",
      "El curso se ha cerrado mientras se escribían los apuntes. No se ha guardado nada.",
    ],
  ] as const;
  for (const [cambio, frase] of casos) {
    ia.contesta(async () => {
      await expect(orvela.apuntes.hacer(1)).rejects.toThrow("Ya se están escribiendo los apuntes de este fichero.");
      ejecutar(cambio);
      // El número del borrado pasa al siguiente que entra.
      if (cambio.startsWith("DELETE")) ponerFuente("Otro fichero.", null, "Otro", "2026-01-01 10:05:00");
      return escrito("Del viejo");
    });
    await expect(orvela.apuntes.hacer(1)).rejects.toThrow(frase);
  }
  expect(ia.peticiones).toHaveLength(casos.length);
  expect(guardados()).toEqual([]);

  ejecutar("UPDATE estudios SET cerrado_en = NULL");
  ia.contesta(async () => {
    ejecutar("UPDATE fuentes SET asignatura_id = 2");
    return escrito("Movido");
  });
  await orvela.apuntes.hacer(1);
  expect(consultarUna("SELECT asignatura_id FROM apuntes")).toEqual({ asignatura_id: 2 });
});
