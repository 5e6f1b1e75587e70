import { afterAll, beforeAll, describe, expect, test } from "vitest";
import {
  contarMinutosDeSesion,
  describirCierreDeSesion,
  formatearDuracion,
  formatearMinutos,
  formatearRato,
  formatearTiempoRelativo,
} from "./duraciones.ts";
import {
  ahoraLocalIso,
  completarAno,
  contarDiasEntre,
  contarDiasEntreLocal,
  decirLaHora,
  describirVencimiento,
  diaAnterior,
  diaDeUnaFecha,
  diaSiguiente,
  fechaLocalDeMarca,
  finDelDia,
  formatearFechaConDia,
  escribirSusFechas,
  formatearFechaCorta,
  formatearFechaLarga,
  formatearMarcaDeTiempo,
  horaLocal,
  hoy,
} from "./fechas.ts";

describe("fechas en Madrid, con sus cambios de hora", () => {
  const zona = process.env["TZ"];
  beforeAll(() => {
    process.env["TZ"] = "Europe/Madrid";
  });
  afterAll(() => {
    if (zona === undefined) delete process.env["TZ"];
    else process.env["TZ"] = zona;
  });

  test("el día anterior y el siguiente son siempre días vecinos", () => {
    for (const [dia, siguiente] of [
      ["2024-02-28", "2024-02-29"],
      ["2024-02-29", "2024-03-01"],
      ["2024-03-30", "2024-03-31"],
      ["2024-03-31", "2024-04-01"],
      ["2024-10-26", "2024-10-27"],
      ["2024-10-27", "2024-10-28"],
      ["2024-12-31", "2025-01-01"],
    ] as const) {
      expect(diaSiguiente(dia)).toBe(siguiente);
      expect(diaAnterior(siguiente)).toBe(dia);
      expect(contarDiasEntreLocal(dia, siguiente)).toBe(1);
    }
    expect(contarDiasEntre("2024-03-30", "2024-04-01")).toBe(2);
    expect(contarDiasEntre("2024-04-01", "2024-03-30")).toBe(-2);
    expect(finDelDia("2024-03-31").getTime() + 1).toBe(new Date(2024, 3, 1).getTime());
  });

  test("una fecha del calendario cae en el día de aquí, venga con la zona que venga", () => {
    for (const [texto, dia, hora] of [
      ["2026-12-10T00:30:00+01:00", "2026-12-10", "00:30"],
      ["2026-12-09T23:30:00Z", "2026-12-10", "00:30"],
      ["2026-07-01T23:30:00+01:00", "2026-07-02", "00:30"], // la misma zona que en invierno, escrita en verano
      ["2026-10-24T09:00:00+02:00", "2026-10-24", "09:00"], // una clase de cada semana, antes y después del cambio
      ["2026-10-25T09:00:00+01:00", "2026-10-25", "09:00"],
      ["2026-07-01T23:30", "2026-07-01", "23:30"],
      ["2026-07-01", "2026-07-01", "00:00"],
    ] as const) {
      expect([diaDeUnaFecha(texto), horaLocal(texto)], texto).toEqual([dia, hora]);
    }
  });

  test("las marcas en UTC pasan al día de aquí", () => {
    expect(fechaLocalDeMarca("2024-07-01 22:30")).toBe("2024-07-02");
    expect(fechaLocalDeMarca("2024-07-01T21:30:00.000Z")).toBe("2024-07-01");
    expect(fechaLocalDeMarca("2024-07-01")).toBe("2024-07-01");
    expect(fechaLocalDeMarca("ayer")).toBeNull();
    expect(formatearMarcaDeTiempo("2024-07-01 22:30:10")).toBe("02/07/2024");
    expect(formatearMarcaDeTiempo("2024-07-01T23:30:00+02:00")).toBe("01/07/2024");
    expect(ahoraLocalIso(new Date("2024-07-01T22:30:05Z"))).toBe("2024-07-02T00:30:05+02:00");
    expect(hoy(new Date("2024-07-01T22:30:05Z"))).toBe("2024-07-02");
    const ahora = new Date("2024-07-01T12:10:30Z");
    expect(contarMinutosDeSesion("2024-07-01 12:08:40", ahora)).toBe(1);
    expect(contarMinutosDeSesion("2024-07-01T03:00:00.000Z", ahora)).toBe(480);
    expect(contarMinutosDeSesion("2024-07-01T12:11:00Z", ahora)).toBe(0);
  });

  test("se escriben como se dicen", () => {
    expect(formatearFechaLarga("2024-03-05T10:00")).toBe("5 de marzo de 2024");
    expect(formatearFechaCorta("2024-03-05")).toBe("05/03/2024");
    expect(escribirSusFechas("Entrega (2024-03-05)")).toBe("Entrega (05/03/2024)");
    expect(formatearFechaConDia("2026-03-12")).toBe("Jueves, 12 de marzo de 2026");
    for (const texto of ["2024-13-05", "en marzo"]) expect(formatearFechaLarga(texto)).toBe(texto);
    expect([formatearFechaLarga(null), formatearFechaCorta(""), formatearFechaConDia("2026-03-12T10:00")]).toEqual([
      "",
      "",
      "",
    ]);
    const vencimientos = ["2024-05-08", "2024-05-09", "2024-05-10T09:00", "2024-05-11", "2024-05-13"];
    expect(vencimientos.map((vence) => describirVencimiento(vence, "2024-05-10"))).toEqual([
      "venció hace 2 días",
      "venció ayer",
      "hoy",
      "mañana",
      "dentro de 3 días",
    ]);
    expect([1, 0, 13].map((hora) => decirLaHora(new Date(2024, 0, 1, hora, 5)))).toEqual([
      "la 1:05",
      "las 0:05",
      "las 13:05",
    ]);
  });
});

test("las duraciones cambian de unidad en su sitio", () => {
  expect([59, 60, 65, 1500].map(formatearMinutos)).toEqual(["59 min", "1 h", "1 h 5 min", "25 h"]);
  expect([59, 125].map(formatearRato)).toEqual(["59 min", "2 h 05"]);
  expect([-4, 65, 450.9, 3725].map(formatearDuracion)).toEqual(["00:00", "01:05", "07:30", "1:02:05"]);
  const casos = [
    [0, 0.5, "ahora", "ahora mismo"],
    [0, 10, "10 min", "en 10 min"],
    [0, 60, "1 hora", "en una hora"],
    [0, 200, "3 horas", "en 3 horas"],
    [1, 1440, "mañana", "mañana"],
    [29, 41_760, "29 días", "en 29 días"],
    [30, 43_200, "1 mes", "en un mes"],
    [45, 64_800, "2 meses", "en 2 meses"],
    [345, 496_800, "1 año", "en un año"],
    [800, 1_152_000, "2 años", "en 2 años"],
  ] as const;
  for (const [dias, minutos, corto, futuro] of casos) {
    expect(formatearTiempoRelativo(dias, minutos)).toBe(corto);
    expect(formatearTiempoRelativo(dias, minutos, true)).toBe(futuro);
  }
  expect(describirCierreDeSesion({ recortada: false, minutos: 65 })).toBe("Apuntados 1 h 05 de estudio.");
  expect(describirCierreDeSesion({ recortada: true, minutos: 0 })).toMatch(/^Pasaba de ocho horas/);
});

test("un año tecleado con dos cifras es de este siglo, y uno imposible no da fecha", () => {
  const casos = [
    ["0027-06-08", "2027-06-08"],
    ["0027-06-08T10:30", "2027-06-08T10:30"],
    ["1998-01-31", "1998-01-31"],
    ["0202-06-08", null],
    ["20271-06-08", null],
  ] as const;
  for (const [tecleada, fecha] of casos) expect(completarAno(tecleada), tecleada).toBe(fecha);
});
