import { beforeAll, expect, test } from "vitest";
import { nucleoDePrueba } from "../../../pruebas/nucleoDePrueba.ts";
import { consultarUna, ejecutar, insertarFila } from "../../datos/index.ts";
import { tarjetaDePregunta } from "./tarjetaDePregunta.ts";

const orvela = nucleoDePrueba();
let curso = 0;
beforeAll(async () => {
  curso = await orvela.estudios.crear({ nombre: "ESO", asignaturas: [] });
});

const pregunta = (cambios: Record<string, string | number> = {}) =>
  insertarFila("preguntas", {
    estudio_id: curso,
    enunciado: "¿Cuántas patas tiene una araña?",
    opciones: "[6, 8]",
    correcta: "1",
    explicacion: "Los insectos tienen seis.",
    ...cambios,
  });

test("una pregunta del banco pasa al repaso una sola vez, y no vuelve si se quita", () => {
  const id = pregunta();
  expect(tarjetaDePregunta(id)).toEqual({ creada: true, motivo: null });
  expect(consultarUna("SELECT anverso, reverso, origen, estudio_id FROM tarjetas WHERE pregunta_id = ?", id)).toEqual({
    anverso: "¿Cuántas patas tiene una araña?",
    reverso: "8\n\nLos insectos tienen seis.",
    origen: "pregunta",
    estudio_id: curso,
  });
  expect(tarjetaDePregunta(id).motivo).toBe("ya_tiene");
  ejecutar("UPDATE tarjetas SET archivada_en = datetime('now') WHERE pregunta_id = ?", id);
  expect(tarjetaDePregunta(id).motivo).toBe("quitada");

  expect(tarjetaDePregunta(pregunta({ sin_revisar: 1 })).motivo).toBe("no_viva");
  for (const rota of [{ opciones: "[" }, { correcta: "2" }, { correcta: "" }]) {
    expect(tarjetaDePregunta(pregunta(rota))).toEqual({ creada: false, motivo: "sin_respuesta" });
  }
});

test("lo que se arregla en una pregunta se arregla en su tarjeta, y si está mal espera a que se mire", async () => {
  const id = pregunta({ opciones: '["Seis", "Ocho", "Diez", "Doce"]', correcta: "0" });
  tarjetaDePregunta(id);
  const suya = () => consultarUna("SELECT anverso, reverso, suspendida FROM tarjetas WHERE pregunta_id = ?", id);
  const salen = async () => (await orvela.repaso.hoy()).map(({ anverso }) => anverso);

  await orvela.preguntas.reportar(id, "La buena no es ésa");
  expect(await salen()).not.toContain("¿Cuántas patas tiene una araña?");
  await orvela.preguntas.editar(id, { enunciado: "¿Cuántas patas tienen las arañas?", correcta: 1 });
  const arreglada = { anverso: "¿Cuántas patas tienen las arañas?", reverso: "Ocho\n\nLos insectos tienen seis." };
  expect(suya()).toEqual({ ...arreglada, suspendida: 1 });
  await orvela.preguntas.editar(id, { activa: true });
  expect(await salen()).toContain(arreglada.anverso);
});

test("una pregunta que se da por mala en pleno examen no pasa al repaso al fallarla", async () => {
  const asignatura = await orvela.asignaturas.crear(curso, { nombre: "Naturales" });
  for (const enunciado of ["¿La buena?", "¿La mala?"]) {
    pregunta({ asignatura_id: asignatura, enunciado, opciones: '["Sí", "No", "Puede", "Nunca"]', correcta: "0" });
  }
  const pedido = { modo: "examen", titulo: "x", asignaturaId: asignatura, temas: [], cuantas: 2 } as const;
  const examen = await orvela.examenes.crear(pedido);
  for (const { respuesta_id, pregunta_id, enunciado, opciones } of await orvela.examenes.empezar(examen)) {
    await orvela.examenes.responder({ respuestaId: respuesta_id, respuesta: String(opciones.indexOf("Nunca")) });
    if (enunciado === "¿La mala?") await orvela.preguntas.reportar(pregunta_id!, "No se entiende");
  }
  const { respuestas } = await orvela.examenes.corregir(examen);
  const alRepaso = respuestas.filter(({ en_repaso }) => en_repaso).map(({ enunciado }) => enunciado);
  expect(alRepaso).toEqual(["¿La buena?"]);
});
