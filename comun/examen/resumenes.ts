import { temasFlojosMostrados } from "./limites.ts";

interface TemaConDominio {
  readonly tema_id: number | null;
  readonly dominio: number | null;
  readonly total: number;
  readonly titulo: string;
}

/** Los temas que peor van: menos aciertos primero y, a igualdad, los que más respuestas llevan. */
export function temasMasFlojos<T extends TemaConDominio>(temas: readonly T[], cuantos = temasFlojosMostrados): T[] {
  return temas
    .filter((tema) => tema.dominio !== null && tema.tema_id !== null)
    .sort((a, b) => a.dominio! - b.dominio! || b.total - a.total || a.titulo.localeCompare(b.titulo, "es"))
    .slice(0, Math.max(0, cuantos));
}

type Salida = { readonly saldran: number };

interface ResumenDeLasTarjetas extends Salida {
  readonly tarjetasHoy: number;
  readonly vocabulario: Salida;
  readonly verbos: Salida;
  readonly materias: Salida;
  readonly oposiciones: Salida;
}

/** Lo hecho y lo que queda del repaso de hoy, con todas las familias de tarjetas. */
export function repartoDelRepaso(resumen: ResumenDeLasTarjetas) {
  const { vocabulario, verbos, materias, oposiciones } = resumen;
  const hechas = Math.max(0, resumen.tarjetasHoy);
  const pendientes = [resumen, vocabulario, verbos, materias, oposiciones].reduce(
    (suma, { saldran }) => suma + Math.max(0, saldran),
    0,
  );
  const todas = hechas + pendientes;
  return { hechas, pendientes, fraccion: todas === 0 ? null : hechas / todas };
}

interface Recuento extends Salida {
  readonly vencen: number;
  readonly nuevas: number;
  readonly tope: number;
}

interface RecuentoDeLasTarjetas extends Recuento {
  readonly vocabulario: Recuento;
  readonly verbos: Recuento;
  readonly materias: Recuento;
  readonly oposiciones: Recuento;
}

/** Las que tocarían hoy y no salen por los topes. Las que tienen el tope a cero no salen ni hoy ni otro día. */
export function lasQueEsperanOtroDia(resumen: RecuentoDeLasTarjetas): number {
  const { vocabulario, verbos, materias, oposiciones } = resumen;
  return [resumen, vocabulario, verbos, materias, oposiciones]
    .filter(({ tope }) => tope > 0)
    .reduce((suma, { vencen, nuevas, saldran }) => suma + Math.max(0, vencen + nuevas - saldran), 0);
}
