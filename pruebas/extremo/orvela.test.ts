import { join } from "node:path";
import Database from "better-sqlite3";
import { afterAll, beforeAll, expect, test } from "vitest";
import { IaDePrueba } from "../servidorDeIa.ts";
import { programa } from "./index.ts";
import { reparos } from "./reparos.ts";

const ia = new IaDePrueba();
await ia.abrir();
afterAll(() => ia.cerrar());

const orvela = await programa({ entorno: ia.entorno });
const { puente } = orvela;
const boton = (name: string | RegExp) => orvela.pagina.getByRole("button", { name, exact: true });
const pulsar = (tecla: string) => orvela.pagina.keyboard.press(tecla);
const teclear = (texto: string) => orvela.pagina.keyboard.insertText(texto);
const seLee = (texto: string | RegExp) => orvela.pagina.getByText(texto).first().waitFor();
const elCuadro = () => orvela.pagina.getByLabel("Pregúntale a Orvela");

async function elegirElTema(asignatura: string, tema: string): Promise<void> {
  const { pagina } = orvela;
  // La sección de antes tiene otro desplegable igual, y se va despacio.
  await pagina.getByRole("heading", { name: "Explícalo con tus palabras" }).waitFor();
  await pagina.getByLabel("Asignatura", { exact: true }).selectOption({ label: asignatura });
  await pagina.getByLabel("Tema", { exact: true }).selectOption({ label: tema });
}

const pedir = (name: string, argumentos: object) => ({
  toolCalls: [{ name, arguments: JSON.stringify(argumentos) }],
});

function ponerUnApunte(): void {
  const base = new Database(join(orvela.datos, "orvela.db"));
  base.exec(`
    INSERT INTO fuentes (estudio_id, asignatura_id, tipo, origen, titulo, estado)
      SELECT estudio_id, asignatura_id, 'texto', 'manual', 'Clase del lunes', 'lista' FROM temas;
    INSERT INTO apuntes (fuente_id, estudio_id, asignatura_id, tema_id, tipo, titulo, contenido_md)
      SELECT 1, estudio_id, asignatura_id, id, 'resumen', titulo,
        '## La membrana\n\nLa membrana regula el transporte selectivo con fosfolípidos y proteínas integrales.' ||
        '\n\n## Las mitocondrias\n\nProducen adenosín trifosfato en las crestas con la cadena respiratoria.' FROM temas`);
  base.close();
}

beforeAll(async () => {
  await puente.estudios.crear({
    nombre: "2.º de Bachillerato",
    asignaturas: [{ nombre: "Biología", temario: [{ titulo: "La célula", nivel: 0 }] }],
  });
  ponerUnApunte();
  await puente.ia.ponerProveedor("ollama");
  await orvela.pagina.reload();
});

test("al lado de cualquier pantalla contesta con citas que se abren, y lo que propone sobrevive a un bloqueo", async () => {
  const { pagina } = orvela;
  await orvela.irA("Estudios");
  await pulsar("Control+j");
  await seLee("Mirando: Estudios");
  ia.contesta(pedir("leer_apunte", { id: 1 }));
  ia.contesta(pedir("crear_tarea", { titulo: "Repasar la membrana" }));
  ia.contesta("La membrana **regula** el transporte: [La célula](cita:apunte/1).");
  await teclear("¿Qué hace la membrana?"); // el foco espera en el cuadro
  await pulsar("Enter");
  await boton("Hacerlo").waitFor();
  expect(await reparos(pagina)).toEqual([]);

  await elCuadro().fill("Lo que iba a preguntar luego");
  await puente.app.ponerPin({ nuevo: "2468" });
  await orvela.bloquearYAbrir();
  await boton("Estudios").waitFor();
  await pulsar("Control+j");
  await boton("Hacerlo").press("Enter");
  await expect
    .poll(async () => (await puente.tareas.listar()).map(({ titulo }) => titulo))
    .toEqual(["Repasar la membrana"]);
  await boton("Hacerlo").waitFor({ state: "detached" });
  await expect.poll(() => elCuadro().inputValue()).toBe("Lo que iba a preguntar luego");

  await boton("La célula (abrir el apunte «La célula»)").press("Enter");
  const senalado = () => pagina.evaluate(() => getSelection()?.toString());
  await expect.poll(senalado).toContain("La membrana regula el transporte");
  await seLee("Producen adenosín trifosfato en las crestas con la cadena respiratoria.");
  await boton("Explicarlo con tus palabras").press("Enter");
  await seLee("Mirando: La célula · Biología");
  await expect.poll(() => boton("Empezar").isEnabled()).toBe(true);
});

test("la primera palabra se ve en cuanto llega, y al parar la pregunta vuelve al cuadro", async () => {
  ia.contesta("Una respuesta larga que no acaba nunca. ".repeat(60), { latency: 120 });
  await elCuadro().fill("Cuéntamelo todo");
  await pulsar("Enter");
  await seLee(/^Una respuesta/);
  await boton("Parar").press("Enter");
  await orvela.pagina.getByRole("status").filter({ hasText: "Parada a mitad" }).waitFor(); // no es un fallo
  await expect.poll(() => elCuadro().inputValue()).toBe("Cuéntamelo todo");
  await expect.poll(() => elCuadro().evaluate((cuadro) => cuadro === document.activeElement)).toBe(true);

  // Lo que se pega y no cabe no se pierde sin decirlo.
  await elCuadro().fill("a".repeat(5000));
  for (const tecla of ["Control+a", "Control+c", "End", "Control+v"]) await pulsar(tecla);
  await seLee(/^Aquí caben 8000 caracteres/);
  await elCuadro().fill("");
});

test("el panel sólo es una capa mientras tiene el foco, y en su sección no hace falta", async () => {
  const { pagina } = orvela;
  const panel = pagina.getByRole("complementary", { name: "Orvela, al lado" });
  await elCuadro().focus();
  await pulsar("Control+4"); // se escribe en el panel: los atajos de la página callan
  await expect.poll(() => pagina.getByRole("heading", { name: "Modo Feynman", level: 1 }).isVisible()).toBe(true);
  await pagina.locator("#contenido").focus();
  await pulsar("Escape");
  await expect.poll(() => panel.isVisible()).toBe(true);
  await pulsar("Control+9");
  await panel.waitFor({ state: "detached" });
  await orvela.irA("Biblioteca");
  await elCuadro().focus();
  await pulsar("Escape");
  await panel.waitFor({ state: "detached" });
});

test("con la letra al doble, un aviso que se queda no tapa el cuadro al ir a escribir, tampoco al lado", async () => {
  const { pagina } = orvela;
  await orvela.irA("Orvela");
  await orvela.medidas(720, 460);
  await orvela.soltar(pagina.locator("#contenido"), import.meta.filename, import.meta.filename);
  const aviso = pagina.locator("[data-se-queda]");
  await aviso.waitFor();
  const loQueLosSepara = async () => {
    const [suya, cuadro] = [await aviso.boundingBox(), await elCuadro().boundingBox()];
    return suya!.y - cuadro!.y - cuadro!.height;
  };
  await elCuadro().focus();
  await expect.poll(loQueLosSepara).toBeGreaterThan(0);
  await orvela.irA("Estudios");
  await pulsar("Control+j");
  await boton("Cerrar el panel de Orvela").focus();
  await elCuadro().focus();
  await expect.poll(loQueLosSepara).toBeGreaterThan(0);
  await pulsar("Control+j");
  await aviso.getByRole("button", { name: "Descartar aviso" }).press("Enter");
  await orvela.medidas(1440, 920);
});

test("una explicación dice antes lo que cuesta, sobrevive a un corte y se compara con la vez anterior", async () => {
  const explicar = async (nota: number) => {
    ia.contesta(JSON.stringify({ nota, huecos: ["Qué hacen las mitocondrias."], errores: [], cobertura: [] }));
    await boton("He terminado").press("Enter");
    await seLee("Lo que te has dejado");
  };
  await pulsar("Control+0");
  await elegirElTema("Biología", "La célula");
  await boton("Empezar").press("Enter");
  await seLee(/No cuesta nada\.$/);
  await teclear("La membrana regula el transporte.");
  await boton("He terminado").press("Enter");
  await seLee(/^Eso son 5 palabras y hacen falta al menos 40/);
  await orvela.pagina.getByLabel("Tu explicación").focus();
  await teclear(" Los fosfolípidos y las proteínas deciden qué entra y qué sale.".repeat(4));
  await orvela.pagina.waitForTimeout(600); // lo que tarda en llegar al disco

  await orvela.matar();
  await orvela.arrancar();
  await puente.app.desbloquear("2468");
  await orvela.pagina.reload();
  await boton("Modo Feynman").press("Enter");
  await explicar(6.4);
  await seLee("Has tocado 1 de 2.");
  expect(await reparos(orvela.pagina)).toEqual([]);
  await boton("Explicarlo otra vez").press("Enter");
  await teclear("La membrana regula el transporte con sus proteínas y fosfolípidos. ".repeat(6));
  await explicar(7.9);
  await seLee("has subido 1,5");
  expect((await puente.feynman.sesiones()).map(({ tema_titulo, nota }) => [tema_titulo, nota])).toEqual([
    ["La célula", 7.9],
    ["La célula", 6.4],
  ]);
});

test("una cita de un documento de cientos de páginas lo abre por su frase, también con el teclado", async () => {
  const { pagina } = orvela;
  const base = new Database(join(orvela.datos, "orvela.db"));
  const relleno = "Aquí se habla de otra cosa, con su verbo y su punto. ".repeat(7000);
  const texto = `${relleno}Los ribosomas fabrican las proteínas de la célula. ${relleno}`;
  base
    .prepare(
      // Sin asignatura, el trabajo que lo coloca se llevaría la respuesta que espera esta prueba.
      `INSERT INTO fuentes (id, estudio_id, asignatura_id, tipo, origen, titulo, estado, texto_bruto)
       SELECT 7, estudio_id, asignatura_id, 'pdf', 'manual', 'Manual', 'lista', ? FROM temas`,
    )
    .run(texto);
  base.close();
  ia.contesta(pedir("buscar_apuntes", { consulta: "síntesis de proteínas en ribosomas" }));
  ia.contesta("Las proteínas se hacen en los ribosomas, como dice [tu manual](cita:fuente/7).");
  await orvela.irA("Orvela");
  await elCuadro().fill("¿Quién hace las proteínas?");
  await pulsar("Enter");
  await boton("tu manual (abrir el material «Manual»)").press("Enter");
  const senalado = () =>
    pagina.evaluate(() => {
      const seleccion = getSelection();
      const frase = seleccion?.rangeCount ? seleccion.getRangeAt(0).getBoundingClientRect() : null;
      const hoja = document.activeElement?.getBoundingClientRect();
      const seVe = frase && hoja && frase.top >= hoja.top && frase.bottom <= hoja.bottom && frase.bottom < innerHeight;
      return seVe ? seleccion!.toString() : null;
    });
  await expect.poll(senalado, { timeout: 15_000 }).toBe("Los ribosomas fabrican las proteínas de la célula");
});

test("al repasar, Orvela mira la tarjeta cuando ya se ha visto su respuesta, y no antes", async () => {
  await puente.repaso.crear({ anverso: "¿Qué es un mol?", reverso: "Una cantidad" });
  await orvela.irA("Repaso");
  await boton("Empezar").press("Enter");
  await boton("Ver la respuesta").waitFor();
  await pulsar("Control+j");
  await seLee("Mirando: Repaso");
  await boton("Ver la respuesta").press("Enter");
  await seLee("Mirando: Tarjeta del repaso");
  await orvela.pagina.getByText("Qué se le manda").press("Enter");
  expect(await orvela.pagina.getByRole("group", { name: "Qué se le manda" }).textContent()).toContain("Una cantidad");
});
