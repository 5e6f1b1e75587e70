import { afterAll, beforeAll, beforeEach, describe, expect, test } from "vitest";
import { nucleoDePrueba } from "../../pruebas/nucleoDePrueba.ts";
import { ahoraLocalIso, diaSiguiente, horaLocal } from "../../comun/tiempo/fechas.ts";
import { consultarUna, ejecutar } from "../datos/index.ts";
import { crearEvento, eventosEntre, proximosEventos } from "./eventos.ts";
import { proximoExamen } from "./examenesDelCalendario.ts";
import { pararRelojAlDespertar } from "./reloj.ts";
import { empezarSesion, pararReloj } from "./sesionEnMarcha.ts";
import { huecosDelDia } from "./tiempoLibre.ts";
import { ultimosDias } from "./tiempoEstudiado.ts";

const orvela = nucleoDePrueba();
let curso = 0;
beforeAll(async () => {
  curso = await orvela.estudios.crear({ nombre: "Curso", asignaturas: [] });
});
beforeEach(() => {
  ejecutar("DELETE FROM eventos");
  ejecutar("DELETE FROM sesiones_estudio");
});

const { TZ } = process.env;
afterAll(() => {
  if (TZ === undefined) delete process.env["TZ"];
  else process.env["TZ"] = TZ;
});

/** Las noches en que cambia la hora en cada sitio, cuánto cambia, y a qué hora es allí lo que en Madrid es a las 00:30. */
const SITIOS = [
  { zona: "Europe/Madrid", otono: "2026-10-24", primavera: "2027-03-27", cambio: 60, deMadrid: "2026-12-10 00:30" },
  { zona: "Atlantic/Canary", otono: "2026-10-24", primavera: "2027-03-27", cambio: 60, deMadrid: "2026-12-09 23:30" },
  { zona: "America/New_York", otono: "2026-10-31", primavera: "2027-03-13", cambio: 60, deMadrid: "2026-12-09 18:30" },
  { zona: "America/Bogota", otono: "2026-10-24", primavera: "2027-03-27", cambio: 0, deMadrid: "2026-12-09 18:30" },
] as const;

describe.each(SITIOS)("en $zona", ({ zona, otono, primavera, cambio, deMadrid }) => {
  beforeAll(() => void (process.env["TZ"] = zona));

  const estudiar = (desde: string, hasta: string) => {
    empezarSesion(curso, null, new Date(desde));
    return pararReloj(new Date(hasta)).minutos;
  };
  const evento = (inicio: string, fin: string | null = null, tipo: "examen" | "evento" = "evento") => {
    const guardar = (fecha: string) => (fecha.length === 16 ? ahoraLocalIso(new Date(fecha)) : fecha);
    const todo_el_dia = inicio.length === 10;
    return crearEvento({
      titulo: inicio,
      tipo,
      inicio: guardar(inicio),
      fin: fin && guardar(fin),
      todo_el_dia,
      estudio_id: curso,
    });
  };
  const delDia = (dia: string) => eventosEntre(curso, dia, diaSiguiente(dia)).map(({ id }) => id);

  // En Windows, SQLite no entiende el nombre de una zona: allí la hora es siempre la del ordenador.
  test.skipIf(process.platform === "win32")(
    "el reloj cuenta los minutos que pasan, y la noche entera es del día en que se empezó",
    () => {
      expect(estudiar(`${otono}T23:30`, `${diaSiguiente(otono)}T03:30`)).toBe(240 + cambio);
      expect(estudiar(`${primavera}T23:50`, `${diaSiguiente(primavera)}T03:20`)).toBe(210 - cambio);
      expect(ultimosDias(365, new Date("2027-04-01T12:00"))).toEqual([
        { dia: otono, minutos: 240 + cambio, sesiones: 1 },
        { dia: primavera, minutos: 210 - cambio, sesiones: 1 },
      ]);
    },
  );

  test("con el reloj del ordenador mal puesto no se inventa ni un minuto, y con la tapa cerrada tampoco", () => {
    expect(estudiar(`${otono}T20:00`, `${otono}T18:00`)).toBe(0);
    expect(estudiar(`${otono}T10:00`, `${otono}T19:00`)).toBe(0);
    empezarSesion(curso, null, new Date(`${otono}T21:00`));
    pararRelojAlDespertar(new Date(`${otono}T22:10`).getTime(), new Date(`${otono}T22:19:59`));
    pararRelojAlDespertar(new Date(`${otono}T22:10`).getTime(), new Date(`${diaSiguiente(otono)}T09:05`));
    expect(consultarUna("SELECT minutos, cerrada_sola FROM sesiones_estudio ORDER BY id DESC LIMIT 1")).toEqual({
      minutos: 70,
      cerrada_sola: 0,
    });
  });

  test("lo que pasa de medianoche ocupa los dos días, también si esa noche cambia la hora", () => {
    for (const noche of [otono, primavera]) {
      const manana = diaSiguiente(noche);
      evento(`${noche}T21:30`, `${manana}T09:00`);
      const ahora = new Date(`${noche}T07:00`);
      expect(huecosDelDia(curso, noche, ahora)).toMatchObject({
        huecos: [{ desde: "08:00", hasta: "21:30", minutos: 810 }],
        ocupado: [{ desde: "21:30", hasta: "24:00" }],
      });
      expect(huecosDelDia(curso, manana, ahora)).toMatchObject({
        huecos: [{ desde: "09:00", hasta: "22:00", minutos: 780 }],
        ocupado: [{ desde: "00:00", hasta: "09:00" }],
      });
    }
    evento("2026-11-10T23:30");
    evento("2026-11-10T21:00", "2026-11-11T00:00");
    const ahora = new Date("2026-11-10T07:00");
    expect(huecosDelDia(curso, "2026-11-10", ahora).ocupado).toMatchObject([{ desde: "21:00", hasta: "24:00" }]);
    expect(huecosDelDia(curso, "2026-11-11", ahora)).toMatchObject({ ocupado: [], minutos: 840 });
  });

  test("un día entero es ese día en todas partes, y lo que se escribió con la hora de otro sitio va a la de aquí", () => {
    const entero = evento("2026-10-02", "2026-10-02", "examen");
    expect(["2026-10-01", "2026-10-02", "2026-10-03"].map(delDia)).toEqual([[], [entero], []]);
    expect(proximoExamen(curso, new Date("2026-10-01T23:59"))).toMatchObject({ dia: "2026-10-02", cuando: "mañana" });
    expect(proximosEventos(curso, 5, new Date("2026-10-02T23:59"))).toHaveLength(1);
    expect(proximosEventos(curso, 5, new Date("2026-10-03T00:01"))).toEqual([]);

    const ajeno = evento("2026-12-10T00:30:00+01:00");
    const [dia, hora] = deMadrid.split(" ") as [string, string];
    expect(["2026-12-09", "2026-12-10"].filter((uno) => delDia(uno).includes(ajeno))).toEqual([dia]);
    expect(horaLocal("2026-12-10T00:30:00+01:00")).toBe(hora);
    expect(proximosEventos(curso, 5, new Date("2026-12-09T23:29:00Z"))).toHaveLength(1);
    expect(proximosEventos(curso, 5, new Date("2026-12-09T23:31:00Z"))).toEqual([]);
  });
});
