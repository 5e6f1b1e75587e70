import { type ClaveDeJuegoDeMateria, JUEGOS_DE_MATERIAS } from "../../../comun/juegos/claves.ts";
import { recordando } from "../../../comun/recordar.ts";
import type { ModuloDeMateria } from "../../materias/index.ts";
import { MOTORES_DE_BIOLOGIA } from "./biologia/motores.ts";
import { MOTORES_DE_ESTADISTICA } from "./estadistica/motores.ts";
import type { MotorDeJuego, PreguntaDeJuegoDeMateria } from "./pregunta.ts";

const MOTORES: Readonly<Record<ClaveDeJuegoDeMateria, MotorDeJuego>> = {
  ...MOTORES_DE_BIOLOGIA,
  ...MOTORES_DE_ESTADISTICA,
};

const clavesDe = recordando((modulo: ModuloDeMateria) =>
  recordando((juego: ClaveDeJuegoDeMateria) => MOTORES[juego].claves(modulo)),
);

/** Las preguntas que hay de un juego. Sacarlas cuesta, y no cambian mientras no cambie el temario. */
export const clavesDelJuego = (juego: ClaveDeJuegoDeMateria, modulo: ModuloDeMateria): readonly string[] =>
  clavesDe(modulo)(juego);

export function preguntaPorClave(clave: string, modulo: ModuloDeMateria): PreguntaDeJuegoDeMateria | null {
  const prefijo = clave.split("|", 1)[0];
  const juego = JUEGOS_DE_MATERIAS.find((uno) => MOTORES[uno].prefijo === prefijo);
  if (!juego || !clavesDelJuego(juego, modulo).includes(clave)) return null;
  return MOTORES[juego].pregunta(clave, modulo);
}
