import type { IntentoCorregido, ParteCorregida, PreguntaRevisada } from "../../bridge/contrato/oposiciones.ts";
import type { PaqueteDeOposicion } from "../../bridge/contrato/paqueteDeOposicion.ts";
import { comoFue, redondearACentesimas } from "../../comun/oposiciones/notas.ts";
import type { LetraDeOpcion } from "../../comun/oposiciones/paquete.ts";
import { nombresDePartes, type PreguntaConSolucion } from "./preguntas.ts";

/** Lo que vale cada parte de la convocatoria, por su nombre. */
export interface PuntosDeLaConvocatoria {
  readonly partes: ReadonlyMap<string, { readonly puntos: number; readonly minimo: number }>;
  /** Tiene otra que aquí no se puede preguntar, como una prueba de lengua. */
  readonly faltaAlguna: boolean;
}

export function partesConPuntos(paquete: PaqueteDeOposicion): PuntosDeLaConvocatoria {
  const [test, supuestos, ...otras] = paquete.manifest.convocatoria.partes;
  const nombres = nombresDePartes(paquete);
  const partes = new Map([[nombres.test, test!]]);
  if (supuestos) partes.set(nombres.supuestos, supuestos);
  return { partes, faltaAlguna: otras.length > 0 };
}

export interface PruebaPorCorregir extends Pick<IntentoCorregido, "que" | "referencia" | "penalizacion"> {
  readonly preguntas: readonly PreguntaConSolucion[];
  readonly elegidas: ReadonlyMap<string, LetraDeOpcion>;
  readonly convocatoria?: PuntosDeLaConvocatoria | null;
}

/** Como se corrige una oposición: un fallo puede restar, y cada parte cuenta por su lado. */
export function corregirPrueba(prueba: PruebaPorCorregir): IntentoCorregido {
  const { que, referencia, penalizacion, preguntas, elegidas, convocatoria = null } = prueba;
  const revision = preguntas.map((pregunta) => revisar(pregunta, elegidas.get(pregunta.ref) ?? null));
  const cuentan = revision.filter(({ reserva }) => !reserva);
  const { cuentan: _, anuladas: __, ...reservas } = contar(revision.filter(({ reserva }) => reserva));
  const partes = [...Map.groupBy(cuentan, ({ parte }) => parte)].map(([nombre, suyas]) =>
    corregirParte(nombre, contar(suyas), penalizacion, convocatoria),
  );
  const total = contar(cuentan);
  return {
    que,
    referencia,
    ...total,
    reservas,
    penalizacion,
    nota: notaDeLaPrueba(partes, total.cuentan, penalizacion, convocatoria),
    partes,
    aprobaria: convocatoria && aprobaria(partes, convocatoria),
    revision,
    alRepaso: total.errores + total.blancos,
  };
}

function revisar(pregunta: PreguntaConSolucion, elegida: LetraDeOpcion | null): PreguntaRevisada {
  const { ref, n, correcta, anulada, reserva, parte, explicacion, cita, nota } = pregunta;
  const como = anulada || correcta === null ? "anulada" : comoFue(correcta, elegida);
  return { ref, n, como, elegida, correcta, reserva, parte, explicacion, cita, nota };
}

type Cuentas = Pick<IntentoCorregido, "aciertos" | "errores" | "blancos" | "anuladas" | "cuentan">;

function contar(preguntas: readonly PreguntaRevisada[]): Cuentas {
  const cuantas = (cual: PreguntaRevisada["como"]) => preguntas.filter(({ como }) => como === cual).length;
  const anuladas = cuantas("anulada");
  return {
    aciertos: cuantas("bien"),
    errores: cuantas("mal"),
    blancos: cuantas("blanco"),
    anuladas,
    cuentan: preguntas.length - anuladas,
  };
}

/** Los aciertos que quedan al restar los fallos. Una parte mala se queda en nada: no le quita puntos a otra. */
const aciertosNetos = ({ aciertos, errores }: Pick<Cuentas, "aciertos" | "errores">, penalizacion: number | null) =>
  Math.max(0, aciertos - (penalizacion ?? 0) * errores);

function corregirParte(
  nombre: string,
  cuentas: Cuentas,
  penalizacion: number | null,
  convocatoria: PuntosDeLaConvocatoria | null,
): ParteCorregida {
  const acertado = cuentas.cuentan === 0 ? 0 : aciertosNetos(cuentas, penalizacion) / cuentas.cuentan;
  const vale = convocatoria?.partes.get(nombre);
  const puntos = vale ? redondearACentesimas(acertado * vale.puntos) : null;
  return {
    nombre,
    ...cuentas,
    nota: Math.min(10, redondearACentesimas(acertado * 10)),
    puntos,
    maximo: vale?.puntos ?? null,
    minimo: vale?.minimo ?? null,
    aprobada: vale && puntos !== null ? puntos >= vale.minimo : null,
  };
}

function notaDeLaPrueba(
  partes: readonly ParteCorregida[],
  cuentan: number,
  penalizacion: number | null,
  convocatoria: PuntosDeLaConvocatoria | null,
): number {
  const sumar = (cuanto: (parte: ParteCorregida) => number) => partes.reduce((suma, parte) => suma + cuanto(parte), 0);
  const conPuntos = convocatoria !== null && partes.length > 0 && partes.every(({ puntos }) => puntos !== null);
  const sobreUno = conPuntos
    ? sumar(({ puntos }) => puntos!) / sumar(({ maximo }) => maximo!)
    : cuentan === 0
      ? 0
      : sumar((parte) => aciertosNetos(parte, penalizacion)) / cuentan;
  return Math.min(10, Math.max(0, redondearACentesimas(sobreUno * 10)));
}

/** Nada si queda por preguntar alguna parte: aprobar las demás no es aprobar el examen. */
function aprobaria(
  partes: readonly ParteCorregida[],
  { partes: deLaConvocatoria, faltaAlguna }: PuntosDeLaConvocatoria,
): boolean | null {
  const preguntadas = new Set(partes.map(({ nombre }) => nombre));
  if ([...deLaConvocatoria.keys()].some((nombre) => !preguntadas.has(nombre))) return null;
  if (partes.some(({ aprobada }) => aprobada === false)) return false;
  return faltaAlguna ? null : true;
}
