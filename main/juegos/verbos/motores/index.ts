import type { Azar } from "../../../../comun/azar.ts";
import type { ClaveDeJuegoDeVerbos } from "../../../../comun/juegos/claves.ts";
import { type LenguaDeVerbos, LENGUAS } from "../../../../comun/verbos/lenguas.ts";
import type { MaterialDeVerbos } from "../material/material.ts";
import { delTemario } from "./delTemario.ts";
import { deUnaLenguaAOtra } from "./deUnaLenguaAOtra.ts";
import { laIntrusa } from "./laIntrusa.ts";
import type { MotorDeJuego, PreguntaEntera } from "./pregunta.ts";
import { queFormaEs } from "./queFormaEs.ts";
import { queTiempoPide } from "./queTiempoPide.ts";
import { tablaConAgujeros } from "./tablaConAgujeros.ts";

// No se guarda ninguna partida: cada pregunta viaja como una clave que la dice entera, y se rehace al contestarla.

export const MOTORES: Readonly<Record<ClaveDeJuegoDeVerbos, MotorDeJuego>> = {
  del_temario: delTemario,
  tabla_con_agujeros: tablaConAgujeros,
  que_forma_es: queFormaEs,
  la_intrusa: laIntrusa,
  que_tiempo_pide: queTiempoPide,
  de_una_lengua_a_otra: deUnaLenguaAOtra,
};

const LARGO_DE_LA_CLAVE = 400;

const motorDe = (clave: string): MotorDeJuego | undefined =>
  Object.values(MOTORES).find(({ letra }) => clave.startsWith(`${letra}|`));

/** Las lenguas que nombra una clave: la suya y, si compara dos, la otra. Ninguna, si no es de ninguna pregunta. */
export function lenguasDeLaClave(clave: string): LenguaDeVerbos[] {
  const motor = clave.length <= LARGO_DE_LA_CLAVE ? motorDe(clave) : undefined;
  const [, suya, otra] = clave.split("|");
  const nombradas = motor === deUnaLenguaAOtra ? [suya, otra] : [suya];
  const lenguas = nombradas.flatMap((una) => LENGUAS.find((lengua) => lengua === una) ?? []);
  return motor && lenguas.length === nombradas.length ? lenguas : [];
}

/** Una de las preguntas que caben en esa clave. */
export function sembrarPregunta(clave: string, material: MaterialDeVerbos, azar: Azar): PreguntaEntera | null {
  const sembrar = motorDe(clave)?.sembrar;
  const sembrada = sembrar ? sembrar(clave, material, azar) : clave;
  return sembrada === null ? null : preguntaDesdeClave(sembrada, material);
}

export function preguntaDesdeClave(clave: string, material: MaterialDeVerbos): PreguntaEntera | null {
  const motor = motorDe(clave);
  return motor && clave.split("|").length === motor.campos ? motor.pregunta(clave, material) : null;
}
