import { randomBytes } from "node:crypto";
import { NOMBRES_DERIVADOS } from "../../../comun/identidad.ts";
import { ahoraLocalIso, diaAnterior, diaSiguiente } from "../../../comun/tiempo/fechas.ts";
import type { EventoGuardado } from "../../agenda/index.ts";
import { escribirAjuste, leerAjuste } from "../../datos/index.ts";

type Objeto = Readonly<Record<string, unknown>>;

/** Lo que se compara para saber si los dos lados dicen lo mismo. */
interface LoQueDice {
  readonly titulo: string;
  readonly descripcion: string | null;
  readonly lugar: string | null;
  readonly inicio: string;
  readonly fin: string | null;
  readonly todo_el_dia: boolean;
}

export interface EventoVivo extends LoQueDice {
  readonly cancelado: false;
  readonly google_id: string;
  readonly recurrencia_de: string | null;
  readonly etag: string | null;
  readonly actualizado_en: string | null;
  /** Cuándo se apuntó en ORVELA, si nació aquí. */
  readonly creadoAqui: string | null;
}

export type EventoDeGoogle = EventoVivo | { readonly cancelado: true; readonly google_id: string };

const ES_UN_DIA = /^\d{4}-\d{2}-\d{2}$/;
const UNA_HORA = 3_600_000;

const texto = (valor: unknown): string | null => (typeof valor === "string" && valor.trim()) || null;
const objeto = (valor: unknown): Objeto => (typeof valor === "object" && valor !== null ? { ...valor } : {});

/** La misma hora, escrita con la diferencia de este ordenador: así los textos se pueden ordenar. */
function enHoraDeAqui(hora: string, despues = 0): string | null {
  const momento = new Date(Date.parse(hora) + despues);
  return Number.isNaN(momento.getTime()) ? null : ahoraLocalIso(momento);
}

/** Nada, si no se entiende. */
export function eventoDesdeGoogle(deAlli: Objeto | null): EventoDeGoogle | null {
  const google_id = texto(deAlli?.["id"]);
  if (!deAlli || google_id === null) return null;
  if (deAlli["status"] === "cancelled") return { cancelado: true, google_id };
  const fechas = leerFechas(objeto(deAlli["start"]), objeto(deAlli["end"]));
  if (!fechas) return null;
  return {
    cancelado: false,
    google_id,
    titulo: texto(deAlli["summary"]) ?? "Sin título",
    descripcion: texto(deAlli["description"]),
    lugar: texto(deAlli["location"]),
    ...fechas,
    recurrencia_de: texto(deAlli["recurringEventId"]),
    etag: texto(deAlli["etag"]),
    actualizado_en: texto(deAlli["updated"]),
    creadoAqui: creadoAqui(deAlli),
  };
}

type Fechas = Pick<LoQueDice, "inicio" | "fin" | "todo_el_dia">;

/** Google manda algunos eventos que acaban antes de empezar, y no por eso se deja de traer los demás. */
function leerFechas(start: Objeto, end: Objeto): Fechas | null {
  const hora = texto(start["dateTime"]);
  if (hora !== null) {
    const [inicio, fin] = [enHoraDeAqui(hora), enHoraDeAqui(texto(end["dateTime"]) ?? "")];
    if (inicio === null) return null;
    return { inicio, fin: fin !== null && Date.parse(fin) >= Date.parse(inicio) ? fin : null, todo_el_dia: false };
  }
  const [inicio, despues] = [texto(start["date"]), texto(end["date"])];
  if (inicio === null || !ES_UN_DIA.test(inicio)) return null;
  if (despues === null || !ES_UN_DIA.test(despues)) return { inicio, fin: null, todo_el_dia: true };
  const fin = diaAnterior(despues); // Google dice el día en que ya no está
  return { inicio, fin: fin < inicio ? inicio : fin, todo_el_dia: true };
}

export const creadoAqui = (deAlli: Objeto | null): string | null =>
  texto(objeto(objeto(deAlli?.["extendedProperties"])["private"])["orvelaCreado"]);

export function eventoParaGoogle(evento: EventoGuardado): Objeto {
  const { titulo, descripcion, lugar } = evento;
  return {
    summary: titulo,
    ...(descripcion !== null && { description: descripcion }),
    ...(lugar !== null && { location: lugar }),
    ...fechasParaGoogle(evento),
    extendedProperties: { private: { orvela: "1" } },
  };
}

function fechasParaGoogle({ inicio, fin, todo_el_dia }: EventoGuardado): {
  readonly start: object;
  readonly end: object;
} {
  if (todo_el_dia === 1) {
    return { start: { date: inicio.slice(0, 10) }, end: { date: diaSiguiente((fin ?? inicio).slice(0, 10)) } };
  }
  const empieza = enHoraDeAqui(inicio) ?? inicio;
  const acaba = fin === null ? enHoraDeAqui(inicio, UNA_HORA) : enHoraDeAqui(fin);
  return { start: { dateTime: empieza }, end: { dateTime: acaba ?? empieza } };
}

/** Google conserva lo que no se le nombra: lo que aquí se ha vaciado hay que decírselo. */
export function cambiosParaGoogle(evento: EventoGuardado): Objeto {
  const { start, end, ...lodemas } = eventoParaGoogle(evento) as ReturnType<typeof fechasParaGoogle>;
  const laOtraForma = evento.todo_el_dia === 1 ? { dateTime: null } : { date: null };
  return {
    description: null,
    location: null,
    ...lodemas,
    start: { ...start, ...laOtraForma },
    end: { ...end, ...laOtraForma },
  };
}

export const eventoNuevoParaGoogle = (evento: EventoGuardado): Objeto => ({
  ...eventoParaGoogle(evento),
  extendedProperties: { private: { orvela: "1", orvelaCreado: evento.creado_en } },
});

const COMPARADOS = ["titulo", "descripcion", "lugar", "inicio", "fin", "todo_el_dia"] as const;

/** Se compara lo que Google devolvería si se le mandara lo de aquí: sin final guardado, por ejemplo, dura una hora. */
export function dicenLoMismo(guardado: EventoGuardado, deGoogle: EventoVivo): boolean {
  const mandado = eventoDesdeGoogle({ ...eventoParaGoogle(guardado), id: deGoogle.google_id });
  return mandado?.cancelado === false && COMPARADOS.every((campo) => mandado[campo] === deGoogle[campo]);
}

const SEMILLA = "google.semilla_ids";
const ES_UNA_SEMILLA = /^[0-9a-v]{12}$/;

/** Lo que distingue los eventos de esta instalación. */
function semilla(): string {
  const guardada = leerAjuste(SEMILLA);
  if (guardada && ES_UNA_SEMILLA.test(guardada)) return guardada;
  const nueva = Array.from(randomBytes(12), (byte) => (byte % 32).toString(32)).join("");
  escribirAjuste(SEMILLA, nueva);
  return nueva;
}

/** Google deja elegirlo: si su respuesta se pierde, se sabe por cuál preguntar. */
export const idDeEventoParaGoogle = (id: number): string =>
  NOMBRES_DERIVADOS.prefijoDeEventosDeGoogle + semilla() + id.toString(32);

/** El segundo es para cuando el primero lo tuvo otro: los números de aquí se repiten al borrar, o al volver a una copia. */
export const idsDeEventoParaGoogle = ({ id, creado_en }: Pick<EventoGuardado, "id" | "creado_en">): string[] =>
  ["", creado_en.replace(/\D/g, "")].map((deRepuesto) => idDeEventoParaGoogle(id) + deRepuesto);
