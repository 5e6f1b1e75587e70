// Qué ejercicios hace quien se examina, de los que trae el examen. Una pieza es un ejercicio o una de sus opciones.

type Opcion = "A" | "B";

interface Ejercicio {
  readonly numero: number;
  readonly puntos: number;
  readonly eleccion: readonly Opcion[] | null;
}

interface Parte {
  readonly nombre: string;
  readonly ejercicios: readonly number[];
  readonly elige: number;
}

export interface PiezaElegible {
  readonly clave: string;
  readonly numero: number;
  readonly opcion: Opcion | null;
  readonly puntos: number;
}

interface EstadoDeLaEleccion {
  readonly partes: readonly {
    readonly nombre: string;
    readonly elige: number;
    readonly de: number;
    readonly elegidas: number;
    readonly piezas: readonly PiezaElegible[];
  }[];
  readonly completa: boolean;
  /** Lo más que se puede sacar con lo elegido. */
  readonly posible: number;
}

const enMilesimas = (puntos: number) => Math.round(puntos * 1000) / 1000;
const sumar = (puntos: readonly number[]) => enMilesimas(puntos.reduce((total, uno) => total + uno, 0));

/** «1A», «6». */
export const claveDeEjercicio = (numero: number, opcion: Opcion | null): string => `${numero}${opcion ?? ""}`;

export const piezasElegibles = (estructura: readonly Ejercicio[], parte: Pick<Parte, "ejercicios">): PiezaElegible[] =>
  parte.ejercicios.flatMap((numero) => {
    const ejercicio = estructura.find((uno) => uno.numero === numero);
    return ejercicio
      ? (ejercicio.eleccion ?? [null]).map((opcion) => ({
          clave: claveDeEjercicio(numero, opcion),
          numero,
          opcion,
          puntos: ejercicio.puntos,
        }))
      : [];
  });

const parteDeLaPieza = <P extends Parte>(estructura: readonly Ejercicio[], partes: readonly P[], pieza: string) =>
  partes.find((parte) => piezasElegibles(estructura, parte).some(({ clave }) => clave === pieza));

export const eleccionPorDefecto = (estructura: readonly Ejercicio[], partes: readonly Parte[]): string[] =>
  partes.flatMap((parte) =>
    piezasElegibles(estructura, parte)
      .slice(0, parte.elige)
      .map(({ clave }) => clave),
  );

/** Lo elegido después de pulsar una pieza. Si su parte ya está llena, no entra: hay que quitar otra antes. */
export function alternarPieza(
  estructura: readonly Ejercicio[],
  partes: readonly Parte[],
  elegidas: readonly string[],
  pieza: string,
): readonly string[] {
  const parte = parteDeLaPieza(estructura, partes, pieza);
  if (!parte) return elegidas;
  const suyas = piezasElegibles(estructura, parte).map(({ clave }) => clave);
  if (suyas.length === parte.elige) return elegidas;
  const deLaParte = elegidas.filter((clave) => suyas.includes(clave));
  if (deLaParte.includes(pieza)) return parte.elige === 1 ? elegidas : elegidas.filter((clave) => clave !== pieza);
  if (parte.elige === 1) return [...elegidas.filter((clave) => !suyas.includes(clave)), pieza];
  return deLaParte.length >= parte.elige ? elegidas : [...elegidas, pieza];
}

/** Mete una pieza en lo elegido pase lo que pase: si su parte está llena, sale la que se eligió antes. */
export function ponerPieza(
  estructura: readonly Ejercicio[],
  partes: readonly Parte[],
  elegidas: readonly string[],
  pieza: string,
): readonly string[] {
  const parte = parteDeLaPieza(estructura, partes, pieza);
  if (!parte || elegidas.includes(pieza)) return elegidas;
  const suyas = piezasElegibles(estructura, parte).map(({ clave }) => clave);
  const deLaParte = elegidas.filter((clave) => suyas.includes(clave));
  const sale = deLaParte.length >= parte.elige ? deLaParte[0] : undefined;
  return [...elegidas.filter((clave) => clave !== sale), pieza];
}

export function estadoDeLaEleccion(
  estructura: readonly Ejercicio[],
  partes: readonly Parte[],
  elegidas: readonly string[],
): EstadoDeLaEleccion {
  const lasPartes = partes.map((parte) => {
    const piezas = piezasElegibles(estructura, parte);
    const suyas = piezas.filter(({ clave }) => elegidas.includes(clave)).length;
    return { nombre: parte.nombre, elige: parte.elige, de: piezas.length, elegidas: suyas, piezas };
  });
  const deLoElegido = lasPartes.flatMap(({ piezas }) => piezas).filter(({ clave }) => elegidas.includes(clave));
  return {
    partes: lasPartes,
    completa: lasPartes.every((parte) => parte.elegidas === parte.elige),
    posible: sumar(deLoElegido.map(({ puntos }) => puntos)),
  };
}

/** Lo más que se puede sacar eligiendo bien. */
export const puntosMaximosDeLaEleccion = (estructura: readonly Ejercicio[], partes: readonly Parte[]): number =>
  sumar(
    partes.flatMap((parte) =>
      piezasElegibles(estructura, parte)
        .map(({ puntos }) => puntos)
        .toSorted((uno, otro) => otro - uno)
        .slice(0, parte.elige),
    ),
  );

export function textoDeEleccion(elige: number, de: number): string {
  if (elige >= de) return de === 1 ? "Obligatorio" : "Se hacen todas";
  return elige === 1 ? `Se elige 1 de ${de}` : `Se eligen ${elige} de ${de}`;
}
