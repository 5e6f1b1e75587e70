import { beforeAll, beforeEach, expect, test } from "vitest";
import { nucleoDePrueba } from "../../pruebas/nucleoDePrueba.ts";
import { consultarTodas, ejecutar } from "../datos/index.ts";
import { apuntarActividad, abrirSesion, cerrarLasEnMarcha, cerrarLasQueQuedaron, cerrarSesion } from "./sesiones.ts";
import { pararRelojAlDespertar } from "./reloj.ts";
import { empezarSesion, pararReloj } from "./sesionEnMarcha.ts";
import { constancia, loDeHoy, minutosPorAsignatura, ultimosDias } from "./tiempoEstudiado.ts";

const orvela = nucleoDePrueba();
let curso = 0;
let otro = 0;
let biologia = 0;
let ajena = 0;

const a = (hora: string, dia = 10) => new Date(`2026-05-${dia}T${hora}`);
const abrir = (tipo: string, inicio: Date, ultima: Date | null = null) =>
  ejecutar(
    "INSERT INTO sesiones_estudio (estudio_id, tipo, inicio, ultima_actividad) VALUES (?, ?, ?, ?)",
    curso,
    tipo,
    inicio.toISOString(),
    ultima?.toISOString() ?? null,
  );
const guardadas = () =>
  consultarTodas<{ tipo: string; minutos: number | null; cerrada_sola: number }>(
    "SELECT tipo, minutos, cerrada_sola FROM sesiones_estudio ORDER BY id",
  ).map(({ tipo, minutos, cerrada_sola }) => `${tipo} ${minutos}${cerrada_sola ? " no cuenta" : ""}`);

beforeAll(async () => {
  const crear = async (nombre: string) => {
    const id = await orvela.estudios.crear({ nombre, asignaturas: [{ nombre: "Biología" }] });
    return [id, (await orvela.asignaturas.listar(id))[0]!.id] as const;
  };
  [otro, ajena] = await crear("Otro");
  [curso, biologia] = await crear("Curso");
});
beforeEach(() => void ejecutar("DELETE FROM sesiones_estudio"));

test("el reloj se pone, cambia de asignatura sin pararse y se para una sola vez", async () => {
  await expect(orvela.sesion.cambiarAsignatura(biologia)).rejects.toThrow("No hay ninguna sesión en marcha.");
  await expect(orvela.sesion.empezar({ asignatura_id: ajena })).rejects.toThrow("Esa asignatura no es de este curso.");
  const puesta = await orvela.sesion.empezar({ asignatura_id: biologia });
  expect(puesta).toMatchObject({ asignatura: "Biología" });
  expect(await orvela.sesion.empezar({ asignatura_id: null })).toEqual(puesta);
  expect(await orvela.sesion.cambiarAsignatura(null)).toEqual({ ...puesta, asignatura_id: null, asignatura: null });
  expect(await orvela.sesion.parar()).toEqual({ minutos: 0, recortada: false });
  expect(await orvela.sesion.parar()).toEqual({ minutos: 0, recortada: false });
  expect(await orvela.sesion.enMarcha()).toBeNull();
  expect(guardadas()).toEqual(["libre 0"]);
});

test("un reloj olvidado más de ocho horas no cuenta, y uno igual en otro curso se para al ponerlo en éste", () => {
  const casos = [
    ["17:00:29", { minutos: 480, recortada: false }],
    ["17:00:30", { minutos: 0, recortada: true }],
    ["08:00:00", { minutos: 0, recortada: false }], // el reloj del ordenador se atrasó
  ] as const;
  for (const [hasta, cierre] of casos) {
    empezarSesion(curso, null, a("09:00"));
    expect(pararReloj(a(hasta)), hasta).toEqual(cierre);
  }
  empezarSesion(otro, null, a("18:00"));
  empezarSesion(curso, null, a("18:30"));
  expect(guardadas()).toEqual(["libre 480", "libre 480 no cuenta", "libre 0", "libre 30", "libre null"]);
});

test("lo que se repasa o se explica con el reloj puesto no cuenta dos veces", () => {
  const repasar = (hora: string) => apuntarActividad({ tipo: "repaso", estudioId: curso, ahora: a(hora) });
  repasar("08:50");
  empezarSesion(curso, biologia, a("09:00"));
  cerrarSesion(repasar("09:08"), a("09:30")); // hasta las 9:10
  cerrarSesion(abrirSesion({ tipo: "feynman", estudioId: curso, ahora: a("09:05") }), a("09:20"));
  repasar("09:50"); // sigue abierto, y llega a las 9:52
  expect(pararReloj(a("10:00"))).toEqual({ minutos: 60, recortada: false });
  expect(guardadas()).toEqual(["repaso 20", "lectura 38", "feynman 15", "repaso null"]);
  cerrarLasEnMarcha(a("10:05"));
  // El repaso es de todas: el que se empezó con el reloj de Biología puesto es de Biología.
  expect(minutosPorAsignatura(curso, 14, a("11:00"))).toMatchObject([{ minutos: 40 }]);
});

test("un repaso dura mientras se contesta, y una pausa larga empieza otro", () => {
  const repasar = (hora: string, estudioId = curso) => apuntarActividad({ tipo: "repaso", estudioId, ahora: a(hora) });
  const abierta = abrirSesion({ tipo: "repaso", estudioId: curso, ahora: a("09:00") });
  expect(repasar("11:00")).toBe(abierta); // la espera cuenta media hora como mucho
  expect(repasar("11:30")).toBe(abierta);
  expect(repasar("11:29")).toBe(abierta);
  const segunda = repasar("12:00:01");
  expect(segunda).not.toBe(abierta);
  expect(guardadas()).toEqual(["repaso 62", "repaso null"]);

  expect(repasar("12:05", otro)).not.toBe(segunda);
  expect(cerrarSesion(segunda)).toBeNull();
  repasar("12:20", otro);
  repasar("08:00", otro); // el reloj del ordenador se atrasó
  expect(cerrarSesion(abrirSesion({ tipo: "repaso", estudioId: otro, ahora: a("08:01") }), a("08:01"))).toEqual({
    minutos: 1,
    recortada: false,
  });
  expect(guardadas()).toEqual(["repaso 62", "repaso 2", "repaso 15", "repaso 1"]);
});

test("lo que queda abierto acaba donde se sabe que se estudiaba", () => {
  const abrirLasTres = () => {
    abrir("lectura", a("08:30"));
    abrir("examen", a("09:00"), a("09:20"));
    abrir("repaso", a("09:00"));
  };
  abrirLasTres();
  expect(cerrarLasQueQuedaron(a("12:00"))).toBe(3);
  abrirLasTres();
  cerrarLasEnMarcha(a("09:21"));
  const trasElCorte = ["lectura 0 no cuenta", "examen 22", "repaso 0 no cuenta"];
  expect(guardadas()).toEqual([...trasElCorte, "lectura 30", "examen 21", "repaso 0"]);
});

test("si el ordenador se duerme un buen rato, el reloj se para entonces y se dice al volver, también tras el PIN", async () => {
  const avisos: (string | null)[] = [];
  orvela.sesion.alCambiar(({ aviso }) => avisos.push(aviso));
  abrir("lectura", a("09:00"));
  pararRelojAlDespertar(a("09:45").getTime(), a("09:54:59"));
  expect(guardadas()).toEqual(["lectura null"]);
  pararRelojAlDespertar(a("09:45").getTime(), a("09:55"));
  expect(guardadas()).toEqual(["lectura 45"]);
  const parado = "El reloj se ha parado a las 09:45, cuando se durmió el portátil. Apuntados 45 min.";
  expect(avisos).toEqual([parado]);

  abrir("libre", a("09:00"));
  await orvela.app.ponerPin({ nuevo: "2468" });
  await orvela.app.bloquear();
  pararRelojAlDespertar(a("09:45").getTime(), a("11:00"));
  expect(avisos).toHaveLength(1);
  await orvela.app.desbloquear("2468");
  await orvela.sesion.enMarcha();
  await orvela.sesion.enMarcha();
  expect(avisos).toEqual([parado, parado]);
});

test("la constancia suma cada día de aquí, y una sesión que pasa de medianoche cuenta en el que empezó", () => {
  const estudiar = (desde: Date, hasta: Date) => {
    empezarSesion(curso, null, desde);
    pararReloj(hasta);
  };
  expect(constancia(a("12:00", 30))).toMatchObject({ hoy: 0, mediaPorDia: 0, diasConAlgo: 0 });
  estudiar(a("23:50", 10), a("00:40", 11));
  estudiar(a("00:05", 30), a("00:35", 30));
  estudiar(a("09:00", 30), a("09:15", 30));
  estudiar(a("01:00", 29), a("12:00", 29)); // más de ocho horas
  const { dias, ...resumen } = constancia(a("12:00", 30));
  expect(resumen).toEqual({ hoy: 45, mediaPorDia: 48, diasConAlgo: 2 });
  expect([dias.length, dias[0], dias[9], dias[29]]).toEqual([
    30,
    { dia: "2026-05-01", minutos: 0 },
    { dia: "2026-05-10", minutos: 50 },
    { dia: "2026-05-30", minutos: 45 },
  ]);
  expect(ultimosDias(2, a("12:00", 30))).toEqual([{ dia: "2026-05-30", minutos: 45, sesiones: 2 }]);
});

test("lo de hoy se cuenta por actividades, y lo del curso por asignaturas", () => {
  for (const [asignatura, desde, hasta] of [
    [biologia, "09:00", "09:20"],
    [null, "10:00", "11:00"],
    [biologia, "12:00", "12:25"],
  ] as const) {
    empezarSesion(curso, asignatura, a(desde));
    pararReloj(a(hasta));
  }
  expect(loDeHoy(a("23:00"))).toEqual([
    { tipo: "libre", minutos: 60, cuantas: 1 },
    { tipo: "lectura", minutos: 45, cuantas: 2 },
  ]);
  expect(loDeHoy(a("01:00", 11))).toEqual([]);
  expect(minutosPorAsignatura(curso, 14, a("12:00", 24))).toEqual([
    { asignatura_id: biologia, nombre: "Biología", minutos: 45 },
  ]);
  expect(minutosPorAsignatura(curso, 14, a("12:00", 25))).toEqual([]);
  expect(minutosPorAsignatura(otro, 14, a("12:00", 24))).toEqual([]);
});
