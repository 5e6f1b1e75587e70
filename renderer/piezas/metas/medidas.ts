import type { MedidaDeMeta } from "../../../bridge/contrato/metas.ts";
import { dosCifras, escribirDecimal } from "../../../comun/texto/numeros.ts";

interface TipoDeMeta {
  readonly clave: MedidaDeMeta;
  readonly titulo: string;
  readonly pie: string;
  /** La de las que se cuentan a mano la escribe el estudiante. */
  readonly unidad: string | null;
}

export const TIPOS_DE_META: readonly TipoDeMeta[] = [
  {
    clave: "a_mano",
    titulo: "La marco yo",
    pie: "Para lo que ORVELA no ve: flexiones, dominadas, ir a nadar.",
    unidad: null,
  },
  {
    clave: "minutos_estudio",
    titulo: "Minutos de estudio",
    pie: "Los cuenta el cronómetro, sin que apuntes nada.",
    unidad: "minutos",
  },
  {
    clave: "temas_dados",
    titulo: "Temas dados",
    pie: "Los del temario que marques como dados en el plazo.",
    unidad: "temas",
  },
  {
    clave: "tarjetas_repasadas",
    titulo: "Tarjetas repasadas",
    pie: "Las que salgan en Repaso durante el plazo.",
    unidad: "tarjetas",
  },
  {
    clave: "examenes_hechos",
    titulo: "Exámenes hechos",
    pie: "Los que termines en el plazo.",
    unidad: "exámenes",
  },
];

const DE_UNO: Readonly<Record<string, string>> = { temas: "tema", tarjetas: "tarjeta", exámenes: "examen" };

/** «45 min», «1 h 05», «2 h», «7,5 km», «1 examen». */
export function cantidadConUnidad(cantidad: number, unidad: string): string {
  if (unidad !== "minutos") {
    const cifra = Number.isInteger(cantidad) ? String(cantidad) : escribirDecimal(cantidad);
    return `${cifra} ${(cantidad === 1 && DE_UNO[unidad]) || unidad}`;
  }
  const minutos = Math.round(cantidad);
  if (minutos < 60) return `${minutos} min`;
  const sueltos = minutos % 60;
  return `${Math.floor(minutos / 60)} h${sueltos === 0 ? "" : ` ${dosCifras(sueltos)}`}`;
}
