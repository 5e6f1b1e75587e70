import { irAAsignatura } from "../almacenes/index.ts";
import { abrirElCursoDe } from "./abrirElCursoDe.ts";

/** Lleva a lo que va a caer en una asignatura. */
export async function verPrevision(asignatura: number): Promise<void> {
  if (await abrirElCursoDe(asignatura)) irAAsignatura(asignatura, "caer");
}
