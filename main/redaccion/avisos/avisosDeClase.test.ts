import { beforeAll, expect, test } from "vitest";
import { nucleoDePrueba } from "../../../pruebas/nucleoDePrueba.ts";
import { ponerCursoActivo } from "../../cursos/index.ts";
import { ejecutar, obtenerBase } from "../../datos/index.ts";

const orvela = nucleoDePrueba();
const DICHO = ["El tema seis entra en el examen.", "Repito: el tema seis entra en el examen."];

beforeAll(() => {
  obtenerBase().exec(`
    INSERT INTO estudios (id, nombre) VALUES (1, 'Segundo'), (2, 'Otro');
    INSERT INTO profesores (id, nombre, nombre_norm) VALUES (1, 'Marta', 'marta');
    INSERT INTO asignaturas (id, estudio_id, nombre, profesor_id) VALUES (1, 1, 'Biología', 1);
    INSERT INTO fuentes (id, estudio_id, asignatura_id, tipo, origen)
    VALUES (1, 1, 1, 'audio', 'arrastrar'), (2, 1, 1, 'audio', 'arrastrar'), (3, 2, NULL, 'audio', 'arrastrar');
  `);
  const segmentos = DICHO.map((texto, i) => ({ desde_ms: i * 60_000, texto }));
  const tiempos = JSON.stringify({ origen: "whisper", segmentos });
  ejecutar("UPDATE fuentes SET texto_bruto = ?, tiempos = ? WHERE id = 1", DICHO.join("\n"), tiempos);
  ponerCursoActivo(1);
});

test("un aviso se guarda con las palabras de la clase y el minuto en que se dijo", async () => {
  const aviso = { fuenteId: 1, texto: " Entra el seis ", cita: "el tema seis entra en el examen" };
  const elegida = await orvela.notas.avisoDeClase({ ...aviso, posicion: DICHO.join("\n").lastIndexOf("el tema") });
  expect(elegida).toMatchObject({
    nota: { texto: "Entra el seis", cita_segundo: 60, profesor_id: 1, asignatura_id: 1, escrita_por: null },
    sinMinuto: null,
  });
  const sinSaberCual = await orvela.notas.avisoDeClase(aviso);
  expect(sinSaberCual.nota.cita_segundo).toBeNull();
  expect(sinSaberCual.sinMinuto).toContain("salen más de una vez en la clase");
  expect((await orvela.notas.deFuente(1)).map(({ id }) => id)).toEqual([elegida.nota.id, sinSaberCual.nota.id]);
});

test("sin unas palabras que estén en la clase no hay aviso, y se dice qué falta", async () => {
  const casos = [
    [{ fuenteId: 1, cita: "el tema" }, "Elige al menos una frase entera"],
    [{ fuenteId: 1, cita: "el tema siete entra en el examen" }, "Esas palabras no están tal cual"],
    [{ fuenteId: 2, cita: "el tema seis entra en el examen" }, "Este material todavía no tiene texto del que citar."],
    [{ fuenteId: 3, cita: "el tema seis entra en el examen" }, "Ese material es de otro curso."],
    [{ fuenteId: 9, cita: "el tema seis entra en el examen" }, "Ese material ya no está."],
  ] as const;
  const antes = await orvela.notas.deFuente(1);
  for (const [aviso, frase] of casos) {
    await expect(orvela.notas.avisoDeClase({ texto: "Entra", ...aviso })).rejects.toThrow(frase);
  }
  expect(await orvela.notas.deFuente(1)).toEqual(antes);
});
