import { dosCifras } from "../texto/numeros.ts";
export const MESES = [
  "enero",
  "febrero",
  "marzo",
  "abril",
  "mayo",
  "junio",
  "julio",
  "agosto",
  "septiembre",
  "octubre",
  "noviembre",
  "diciembre",
] as const;

export const diasDeLaSemana = ["Lunes", "Martes", "Miércoles", "Jueves", "Viernes", "Sábado", "Domingo"] as const;

const MS_POR_DIA = 86_400_000;
const EMPIEZA_POR_FECHA = /^(\d{4})-(\d{2})-(\d{2})/;
const MARCA_UTC = /^(\d{4}-\d{2}-\d{2})[ T](\d{2}:\d{2}(?::\d{2}(?:\.\d+)?)?)Z?$/;

/** El día del calendario local, AAAA-MM-DD. */
export function hoy(momento = new Date()): string {
  return `${String(momento.getFullYear()).padStart(4, "0")}-${dosCifras(momento.getMonth() + 1)}-${dosCifras(momento.getDate())}`;
}

/** A mediodía, un cambio de hora no pasa el resultado a otro día. */
function aMediodia(dia: string, masDias = 0): Date {
  const [ano = 0, mes = 1, numero = 1] = dia.split("-").map(Number);
  return new Date(ano, mes - 1, numero + masDias, 12);
}

export const sumarDias = (dia: string, dias: number): string => hoy(aMediodia(dia, dias));
/** «2026-02-30» tiene forma de fecha, y se guardaría en un día que nadie ve. */
export const existeElDia = (dia: string): boolean => /^\d{4}-\d{2}-\d{2}$/.test(dia) && sumarDias(dia, 0) === dia;
export const diaAnterior = (dia: string) => sumarDias(dia, -1);
export const diaSiguiente = (dia: string) => sumarDias(dia, 1);

/** Los días de un tramo, con el primero y el último. */
export const diasEntre = (desde: string, hasta: string): string[] =>
  Array.from({ length: Math.max(0, contarDiasEntre(desde, hasta) + 1) }, (_, i) => sumarDias(desde, i));

/** De 1, lunes, a 7, domingo. */
export const diaDeLaSemana = (dia: string): number => aMediodia(dia).getDay() || 7;
export const lunesDeLaSemana = (dia: string): string => sumarDias(dia, 1 - diaDeLaSemana(dia));

/** El último milisegundo local del día. */
export function finDelDia(dia: string): Date {
  const fin = aMediodia(dia);
  fin.setHours(23, 59, 59, 999);
  return fin;
}

export function contarDiasEntre(desde: string, hasta: string): number {
  return Math.round((medianocheUTC(hasta) - medianocheUTC(desde)) / MS_POR_DIA);
}

function medianocheUTC(dia: string): number {
  const [ano = 0, mes = 1, numero = 1] = dia.split("-").map(Number);
  return Date.UTC(ano, mes - 1, numero);
}

export function contarDiasEntreLocal(desde: string, hasta: string): number {
  return Math.round((aMediodia(hasta).getTime() - aMediodia(desde).getTime()) / MS_POR_DIA);
}

/** La hora local con su diferencia con UTC: AAAA-MM-DDTHH:MM:SS±HH:MM. */
export function ahoraLocalIso(momento = new Date()): string {
  const hora = [momento.getHours(), momento.getMinutes(), momento.getSeconds()].map(dosCifras).join(":");
  const diferencia = -momento.getTimezoneOffset();
  const minutos = Math.abs(diferencia);
  const zona = `${diferencia < 0 ? "-" : "+"}${dosCifras(Math.floor(minutos / 60))}:${dosCifras(minutos % 60)}`;
  return `${hoy(momento)}T${hora}${zona}`;
}

/** Al teclear «08/06/27» el navegador entiende el año 27. Fuera de 1900 a 2100 no es una fecha que nadie quiera poner. */
export function completarAno(fecha: string): string | null {
  const sinAno = fecha.indexOf("-");
  const ano = Number(fecha.slice(0, sinAno));
  if (ano < 100) return `${2000 + ano}${fecha.slice(sinAno)}`;
  return ano >= 1900 && ano <= 2100 ? fecha : null;
}

export const cortarAFecha = (texto: string) => texto.slice(0, 10);

/** El momento como lo guarda SQLite: la hora universal, «2026-09-01 17:30:00». */
export const escribirMarcaDeTiempo = (momento: Date): string => momento.toISOString().slice(0, 19).replace("T", " ");

/** Las marcas de tiempo de la base van en UTC aunque no lo digan; las que traen su zona se leen con ella. */
export function leerMarcaDeTiempo(texto: string): Date | null {
  const partes = MARCA_UTC.exec(texto);
  const momento = new Date(partes ? `${partes[1]}T${partes[2]}Z` : texto);
  return Number.isNaN(momento.getTime()) ? null : momento;
}

/** El día local de una marca de tiempo en UTC. */
export function fechaLocalDeMarca(texto: string): string | null {
  const momento = MARCA_UTC.test(texto) ? leerMarcaDeTiempo(texto) : null;
  if (momento) return hoy(momento);
  const fecha = cortarAFecha(texto);
  return /^\d{4}-\d{2}-\d{2}$/.test(fecha) ? fecha : null;
}

/** La hora de una fecha del calendario, que puede venir escrita con la zona de otro sitio; nada si no trae ninguna. */
function momentoConZona(texto: string): Date | null {
  const momento = /T.*(?:Z|[+-]\d{2}:?\d{2})$/.test(texto) ? new Date(texto) : null;
  return momento === null || Number.isNaN(momento.getTime()) ? null : momento;
}

/** El día de aquí de una fecha del calendario. Sin zona, es el que pone. */
export function diaDeUnaFecha(texto: string): string {
  const momento = momentoConZona(texto);
  return momento ? hoy(momento) : cortarAFecha(texto);
}

/** «09:05». */
export const horaDelReloj = (momento = new Date()): string =>
  `${dosCifras(momento.getHours())}:${dosCifras(momento.getMinutes())}`;

/** La hora de aquí, HH:MM; «00:00» si no lleva ninguna. */
export function horaLocal(texto: string): string {
  const momento = momentoConZona(texto);
  if (momento) return horaDelReloj(momento);
  return /T(\d{2}:\d{2})/.exec(texto)?.[1] ?? "00:00";
}

/** «5 de marzo de 2026». Lo que no empieza por una fecha se devuelve como viene. */
export function formatearFechaLarga(texto: string | null | undefined): string {
  if (!texto) return "";
  const partes = EMPIEZA_POR_FECHA.exec(texto);
  const mes = partes && MESES[Number(partes[2]) - 1];
  return mes ? `${Number(partes[3])} de ${mes} de ${partes[1]}` : texto;
}

/** «05/03/2026». */
export function formatearFechaCorta(texto: string | null | undefined): string {
  if (!texto) return "";
  const partes = EMPIEZA_POR_FECHA.exec(texto);
  return partes ? `${partes[3]}/${partes[2]}/${partes[1]}` : texto;
}

/** Un texto con sus fechas como se leen: «Entrega (2026-03-05)» dice «Entrega (05/03/2026)». */
export const escribirSusFechas = (texto: string): string =>
  texto.replace(/\b\d{4}-\d{2}-\d{2}\b/g, (dia) => formatearFechaCorta(dia));

/** «5/3», para lo que ya dice de qué año es. */
export const diaYMes = (dia: string) => `${Number(dia.slice(8, 10))}/${Number(dia.slice(5, 7))}`;

/** «Jueves, 5 de marzo de 2026». */
export function formatearFechaConDia(dia: string): string {
  if (!/^\d{4}-\d{2}-\d{2}$/.test(dia)) return "";
  const nombre = diasDeLaSemana[diaDeLaSemana(dia) - 1];
  return `${nombre}, ${formatearFechaLarga(dia)}`;
}

/** El día local de una marca de tiempo, «05/03/2026». */
export function formatearMarcaDeTiempo(texto: string | null | undefined): string {
  if (!texto) return "";
  return formatearFechaCorta(MARCA_UTC.test(texto) ? fechaLocalDeMarca(texto) : texto);
}

export function describirVencimiento(vence: string, dia: string): string {
  const dias = contarDiasEntre(dia, cortarAFecha(vence));
  if (dias === 0) return "hoy";
  if (dias === 1) return "mañana";
  if (dias === -1) return "venció ayer";
  return dias > 0 ? `dentro de ${dias} días` : `venció hace ${-dias} días`;
}

/** «hoy», «mañana», «en 12 días», «ayer» o «hace 3 días». */
export function textoDeDias(dias: number): string {
  if (dias === 0) return "hoy";
  if (Math.abs(dias) === 1) return dias === 1 ? "mañana" : "ayer";
  return dias > 0 ? `en ${dias} días` : `hace ${-dias} días`;
}

/** «las 13:05», «la 1:05». */
export function decirLaHora(momento: Date): string {
  const hora = momento.getHours();
  return `${hora === 1 ? "la" : "las"} ${hora}:${dosCifras(momento.getMinutes())}`;
}

/** «05-03-2024», de un día escrito al revés: así llevan las fechas los papeles de una oposición. */
export const fechaEnGuiones = (dia: string): string => dia.split("-").toReversed().join("-");
