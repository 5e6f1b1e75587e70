import type { ApartadoEstudiable } from "../../../bridge/contrato/juegosDeVerbos.ts";
import { enumerar } from "../../../comun/texto/textos.ts";
import type { Contestada } from "./partidaEnMarcha.ts";

export interface FilaDelResumen extends ApartadoEstudiable {
  readonly estado: "acertada" | "a_medias" | "fallada" | "sin_preguntar";
  readonly juzgadoPorTi: boolean;
}

export const estadoPorApartado = (
  apartados: readonly ApartadoEstudiable[],
  contestadas: readonly Contestada[],
): FilaDelResumen[] =>
  apartados.map((apartado) => {
    const suyas = contestadas.filter((una) => una.apartado === apartado.numero);
    const todas = (resultado: Contestada["resultado"]) => suyas.every((una) => una.resultado === resultado);
    return {
      ...apartado,
      estado: suyas.length === 0 ? "sin_preguntar" : todas("bien") ? "acertada" : todas("mal") ? "fallada" : "a_medias",
      juzgadoPorTi: suyas.some(({ corrige }) => corrige === "tu"),
    };
  });

/** Lo que hay que repasar, antes lo que no se sabía. */
export function agruparApartados(filas: readonly FilaDelResumen[]) {
  const las = (estado: FilaDelResumen["estado"]) => filas.filter((fila) => fila.estado === estado);
  return {
    paraRepasar: [...las("fallada"), ...las("a_medias")],
    acertadas: las("acertada"),
    sinPreguntar: las("sin_preguntar"),
  };
}

const losApartados = (filas: readonly FilaDelResumen[]): string =>
  `${filas.length === 1 ? "el apartado" : "los apartados"} ${enumerar(filas.map(({ numero }) => numero))}`;

export function fraseDelResumen(filas: readonly FilaDelResumen[]): string {
  const { paraRepasar, acertadas, sinPreguntar } = agruparApartados(filas);
  if (paraRepasar.length === 0 && acertadas.length === 0) {
    return "No llegaste a contestar ninguna: esta pasada no dice nada de ningún apartado.";
  }
  const falladas = paraRepasar.filter(({ estado }) => estado === "fallada");
  const aMedias = paraRepasar.filter(({ estado }) => estado === "a_medias");
  const antesDeAMedias = falladas.length > 0 ? "Después" : "Para repasar";
  return [
    falladas.length > 0 && `Para repasar primero: ${losApartados(falladas)}.`,
    aMedias.length > 0 && `${antesDeAMedias}, lo que salió a medias: ${losApartados(aMedias)}.`,
    paraRepasar.length === 0 && "En esta pasada acertaste lo que salió.",
    sinPreguntar.length > 0 && "Lo que no llegó a salir no cuenta ni a favor ni en contra.",
  ]
    .filter(Boolean)
    .join(" ");
}
