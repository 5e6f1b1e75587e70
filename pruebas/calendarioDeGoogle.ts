import { calendar, type calendar_v3 } from "@googleapis/calendar";

export interface PeticionAGoogle {
  readonly metodo: string;
  readonly url: URL;
  readonly cuerpo: Buffer;
  readonly cabeceras: Readonly<Record<string, string>>;
}

type Evento = calendar_v3.Schema$Event;
type Respuesta = readonly [number, (Evento | calendar_v3.Schema$Events)?];
type Fecha = calendar_v3.Schema$EventDateTime;

const RUTA = /^\/calendar\/v3\/calendars\/primary\/events(?:\/([^/]+))?$/;
const ID = /^[0-9a-v]{5,1024}$/;
const CON_ZONA = /T\d{2}:\d{2}:\d{2}.*(?:Z|[+-]\d{2}:\d{2})$/;

/** Lo que Google contesta en lugar de hacer lo que se le pide. */
class Negativa extends Error {
  readonly estado: number;
  constructor(estado: number, razon: string) {
    super(razon);
    this.estado = estado;
  }
}

/** El teléfono: el cliente oficial, con el `fetch` de Node aunque otra prueba haya puesto una ventana de mentira. */
export const movilDe = (base: string): calendar_v3.Resource$Events =>
  calendar({ version: "v3", rootUrl: base, fetchImplementation: fetch }).events;

/** El calendario de una cuenta: apunta cada cambio, y lo cuenta a quien vuelve con el testigo de la última vez. */
export class CalendarioDePrueba {
  readonly #eventos = new Map<string, { readonly evento: Evento; readonly cambio: number }>();
  #cambios = 0;
  #olvidado = 0;

  /** Los que se ven en el móvil. */
  get vivos(): Evento[] {
    return [...this.#eventos.values()].flatMap(({ evento }) => (evento.status === "cancelled" ? [] : [evento]));
  }

  /** Los testigos que ha dado hasta ahora dejan de valer. */
  olvidarLosTestigos(): void {
    this.#cambios += 1;
    this.#olvidado = this.#cambios;
  }

  /** Pone uno tal cual, aunque así no se pudiera crear: Google guarda algunos muy raros. */
  poner(evento: Evento): void {
    this.#guardar({ id: `raro${this.#cambios}`, status: "confirmed", ...evento });
  }

  /** Ni siquiera recuerda haberlo tenido. */
  olvidar(id: string): void {
    this.#eventos.delete(id);
  }

  atender(peticion: PeticionAGoogle): [number, string?] {
    try {
      const [estado, cuerpo] = this.#hacer(peticion);
      return cuerpo ? [estado, JSON.stringify(cuerpo)] : [estado];
    } catch (fallo) {
      if (!(fallo instanceof Negativa)) throw fallo;
      return [fallo.estado, JSON.stringify({ error: { code: fallo.estado, message: fallo.message } })];
    }
  }

  #hacer({ metodo, url, cuerpo, cabeceras }: PeticionAGoogle): Respuesta {
    const [ruta, id] = RUTA.exec(url.pathname) ?? [];
    if (ruta === undefined) throw new Negativa(404, "Not Found");
    const mandado = (cuerpo.length > 0 ? JSON.parse(cuerpo.toString()) : {}) as Evento;
    if (id === undefined) return metodo === "GET" ? [200, this.#listar(url.searchParams)] : [200, this.#crear(mandado)];
    const guardado = this.#eventos.get(id)?.evento;
    if (!guardado) throw new Negativa(404, "Not Found");
    if (metodo === "GET") return [200, guardado];
    const version = cabeceras["if-match"];
    if (version && version !== guardado.etag) throw new Negativa(412, "Precondition Failed");
    if (metodo === "PUT") return [200, this.#guardar(comprobar({ ...mandado, id }))];
    if (guardado.status === "cancelled") throw new Negativa(410, "Resource has been deleted");
    if (metodo === "PATCH") return [200, this.#guardar(comprobar(mezclar(guardado, mandado)))];
    this.#guardar({ ...guardado, status: "cancelled" });
    return [204];
  }

  #crear(evento: Evento): Evento {
    const id = evento.id ?? `puesto${(this.#cambios + 1).toString(32)}`;
    if (!ID.test(id)) throw new Negativa(400, "Invalid resource id value.");
    if (this.#eventos.has(id)) throw new Negativa(409, "The requested identifier already exists.");
    return this.#guardar(comprobar({ status: "confirmed", ...evento, id }));
  }

  #guardar(evento: Evento): Evento {
    const cambio = (this.#cambios += 1);
    const guardado = { ...evento, etag: `"${cambio}"`, updated: new Date().toISOString() };
    this.#eventos.set(evento.id!, { evento: guardado, cambio });
    return guardado;
  }

  /** Por orden de cambio: lo que se toque mientras se va de página en página sale en las siguientes. */
  #listar(consulta: URLSearchParams): calendar_v3.Schema$Events {
    const pagina = consulta.get("pageToken");
    const testigo = pagina ?? consulta.get("syncToken");
    if (consulta.has("syncToken") && consulta.has("timeMin")) throw new Negativa(400, "Sync token and time range.");
    consulta.delete("pageToken");
    const pedido = consulta.toString();
    const [vistos, desde, deLaPagina] = testigo
      ? (JSON.parse(testigo) as [number, string, string?])
      : [0, consulta.get("timeMin") ?? ""];
    if (pagina && deLaPagina !== pedido) throw new Negativa(400, "The page token is of another query.");
    if (consulta.has("syncToken") && vistos < this.#olvidado) throw new Negativa(410, "Sync token is no longer valid.");
    const quedan = [...this.#eventos.values()]
      .filter(({ evento, cambio }) => cambio > vistos && acaba(evento) >= (Date.parse(desde) || 0))
      .toSorted((uno, otro) => uno.cambio - otro.cambio);
    const salen = quedan.slice(0, Number(consulta.get("maxResults")));
    const items = salen.map(({ evento }) => evento);
    if (salen.length < quedan.length) {
      return { items, nextPageToken: JSON.stringify([salen.at(-1)!.cambio, desde, pedido]) };
    }
    return { items, nextSyncToken: JSON.stringify([this.#cambios, ""]) };
  }
}

const acaba = ({ end }: Evento) => Date.parse(end?.dateTime ?? end?.date ?? "9999-01-01");

/** Lo que no se nombra se queda como estaba; lo que llega vacío se quita. */
function mezclar<T extends object>(guardado: T, cambios: object): T {
  const juntos = Object.entries({ ...guardado, ...cambios }).map(([clave, valor]: [string, unknown]) => {
    const deAntes = (guardado as Record<string, unknown>)[clave];
    return [clave, esObjeto(valor) && esObjeto(deAntes) ? mezclar(deAntes, valor) : valor] as const;
  });
  return Object.fromEntries(juntos.filter(([, valor]) => valor !== null)) as T;
}

const esObjeto = (valor: unknown): valor is object => typeof valor === "object" && valor !== null;

function comprobar(evento: Evento): Evento {
  const [start, end] = [leerFecha(evento.start), leerFecha(evento.end)];
  if (Boolean(start.date) !== Boolean(end.date)) throw new Negativa(400, "Start and end times must match.");
  if (acaba({ end: start }) > acaba({ end })) throw new Negativa(400, "The specified time range is empty.");
  return { ...evento, start, end };
}

/** Las horas las devuelve con la zona del calendario, que no tiene por qué ser la de quien las mandó. */
function leerFecha(fecha: Fecha = {}): Fecha {
  const { date, dateTime } = fecha;
  if (Boolean(date) === Boolean(dateTime)) throw new Negativa(400, "Invalid start time.");
  if (!dateTime) return { date: date! };
  if (!CON_ZONA.test(dateTime)) throw new Negativa(400, "Missing time zone definition.");
  const enElCalendario = new Date(Date.parse(dateTime) + 5 * 3_600_000).toISOString();
  return { dateTime: `${enElCalendario.slice(0, 19)}+05:00` };
}
