import { hayAlgoEncima } from "../../kit/index.ts";
import { decirComoHaSalido } from "./decirComoHaSalido.ts";
import type { Redaccion } from "./redaccion.ts";

/** Lo recién escrito se abre solo, salvo que haya un diálogo abierto: a quien está editando un apunte no se le quita. */
export function abrirLoNuevo(redaccion: Redaccion | null, abrir: () => void): void {
  if (!hayAlgoEncima()) abrir();
  else if (redaccion) decirComoHaSalido(redaccion);
}
