import type { Meta } from "../../bridge/contrato/metas.ts";
import { traerMetasDeHoy } from "../piezas/metas/index.ts";
import { orvela } from "../puente.ts";

export type ClaveDePestana = "en_marcha" | "conseguidas" | "archivadas";

interface PestanaDeMetas {
  readonly clave: ClaveDePestana;
  readonly titulo: string;
  readonly traer: () => Promise<Meta[]>;
  /** Lo que se ve cuando no hay ninguna: qué pasa, y qué iría aquí. */
  readonly vacia: string;
  readonly que: string;
}

export const pestanasDeMetas: readonly PestanaDeMetas[] = [
  {
    clave: "en_marcha",
    titulo: "En marcha",
    traer: traerMetasDeHoy,
    vacia: "No tienes ninguna meta en marcha",
    que: "Una meta es algo concreto y con fecha: «diez horas a Anatomía esta semana», «sesenta flexiones antes de junio». Las de estudio las cuenta ORVELA sola.",
  },
  {
    clave: "conseguidas",
    titulo: "Conseguido",
    traer: () => orvela.metas.conseguidas(),
    vacia: "Todavía no hay nada aquí",
    que: "Aquí van las metas que consigas, con la fecha en que las conseguiste.",
  },
  {
    clave: "archivadas",
    titulo: "Guardadas",
    traer: () => orvela.metas.archivadas(),
    vacia: "No has guardado ninguna meta",
    que: "Aquí van las que llegan a su fecha sin conseguirse. Se pueden volver a poner con un plazo nuevo.",
  },
];
