import { buscarPorPuntos } from "../texto/buscarPorPuntos.ts";
import { normalizarParaBuscar } from "../texto/normalizarParaBuscar.ts";
import type { EntradaDeAyuda } from "./entrada.ts";

/** Salen en preguntas de cualquier cosa y están en muchos títulos: «pasar todo a otro ordenador» daba «Borrar todo». */
const DE_CUALQUIER_PREGUNTA =
  "esta este esto estas estos esa ese eso cuando cuanto cuanta cuantos cuantas cual cuales quien donde hay hace tiene " +
  "pasa fue son explicame todo toda todos todas";

/** Las entradas que mejor contestan a una pregunta hecha con las palabras de cada uno. */
export const buscarEnLaAyuda = (
  entradas: readonly EntradaDeAyuda[],
  consulta: string,
  cuantas = 8,
  mientrasSeEscribe = false,
): EntradaDeAyuda[] =>
  buscarPorPuntos(entradas, consulta, {
    puntuar,
    minimo: 8,
    cuantas,
    tambienVacias: DE_CUALQUIER_PREGUNTA,
    mientrasSeEscribe,
  });

function puntuar(entrada: EntradaDeAyuda, palabras: readonly string[], buscado: string): number {
  const titulo = normalizarParaBuscar(entrada.titulo);
  const claves = entrada.claves.map(normalizarParaBuscar);
  const texto = normalizarParaBuscar(
    [entrada.que, entrada.donde, entrada.porque ?? "", ...(entrada.como ?? [])].join(" "),
  );
  const deCadaPalabra = palabras.map(
    (palabra) =>
      puntosDelTitulo(titulo, palabra) + puntosDeLasClaves(claves, palabra) + (texto.includes(palabra) ? 2 : 0),
  );
  const deLaFrase = claves.some((clave) => clave.includes(buscado)) ? 16 : 0;
  return deCadaPalabra.reduce((suma, puntos) => suma + puntos, deLaFrase);
}

function puntosDelTitulo(titulo: string, palabra: string): number {
  if (titulo === palabra) return 20;
  if (titulo.startsWith(palabra)) return 12;
  return titulo.includes(palabra) ? 8 : 0;
}

function puntosDeLasClaves(claves: readonly string[], palabra: string): number {
  if (claves.includes(palabra)) return 16;
  return claves.some((clave) => clave.split(" ").includes(palabra)) ? 6 : 0;
}
