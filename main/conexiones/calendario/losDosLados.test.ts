import type { calendar_v3 } from "@googleapis/calendar";
import { beforeAll, expect, test } from "vitest";
import type { EventoNuevo } from "../../../bridge/contrato/eventos.ts";
import { azarConSemilla } from "../../../comun/azar.ts";
import { ahoraLocalIso, diaSiguiente } from "../../../comun/tiempo/fechas.ts";
import { googleDePrueba } from "../../../pruebas/googleDePrueba.ts";
import { nucleoDePrueba } from "../../../pruebas/nucleoDePrueba.ts";
import { CLIENTE_DE_PRUEBA, type PeticionAGoogle } from "../../../pruebas/servidorDeGoogle.ts";
import { type EventoGuardado, eventosPorSubir } from "../../agenda/index.ts";
import { consultarTodas } from "../../datos/index.ts";
import { idDeEventoParaGoogle } from "./eventoDeGoogle.ts";
import { esperarLosTurnos } from "./turnos.ts";
import { movilDe } from "../../../pruebas/calendarioDeGoogle.ts";

const orvela = nucleoDePrueba();
const google = googleDePrueba();
const PASOS = 500;
const ANIO_QUE_VIENE = new Date().getFullYear() + 1; // lo de hace más de un año ya no se trae de Google

beforeAll(async () => {
  await orvela.estudios.crear({ nombre: "2.º de Medicina", asignaturas: [] });
  await orvela.google.cliente(CLIENTE_DE_PRUEBA.client_id, CLIENTE_DE_PRUEBA.client_secret);
  await orvela.google.conectar();
});

/** Otros quinientos pasos se piden con `SEMILLA=24 npx vitest run losDosLados`. */
const azar = azarConSemilla(Number(process.env["SEMILLA"] ?? 23));
const tirar = (caras: number) => Math.floor(azar() * caras);

const aqui = () => consultarTodas<EventoGuardado>("SELECT * FROM eventos WHERE borrado_en IS NULL ORDER BY id");
const alli = () => google.calendario.vivos;
const suId = ({ id, google_id }: EventoGuardado) => google_id ?? idDeEventoParaGoogle(id);

const contarElDeAqui = ({ titulo, lugar, inicio, fin, todo_el_dia }: EventoGuardado) =>
  todo_el_dia === 1
    ? [titulo, lugar, inicio, diaSiguiente(fin ?? inicio)].join("|")
    : [titulo, lugar, Date.parse(inicio), fin === null ? Date.parse(inicio) + 3_600_000 : Date.parse(fin)].join("|");
const contarElDeAlli = ({ summary, location, start, end }: calendar_v3.Schema$Event) =>
  start?.date
    ? [summary, location, start.date, end?.date].join("|")
    : [summary, location, Date.parse(start?.dateTime ?? ""), Date.parse(end?.dateTime ?? "")].join("|");

test("con los dos lados cambiando y la línea fallando, nadie pierde nada y los dos acaban iguales", async () => {
  const movil = movilDe(google.base);
  const calendarId = "primary";
  /** Lo último que ha escrito cada lado desde la última vez que decían lo mismo. */
  const [escritoAqui, escritoAlli] = [new Map<string, string>(), new Map<string, string>()];
  const borradosAqui = new Set<string>();
  let textos = 0;
  const cuando = () => ({
    dia: `${ANIO_QUE_VIENE}-0${1 + tirar(9)}-1${tirar(10)}`,
    hora: 8 + tirar(12),
    entero: tirar(3) === 0,
  });

  const nuevoDeAqui = (): EventoNuevo => {
    const { dia, hora, entero } = cuando();
    const inicio = new Date(`${dia}T${String(hora).padStart(2, "0")}:00`);
    return {
      titulo: `aquí ${(textos += 1)}`,
      lugar: tirar(2) ? `aula ${hora}` : null,
      todo_el_dia: entero,
      inicio: entero ? dia : ahoraLocalIso(inicio),
      fin: tirar(3) === 0 ? null : entero ? diaSiguiente(dia) : ahoraLocalIso(new Date(inicio.getTime() + 5_400_000)),
    };
  };
  const nuevoDeAlli = (): calendar_v3.Schema$Event => {
    const { dia, hora, entero } = cuando();
    const [start, end] = entero
      ? [
          { date: dia, dateTime: null },
          { date: diaSiguiente(dia), dateTime: null },
        ]
      : [hora, hora + 1].map((h) => ({ dateTime: `${dia}T${String(h).padStart(2, "0")}:30:00-03:00`, date: null }));
    return { summary: `allí ${(textos += 1)}`, location: tirar(2) ? `sala ${hora}` : null, start: start!, end: end! };
  };

  const cambiarAqui = async (evento: EventoGuardado | undefined) => {
    if (!evento) return;
    mirarQueNoSePierdeNada(); // lo que acaba de llegar de Google se cambia a sabiendas
    const cambios = nuevoDeAqui();
    await orvela.eventos.editar(evento.id, cambios);
    escritoAqui.set(suId(evento), cambios.titulo);
    if (evento.en_conflicto_desde !== null) escritoAlli.delete(suId(evento)); // guardarlo es elegir lo de aquí
  };
  const unoDe = <T>(lista: readonly T[]): T | undefined => lista[tirar(lista.length)];

  const jugadas: (() => unknown)[] = [
    async () => {
      const evento = nuevoDeAqui();
      const id = await orvela.eventos.crear(evento);
      escritoAqui.set(idDeEventoParaGoogle(id), evento.titulo);
      escritoAlli.delete(idDeEventoParaGoogle(id));
    },
    () => cambiarAqui(unoDe(aqui())),
    () => cambiarAqui(unoDe(aqui())),
    async () => {
      const evento = tirar(2) ? unoDe(aqui()) : undefined;
      if (!evento) return;
      await orvela.eventos.borrar(evento.id);
      borradosAqui.add(evento.titulo);
      escritoAqui.delete(suId(evento));
    },
    async () => {
      const { data } = await movil.insert({ calendarId, requestBody: nuevoDeAlli() });
      escritoAlli.set(data.id!, data.summary!);
    },
    ...Array.from({ length: 2 }, () => async () => {
      const eventId = unoDe(alli())?.id;
      if (!eventId) return;
      const { data } = await movil.patch({ calendarId, eventId, requestBody: nuevoDeAlli() });
      escritoAlli.set(eventId, data.summary!);
    }),
    async () => {
      const eventId = tirar(2) ? unoDe(alli())?.id : null;
      if (!eventId) return;
      await movil.delete({ calendarId, eventId });
      escritoAlli.delete(eventId);
    },
    async () => {
      const evento = unoDe(aqui().filter(({ en_conflicto_desde }) => en_conflicto_desde !== null));
      if (evento) await resolver(evento);
    },
    () => tirar(8) === 0 && google.calendario.olvidarLosTestigos(),
  ];
  const resolver = async (evento: EventoGuardado) => {
    const cual = tirar(2) ? "orvela" : "google";
    await orvela.eventos.resolverConflicto(evento.id, cual);
    (cual === "orvela" ? escritoAlli : escritoAqui).delete(suId(evento));
  };

  /** Cada petición puede ir bien, perderse al ir o al volver, o llegar mientras se sigue escribiendo aquí. */
  const malaLinea = async (peticion: PeticionAGoogle) => {
    if (!peticion.url.pathname.startsWith("/calendar/")) return null;
    const suerte = tirar(14);
    if (suerte === 0) throw new Error("se pierde al ir");
    if (suerte === 1) return [503] as const;
    if (suerte === 2) return [401] as const;
    const respuesta = google.calendario.atender(peticion);
    if (suerte === 3) throw new Error("se pierde al volver");
    if (suerte === 4) await cambiarAqui(unoDe(aqui()));
    if (suerte === 5) await jugadas[3]!();
    return respuesta;
  };

  const sincronizar = async () => {
    const ha = await orvela.google.sincronizar().catch(() => null);
    await esperarLosTurnos();
    return ha;
  };
  const sonIguales = (evento: EventoGuardado) => {
    const suyo = alli().find(({ id }) => id === suId(evento));
    return suyo !== undefined && contarElDeAqui(evento) === contarElDeAlli(suyo);
  };
  /** Cuando los dos dicen lo mismo, es lo último que se escribió: en un lado solo, o elegido en un conflicto. */
  const mirarQueNoSePierdeNada = () => {
    expect(aqui().filter(({ titulo }) => borradosAqui.has(titulo))).toEqual([]);
    for (const evento of aqui().filter(sonIguales)) {
      const escritos = [escritoAqui, escritoAlli].flatMap((lado) => lado.get(suId(evento)) ?? []);
      expect([evento.titulo, ...escritos]).toEqual([evento.titulo, ...escritos.map(() => evento.titulo)]);
      for (const lado of [escritoAqui, escritoAlli]) lado.delete(suId(evento));
    }
  };
  const distintosSinQueSeDiga = () =>
    aqui().filter(
      (evento) => evento.pendiente_de_subir === 0 && evento.en_conflicto_desde === null && !sonIguales(evento),
    );

  for (let paso = 0; paso < PASOS; paso += 1) {
    await jugadas[tirar(jugadas.length)]!();
    await esperarLosTurnos();
    mirarQueNoSePierdeNada(); // al borrar uno suben también los demás
    if (tirar(4) > 0) continue;
    const conMalaLinea = tirar(2) === 0;
    google.falla = conMalaLinea ? malaLinea : () => null;
    const ha = await sincronizar();
    google.falla = () => null;
    mirarQueNoSePierdeNada();
    if (conMalaLinea) continue;
    expect(ha).toMatchObject({ sinSubir: 0 });
    expect(distintosSinQueSeDiga()).toEqual([]);
  }

  for (let vez = 0; vez < 5 && (vez === 0 || eventosPorSubir().length > 0); vez += 1) {
    await sincronizar();
    for (const evento of aqui()) if (evento.en_conflicto_desde !== null) await resolver(evento);
  }
  expect(aqui().map(contarElDeAqui).toSorted()).toEqual(alli().map(contarElDeAlli).toSorted());
  expect(aqui().length).toBeGreaterThan(10);
  expect(await sincronizar()).toMatchObject({ bajados: 0, subidos: 0, borrados: 0, conflictos: 0 });
});
