import type { PruebaDeConexion } from "../../bridge/contrato/ia.ts";
import { ErrorDeUso } from "../../comun/errores.ts";
import { tieneClave } from "./claves.ts";
import { llamarIa } from "./llamarIa.ts";
import { proveedorActual } from "./proveedores.ts";

/** La llamada más corta que demuestra que la clave vale y el modelo contesta. */
export async function probarConexion(): Promise<PruebaDeConexion> {
  if (!tieneClave(proveedorActual())) throw new ErrorDeUso("Todavía no hay ninguna clave guardada.");
  const { modelo, texto, costeCentimos } = await llamarIa({
    funcion: "mensaje_del_dia",
    sistema: "Contesta con una sola palabra: bien.",
    bloques: [{ texto: "Di «bien»." }],
    maxTokens: 20,
  });
  return { modelo, respuesta: texto.trim().slice(0, 40), costeCentimos };
}
