import type { MensajeDeCompania } from "../../../bridge/contrato/examenes.ts";
import { type NivelDeMensajes, seCuentaLoTerminado } from "../../../comun/aspecto/nivelesDeMensajes.ts";
import { notaEnEscala } from "../../../comun/examen/notas.ts";
import { escribirDecimal } from "../../../comun/texto/numeros.ts";
import { enumerar } from "../../../comun/texto/textos.ts";

const ORDINALES = ["Primer", "Segundo", "Tercer", "Cuarto", "Quinto", "Sexto", "Séptimo", "Octavo", "Noveno", "Décimo"];

/** El sitio de un examen entre los anteriores de su asignatura; nada si es el primero. */
export function mensajeExamenTerminado(
  asignatura: string | null,
  notasAnteriores: readonly number[],
  nivel: NivelDeMensajes,
): MensajeDeCompania | null {
  const cuantas = notasAnteriores.length;
  if (!seCuentaLoTerminado(nivel) || !asignatura?.trim() || cuantas === 0) return null;
  const nombre = ORDINALES[cuantas] ? `${ORDINALES[cuantas]} examen` : `Examen ${cuantas + 1}`;
  const media = escribirDecimal(notaEnEscala(notasAnteriores.reduce((suma, nota) => suma + nota, 0) / cuantas));
  const anteriores = cuantas === 1 ? `El anterior fue un ${media}.` : `Los ${cuantas} anteriores: ${media} de media.`;
  return { momento: "examen-terminado", texto: `${nombre} de ${asignatura}. ${anteriores}` };
}

export function mensajeTemaCompletado(titulos: readonly string[], nivel: NivelDeMensajes): MensajeDeCompania | null {
  const conTitulo = titulos.filter((titulo) => titulo.trim() !== "").map((titulo) => `«${titulo}»`);
  if (!seCuentaLoTerminado(nivel) || conTitulo.length === 0) return null;
  const texto =
    conTitulo.length === 1
      ? `${conTitulo[0]} pasa a estar dominado.`
      : `Pasan a estar dominados ${enumerar(conTitulo)}.`;
  return { momento: "tema-completado", texto };
}
