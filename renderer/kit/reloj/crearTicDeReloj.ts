interface FuenteDeHora<T> {
  ahora(): number;
  programar(accion: () => void, espera: number): T;
  cancelar(temporizador: T): void;
}

const relojDelSistema: FuenteDeHora<ReturnType<typeof setTimeout>> = {
  ahora: () => Date.now(),
  programar: (accion, espera) => setTimeout(accion, espera),
  cancelar: (temporizador) => clearTimeout(temporizador),
};

/** Los temporizadores pueden adelantarse unos milisegundos: sin margen, las once saldrían todavía como las 10:59. */
const MARGEN = 25;

/** Llama en el acto y, desde ahí, justo después de cada vuelta entera del periodo. */
export function crearTicDeReloj<T = ReturnType<typeof setTimeout>>(
  periodo: number,
  alTocar: (ahora: number) => void,
  fuente: FuenteDeHora<T> = relojDelSistema as unknown as FuenteDeHora<T>,
) {
  let pendiente: T | null = null;

  function parar(): void {
    if (pendiente !== null) fuente.cancelar(pendiente);
    pendiente = null;
  }
  function arrancar(): void {
    parar();
    const ahora = fuente.ahora();
    const pasado = ((ahora % periodo) + periodo) % periodo;
    pendiente = fuente.programar(arrancar, periodo - pasado + MARGEN);
    alTocar(ahora);
  }
  return { arrancar, parar, resincronizar: arrancar, enMarcha: () => pendiente !== null };
}
