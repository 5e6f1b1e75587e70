import { borrarFilaDelDia, devolverLoQueNoEsDeLaHoja, type FilaDelDiario, filaDelDia, hayEntrada } from "./dias.ts";
import { anadirFoto, borrarFicheros, ficherosDelDia, leerFichero } from "./fotos.ts";

/**
 * Quien selecciona todo para escribir el día de nuevo lo deja un momento en blanco, y un día en blanco se borra. Lo que
 * no estaba en la hoja espera aquí a que vuelva a escribir.
 */
let vaciado: { readonly dia: FilaDelDiario; readonly fotos: Promise<(Uint8Array | null)[]> } | null = null;

/** Borra el día, con sus fotos. Dice si estaba escrito. */
export async function borrarDia(fecha: string): Promise<boolean> {
  olvidarLoVaciado();
  const estaba = hayEntrada(fecha);
  const ficheros = ficherosDelDia(fecha);
  borrarFilaDelDia(fecha);
  await borrarFicheros(ficheros);
  return estaba;
}

export async function vaciarDia(fecha: string): Promise<void> {
  const dia = filaDelDia(fecha);
  if (!dia) return;
  const ficheros = ficherosDelDia(fecha);
  const fotos = Promise.all(ficheros.map(leerFichero));
  borrarFilaDelDia(fecha);
  vaciado = { dia, fotos };
  await fotos;
  await borrarFicheros(ficheros);
}

export async function devolverLoVaciado(fecha: string): Promise<void> {
  if (vaciado?.dia.fecha !== fecha) return;
  const { dia, fotos } = vaciado;
  vaciado = null;
  devolverLoQueNoEsDeLaHoja(dia);
  for (const foto of await fotos) {
    if (foto) await anadirFoto(fecha, foto).catch((fallo: unknown) => console.error("[diario] una foto menos:", fallo));
  }
}

/** Al mirar otro día, o al borrar uno a propósito, ya no espera nada. */
export function olvidarLoVaciado(salvoElDe?: string): void {
  if (vaciado?.dia.fecha !== salvoElDe) vaciado = null;
}
