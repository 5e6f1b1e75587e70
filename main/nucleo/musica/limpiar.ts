import { esAppDeMusica, leerNombreDeLista } from "../../../comun/sonido/musica.ts";
import type { PistaOida } from "./adaptador.ts";

const LISTAS_COMO_MUCHO = 200;
const UNA_SEMANA = 604_800;

/** Lo que cuenta el reproductor viene de fuera: aquí se queda en algo que se puede enseñar, o en nada. */
export function normalizarLoQueSuena(valor: unknown): PistaOida | null {
  if (typeof valor !== "object" || valor === null) return null;
  const { hay, app, estado, titulo, artista, album, ...tiempos } = valor as Record<string, unknown>;
  if (hay !== true || !esAppDeMusica(app) || (estado !== "playing" && estado !== "paused")) return null;
  const duracion = leerSegundos(tiempos["duracion"]) || null;
  const posicion = leerSegundos(tiempos["posicion"]);
  return {
    app,
    sonando: estado === "playing",
    titulo: limpiarTexto(titulo) || "Sin título",
    artista: limpiarTexto(artista),
    album: limpiarTexto(album),
    duracion,
    posicion: posicion !== null && duracion !== null ? Math.min(posicion, duracion) : posicion,
  };
}

const limpiarTexto = (valor: unknown): string =>
  typeof valor === "string"
    ? valor
        .replace(/[\p{Cc}\s]+/gu, " ")
        .trim()
        .slice(0, 300)
    : "";

/** Según el idioma del ordenador, el decimal llega con coma. */
function leerSegundos(valor: unknown): number | null {
  const numero = typeof valor === "string" && valor.trim() !== "" ? Number(valor.replace(",", ".")) : valor;
  return typeof numero === "number" && numero >= 0 && numero < UNA_SEMANA ? numero : null;
}

export const limpiarListas = (valor: unknown): string[] =>
  Array.isArray(valor)
    ? [...new Set(valor.map(leerNombreDeLista).filter((nombre) => nombre !== null))].slice(0, LISTAS_COMO_MUCHO)
    : [];
