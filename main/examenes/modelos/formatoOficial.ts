import type { FormatoOficialDeTest } from "../../../bridge/contrato/examenes.ts";
import type { BloqueDeModelo, ModeloDeExamen } from "../../../bridge/contrato/modelos.ts";
import { describirPenalizacion } from "../../../comun/examen/penalizaciones.ts";
import { conComa } from "../../../comun/texto/numeros.ts";

const PREGUNTAS_MAXIMAS = 100;
const MINUTOS_MAXIMOS = 240;

/** El test de un examen oficial, con lo que de él no se sabe o no se puede hacer aquí. Nada si no lleva test. */
export function formatoOficialDeTest(modelo: ModeloDeExamen): FormatoOficialDeTest | null {
  if (modelo.formato !== "test" && modelo.formato !== "mixto") return null;
  const delTest =
    modelo.formato === "test" ? modelo.bloques : modelo.bloques.filter(({ formato }) => formato === "test");
  const medidas = modelo.formato === "test" ? medidasDelTest(modelo) : medidasDeLosBloques(delTest);
  // Un modelo puede decir 10,5 preguntas, y un examen de 10,5 no se puede montar.
  const cuantas = medidas.cuantas && Math.floor(medidas.cuantas);
  const { minutos, aviso } = medidas;
  return {
    nombre: modelo.nombre,
    fuente: modelo.fuente,
    verificado_en: modelo.verificado_en,
    cuantas,
    minutos,
    ...restaDelFormato(modelo.penaliza, delTest),
    aviso: [aviso, ...avisosDeLimites(cuantas, minutos)].filter(Boolean).join(" "),
  };
}

interface Medidas {
  readonly cuantas: number | null;
  readonly minutos: number | null;
  readonly aviso: string;
}

const medidasDelTest = ({ cuantas, minutos }: ModeloDeExamen): Medidas => ({
  cuantas,
  minutos,
  aviso: cuantas === null ? "El modelo no dice cuántas preguntas tiene." : "",
});

function medidasDeLosBloques(delTest: readonly BloqueDeModelo[]): Medidas {
  if (delTest.length === 0) {
    const aviso =
      "El formato es mixto y ningún bloque dice que sea de test, así que no se sabe cuántas preguntas ni cuánto tiempo " +
      "son del test.";
    return { cuantas: null, minutos: null, aviso };
  }
  const cuantas = sumarSiEstanTodas(delTest.map((bloque) => bloque.cuantas));
  return {
    cuantas,
    minutos: sumarSiEstanTodas(delTest.map((bloque) => bloque.minutos)),
    aviso: cuantas === null ? "Algún bloque de test no dice cuántas preguntas tiene." : "",
  };
}

const sumarSiEstanTodas = (cifras: readonly (number | undefined)[]): number | null =>
  cifras.every(Boolean) ? cifras.reduce<number>((suma, cifra) => suma + cifra!, 0) : null;

type Resta = Pick<FormatoOficialDeTest, "penaliza_fallo" | "penalizacion">;

/** Sólo se aplica una resta que se sabe que es parte de un acierto; lo que no está claro no le quita nota a nadie. */
function restaDelFormato(penaliza: number | null, delTest: readonly BloqueDeModelo[]): Resta {
  const deLosBloques = delTest.flatMap((bloque) => bloque.penaliza ?? []);
  if (deLosBloques.some((resta) => penaliza === null || Math.abs(resta - penaliza) > 0.0001)) {
    const valores = [...new Set(deLosBloques)].map(conComa).join(" o ");
    const donde = delTest.length === 1 ? "su bloque de test" : "sus bloques de test";
    const penalizacion =
      `El formato dice que en ${donde} cada fallo resta ${valores}, pero no dice si son puntos o una parte del valor de ` +
      "un acierto. No se aplica: los fallos no restan.";
    return { penaliza_fallo: null, penalizacion };
  }
  if (penaliza === null) {
    const penalizacion = "El formato no dice si los fallos restan, así que no se aplica ninguna resta.";
    return { penaliza_fallo: null, penalizacion };
  }
  if (penaliza === 0) return { penaliza_fallo: 0, penalizacion: "Los fallos no restan: lo dice el formato." };
  if (penaliza <= 1) {
    const penalizacion = `Cada fallo resta ${describirPenalizacion(penaliza)}. En blanco no resta.`;
    return { penaliza_fallo: penaliza, penalizacion };
  }
  const penalizacion =
    `El formato dice que cada fallo resta ${conComa(penaliza)}, y eso no puede ser una parte del valor de un ` +
    "acierto. No se aplica: los fallos no restan.";
  return { penaliza_fallo: null, penalizacion };
}

function avisosDeLimites(cuantas: number | null, minutos: number | null): string[] {
  return [
    (cuantas ?? 0) > PREGUNTAS_MAXIMAS
      ? `El examen oficial tiene ${cuantas} preguntas, y aquí se montan como mucho ${PREGUNTAS_MAXIMAS}.`
      : "",
    (minutos ?? 0) > MINUTOS_MAXIMOS
      ? `El examen oficial dura ${minutos} minutos, y aquí el tiempo llega como mucho a ${MINUTOS_MAXIMOS}.`
      : "",
  ];
}
