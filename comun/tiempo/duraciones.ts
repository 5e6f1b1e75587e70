import { conComa, dosCifras } from "../texto/numeros.ts";
import { leerMarcaDeTiempo } from "./fechas.ts";
import { contar } from "../texto/textos.ts";

/** Nadie estudia ocho horas seguidas: es un reloj olvidado. */
export const MINUTOS_MAXIMOS_DE_SESION = 480;

/** «59 min», «1 h», «1 h 5 min». */
export function formatearMinutos(minutos: number): string {
  if (minutos < 60) return `${minutos} min`;
  const resto = minutos % 60;
  return `${Math.floor(minutos / 60)} h${resto === 0 ? "" : ` ${resto} min`}`;
}

/** El tiempo de un reloj en marcha: «59 min», «2 h 05». */
export function formatearRato(minutos: number): string {
  return minutos < 60 ? `${minutos} min` : `${Math.floor(minutos / 60)} h ${dosCifras(minutos % 60)}`;
}

/** «07:30», «1:02:05». */
export function formatearDuracion(segundos: number): string {
  const total = Math.max(0, Math.floor(segundos));
  const horas = Math.floor(total / 3600);
  const resto = `${dosCifras(Math.floor(total / 60) % 60)}:${dosCifras(total % 60)}`;
  return horas === 0 ? resto : `${horas}:${resto}`;
}

/** «75:04»: de lo que se mide en minutos no se cuentan las horas. */
export const enMinutosYSegundos = (segundos: number): string =>
  `${Math.floor(segundos / 60)}:${dosCifras(segundos % 60)}`;

/** Lo que se tarda en unos estudios: «unos 9 meses», «un año», «unos 2,5 años». Los años, hacia arriba y de medio en medio. */
export function duracionEnPalabras(meses: number): string {
  if (meses < 12) return meses === 1 ? "un mes" : `unos ${meses} meses`;
  const anos = Math.ceil(meses / 6) / 2;
  return anos === 1 ? "un año" : `unos ${conComa(anos)} años`;
}

/** Cuánto falta para que algo vuelva: «10 min», «mañana», «2 meses»; con `futuro`, «en 10 min». */
export function formatearTiempoRelativo(dias: number, minutos: number, futuro = false): string {
  const decir = (cuantos: number, uno: string, varios: string, unoEnPalabras: string) => {
    if (!futuro) return contar(cuantos, uno, varios);
    return cuantos === 1 ? `en ${unoEnPalabras}` : `en ${cuantos} ${varios}`;
  };
  if (minutos < 1) return futuro ? "ahora mismo" : "ahora";
  if (minutos < 60) return decir(Math.round(minutos), "min", "min", "1 min");
  if (minutos < 1440) return decir(Math.round(minutos / 60), "hora", "horas", "una hora");
  if (dias === 1) return "mañana";
  if (dias < 30) return decir(dias, "día", "días", "un día");
  const meses = Math.round(dias / 30);
  if (meses < 12) return decir(meses, "mes", "meses", "un mes");
  return decir(Math.round(dias / 365), "año", "años", "un año");
}

/** Minutos enteros desde que empezó la sesión; un reloj olvidado no pasa de ocho horas. */
export function contarMinutosDeSesion(inicio: string, ahora = new Date()): number {
  const empezo = leerMarcaDeTiempo(inicio);
  if (!empezo) return 0;
  const minutos = Math.floor((ahora.getTime() - empezo.getTime()) / 60_000);
  return Math.min(Math.max(0, minutos), MINUTOS_MAXIMOS_DE_SESION);
}

export function describirCierreDeSesion(cierre: { readonly recortada: boolean; readonly minutos: number }): string {
  if (cierre.recortada) {
    return "Pasaba de ocho horas, así que no se apunta: nadie estudia eso seguido. Si fue de verdad, pon el reloj en tramos.";
  }
  if (cierre.minutos === 0) return "No ha dado tiempo ni a un minuto. No se apunta nada.";
  return `Apuntados ${formatearRato(cierre.minutos)} de estudio.`;
}
