/** Quien reproduce repite que suena cada 30 segundos; pasado este rato sin repetirlo, se da por callado. */
const VENTANA_DE_SONIDO = 90_000;

let sonandoHasta = 0;
let ultimoSonido = 0;

/** Escuchar una clase es estar usando el ordenador: mientras suena no se bloquea sola. */
export function apuntarSonido(suena: boolean, ahora = Date.now()): void {
  if (suena || estaSonando(ahora)) ultimoSonido = ahora;
  sonandoHasta = suena ? ahora + VENTANA_DE_SONIDO : 0;
}

/** Un reloj atrasado no alarga la ventana. */
export const estaSonando = (ahora: number): boolean =>
  ahora < sonandoHasta && sonandoHasta - ahora <= VENTANA_DE_SONIDO;

export const segundosSinSonido = (ahora: number): number =>
  ultimoSonido === 0 || ultimoSonido > ahora ? Infinity : (ahora - ultimoSonido) / 1000;

export function olvidarSonido(): void {
  sonandoHasta = 0;
}
