import { createRequire } from "node:module";
import { expect, test } from "vitest";
import type { Valoracion } from "../../bridge/contrato/repaso.ts";
import { contarDiasEntre, hoy } from "../../comun/tiempo/fechas.ts";
import { programarRepaso, RETENCION_OBJETIVO, tarjetaNueva } from "./planificador.ts";

interface Memoria {
  readonly stability: number;
  readonly difficulty: number;
}
type Nota = "again" | "hard" | "good" | "easy";
interface Juez {
  nextStates(memoria: Memoria | null, retencion: number, dias: number): Record<Nota, { readonly memory: Memoria }>;
}

/** La misma memoria escrita por otros, en otro lenguaje. Sólo se publica para algunos sistemas. */
function buscarJuez(): Juez | null {
  try {
    const modulo = createRequire(import.meta.url)("@open-spaced-repetition/binding-linux-x64-gnu") as {
      FSRSBinding: new () => Juez;
    };
    return new modulo.FSRSBinding();
  } catch {
    return null;
  }
}

test("la memoria de una tarjeta es la que calcula otra implementación, respuesta a respuesta", ({ skip }) => {
  const juez = buscarJuez();
  if (!juez) return skip("el juez, @open-spaced-repetition/binding, no se instala en este sistema");
  let semilla = 7;
  const alAzar = (cuantos: number) => (semilla = (semilla * 48_271) % 2_147_483_647) % cuantos;

  for (let tarjeta = 0; tarjeta < 200; tarjeta += 1) {
    let momento = new Date(2026, 0, 5, 17);
    let campos = tarjetaNueva(momento);
    let memoria: Memoria | null = null;
    for (let respuesta = 0; respuesta < 10; respuesta += 1) {
      const valoracion = (alAzar(4) + 1) as Valoracion;
      const antes = campos.ultimo_repaso === null ? momento : new Date(campos.ultimo_repaso);
      const suyo = juez.nextStates(memoria, RETENCION_OBJETIVO, contarDiasEntre(hoy(antes), hoy(momento)));
      memoria = suyo[(["again", "hard", "good", "easy"] as const)[valoracion - 1]!].memory;
      campos = programarRepaso(campos, valoracion, momento);
      expect(campos.estabilidad! / memoria.stability, `tarjeta ${tarjeta}, respuesta ${respuesta}`).toBeCloseTo(1, 4);
      expect(campos.dificultad).toBeCloseTo(memoria.difficulty, 4);
      momento = new Date(campos.vence_en!);
      momento.setDate(momento.getDate() + alAzar(5)); // no siempre se repasa el día que toca
    }
  }
});
