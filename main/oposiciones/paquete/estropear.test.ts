import { expect, test } from "vitest";
import type { PaqueteDeOposicion } from "../../../bridge/contrato/paqueteDeOposicion.ts";
import { ficheroDeOposicion, oposicionDePrueba } from "../../../pruebas/oposicionDePrueba.ts";
import { corregirPrueba, partesConPuntos } from "../corregirPrueba.ts";
import { pruebaDeExamen, pruebaDeSupuesto } from "../examenes.ts";
import { solucionDeExamen } from "../preguntas.ts";
import { formatosDeSimulacro } from "../simulacros/formatos.ts";
import { montarSimulacro } from "../simulacros/montar.ts";
import { leerPaqueteDeOposicion } from "./leerPaquete.ts";
import { resumenDelPaquete } from "./resumenDelPaquete.ts";

const MALOS: readonly unknown[] = [
  undefined,
  null,
  true,
  0,
  -1,
  1.5,
  1e308,
  "",
  " ",
  "constructor",
  "__proto__",
  "<svg onload=alert(1)>",
  "x".repeat(5000),
  [],
  {},
];

/** Cada copia, con un sitio cambiado por cada valor malo, también los que no son hojas. */
function* copiasEstropeadas(original: object): Generator<{ readonly sitio: string; readonly copia: string }> {
  const paquete = structuredClone(original);
  function* recorrer(dentro: Record<string, unknown>, ruta: string): Generator<string> {
    for (const campo of Object.keys(dentro)) {
      const bueno = dentro[campo];
      for (const malo of MALOS) {
        dentro[campo] = malo;
        yield `${ruta}.${campo} = ${JSON.stringify(malo)?.slice(0, 30)}`;
      }
      dentro[campo] = bueno;
      if (typeof bueno === "object" && bueno !== null) {
        yield* recorrer(bueno as Record<string, unknown>, `${ruta}.${campo}`);
      }
    }
  }
  for (const sitio of recorrer(paquete as Record<string, unknown>, "")) {
    yield { sitio, copia: ficheroDeOposicion(paquete) };
  }
}

/** Lo que hace quien estudia con él. */
function usar(paquete: PaqueteDeOposicion): void {
  resumenDelPaquete(paquete);
  for (const formato of formatosDeSimulacro(paquete)) montarSimulacro(paquete, formato, () => 0.5);
  for (const supuesto of paquete.supuestos) pruebaDeSupuesto(supuesto, "ca");
  for (const examen of paquete.examenes) {
    const { que, referencia, penalizacion } = pruebaDeExamen(examen);
    const preguntas = examen.preguntas.map((pregunta) => solucionDeExamen(examen, pregunta));
    const elegidas = new Map(preguntas.map(({ ref }) => [ref, "a"] as const));
    const { nota } = corregirPrueba({
      que,
      referencia,
      penalizacion,
      preguntas,
      elegidas,
      convocatoria: partesConPuntos(paquete),
    });
    if (!(nota >= 0 && nota <= 10)) throw new Error(`Nota ${nota}`);
  }
}

test("de miles de copias estropeadas de un paquete bueno, ninguna rompe nada: o se dice qué está mal, o se puede estudiar", () => {
  const rotas: string[] = [];
  let admitidas = 0;
  for (const { sitio, copia } of copiasEstropeadas(oposicionDePrueba())) {
    try {
      const { paquete, problemas } = leerPaqueteDeOposicion(copia);
      if (paquete) usar(paquete);
      else if (problemas.length === 0 || problemas.join().length > 100_000) throw new Error("No se explica");
      if (paquete) admitidas += 1;
    } catch (fallo) {
      rotas.push(`${sitio}: ${String(fallo)}`);
    }
  }
  expect(rotas).toEqual([]);
  expect(admitidas).toBeGreaterThan(100); // si no, no se habría estudiado con ninguna
});
