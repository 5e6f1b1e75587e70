import { expect, test } from "vitest";
import { sumarDias } from "../../comun/tiempo/fechas.ts";
import { nucleoDePrueba } from "../../pruebas/nucleoDePrueba.ts";
import { estadoDelCruce } from "./cruce.ts";
import { ejecutar, insertarFila } from "../datos/index.ts";

const orvela = nucleoDePrueba();
const HOY = "2026-06-30";
const AHORA = new Date(2026, 5, 30, 12);

/** Un día escrito hace tantos, con lo que se estudió: minutos de una sesión que empezó a las 23:30 de aquí. */
function dia(
  hace: number,
  datos: { animo?: number; sueno?: number; minutos?: number; aciertos?: number; fallos?: number },
) {
  const fecha = sumarDias(HOY, -hace);
  const { animo = null, sueno = null, minutos, aciertos = 0, fallos = 0 } = datos;
  insertarFila("diario", { fecha, texto: "", animo, sueno_horas: sueno });
  const inicio = new Date(`${fecha}T23:30:00`).toISOString().slice(0, 19).replace("T", " ");
  const sesion = { inicio, fin: inicio, estudio_id: curso };
  if (minutos !== undefined) insertarFila("sesiones_estudio", { ...sesion, minutos });
  insertarFila("sesiones_estudio", { ...sesion, minutos: 500, cerrada_sola: 1 });
  insertarFila("sesiones_estudio", { ...sesion, minutos: 500, fin: null });
  for (let i = 0; i < aciertos + fallos; i += 1) {
    insertarFila("repasos", { tarjeta_id: tarjeta, valoracion: i < aciertos ? 3 : 1, dia_local: fecha });
  }
}
let curso: number;
let tarjeta: number;

test("el estudio se cruza con el sueño y el ánimo del curso de ahora, y con pocos días no se dice nada", async () => {
  expect(estadoDelCruce(AHORA)).toEqual({ estado: "sin_curso" });
  curso = await orvela.estudios.crear({ nombre: "1.º", asignaturas: [{ nombre: "Lengua" }] });
  ejecutar("UPDATE estudios SET fecha_inicio = ? WHERE id = ?", sumarDias(HOY, -60), curso);
  tarjeta = await orvela.repaso.crear({ anverso: "a", reverso: "b" });
  for (let hace = 1; hace <= 5; hace += 1) dia(hace, { animo: 1, sueno: 6.9, aciertos: 4, fallos: hace === 5 ? 2 : 1 });
  for (let hace = 6; hace <= 10; hace += 1) {
    dia(hace, { animo: 4, sueno: 7, minutos: hace === 6 ? 63 : 60, aciertos: 5, fallos: 1 });
  }
  for (let hace = 11; hace <= 14; hace += 1) dia(hace, { animo: 3 });
  dia(61, { animo: 1, sueno: 3, minutos: 900 }); // antes de que empezara el curso
  const mal = { dias: 5, minutosDeMedia: 0, repasos: 26, recuerdo: null };
  const bien = { dias: 5, minutosDeMedia: 61, repasos: 30, recuerdo: 83 };
  expect(estadoDelCruce(AHORA)).toEqual({
    estado: "encendido",
    cruce: { diasConDatos: 14, sueno: { menosDeSiete: mal, sieteOMas: bien }, animo: { bajo: mal, alto: bien } },
  });
  ejecutar("DELETE FROM diario WHERE fecha = ?", sumarDias(HOY, -1));
  expect(estadoDelCruce(AHORA)).toMatchObject({ cruce: { animo: { bajo: null, alto: bien } } });

  await orvela.diario.ponerCruce(false);
  expect(await orvela.diario.cruce()).toEqual({ estado: "apagado" });
  await expect(orvela.diario.ponerCruce(1 as never)).rejects.toThrow("Hace falta decir si se enciende o se apaga.");
});
