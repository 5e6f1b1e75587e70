import { beforeAll, expect, test } from "vitest";
import { type CursoConBanco, cursoConBanco, preguntaDePrueba } from "../../../pruebas/bancoDePrueba.ts";
import { nucleoDePrueba } from "../../../pruebas/nucleoDePrueba.ts";
import { consultarUna, ejecutar, insertarFila } from "../../datos/index.ts";

const orvela = nucleoDePrueba();
let banco: CursoConBanco;
let base: { asignatura_id: number; estudio_id: number };

beforeAll(async () => {
  banco = await cursoConBanco(orvela, []);
  base = { asignatura_id: banco.asignatura, estudio_id: banco.curso };
});

test("el banco se filtra por lo que dicen sus preguntas, con la última delante", async () => {
  const crear = (enunciado: string, datos: Record<string, string | number> = {}) =>
    preguntaDePrueba({ ...base, enunciado, ...datos });
  const epoca = crear("¿En qué Época fue?", { creado_en: "2026-01-02 10:00:00" });
  const parte = crear("¿Es el 100% de los años?", { creado_en: "2026-01-03 10:00:00", nivel_bloom: "aplicar" });
  const apartada = crear("Apartada", { activa: 0 });
  const reportada = crear("Mala", { activa: 0, reportada: 1 });
  const descartada = crear("Descartada", { activa: 0, veredicto: "descartar" });
  const sinRevisar = crear("Sin revisar", { activa: 0, sin_revisar: 1, creado_en: "2026-01-01 10:00:00" });
  crear("Archivada", { archivada_en: "2026-01-01 10:00:00" });
  insertarFila("tarjetas", { pregunta_id: epoca, anverso: "a", reverso: "b", vence_en: "2026-01-01" });
  insertarFila("tarjetas", { pregunta_id: parte, anverso: "a", reverso: "b", vence_en: "x", archivada_en: "2026" });

  const ids = async (filtro?: Parameters<typeof orvela.preguntas.listar>[0]) =>
    (await orvela.preguntas.listar(filtro)).map(({ id }) => id);
  const casos = [
    [undefined, [parte, epoca]],
    [{ texto: "epoca" }, [epoca]],
    [{ texto: "100%" }, [parte]],
    [{ texto: "100_" }, []],
    [{ texto: "anos" }, []],
    [{ nivel: "aplicar" }, [parte]],
    [{ asignaturaId: 999 }, []],
    [{ soloReportadas: true }, [reportada]],
    [{ soloCuarentena: true }, [descartada, sinRevisar]],
    [{ soloCuarentena: 1 as unknown as boolean }, [parte, epoca]],
  ] as const;
  for (const [filtro, salen] of casos) expect(await ids(filtro), JSON.stringify(filtro)).toEqual(salen);
  expect((await orvela.preguntas.listar()).map(({ tarjeta }) => tarjeta)).toEqual(["quitada", "viva"]);
  expect(await orvela.preguntas.obtener(apartada)).toMatchObject({ activa: false, opciones: { length: 4 } });
});

test("retocar una pregunta la hace del estudiante, y rescatarla la devuelve al banco", async () => {
  const opciones = ["La buena", "Una mala", "Otra mala", "La peor"];
  const id = preguntaDePrueba({ ...base, veredicto: "descartar", reportada: 1, activa: 0, enunciado_en: "Which?" });
  const editar = (cambios: Parameters<typeof orvela.preguntas.editar>[1]) => orvela.preguntas.editar(id, cambios);
  const leer = () => orvela.preguntas.obtener(id);

  await editar({ enunciado: "¿Cuál es?", opciones, dificultad: 5 });
  expect(await leer()).toMatchObject({ origen: "a_mano", reportada: true, dificultad: 5, enunciado_en: "Which?" });
  await editar({ activa: true, explicacion: "", cita_origen: null, enunciado: " " });
  expect(await leer()).toMatchObject({
    activa: true,
    reportada: false,
    veredicto: "aceptar",
    explicacion: "",
    cita_origen: null,
    enunciado: "¿Cuál es?",
  });
  await editar({ opciones: opciones.with(3, "Ninguna") });
  expect(await leer()).toMatchObject({ enunciado_en: null });
  await orvela.preguntas.reportar(id, "No se entiende");
  expect(await leer()).toMatchObject({ activa: false, reportada: true, motivo_reporte: "No se entiende" });

  const negativas = [
    [{ opciones: ["a", "b"] }, "Una pregunta de test lleva cuatro opciones."],
    [{ opciones: opciones.with(0, `${opciones[1]} `) }, "Dos de las opciones dicen lo mismo."],
    [{ opciones: opciones.with(0, "x".repeat(601)) }, "Opción: pasa de 600 caracteres"],
    [{ correcta: 4 }, "Correcta: tiene que estar entre 0 y 3"],
    [{ nivel_bloom: "inventado" as "crear" }, "Nivel: valor no permitido"],
  ] as const;
  for (const [cambios, frase] of negativas) await expect(editar(cambios)).rejects.toThrow(frase);
  await expect(orvela.preguntas.eliminar(id, 999)).rejects.toThrow("Esa pregunta no es de esta asignatura.");
  await orvela.preguntas.eliminar(id);
  expect(await leer()).toBeNull();
  expect(consultarUna("SELECT motivo FROM papelera WHERE tabla = 'preguntas' AND fila_id = ?", id)).toEqual({
    motivo: "borrada desde el banco",
  });
  await expect(editar({ dificultad: 1 })).rejects.toThrow("Esa pregunta ya no está.");
});

test("lo que se está contestando en inglés no enseña su respuesta ni se toca", async () => {
  const id = preguntaDePrueba(base);
  const practica = insertarFila("examenes", {
    estudio_id: banco.curso,
    titulo: "x",
    n_preguntas: 1,
    modo: "practica",
    estado: "en_curso",
  });
  insertarFila("respuestas", { examen_id: practica, pregunta_id: id, idioma: "en", respuesta: "1" });
  const tapada = { correcta: "", explicacion: "", cita_origen: null, tapada: true };
  expect(await orvela.preguntas.obtener(id)).toMatchObject(tapada);
  expect((await orvela.preguntas.listar()).find((pregunta) => pregunta.id === id)).toMatchObject(tapada);
  await expect(orvela.preguntas.editar(id, { dificultad: 1 })).rejects.toThrow("la tienes en inglés sin comprobar");
  await orvela.examenes.salirDeLaPractica(practica);
  expect(await orvela.preguntas.obtener(id)).toMatchObject({ correcta: "0" });
  ejecutar("DELETE FROM examenes WHERE id = ?", practica);
});
