import type { ComponentType } from "react";
import type { NombreDeIcono } from "../kit/index.ts";
import { PestanaDelBanco } from "./Banco/PestanaDelBanco.tsx";
import { PestanaDeDesarrollo } from "./Desarrollo/PestanaDeDesarrollo.tsx";
import { PestanaDeExamenes } from "./Examenes/PestanaDeExamenes.tsx";
import { PestanaDeProgreso } from "./Progreso/PestanaDeProgreso.tsx";
import type { DatosDeLaSala, PropsDePestana } from "./sala.ts";

export type ClaveDePestana = "examenes" | "banco" | "evolucion" | "desarrollo";

interface PestanaDeLaSala {
  readonly clave: ClaveDePestana;
  readonly titulo: string;
  readonly icono: NombreDeIcono;
  readonly cuenta?: (datos: DatosDeLaSala) => number;
  readonly Panel: ComponentType<PropsDePestana>;
}

/** Las partes de la sala, en orden. */
export const pestanasDeLaSala: readonly PestanaDeLaSala[] = [
  {
    clave: "examenes",
    titulo: "Exámenes",
    icono: "examinacion",
    cuenta: ({ examenes }) => examenes.length,
    Panel: PestanaDeExamenes,
  },
  {
    clave: "banco",
    titulo: "Banco de preguntas",
    icono: "temario",
    cuenta: ({ enElBanco }) => enElBanco,
    Panel: PestanaDelBanco,
  },
  { clave: "evolucion", titulo: "Cómo vas", icono: "control", Panel: PestanaDeProgreso },
  { clave: "desarrollo", titulo: "Desarrollo", icono: "lapiz", Panel: PestanaDeDesarrollo },
];
