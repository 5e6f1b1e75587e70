import { normalizarParaBuscar } from "../normalizarParaBuscar.ts";
import type { EntradaDeAyuda } from "./entrada.ts";

const PUNTOS_MINIMOS = 8;

const PALABRAS_VACIAS = new Set(
  (
    "el la lo los las un una unos unas de del al en con por para sin sobre y o que es se su sus mi mis me te le no si " +
    "ya mas como"
  ).split(" "),
);

/** Las entradas que mejor contestan a una pregunta hecha con las palabras de cada uno. */
export function buscarEnLaAyuda(entradas: readonly EntradaDeAyuda[], consulta: string, cuantas = 8): EntradaDeAyuda[] {
  const buscado = normalizarParaBuscar(consulta);
  const palabras = palabrasQueCuentan(buscado);
  if (palabras.length === 0) return [];
  return entradas
    .map((entrada) => ({ entrada, puntos: puntuar(entrada, palabras, buscado) }))
    .filter(({ puntos }) => puntos >= PUNTOS_MINIMOS)
    .sort((a, b) => b.puntos - a.puntos || a.entrada.titulo.localeCompare(b.entrada.titulo, "es"))
    .slice(0, cuantas)
    .map(({ entrada }) => entrada);
}

function palabrasQueCuentan(buscado: string): string[] {
  const palabras = buscado.split(/\s+/).filter((palabra) => palabra.length > 1);
  const llenas = palabras.filter((palabra) => !PALABRAS_VACIAS.has(palabra));
  return llenas.length > 0 ? llenas : palabras;
}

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
