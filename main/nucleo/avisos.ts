import type { Aviso } from "../../bridge/canal.ts";
import type { Pagina } from "../anfitrion/index.ts";
import { estaBloqueada } from "./bloqueo/estado.ts";

const paginas = new Set<Pagina>();

/** Cada página viva de la interfaz recibe los sucesos desde que se apunta hasta que se cierra. */
export function apuntarPagina(pagina: Pagina): void {
  paginas.add(pagina);
  pagina.once("cerrada", () => paginas.delete(pagina));
}

/** Empuja un suceso a todas las ventanas y dice a cuántas ha llegado. Bloqueada no sale nada, ni se guarda. */
export function avisarATodas<T>(aviso: Aviso<T>, ...carga: T extends void ? [] : [T]): number {
  if (estaBloqueada()) return 0;
  const vivas = [...paginas].filter((pagina) => pagina.viva);
  for (const pagina of vivas) pagina.avisar(aviso, carga[0] as T);
  return vivas.length;
}

/** Antes de bloquear o de salir: lo que el estudiante tiene a medio escribir se guarda, en un segundo como mucho. */
export async function guardarLoPendiente(): Promise<void> {
  await Promise.all([...paginas].map((pagina) => pagina.guardarLoPendiente()));
}
