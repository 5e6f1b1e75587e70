import type { RecuentoDeFamilia, ResumenDeRepaso } from "../../bridge/contrato/repaso.ts";
import { lasQueEsperanOtroDia, repartoDelRepaso } from "../../comun/examen/resumenes.ts";
import { cuartaParteDelTope } from "../../comun/memoria.ts";
import { contar, escribirEntero } from "../../comun/texto/textos.ts";

/** Todas las familias: las tarjetas de las asignaturas y las que tienen su propio tope. */
const familias = (resumen: ResumenDeRepaso) => [resumen, ...aparte(resumen)];
const aparte = ({ vocabulario, verbos, materias, oposiciones }: ResumenDeRepaso) => [
  vocabulario,
  verbos,
  materias,
  oposiciones,
];

/** Las que ya se han hecho hoy, o esperan a mañana, también son tarjetas: quien acaba su repaso no vuelve al principio. */
export const noHayTarjetas = (resumen: ResumenDeRepaso): boolean =>
  resumen.total + resumen.tarjetasHoy + resumen.manana === 0 &&
  aparte(resumen).every(({ vencen, nuevas }) => vencen + nuevas === 0);

export const hoyNoSaleNada = (resumen: ResumenDeRepaso): boolean =>
  resumen.vencen + resumen.nuevas === 0 && aparte(resumen).every(({ saldran }) => saldran === 0);

/** Lo que de verdad sale hoy, cuando los topes dejan algo para otro día. */
export function decirCuantasSalen(resumen: ResumenDeRepaso): string | null {
  const queSalen = familias(resumen).filter(({ tope }) => tope > 0); // con 0 no salen ni hoy ni otro día
  const esperan = queSalen.reduce((suma, { vencen, nuevas }) => suma + vencen + nuevas, 0);
  const { pendientes } = repartoDelRepaso(resumen);
  if (pendientes >= esperan) return null;
  const salen = pendientes === 0 ? "Hoy ya no sale ninguna más" : `Hoy salen ${pendientes}, contando todo`;
  return `${salen}; el resto, ${queSalen.every(cabeManana) ? "mañana" : "en los próximos días"}.`;
}

/** Seguro, aunque lo que quede sean todo nuevas. */
const cabeManana = ({ vencen, nuevas, saldran, tope }: RecuentoDeFamilia) =>
  vencen + nuevas - saldran <= cuartaParteDelTope(tope);

/** Sin decirlo, parece que las tarjetas de esas preguntas se han perdido. */
export function decirLasDelExamen({ esperanAlExamen }: ResumenDeRepaso): string | null {
  if (esperanAlExamen === 0) return null;
  const cuantas =
    esperanAlExamen === 1
      ? "Hay una tarjeta que espera"
      : `Hay ${escribirEntero(esperanAlExamen)} tarjetas que esperan`;
  const respuesta = esperanAlExamen === 1 ? "lleva detrás su respuesta" : "llevan detrás sus respuestas";
  return `${cuantas} a que termines el examen que tienes a medias: ${respuesta}.`;
}

export const decirLoDeManana = (cuantas: number) =>
  cuantas === 1 ? "Mañana toca una." : `Mañana tocan ${escribirEntero(cuantas)}.`;

/** Lo que espera después de un repaso. Si el tope ha dejado algo fuera, mañana sale más de lo que vence mañana. */
export const decirLoQueQueda = (resumen: ResumenDeRepaso): string | null =>
  decirCuantasSalen(resumen) ?? (resumen.manana > 0 ? decirLoDeManana(resumen.manana) : null);

/** Cuando hoy ya no sale ninguna: lo que han dejado fuera los topes o, si no han dejado nada, lo que trae mañana. */
export function decirComoQuedaElDia(resumen: ResumenDeRepaso): string {
  const fuera = lasQueEsperanOtroDia(resumen);
  if (fuera === 0) {
    const manana = resumen.manana === 0 ? "Mañana tampoco toca nada." : decirLoDeManana(resumen.manana);
    return `Por hoy no sale ninguna más. ${decirLasDelExamen(resumen) ?? manana}`;
  }
  const cuando = familias(resumen).every(cabeManana) ? "a mañana" : "a los próximos días";
  // En Repaso sólo está el tope de las asignaturas.
  const dondeSeCambia = resumen.vencen + resumen.nuevas > resumen.saldran ? "Repaso" : "Ajustes";
  return `Por hoy no sale ninguna más. Lo que queda (${escribirEntero(fuera)}) espera ${cuando}: los topes de hoy ya están cubiertos. Se cambian en ${dondeSeCambia}.`;
}

export function decirCuantasHay({ total }: ResumenDeRepaso, conCurso: boolean): string {
  const soloLasQueTocan = "Sólo salen las que toca: el resto se guarda para cuando estés a punto de olvidarlas.";
  if (!conCurso && total === 0) return soloLasQueTocan;
  const cuantas = conCurso
    ? `De tus asignaturas, ${contar(total, "tarjeta", "tarjetas")} en total, con las de cursos cerrados que ya estaban en la memoria; las palabras de inglés, los tiempos verbales, la prueba de acceso y las oposiciones van aparte.`
    : `${contar(total, "tarjeta de inglés", "tarjetas de inglés")} en total.`;
  return `${cuantas} ${soloLasQueTocan}`;
}
