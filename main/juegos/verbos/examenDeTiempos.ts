import { setImmediate as cederElTurno } from "node:timers/promises";
import type { ApartadoEstudiable } from "../../../bridge/contrato/juegosDeVerbos.ts";
import { type Azar, barajarCon } from "../../../comun/azar.ts";
import type { MaterialDeVerbos } from "./material/material.ts";
import { MOTORES, sembrarPregunta } from "./motores/index.ts";
import type { PreguntaEntera } from "./motores/pregunta.ts";

interface PreguntaDelExamen {
  readonly apartado: ApartadoEstudiable;
  readonly pregunta: PreguntaEntera;
}

/** Una pregunta de cada apartado que tenga alguna, de cualquiera de los juegos. Van en el orden del temario. */
export async function examenDeTiempos(material: MaterialDeVerbos, azar: Azar): Promise<PreguntaDelExamen[]> {
  const deCadaApartado = clavesPorApartado(material);
  const cuantas = ({ numero }: ApartadoEstudiable) => deCadaApartado.get(numero)?.flat().length ?? 0;
  const tachados = new Set<string>();
  const elegidas = new Map<string, PreguntaEntera>();
  // Elige antes quien tiene menos donde elegir: si no, otro se lleva su única pregunta.
  for (const { numero } of material.apartados.toSorted((a, b) => cuantas(a) - cuantas(b))) {
    const juegos = barajarCon(deCadaApartado.get(numero) ?? [], azar);
    const claves = juegos.flatMap((suyas) => barajarCon(suyas, azar));
    const pregunta = primeraQueVale(claves, material, azar, tachados) ?? primeraQueVale(claves, material, azar);
    if (pregunta) elegidas.set(numero, pregunta);
    for (const tachado of pregunta?.tachados ?? []) tachados.add(tachado);
    await cederElTurno();
  }
  return material.apartados.flatMap((apartado) => {
    const pregunta = elegidas.get(apartado.numero);
    return pregunta ? [{ apartado, pregunta }] : [];
  });
}

/** Las de cada juego van aparte: así uno con mil formas no deja sin salir al que tiene dos preguntas. */
function clavesPorApartado(material: MaterialDeVerbos): ReadonlyMap<string, string[][]> {
  const porApartado = new Map<string, string[][]>();
  for (const { claves } of Object.values(MOTORES)) {
    const sueltas = claves(material, null).flatMap(({ clave, apartados }) =>
      apartados.map((numero) => ({ clave, numero })),
    );
    for (const [numero, suyas] of Map.groupBy(sueltas, (una) => una.numero)) {
      const delJuego = suyas.map(({ clave }) => clave);
      porApartado.set(numero, [...(porApartado.get(numero) ?? []), delJuego]);
    }
  }
  return porApartado;
}

function primeraQueVale(
  claves: readonly string[],
  material: MaterialDeVerbos,
  azar: Azar,
  tachados: ReadonlySet<string> = new Set(),
): PreguntaEntera | null {
  for (const clave of claves) {
    const pregunta = sembrarPregunta(clave, material, azar);
    if (pregunta && !pregunta.tachados?.some((tachado) => tachados.has(tachado))) return pregunta;
  }
  return null;
}
