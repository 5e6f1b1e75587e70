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
