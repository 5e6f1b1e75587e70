import { expect, test } from "vitest";
import { asignaturasDelEncaje, encajarEnHorario, explicarHorario, momentoDelMaterial } from "./encajarEnHorario.ts";

const clase = (asignatura_id: number, asignatura: string, dia: number, desde: string, hasta: string) => ({
  id: 0,
  asignatura_id,
  asignatura,
  dia,
  desde,
  hasta,
  aula: null,
  color: null,
});
const HORARIO = [
  clase(1, "Biología", 1, "10:00", "11:00"),
  clase(2, "Química", 2, "10:00", "11:00"),
  clase(3, "Álgebra", 2, "11:00", "12:00"),
  clase(3, "Álgebra", 2, "12:00", "13:00"),
];

test("la hora de la clase, con media hora de margen, dice de qué asignatura es", () => {
  const casos = [
    [1, "09:30", "Los lunes a las 09:30 tienes Biología (10:00–11:00)."],
    [1, "11:30", "Los lunes a las 11:30 tienes Biología (10:00–11:00)."],
    [1, "11:31", "Tu horario no tiene clase los lunes a las 11:31, así que no dice de qué asignatura es esto."],
    [1, null, "Los lunes sólo tienes Biología, y el material es de ese día."],
    [2, "12:20", "Los martes a las 12:20 tienes Álgebra (11:00–12:00)."],
    [2, "11:10", "Tu horario no lo decide: los martes a las 11:10 tienes Álgebra y Química."],
    [7, null, "Tu horario no tiene clase los domingos, así que"],
  ] as const;
  for (const [dia, hora, frase] of casos) {
    const encaje = encajarEnHorario(HORARIO, { dia, hora });
    const dicho = encaje.clase === "acierto" ? encaje.porque : explicarHorario(encaje, { dia, hora });
    expect(dicho).toContain(frase);
  }
  const ambiguo = encajarEnHorario(HORARIO, { dia: 2, hora: "11:10" });
  expect(asignaturasDelEncaje(ambiguo, { dia: 2, hora: "11:10" })).toEqual([2, 3]);
  expect([encajarEnHorario([], { dia: 1, hora: null }).clase, encajarEnHorario(HORARIO, null).clase]).toEqual([
    "sin_horario",
    "sin_fecha",
  ]);
});

test("el momento de un material es el de su grabación o, si no, su fecha", () => {
  const casos = [
    ["2026-03-02", '{"empezada_en":"2026-03-03T10:05:00"}', { dia: 2, hora: "10:05" }],
    ["2026-03-01", "{roto", { dia: 7, hora: null }],
    ["2026-03-01T09:07:00", '{"empezada_en":"ayer"}', { dia: 7, hora: "09:07" }],
    ["mañana", null, null],
    [null, null, null],
  ] as const;
  for (const [fecha, metadatos, momento] of casos) expect(momentoDelMaterial(fecha, metadatos)).toEqual(momento);
});
