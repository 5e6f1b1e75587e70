import type { CorreccionDelTest, ReglaDeCorreccion } from "../../../bridge/contrato/materias.ts";

interface PreguntaPuntuada {
  readonly puntos: number;
  readonly test: boolean;
  /** Del test; nada si no se ha hecho. */
  readonly resultado: CorreccionDelTest["resultado"] | null;
  /** Los que se ha puesto quien ha escrito. */
  readonly propios: number | null;
}

interface NotaDeLaParte {
  readonly aciertos: number;
  readonly errores: number;
  readonly enBlanco: number;
  readonly porHacer: number;
  readonly deLosAciertos: number;
  readonly descuentoPorErrores: number;
  readonly propios: number;
  readonly descuentoPorFaltas: number;
  readonly bruto: number;
  readonly nota: number;
}

/** En centésimas enteras: sumando decimales, 0,1 tres veces no son 0,3. */
const enCentesimas = (puntos: number) => Math.round(puntos * 100);

/** La nota de una parte del examen con su regla oficial. */
export function puntosDeLaParte(
  { porError, suelo, porFalta }: ReglaDeCorreccion,
  preguntas: readonly PreguntaPuntuada[],
  faltas: number,
  examen: string,
): NotaDeLaParte {
  const tests = preguntas.filter(({ test }) => test);
  const cuantas = (resultado: PreguntaPuntuada["resultado"]) => tests.filter((una) => una.resultado === resultado);
  const escritas = preguntas.filter(({ test }) => !test);
  const sumar = (puntos: readonly number[]) => puntos.reduce((total, uno) => total + enCentesimas(uno), 0);

  const deLosAciertos = sumar(cuantas("acierto").map(({ puntos }) => puntos));
  const descuentoPorErrores = cuantas("error").length * enCentesimas(porError ?? 0);
  const propios = sumar(escritas.map((una) => una.propios ?? 0));
  const contadas = Number.isInteger(faltas) && faltas > 0 ? faltas * enCentesimas(porFalta?.puntos ?? 0) : 0;
  const descuentoPorFaltas = Math.min(contadas, enCentesimas(porFalta?.topes[examen] ?? Infinity));
  const bruto = deLosAciertos - descuentoPorErrores + propios - descuentoPorFaltas;
  return {
    aciertos: cuantas("acierto").length,
    errores: cuantas("error").length,
    enBlanco: cuantas("blanco").length,
    porHacer: cuantas(null).length + escritas.filter((una) => una.propios === null).length,
    deLosAciertos: deLosAciertos / 100,
    descuentoPorErrores: descuentoPorErrores / 100,
    propios: propios / 100,
    descuentoPorFaltas: descuentoPorFaltas / 100,
    bruto: bruto / 100,
    nota: (suelo === null ? bruto : Math.max(bruto, enCentesimas(suelo))) / 100,
  };
}
