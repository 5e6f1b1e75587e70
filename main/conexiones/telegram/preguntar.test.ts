import { beforeAll, expect, test, vi } from "vitest";
import { preguntaDePrueba } from "../../../pruebas/bancoDePrueba.ts";
import { iaDePrueba } from "../../../pruebas/iaDePrueba.ts";
import { nucleoDePrueba } from "../../../pruebas/nucleoDePrueba.ts";
import { TOKEN_DE_PRUEBA } from "../../../pruebas/servidorDeTelegram.ts";
import { telegramDePrueba } from "../../../pruebas/telegramDePrueba.ts";

const orvela = nucleoDePrueba();
const telegram = telegramDePrueba();
const ia = iaDePrueba();
const contesta = async () => (await telegram.contesta()).texto;
const dice = (texto: string) => {
  telegram.escribe(texto);
  return contesta();
};

beforeAll(async () => {
  const curso = await orvela.estudios.crear({ nombre: "Segundo", asignaturas: [{ nombre: "Biología", temario: [] }] });
  const asignatura_id = (await orvela.asignaturas.listar(curso))[0]!.id;
  preguntaDePrueba({
    estudio_id: curso,
    asignatura_id,
    enunciado: "¿Qué hormona del páncreas baja la glucosa en sangre?",
  });
  await orvela.telegram.guardarToken(TOKEN_DE_PRUEBA);
  await orvela.telegram.activar(true);
  await dice((await orvela.telegram.vincular()).codigo);
});

const delMovil = async () => (await orvela.orvela.conversaciones()).find(({ del_movil }) => del_movil === 1);

test("lo que se pregunta desde el móvil sigue en ORVELA, con lo propuesto por confirmar y lo que ha costado", async () => {
  ia.contesta({ toolCalls: [{ name: "buscar_apuntes", arguments: '{"consulta":"glucosa"}' }] });
  ia.contesta({ toolCalls: [{ name: "crear_tarea", arguments: '{"titulo":"Leer el tema 2"}' }] });
  ia.contesta("Empieza por **el tema 2**.");
  expect(await dice("/pregunta ¿Qué hago\nesta tarde?")).toBe("Lo estoy mirando.");
  expect(await contesta()).toMatch(
    /^Empieza por el tema 2\.\n\nHe mirado: buscar apuntes\.\n\nHa propuesto esto, y desde el móvil no se puede confirmar —hace falta el botón de ORVELA—: Apuntar la tarea «Leer el tema 2»\.\n\nCoste: 0,\d{3} €\. Queda guardado en Orvela, en la conversación del móvil\.$/,
  );
  const conversacion = await delMovil();
  expect(conversacion).toMatchObject({ titulo: "¿Qué hago esta tarde?", cuantos: 2, estudio_id: null });
  const { propuestas } = await orvela.orvela.mensajes(conversacion!.id);
  await orvela.orvela.confirmar(propuestas[0]!.id);
  expect(await orvela.tareas.listar("todas")).toMatchObject([{ titulo: "Leer el tema 2" }]);

  ia.contesta("De nada.");
  await dice("/orvela Gracias");
  await contesta();
  expect(ia.peticiones.at(-1)!.texto).toContain("Empieza por **el tema 2**.");
  expect(await dice("/orvela DE CERO")).toContain("conversación nueva");
  ia.contesta("Hola.");
  await dice("/pregunta nueva");
  expect(await contesta()).toContain("Hola.");
  expect(await delMovil()).toMatchObject({ titulo: "nueva", cuantos: 2 });
});

test("si la respuesta no llega, en la conversación queda dicho por qué", async () => {
  const registro = vi.spyOn(console, "error").mockImplementation(() => {});
  ia.contesta({ status: 401, error: { message: "invalid x-api-key" } });
  await dice("/pregunta ¿Y mañana?");
  const fallo = await contesta();
  const { mensajes } = await orvela.orvela.mensajes((await delMovil())!.id);
  expect(mensajes.at(-1)).toMatchObject({ rol: "orvela", contenido: `No llegó la respuesta: ${fallo}` });
  expect(fallo).toContain("clave");
  registro.mockRestore();
});

test("ni el examen a medias ni lo escrito en el Diario salen por aquí, y no se gasta nada", async () => {
  const delDiario = "Hoy he discutido con mi hermana por una tontería y no se me va de la cabeza.";
  await orvela.diario.anadirHoy(delDiario);
  const examen = await orvela.examenes.crear({ titulo: "Parcial", modo: "examen", temas: [], cuantas: 1 });
  await orvela.examenes.empezar(examen);
  expect(await dice("/pregunta ¿Qué hormona del páncreas baja la glucosa en sangre?")).toContain(
    "examen que tienes a medias",
  );
  expect(await dice(`/pregunta ${delDiario}`)).toBe("Ese texto no se puede mandar así.");
  expect(ia.peticiones).toEqual([]);
  ia.contesta("Cuando lo entregues.");
  await dice("/pregunta ¿Me ayudas con otra cosa?");
  await contesta();
  expect(ia.peticiones[0]!.texto).toContain("Quien estudia tiene un examen a medias");
  await orvela.ejemplo.ver(true);
  expect(await dice("/pregunta ¿Y esto?")).toContain("está enseñando el curso de ejemplo");
  expect(await dice("Una idea suelta")).toContain("¿De qué es?");
});
