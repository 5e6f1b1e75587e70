import { createHash } from "node:crypto";
import { defineConfig } from "vitest/config";
import { BaseSequencer, type TestSpecification } from "vitest/node";
import { CON_TEXTOS } from "./tools/conTextos.ts";

/** Tardan mucho más de lo que ocupan, y van delante: empezadas las últimas, las demás acabarían mucho antes que ellas. */
const LARGAS = /\/(jueces|copias\/copias|drive|fichero|cola|extraer|todosLosAjustes|preguntasPropias)\.test\.ts$/;

/** Las que transcriben van casi al final: las primeras esperarían a que se compile el programa, con el sitio ocupado. */
const LAS_QUE_TRANSCRIBEN = /grabaciones\.test\.ts$/;
const DETRAS_DE_ELLAS = 8;

/** Las del programa entero, las largas primero, para no acabar esperando a una sola; las demás, barajadas. */
class Orden extends BaseSequencer {
  override async sort(ficheros: TestSpecification[]): Promise<TestSpecification[]> {
    const { seed } = this.ctx.config.sequence;
    const suerte = ({ moduleId }: TestSpecification) => createHash("sha1").update(`${seed}${moduleId}`).digest("hex");
    const barajados = ficheros.map((fichero) => [suerte(fichero), fichero] as const);
    barajados.sort(([una], [otra]) => (una < otra ? -1 : 1));
    const largosPrimero = await super.sort(ficheros.filter(({ project }) => project.name === "extremo"));
    const transcriben = largosPrimero.filter(({ moduleId }) => LAS_QUE_TRANSCRIBEN.test(moduleId));
    const enSuOrden = largosPrimero
      .filter((uno) => !transcriben.includes(uno))
      .toSpliced(-DETRAS_DE_ELLAS, 0, ...transcriben);
    const delNucleo = barajados.map(([, fichero]) => fichero).filter((uno) => !largosPrimero.includes(uno));
    const esLarga = ({ moduleId }: TestSpecification) => Number(LARGAS.test(moduleId));
    return [...delNucleo, ...enSuOrden].sort((una, otra) => esLarga(otra) - esLarga(una));
  }
}

/** Los textos que van dentro del programa, como los mete `rolldown.config.ts`. */
const TEXTOS = {
  name: "textos",
  enforce: "pre" as const,
  transform: (codigo: string, id: string) =>
    id.endsWith(".md") ? { code: `export default ${JSON.stringify(codigo)}`, map: null } : null,
};

/**
 * Van con las del programa entero: las grabaciones se convierten en una página suya, y lo que se mueve en el Centro de
 * Control al abrirlo se mira sin tantas pruebas a la vez.
 */
const CON_VENTANA = ["main/biblioteca/grabaciones/grabaciones.test.ts", "pruebas/centroDeControl.test.ts"];

/**
 * Las del programa entero van con el reloj de verdad. En esta zona es mediodía: ninguna ve cambiar el día a medias, ni se
 * encuentra con que hoy ya no queda tiempo para nada.
 */
const HORAS_HASTA_MEDIODIA = 12 - new Date().getUTCHours();
const DONDE_ES_MEDIODIA = `Etc/GMT${HORAS_HASTA_MEDIODIA > 0 ? "-" : "+"}${Math.abs(HORAS_HASTA_MEDIODIA)}`;

export default defineConfig({
  plugins: [TEXTOS],
  test: {
    isolate: false,
    // Node quita los tipos de cada hilo con WebAssembly, y al recoger su código con varios hilos a la vez se cae entero.
    execArgv: ["--no-wasm-code-gc"],
    env: CON_TEXTOS,
    silent: "passed-only",
    // Con el ordenador muy ocupado todo tarda diez veces más. Los plazos sólo están para lo que se cuelga.
    testTimeout: 300_000,
    hookTimeout: 300_000,
    expect: { poll: { timeout: 60_000 } },
    sequence: { sequencer: Orden },
    projects: [
      {
        extends: true,
        test: {
          name: "nucleo",
          include: ["{bridge,comun,main}/**/*.test.ts", "renderer/**/*.test.{ts,tsx}", "pruebas/*.test.ts"],
          exclude: CON_VENTANA,
          // Ninguna prueba puede pasar gracias a lo que ha dejado puesto otra.
          sequence: { groupOrder: 0, shuffle: true },
        },
      },
      {
        extends: true,
        test: {
          name: "extremo",
          include: ["pruebas/extremo/*.test.ts", ...CON_VENTANA],
          env: { TZ: DONDE_ES_MEDIODIA },
          globalSetup: "tools/preparar.mjs", // estas pruebas abren el programa entero, tal como está escrito ahora
          maxWorkers: "50%", // cada una mueve cinco o seis procesos: con más a la vez se estorban y no acaban antes
          sequence: { groupOrder: 1 },
        },
      },
    ],
  },
});
