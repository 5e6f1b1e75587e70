import type { FuncionIa } from "../../../comun/inteligencia/funciones.ts";
import { dineroEnEuros } from "../../../comun/texto/numeros.ts";
import { textoDeFuncionApagada } from "../../ia/index.ts";
import type { AjustesAutomaticos } from "./ajustesAutomaticos.ts";

type Motivo =
  | "apagado"
  | "solo_apuntes"
  | "sin_ia"
  | "funcion_apagada"
  | "sin_curso"
  | "no_esta"
  | "curso_cerrado"
  | "otro_curso"
  | "de_antes"
  | "sin_texto"
  | "editado_por_ella"
  | "lo_pediste_tu"
  | "ya_hecho"
  | "ya_intentado"
  | "no_procede"
  | "fuera_de_plazo"
  | "tope_mensual"
  | "tope_dia";

export interface Rechazo {
  readonly sigue: false;
  readonly motivo: Motivo;
  /** La lee el estudiante. */
  readonly explicacion: string;
  /** Pasa del tope de un día entero: esperar a mañana no lo arregla, y lo de detrás sí puede caber. */
  readonly nuncaCabe?: true;
}

export type DecisionAutomatica = Rechazo | { readonly sigue: true; readonly estimacion: number };

export const rechazar = (motivo: Motivo, explicacion: string): Rechazo => ({ sigue: false, motivo, explicacion });

/** Lo que vale para todo lo que se hace solo, antes de mirar con qué. */
export function loQueFalta(ajustes: AjustesAutomaticos, funciones: readonly FuncionIa[]): Rechazo | null {
  if (!ajustes.iaDisponible) {
    return rechazar(
      "sin_ia",
      "La inteligencia no está disponible: falta la clave o está puesto «Sólo local». Se mira en Ajustes → Inteligencia.",
    );
  }
  const apagada = funciones.find((funcion) => ajustes.apagadas.has(funcion));
  if (apagada) return rechazar("funcion_apagada", textoDeFuncionApagada(apagada));
  if (ajustes.ejemplo) {
    return rechazar(
      "sin_curso",
      "Estás viendo el curso de ejemplo: no se hace nada solo hasta que vuelvas a tu curso.",
    );
  }
  if (ajustes.cursoActivoId === null) {
    return rechazar("sin_curso", "No hay ningún curso abierto, así que no se hace nada solo.");
  }
  return null;
}

interface DeUnCurso {
  readonly titulo: string;
  readonly estudioId: number | null;
  readonly cursoCerrado: boolean;
}

export function siEsDeOtroCurso({ titulo, estudioId, cursoCerrado }: DeUnCurso, abierto: number | null) {
  if (cursoCerrado) {
    return rechazar("curso_cerrado", `«${titulo}» es de un curso cerrado, y lo del Histórico no se toca.`);
  }
  return estudioId === abierto ? null : rechazar("otro_curso", `«${titulo}» no es del curso que tienes abierto.`);
}

interface LoQueCuesta {
  readonly coste: number;
  /** Qué podría costar eso, dicho cuando no cabe hoy. */
  readonly podriaCostar: string;
  /** Cómo se pide a mano: «pídelo», «pídela». */
  readonly pidelo: string;
  /** Otra manera de decir lo que podría costar, cuando no cabe ningún día. */
  readonly siNuncaCabe?: string;
}

/** Llegar justo al tope del día vale; pasarse, ni por una milésima. */
export function siPasaDelDia(
  { gastoDeHoy, topeDia }: Pick<AjustesAutomaticos, "gastoDeHoy" | "topeDia">,
  { coste, podriaCostar, pidelo, siNuncaCabe = podriaCostar }: LoQueCuesta,
): Rechazo | null {
  if (coste > topeDia) {
    const explicacion = `${siNuncaCabe}, más que todo lo que dejas gastar solo en un día (${dineroEnEuros(topeDia)}). Súbelo, o ${pidelo} con el botón.`;
    return { ...rechazar("tope_dia", explicacion), nuncaCabe: true };
  }
  if (gastoDeHoy + coste <= topeDia) return null;
  return rechazar(
    "tope_dia",
    `Hoy lo automático lleva ${dineroEnEuros(gastoDeHoy)} de ${dineroEnEuros(topeDia)}, y ${podriaCostar}. Se ha parado aquí y sigue mañana.`,
  );
}

type Mes = Pick<AjustesAutomaticos, "gastoDelMes" | "topeMensual">;

/** Con el tope del mes tocado no arranca nada, cueste lo que cueste. */
export const pasaDelMes = ({ gastoDelMes, topeMensual }: Mes, estimacion: number): boolean =>
  gastoDelMes >= topeMensual || gastoDelMes + estimacion > topeMensual;

export const porElMes = (
  { gastoDelMes, topeMensual }: Mes,
  porque = "lo automático no arranca con el tope del mes tocado",
) =>
  rechazar(
    "tope_mensual",
    `El mes va por ${dineroEnEuros(gastoDelMes)} de un tope de ${dineroEnEuros(topeMensual)}, y ${porque}. Sigue el mes que viene, o antes si lo subes.`,
  );
