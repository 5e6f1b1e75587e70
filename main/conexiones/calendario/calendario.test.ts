import type { calendar_v3 } from "@googleapis/calendar";
import { afterEach, beforeAll, expect, test, vi } from "vitest";
import { ahoraLocalIso, hoy, sumarDias } from "../../../comun/tiempo/fechas.ts";
import { googleDePrueba } from "../../../pruebas/googleDePrueba.ts";
import { nucleoDePrueba } from "../../../pruebas/nucleoDePrueba.ts";
import { CLIENTE_DE_PRUEBA } from "../../../pruebas/servidorDeGoogle.ts";
import { crearEvento, type EventoGuardado, eventoGuardado } from "../../agenda/index.ts";
import {
  borrarAjuste,
  consultarTodas,
  consultarUna,
  escribirAjuste,
  hacerCopiaDeLaNoche,
  leerAjuste,
  volverALaApartada,
} from "../../datos/index.ts";
import { idDeEventoParaGoogle } from "./eventoDeGoogle.ts";
import { arrancarSincronizacion, pararSincronizacion } from "./sincronizacionAutomatica.ts";
import { esperarLosTurnos } from "./turnos.ts";
import { movilDe } from "../../../pruebas/calendarioDeGoogle.ts";

const orvela = nucleoDePrueba();
const google = googleDePrueba();
const calendarId = "primary";
const movil = () => movilDe(google.base);
const DIA = sumarDias(hoy(), 30);
const aLas = (hora: string, dia = DIA) => ahoraLocalIso(new Date(`${dia}T${hora}:00`));
const llamado = (titulo: string) => consultarUna<EventoGuardado>("SELECT * FROM eventos WHERE titulo = ?", titulo);
const alli = (id: string | null) => google.calendario.vivos.find((evento) => evento.id === id);
const deGoogle = (titulo: string, cambios: calendar_v3.Schema$Event = {}) =>
  movil().insert({
    calendarId,
    requestBody: { summary: titulo, start: { dateTime: aLas("10:00") }, end: { dateTime: aLas("11:00") }, ...cambios },
  });
const delCalendario = ({ url }: { readonly url: URL }) => url.pathname.startsWith("/calendar/");

beforeAll(async () => {
  await orvela.estudios.crear({ nombre: "2.º de Medicina", asignaturas: [] });
  await orvela.google.cliente(CLIENTE_DE_PRUEBA.client_id, CLIENTE_DE_PRUEBA.client_secret);
  await orvela.google.conectar();
});
afterEach(() => void vi.useRealTimers());

test("lo que Google manda raro entra como se puede, y no para lo demás", async () => {
  const [unDia, antes, despues] = [DIA, sumarDias(DIA, -1), sumarDias(DIA, 3)];
  const casos: [calendar_v3.Schema$Event, Partial<EventoGuardado> | null][] = [
    [
      { start: { date: unDia }, end: { date: unDia } },
      { inicio: unDia, fin: unDia },
    ],
    [
      { start: { date: unDia }, end: { date: antes } },
      { inicio: unDia, fin: unDia },
    ],
    [
      { start: { date: unDia }, end: { date: despues } },
      { fin: sumarDias(DIA, 2), todo_el_dia: 1 },
    ],
    [
      { start: { dateTime: aLas("10:00") }, end: { dateTime: aLas("09:00") } },
      { inicio: aLas("10:00"), fin: null },
    ],
    [
      { start: { dateTime: aLas("10:00") }, end: { date: despues } },
      { fin: null, todo_el_dia: 0 },
    ],
    [{ start: { dateTime: new Date(aLas("23:30")).toISOString() } }, { inicio: aLas("23:30") }],
    [{ start: { date: "mañana" } }, null],
    [{ start: { dateTime: "luego" } }, null],
    [{}, null],
  ];
  for (const [i, [evento]] of casos.entries()) google.calendario.poner({ summary: `raro ${i}`, ...evento });
  google.calendario.poner({ summary: "  ", start: { date: unDia } });
  const entran = casos.filter(([, guardado]) => guardado).length + 1;
  expect(await orvela.google.sincronizar()).toMatchObject({ bajados: entran });
  expect(casos.map((_, i) => llamado(`raro ${i}`))).toMatchObject(casos.map(([, guardado]) => guardado));
  expect(llamado("Sin título")).toMatchObject({ inicio: unDia, fin: null });
});

test("un calendario de varias páginas llega entero, la primera vez y las siguientes", async () => {
  const poner = (cuantos: number, titulo: string) => {
    for (let n = 0; n < cuantos; n += 1) {
      google.calendario.poner({ summary: titulo, start: { date: DIA }, end: { date: DIA } });
    }
  };
  poner(300, "De golpe");
  expect(await orvela.google.sincronizar()).toMatchObject({ bajados: 300 });
  poner(300, "Y otros tantos");
  expect(await orvela.google.sincronizar()).toMatchObject({ bajados: 300 });
});

test("lo que aquí se vacía o pasa a durar todo el día llega igual a Google, y la hora del tutor lleva su zona", async () => {
  const id = await orvela.eventos.crear({
    titulo: "Parcial",
    inicio: aLas("09:00"),
    lugar: "Aula 3",
    descripcion: "x",
  });
  const sinZona = crearEvento({ titulo: "Del tutor", inicio: `${DIA}T10:00:00` });
  await orvela.google.sincronizar();
  expect(alli(idDeEventoParaGoogle(id))).toMatchObject({ location: "Aula 3" });
  expect(Date.parse(alli(idDeEventoParaGoogle(sinZona))?.start?.dateTime ?? "")).toBe(Date.parse(aLas("10:00")));
  await orvela.eventos.editar(id, { lugar: null, descripcion: null, todo_el_dia: true, inicio: DIA, fin: null });
  await orvela.google.sincronizar();
  const parcial = alli(idDeEventoParaGoogle(id));
  expect(parcial).toMatchObject({ start: { date: DIA }, end: { date: sumarDias(DIA, 1) } });
  expect(Object.keys(parcial ?? {})).not.toEqual(expect.arrayContaining(["location"]));
});

test("si cambia aquí y en el móvil a la vez, no se pisa ninguno hasta que se elige", async () => {
  for (const [cual, titulo, lugar] of [
    ["orvela", "Final de Anatomía", "Aula 1"],
    ["google", "Final", "Aula 9"],
  ] as const) {
    const id = await orvela.eventos.crear({ titulo: "Final", inicio: aLas("09:00"), lugar: "Aula 1" });
    await orvela.google.sincronizar();
    const eventId = idDeEventoParaGoogle(id);
    await movil().patch({ calendarId, eventId, requestBody: { location: "Aula 9" } });
    await orvela.eventos.editar(id, { titulo: "Final de Anatomía" });
    expect(await orvela.google.sincronizar()).toMatchObject({ conflictos: 1, subidos: 0, bajados: 0 });
    expect(eventoGuardado(id)).toMatchObject({ titulo: "Final de Anatomía", en_conflicto_desde: expect.any(String) });
    expect(alli(eventId)).toMatchObject({ summary: "Final", location: "Aula 9" });
    expect(await orvela.eventos.versionDeGoogle(id)).toMatchObject({ titulo: "Final", lugar: "Aula 9" });
    await orvela.eventos.resolverConflicto(id, cual);
    await orvela.google.sincronizar();
    expect(eventoGuardado(id)).toMatchObject({ titulo, lugar, en_conflicto_desde: null, pendiente_de_subir: 0 });
    expect(alli(eventId)).toMatchObject({ summary: titulo, location: lugar });
    await movil().delete({ calendarId, eventId });
    await orvela.google.sincronizar();
    await expect(orvela.eventos.resolverConflicto(id, cual)).rejects.toThrow("Ese evento ya no existe.");
  }
});

test("lo que se toca aquí mientras Google contesta también le llega", async () => {
  const id = await orvela.eventos.crear({ titulo: "Prácticas", inicio: aLas("09:00") });
  const sobra = await orvela.eventos.crear({ titulo: "Por error", inicio: aLas("09:00") });
  google.falla = async (peticion) => {
    if (peticion.metodo !== "POST" || !delCalendario(peticion)) return null;
    const respuesta = google.calendario.atender(peticion);
    if (peticion.cuerpo.includes("Prácticas")) await orvela.eventos.editar(id, { lugar: "Laboratorio" });
    else await orvela.eventos.borrar(sobra);
    return respuesta;
  };
  await orvela.google.sincronizar();
  await orvela.google.sincronizar();
  expect(alli(idDeEventoParaGoogle(id))).toMatchObject({ location: "Laboratorio" });
  expect(google.calendario.vivos.filter(({ summary }) => summary === "Por error")).toEqual([]);
  expect(llamado("Por error")).toBeNull();
});

test("lo que Google ha perdido y aquí se cambia vuelve a él, y entretanto no se dice que todo está al día", async () => {
  const id = await orvela.eventos.crear({ titulo: "Prácticas", inicio: aLas("09:00") });
  await orvela.google.sincronizar();
  google.calendario.olvidar(idDeEventoParaGoogle(id));
  await orvela.eventos.editar(id, { lugar: "Laboratorio" });
  expect(await orvela.google.sincronizar()).toMatchObject({ subidos: 0, sinSubir: 1 });
  expect(await orvela.google.sincronizar()).toMatchObject({ subidos: 1, sinSubir: 0 });
  expect(alli(idDeEventoParaGoogle(id))).toMatchObject({ location: "Laboratorio" });
});

test("lo que se borra aquí no vuelve de Google, aunque no se supiera que había llegado a crearse", async () => {
  google.falla = (peticion) => {
    if (!delCalendario(peticion)) return null;
    if (peticion.metodo === "POST") google.calendario.atender(peticion);
    throw new Error("se pierde al volver");
  };
  const id = await orvela.eventos.crear({ titulo: "Por error", inicio: aLas("09:00") });
  await orvela.google.sincronizar().catch(() => {});
  expect(google.calendario.vivos).toHaveLength(1);
  await orvela.eventos.borrar(id);
  google.falla = () => null;
  await orvela.google.sincronizar();
  expect([llamado("Por error"), google.calendario.vivos]).toEqual([null, []]);
});

test("tras volver a una copia, un evento cuyo número tiene otro en Google sube una sola vez, y también se borra", async () => {
  const ids = await Promise.all(
    ["Sigue", "Sobra"].map((titulo) => orvela.eventos.crear({ titulo, inicio: aLas("09:00") })),
  );
  for (const id of ids) {
    google.calendario.poner({ id: idDeEventoParaGoogle(id), summary: "De después", start: { date: DIA } });
  }
  google.falla = (peticion) => {
    if (peticion.metodo !== "POST" || !delCalendario(peticion)) return null;
    const respuesta = google.calendario.atender(peticion);
    if (respuesta[0] === 409) return respuesta;
    throw new Error("se pierde al volver");
  };
  await orvela.google.sincronizar();
  google.falla = () => null;
  await orvela.eventos.borrar(ids[1]!);
  for (let vez = 0; vez < 2; vez += 1) await orvela.google.sincronizar();
  const titulos = google.calendario.vivos.map(({ summary }) => summary);
  expect(titulos).toEqual(["De después", "De después", "Sigue"]);
  expect(consultarTodas("SELECT id FROM eventos WHERE titulo IN ('Sigue', 'Sobra')")).toEqual([{ id: ids[0] }]);
});

test("al volver a una copia de antes de conectar con Google, lo que ya había subido no sale dos veces", async () => {
  borrarAjuste("google.semilla_ids");
  await orvela.eventos.crear({ titulo: "Entrega", inicio: aLas("12:00") });
  await hacerCopiaDeLaNoche(orvela.carpeta);
  await orvela.google.sincronizar();
  await orvela.copias.restaurar((await orvela.copias.listar())[0]!.id);
  volverALaApartada();
  arrancarSincronizacion();
  await orvela.google.sincronizar();
  expect(google.calendario.vivos.filter(({ summary }) => summary === "Entrega")).toHaveLength(1);
  expect(consultarTodas("SELECT id FROM eventos WHERE titulo = 'Entrega'")).toHaveLength(1);
});

test("lo borrado hace tiempo en Google también se va de aquí cuando hay que leerlo todo de nuevo", async () => {
  const { data: olvidado } = await deGoogle("Borrado en verano");
  await deGoogle("Sigue en pie");
  await orvela.google.sincronizar();
  google.calendario.olvidar(olvidado.id!);
  google.calendario.olvidarLosTestigos();
  expect(await orvela.google.sincronizar()).toMatchObject({ desdeCero: true, borrados: 1 });
  expect(llamado("Borrado en verano")).toMatchObject({ borrado_en: expect.any(String) });
  expect(llamado("Sigue en pie")).toMatchObject({ borrado_en: null });
});

test("en septiembre, lo que viene de Google pasa al curso nuevo", async () => {
  crearEvento({ titulo: "De aquí", inicio: aLas("10:00") });
  await deGoogle("Dentista");
  await orvela.google.sincronizar();
  const anterior = llamado("Dentista")!.estudio_id!;
  await orvela.estudios.cerrar(anterior);
  const nuevo = await orvela.estudios.crear({ nombre: "3.º de Medicina", asignaturas: [] });
  await orvela.google.sincronizar();
  expect(llamado("Dentista")).toMatchObject({ estudio_id: nuevo });
  expect(llamado("De aquí")).not.toMatchObject({ estudio_id: nuevo });
});

test("con otra cuenta de Google no se borra nada, y lo apuntado aquí sube también a ella", async () => {
  const id = await orvela.eventos.crear({ titulo: "Entrega", inicio: aLas("12:00") });
  await deGoogle("De la cuenta de antes");
  await orvela.google.sincronizar();
  const [deAntes, cuenta] = [google.calendario, leerAjuste("google.cuenta")!];
  google.calendario = new (Object.getPrototypeOf(deAntes).constructor)() as typeof deAntes;
  escribirAjuste("google.cuenta", "otra@example.com");
  await orvela.google.sincronizar();
  google.calendario.olvidarLosTestigos();
  expect(await orvela.google.sincronizar()).toMatchObject({ desdeCero: true, borrados: 0 });
  expect(alli(idDeEventoParaGoogle(id))).toMatchObject({ summary: "Entrega" });
  expect(llamado("De la cuenta de antes")).toMatchObject({ borrado_en: null });
  google.calendario = deAntes;
  escribirAjuste("google.cuenta", cuenta);
  expect(await orvela.google.sincronizar()).toMatchObject({ conflictos: 0, borrados: 0 });
  expect(google.calendario.vivos.filter(({ summary }) => summary === "Entrega")).toHaveLength(1);
});

test("cada fallo de Google se dice con su frase, y lo de aquí espera a la próxima vez", async () => {
  const id = await orvela.eventos.crear({ titulo: "Seminario", inicio: aLas("16:00") });
  const casos = [
    [[200, "<html>"], "Google Calendar está ocupado ahora mismo"],
    [[200, '{"kind":"calendar#events"}'], "Google Calendar está ocupado ahora mismo"],
    [[503], "Google Calendar está ocupado ahora mismo"],
    [[401], "Google ha retirado el permiso"],
    [[403, '{"reason":"accessNotConfigured"}'], "Google no deja a ORVELA tocar tu calendario"],
    [[403, '{"reason":"rateLimitExceeded"}'], "pide que se le hagan menos peticiones"],
    [[400, "{}"], "Google Calendar ha rechazado la petición"],
  ] as const;
  for (const [respuesta, frase] of casos) {
    google.falla = (peticion) => (delCalendario(peticion) ? respuesta : null);
    await expect(orvela.google.sincronizar()).rejects.toThrow(frase);
    expect((await orvela.google.estado()).ultimoFallo).toContain(frase);
    expect(eventoGuardado(id)).toMatchObject({ pendiente_de_subir: 1 });
  }
  let rechazados = 0;
  google.falla = (peticion) => (delCalendario(peticion) && (rechazados += 1) === 1 ? [401] : null); // había caducado
  expect(await orvela.google.sincronizar()).toMatchObject({ subidos: 1 });
  expect(await orvela.google.estado()).toMatchObject({ ultimoFallo: "", sincronizando: false });
});

test("lo que Google no deja cambiar se dice, en vez de que todo está al día", async () => {
  const { data: deOtra } = await deGoogle("Cena de Ana");
  await orvela.google.sincronizar();
  await orvela.eventos.editar(llamado("Cena de Ana")!.id, { lugar: "Mi casa" });
  const noEsTuyo = '{"error":{"errors":[{"reason":"forbiddenForNonOrganizer"}]}}';
  google.falla = ({ metodo, url }) =>
    metodo === "PATCH" && url.pathname.endsWith(deOtra.id!) ? [403, noEsTuyo] : null;
  expect(await orvela.google.sincronizar()).toMatchObject({ subidos: 0, sinSubir: 1 });
  expect((await orvela.google.estado()).ultimoFallo).toBe(
    "Google no ha admitido todavía lo que has cambiado en «Cena de Ana». Se vuelve a intentar solo.",
  );
  google.falla = () => null;
  expect(await orvela.google.sincronizar()).toMatchObject({ subidos: 1, sinSubir: 0 });
  expect((await orvela.google.estado()).ultimoFallo).toBe("");
});

test("si Google se queda callado, al minuto se deja; y si se para ORVELA, en el acto", async () => {
  for (const titulo of ["Uno", "Dos", "Tres"]) await orvela.eventos.crear({ titulo, inicio: aLas("16:00") });
  let llega = Promise.withResolvers<void>();
  google.falla = (peticion) => {
    if (!delCalendario(peticion)) return null;
    llega.resolve();
    return new Promise(() => {});
  };
  vi.useFakeTimers({ toFake: ["setInterval", "clearInterval"] });
  const callado = orvela.google.sincronizar().catch(String);
  await expect(orvela.google.sincronizar()).rejects.toThrow("Ya se está sincronizando");
  await llega.promise;
  google.peticiones.length = 0;
  llega = Promise.withResolvers();
  vi.advanceTimersByTime(60_000);
  await llega.promise; // no prueba con los otros dos: pregunta qué hay de nuevo
  expect(google.peticiones.filter(delCalendario).map(({ metodo }) => metodo)).toEqual(["GET"]);
  await pararSincronizacion();
  expect(await callado).toContain("No se ha podido hablar con Google Calendar");
  expect((await orvela.google.estado()).ultimoFallo).toBeNull();
});

test("sola sincroniza al minuto, luego cada diez, y si falla espera cada vez más", async () => {
  await orvela.google.sincronizar();
  await pararSincronizacion();
  vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout"] });
  let vueltas = 0;
  let va: 200 | 503 = 503;
  google.falla = (peticion) => {
    if (!delCalendario(peticion)) return null;
    if (peticion.metodo === "GET") vueltas += 1;
    return va === 200 ? null : [va];
  };
  arrancarSincronizacion();
  const pasan = async (minutos: number) => {
    vi.advanceTimersByTime(minutos * 60_000);
    await esperarLosTurnos();
    await new Promise(setImmediate); // lo que va detrás del turno pone el reloj de la siguiente
    return vueltas;
  };
  expect(await pasan(1)).toBe(1);
  expect([await pasan(19), await pasan(1)]).toEqual([1, 2]);
  va = 200;
  expect([await pasan(39), await pasan(1)]).toEqual([2, 3]);
  expect([await pasan(9), await pasan(1)]).toEqual([3, 4]);
  await orvela.google.calendarioAutomatico(false);
  expect(await pasan(60)).toBe(4);
  await orvela.google.sincronizarSiToca();
  expect(vueltas).toBe(4);
});
