import type { Asignatura } from "../../../bridge/contrato/asignaturas.ts";
import type { Evento, EventoNuevo, TipoDeEvento } from "../../../bridge/contrato/eventos.ts";
import { asignaturaPorTitulo } from "./asignaturaPorTitulo.ts";
import {
  ahoraLocalIso,
  cortarAFecha,
  diaAnterior,
  diaDeUnaFecha,
  diaSiguiente,
  horaLocal,
} from "../../../comun/tiempo/fechas.ts";
import { tipoPorTitulo } from "../../../comun/tiempo/tipoPorTitulo.ts";

/** Lo que hay en los campos. Las fechas van como las escribe el navegador: «2026-03-12», o «2026-03-12T09:00» con hora. */
export interface ValoresDelEvento {
  readonly titulo: string;
  readonly tipo: TipoDeEvento;
  readonly asignatura: string;
  readonly todoElDia: boolean;
  readonly empieza: string;
  readonly termina: string;
  /** Las que vuelven si deja de durar todo el día. */
  readonly horas: { readonly empieza: string; readonly termina: string };
  readonly lugar: string;
  readonly notas: string;
}

const HORAS_DE_SIEMPRE = { empieza: "09:00", termina: "10:00" };
const UNA_HORA = 60;

const juntar = (dia: string, hora: string) => dia && `${dia}T${hora}`;

/** `que` es el evento que se cambia, o el día del que se apunta. */
export function rellenar(que: Evento | string): ValoresDelEvento {
  if (typeof que === "string") {
    return {
      titulo: "",
      tipo: "evento",
      asignatura: "",
      todoElDia: false,
      empieza: juntar(que, HORAS_DE_SIEMPRE.empieza),
      termina: "",
      horas: HORAS_DE_SIEMPRE,
      lugar: "",
      notas: "",
    };
  }
  const todoElDia = que.todo_el_dia === 1;
  const alCampo = (fecha: string | null) => {
    if (fecha === null) return "";
    return todoElDia ? cortarAFecha(fecha) : juntar(diaDeUnaFecha(fecha), horaLocal(fecha));
  };
  return {
    titulo: que.titulo,
    tipo: que.tipo,
    asignatura: String(que.asignatura_id ?? ""),
    todoElDia,
    empieza: alCampo(que.inicio),
    termina: alCampo(que.fin),
    horas: HORAS_DE_SIEMPRE,
    lugar: que.lugar ?? "",
    notas: que.descripcion ?? "",
  };
}

/** En uno nuevo, el tipo y la asignatura son los que dice el título, mientras no se elijan otros. */
export function titularNuevo(
  nuevo: string,
  { titulo, tipo, asignatura }: ValoresDelEvento,
  asignaturas: readonly Pick<Asignatura, "id" | "nombre">[],
): Partial<ValoresDelEvento> {
  const nombrada = (escrito: string) => String(asignaturaPorTitulo(escrito, asignaturas) ?? "");
  const deQueEs = (escrito: string) => {
    const dicho = tipoPorTitulo(escrito);
    return dicho === "evento" && esOtroNombreDeExamen(escrito, nombrada(escrito) !== "") ? "examen" : dicho;
  };
  return {
    titulo: nuevo,
    tipo: tipo === deQueEs(titulo) ? deQueEs(nuevo) : tipo,
    asignatura: asignatura === nombrada(titulo) ? nombrada(nuevo) : asignatura,
  };
}

/** En el instituto un examen es un «control». Sin asignatura puede ser del médico, o la recuperación de una lesión. */
const esOtroNombreDeExamen = (titulo: string, conAsignatura: boolean): boolean =>
  /\b(?:ebau|evau|pau|selectividad)\b/i.test(titulo) ||
  (conAsignatura && /\b(?:control|recuperaci[oó]n)(?!\p{L})/iu.test(titulo));

type Principio = Pick<ValoresDelEvento, "empieza" | "termina">;

/**
 * Cambiar cuándo empieza se lleva el final detrás: un examen que pasa al jueves no sigue acabando el martes. `antes` es lo
 * que había al entrar en el campo: mientras se escribe un año hay ratos en que no es ninguno, o es el 202.
 */
export function moverElPrincipio(empieza: string, antes: Principio): Partial<Principio> {
  const final = leerCampo(antes.termina) + leerCampo(empieza) - leerCampo(antes.empieza);
  if (Number.isNaN(final)) return { empieza };
  return { empieza, termina: new Date(final).toISOString().slice(0, antes.termina.length) };
}

/** Como si fuera la hora universal, para que sumar días no cambie de hora en marzo y en octubre. */
const leerCampo = (fecha: string) => Date.parse(fecha.includes("T") ? `${fecha}Z` : fecha);

const MEDIANOCHE = "00:00";

/** Al quitar «todo el día» cada fecha recupera la hora que tenía. Una cena hasta las doce de la noche es de un solo día. */
export function alternarTodoElDia({ todoElDia, empieza, termina, horas }: ValoresDelEvento): Partial<ValoresDelEvento> {
  if (todoElDia) {
    const acaba = horas.termina === MEDIANOCHE && termina !== "" ? diaSiguiente(termina) : termina;
    return { todoElDia: false, empieza: juntar(empieza, horas.empieza), termina: juntar(acaba, horas.termina) };
  }
  const hastaLasDoce = termina > empieza && termina.slice(11) === MEDIANOCHE;
  return {
    todoElDia: true,
    empieza: cortarAFecha(empieza),
    termina: hastaLasDoce ? diaAnterior(cortarAFecha(termina)) : cortarAFecha(termina),
    horas: {
      empieza: empieza.slice(11) || HORAS_DE_SIEMPRE.empieza,
      termina: termina.slice(11) || HORAS_DE_SIEMPRE.termina,
    },
  };
}

/** En minutos. Sin final, o con uno que no vale, una hora. */
export function durar({ empieza, termina }: Pick<ValoresDelEvento, "empieza" | "termina">): number {
  const minutos = Math.round((new Date(termina).getTime() - new Date(empieza).getTime()) / 60_000);
  return minutos > 0 ? minutos : UNA_HORA;
}

export const sePuedeGuardar = ({ titulo, empieza }: ValoresDelEvento): boolean =>
  titulo.trim() !== "" && empieza !== "";

export function prepararEvento(valores: ValoresDelEvento): EventoNuevo {
  const { titulo, tipo, asignatura, todoElDia, empieza, termina, lugar, notas } = valores;
  const unaHoraDespues = () => new Date(new Date(empieza).getTime() + UNA_HORA * 60_000);
  return {
    titulo: titulo.trim(),
    inicio: todoElDia ? empieza : ahoraLocalIso(new Date(empieza)),
    fin: todoElDia ? termina || empieza : ahoraLocalIso(termina ? new Date(termina) : unaHoraDespues()),
    todo_el_dia: todoElDia,
    tipo,
    lugar: lugar.trim() || null,
    descripcion: notas.trim() || null,
    asignatura_id: Number(asignatura) || null,
  };
}

/**
 * Sólo lo que se ha tocado: un sitio o unas notas que vienen de fuera pueden ser más largos de lo que se admite aquí, y
 * no por eso se va a dejar de poder mover el evento.
 */
export function prepararCambios(evento: Evento, valores: ValoresDelEvento): Partial<EventoNuevo> {
  const antes = prepararEvento(rellenar(evento));
  const cambiados = Object.entries(prepararEvento(valores)).filter(
    ([clave, valor]) => valor !== antes[clave as keyof EventoNuevo],
  );
  return Object.fromEntries(cambiados) as Partial<EventoNuevo>;
}
