import { expect, test } from "vitest";
import type { Evento, LoDelExamen } from "../../../bridge/contrato/eventos.ts";
import { ahoraLocalIso } from "../../../comun/tiempo/fechas.ts";
import { explicarElExamen } from "./explicarElExamen.ts";
import {
  alternarTodoElDia,
  durar,
  moverElPrincipio,
  prepararCambios,
  prepararEvento,
  rellenar,
  titularNuevo,
} from "./valoresDelEvento.ts";

const aqui = (hora: string) => ahoraLocalIso(new Date(hora));

test("poner y quitar «todo el día» deja las horas como estaban", () => {
  const nuevo = rellenar("2026-03-12");
  const entero = { ...nuevo, ...alternarTodoElDia(nuevo) };
  expect(entero).toMatchObject({ todoElDia: true, empieza: "2026-03-12", termina: "" });
  expect(alternarTodoElDia({ ...entero, termina: "2026-03-13" })).toMatchObject({
    empieza: "2026-03-12T09:00",
    termina: "2026-03-13T10:00",
  });
  const deTarde = { ...nuevo, empieza: "2026-03-12T17:30", termina: "2026-03-12T19:15" };
  expect({ ...deTarde, ...alternarTodoElDia({ ...deTarde, ...alternarTodoElDia(deTarde) }) }).toMatchObject({
    empieza: "2026-03-12T17:30",
    termina: "2026-03-12T19:15",
  });
  const cena = { ...nuevo, empieza: "2026-03-12T21:00", termina: "2026-03-13T00:00" };
  const suDia = alternarTodoElDia(cena);
  expect(suDia).toMatchObject({ empieza: "2026-03-12", termina: "2026-03-12" });
  expect(alternarTodoElDia({ ...cena, ...suDia })).toMatchObject({ empieza: cena.empieza, termina: cena.termina });
});

test("un evento nuevo es de lo que dice su título, mientras no se elija otra cosa", () => {
  const asignaturas = [
    "Historia de España",
    "Historia de la Filosofía",
    "Física",
    "Matemáticas II",
    "Derecho I",
    "Derecho II",
    "Física y Química",
    "Lengua Castellana y Literatura II",
    "Lengua Extranjera II",
    "Dibujo Técnico II",
    "Biología y Geología",
  ];
  const escribir = (titulo: string, antes = rellenar("2026-03-12")) => ({
    ...antes,
    ...titularNuevo(
      titulo,
      antes,
      asignaturas.map((nombre, id) => ({ id: id + 1, nombre })),
    ),
  });
  const examen = escribir("Examen de física, tema 3");
  expect(examen).toMatchObject({ tipo: "examen", asignatura: "3" });
  expect(escribir("Cena", examen)).toMatchObject({ tipo: "evento", asignatura: "" });
  expect(escribir("Examen de conducir", { ...examen, tipo: "personal", asignatura: "1" })).toMatchObject({
    tipo: "personal",
    asignatura: "1",
  });
  for (const titulo of ["Control de física", "Recuperación de mates", "EBAU"]) {
    expect({ titulo, tipo: escribir(titulo).tipo }).toEqual({ titulo, tipo: "examen" });
  }
  expect(escribir("Control médico").tipo).toBe("evento");
  const nombradas = {
    "Parcial de matematicas": "4",
    "Examen de Historia de la Filosofía": "2",
    "Examen de Historia": "1",
    "Examen de filosofía": "2",
    "examen mates": "4",
    "Examen de Lengua, tema 4": "8",
    "Oral de inglés": "9",
    "Lámina de dibujo": "10",
    "Examen de conducir": "",
    "Derecho II: entrega": "6",
    "Examen de Derecho": "",
    "Examen de Física y Matemáticas II": "",
    "Examen de Física y Química": "7",
    "Examen de química": "7",
    "Maqueta de geología": "11",
  };
  for (const [titulo, asignatura] of Object.entries(nombradas)) {
    expect({ titulo, asignatura: escribir(titulo).asignatura }).toEqual({ titulo, asignatura });
  }
});

test("al cambiar cuándo empieza, el final va detrás y dura lo mismo", () => {
  const examen = { ...rellenar("2026-03-28"), termina: "2026-03-28T10:30" };
  const mover = (empieza: string, antes = examen) => ({ ...antes, ...moverElPrincipio(empieza, antes) });
  expect(mover("2026-03-30T16:00")).toMatchObject({ empieza: "2026-03-30T16:00", termina: "2026-03-30T17:30" });
  for (const aMedioEscribir of ["", "20270-03-30T16:00"]) expect(mover(aMedioEscribir).termina).toBe(examen.termina);
  const viaje = { ...examen, todoElDia: true, empieza: "2026-12-30", termina: "2026-12-31" };
  expect(mover("2026-12-31", viaje).termina).toBe("2027-01-01");
  expect(mover("2026-12-31", { ...viaje, termina: "" }).termina).toBe("");
});

test("sin final dura una hora, o ese día", () => {
  const nuevo = { ...rellenar("2026-03-12"), titulo: " Dentista " };
  expect(prepararEvento(nuevo)).toMatchObject({ titulo: "Dentista", fin: aqui("2026-03-12T10:00"), lugar: null });
  expect(prepararEvento({ ...nuevo, ...alternarTodoElDia(nuevo) })).toMatchObject({
    inicio: "2026-03-12",
    fin: "2026-03-12",
    todo_el_dia: true,
  });
  expect(durar({ empieza: "2026-03-12T10:00", termina: "2026-03-12T09:00" })).toBe(60);
});

test("de un evento que ya estaba sólo se manda lo que se ha tocado", () => {
  const evento = {
    titulo: "Reunión",
    inicio: aqui("2026-03-12T10:00"),
    fin: null,
    todo_el_dia: 0,
    tipo: "evento",
    lugar: "https://videollamada.example/".padEnd(300, "x"),
    descripcion: null,
    asignatura_id: null,
  } as Evento;
  const valores = rellenar(evento);
  expect(prepararCambios(evento, valores)).toEqual({});
  expect(prepararCambios(evento, { ...valores, asignatura: "3" })).toEqual({ asignatura_id: 3 });
  expect(prepararCambios(evento, { ...valores, ...alternarTodoElDia(valores) })).toEqual({
    inicio: "2026-03-12",
    fin: "2026-03-12",
    todo_el_dia: true,
  });
});

test("lo que falta para un examen se dice con los días que de verdad tienen hueco", () => {
  const decir = (dias: number, preparacion: Partial<LoDelExamen["preparacion"]> = {}) =>
    explicarElExamen({
      dias,
      preparacion: { minutos: 90, diasMirados: dias, diasConHueco: 1, ...preparacion } as never,
    });
  const casos = [
    [decir(-2), /^Este examen ya ha pasado\.$/],
    [decir(0), /^El examen es hoy\.$/],
    [decir(1, { minutos: 0 }), /^Faltan 1 día\. Entre hoy y ese día no te queda ni un hueco libre en el calendario\.$/],
    [decir(1), /^Faltan 1 día\. Ese día tiene algún rato sin nada apuntado/],
    [decir(9), /^Faltan 9 días\. De esos 9 días, 1 tiene algún rato/],
    [
      decir(200, { topado: true, diasMirados: 120, diasConHueco: 80 }),
      /De esos 120 días \(los primeros .*\), 80 tienen algún/,
    ],
  ] as const;
  for (const [frase, esperada] of casos) expect(frase).toMatch(esperada);
});
