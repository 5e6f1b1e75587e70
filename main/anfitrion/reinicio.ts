import { spawn } from "node:child_process";

let atenderReinicio = () => {};

/** Se apunta quien sabe cerrar el programa en orden. */
export function alPedirReinicio(atender: () => void): void {
  atenderReinicio = atender;
}

/** Cierra ORVELA y la vuelve a abrir. Es para quien le acaba de cambiar los datos por debajo. */
export const reiniciarPrograma = (): void => atenderReinicio();

/** Abre otra igual que ésta. Su turno tiene que estar ya libre, o se cerraría al encontrarla. */
export function abrirOtraIgual(): void {
  const argumentos = [...process.execArgv, ...process.argv.slice(1)];
  spawn(process.execPath, argumentos, { stdio: "inherit", detached: true }).unref();
}
