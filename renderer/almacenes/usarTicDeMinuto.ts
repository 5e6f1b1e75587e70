import { useEffect, useReducer } from "react";
import { leerMarcaDeTiempo } from "../../comun/tiempo/fechas.ts";

const UN_MINUTO = 60_000;
/** Un poco después del minuto justo, para que al mirar el reloj ya haya pasado. */
const MARGEN = 25;

/** Todos los relojes de la pantalla comparten un temporizador, que se para con la ventana oculta. */
const relojes = new Set<() => void>();
let desde = 0;
let temporizador: ReturnType<typeof setTimeout> | undefined;

function esperaHastaElMinuto(ahora: number, inicio: number): number {
  const pasado = (((ahora - inicio) % UN_MINUTO) + UN_MINUTO) % UN_MINUTO;
  return UN_MINUTO - pasado + MARGEN;
}

function armar(): void {
  clearTimeout(temporizador);
  if (document.visibilityState === "visible") {
    temporizador = setTimeout(avanzar, esperaHastaElMinuto(Date.now(), desde));
  }
}

function avanzar(): void {
  for (const mover of relojes) mover();
  armar();
}

function alCambiarLaVista(): void {
  if (document.visibilityState === "visible") avanzar();
  else clearTimeout(temporizador);
}

function apuntar(inicio: number, mover: () => void): () => void {
  if (relojes.size === 0) document.addEventListener("visibilitychange", alCambiarLaVista);
  relojes.add(mover);
  desde = inicio;
  armar();
  return () => {
    relojes.delete(mover);
    if (relojes.size > 0) return;
    clearTimeout(temporizador);
    document.removeEventListener("visibilitychange", alCambiarLaVista);
  };
}

/** Cambia cada vez que se cumple otro minuto entero desde `inicio`, la marca de tiempo en que empezó el reloj. */
export function usarTicDeMinuto(inicio: string | null): number {
  const [tic, mover] = useReducer((anterior: number) => anterior + 1, 0);
  useEffect(() => {
    if (inicio !== null) return apuntar(leerMarcaDeTiempo(inicio)?.getTime() ?? Date.now(), mover);
  }, [inicio]);
  return tic;
}
