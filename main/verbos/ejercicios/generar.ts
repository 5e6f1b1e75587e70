import type {
  BusquedaDeForma,
  EjercicioDeConjugar,
  EjercicioDeIdentificar,
  EjercicioDeVerbos,
  PeticionDePractica,
} from "../../../bridge/contrato/verbos.ts";
import { type Azar, barajarCon, elegirAlAzar } from "../../../comun/azar.ts";
import { recordando } from "../../../comun/recordar.ts";
import {
  type LenguaDeVerbos,
  type NivelDeVerbos,
  type PersonaDeVerbo,
  TIPOS_DE_EJERCICIO,
  type TipoDeEjercicio,
} from "../../../comun/verbos/lenguas.ts";
import { tiemposDe } from "../../../comun/verbos/nombres.ts";
import { buscarForma } from "../formas/buscarForma.ts";
import { conjugar, lecturaDelVerbo, verbosConocidos } from "../motor/conjugar.ts";
import { CONCORDANCIAS_ES, HUECOS, INDIRECTOS_EN, PASIVAS, TIEMPOS_DE_PASIVA } from "./bancos/index.ts";
import { ejercicioDeConcordancia, ejercicioDeHueco, ejercicioDeIndirecto, ejercicioDePasiva } from "./deLosBancos.ts";
import { ejercicioDeConjugar, ejercicioDeIdentificar, seDice } from "./deLasTablas.ts";
import { nivelDelTiempo, nivelDentro } from "./niveles.ts";

/** Los que se enseñan hasta ese nivel y están en las tablas por su nombre. */
const verbosDelNivel = recordando((lengua: LenguaDeVerbos) =>
  recordando((nivel: NivelDeVerbos) =>
    [...verbosConocidos(lengua)].filter((verbo) => {
      const lectura = lecturaDelVerbo(lengua, verbo);
      return lectura?.fiabilidad === "tablas" && nivelDentro(lectura.nivel, nivel);
    }),
  ),
);

function generarConjugar(lengua: LenguaDeVerbos, nivel: NivelDeVerbos, azar: Azar): EjercicioDeConjugar | null {
  const verbos = verbosDelNivel(lengua)(nivel);
  const tiempos = tiemposDe(lengua).filter((tiempo) => nivelDentro(tiempo.nivel, nivel));
  for (let intento = 0; intento < 20; intento++) {
    const verbo = elegirAlAzar(verbos, azar);
    const tiempo = elegirAlAzar(tiempos, azar);
    const persona = Math.floor(azar() * 6) as PersonaDeVerbo;
    const resultado = seDice(verbo, tiempo.id, persona) ? conjugar(lengua, verbo) : null;
    const ejercicio = resultado?.ok ? ejercicioDeConjugar(resultado.tabla, tiempo.id, persona) : null;
    if (ejercicio) return ejercicio;
  }
  return null;
}

function generarIdentificar(lengua: LenguaDeVerbos, nivel: NivelDeVerbos, azar: Azar): EjercicioDeIdentificar | null {
  for (let intento = 0; intento < 12; intento++) {
    const conjugado = generarConjugar(lengua, nivel, azar);
    const forma = conjugado?.soluciones[0];
    if (!conjugado || forma === undefined) return null;
    const busqueda = buscarForma(lengua, forma);
    if (sePuedePreguntar(lengua, nivel, busqueda)) {
      return ejercicioDeIdentificar(lengua, conjugado.nivel, forma, busqueda.lecturas);
    }
  }
  return null;
}

const sePuedePreguntar = (
  lengua: LenguaDeVerbos,
  nivel: NivelDeVerbos,
  { completa, lecturas }: BusquedaDeForma,
): boolean =>
  completa &&
  lecturas.length > 0 &&
  lecturas.every(
    ({ infinitivo, tiempo }) =>
      nivelDentro(lecturaDelVerbo(lengua, infinitivo)?.nivel ?? "avanzado", nivel) &&
      nivelDentro(nivelDelTiempo(lengua, tiempo), nivel),
  );

/** Al azar, pero sin repetir ninguno hasta que han salido todos: las frases de los bancos no son muchas. */
function repartirDe<T>(lista: readonly T[], azar: Azar): () => T {
  let quedan: T[] = [];
  return () => {
    if (quedan.length === 0) quedan = barajarCon(lista, azar);
    return quedan.pop() as T;
  };
}

export interface Practica extends PeticionDePractica {
  readonly azar?: Azar;
}

/** Puede traer menos de los pedidos; nunca más. */
export const generarEjercicios = (practica: Practica): EjercicioDeVerbos[] =>
  [...generando(practica)].filter((ejercicio) => ejercicio !== null);

/** De uno en uno, para poder atender a otros entre medias; nada, cuando un intento no ha dado ejercicio. */
export function* generando({
  lengua,
  nivel,
  cuantos = 10,
  tipos = TIPOS_DE_EJERCICIO,
  azar = Math.random,
}: Practica): Generator<EjercicioDeVerbos | null, void> {
  const sonDelNivel = (uno: { readonly nivel: NivelDeVerbos }) => nivelDentro(uno.nivel, nivel);
  const deLaLengua = (uno: { readonly lengua: LenguaDeVerbos }) => uno.lengua === lengua;
  const huecos = HUECOS.filter(deLaLengua).filter(sonDelNivel);
  const transformaciones = [
    ...PASIVAS.filter(deLaLengua)
      .filter(sonDelNivel)
      .map((pasiva) => () => ejercicioDePasiva(pasiva, elegirAlAzar(TIEMPOS_DE_PASIVA[lengua], azar))),
    ...(lengua === "es" ? CONCORDANCIAS_ES : [])
      .filter(sonDelNivel)
      .map((concordancia) => () => ejercicioDeConcordancia(concordancia)),
    ...(lengua === "en" ? INDIRECTOS_EN : [])
      .filter(sonDelNivel)
      .map((indirecto) => () => ejercicioDeIndirecto(indirecto)),
  ];
  const otroHueco = repartirDe(huecos, azar);
  const otraTransformacion = repartirDe(transformaciones, azar);
  const generadores: Readonly<Record<TipoDeEjercicio, () => EjercicioDeVerbos | null>> = {
    conjugar: () => generarConjugar(lengua, nivel, azar),
    identificar: () => generarIdentificar(lengua, nivel, azar),
    elegir: () => ejercicioDeHueco(otroHueco()),
    transformar: () => otraTransformacion()(),
  };
  const posibles = tipos.filter(
    (tipo) => (tipo !== "elegir" || huecos.length > 0) && (tipo !== "transformar" || transformaciones.length > 0),
  );
  let hechos = 0;
  for (let intento = 0; posibles.length > 0 && intento < 3 * cuantos && hechos < cuantos; intento++) {
    const ejercicio = generadores[elegirAlAzar(posibles, azar)]();
    if (ejercicio) hechos++;
    yield ejercicio;
  }
}
