import type { Examen } from "../../../bridge/contrato/examenes.ts";
import { leerMarcaDeTiempo } from "../../../comun/tiempo/fechas.ts";
import { orvela } from "../../puente.ts";
import { type AlmacenDelExamen, crearExamenEnMarcha } from "./examenEnMarcha.ts";

export interface ExamenAbierto {
  readonly examen: Examen;
  readonly almacen: AlmacenDelExamen;
  /** Cuándo se empezó, en milisegundos. El reloj no se para aunque se cierre ORVELA. */
  readonly inicio: number;
  readonly caducado: boolean;
}

export async function abrirExamen(id: number): Promise<ExamenAbierto> {
  const preguntas = await orvela.examenes.empezar(id);
  const examen = await orvela.examenes.obtener(id);
  if (!examen) throw new Error("Ese examen ya no está.");
  if (preguntas.length === 0) throw new Error("Este examen no tiene preguntas.");
  const inicio = leerMarcaDeTiempo(examen.iniciado_en ?? "")?.getTime() ?? Date.now();
  const limite = examen.tiempo_limite_seg;
  const caducado = limite !== null && segundosDesde(inicio) >= limite;
  return { examen, almacen: crearExamenEnMarcha(examen, preguntas), inicio, caducado };
}

export const segundosDesde = (inicio: number): number => Math.max(0, Math.floor((Date.now() - inicio) / 1000));
