import type { FilaDeDesarrollo } from "../../../bridge/contrato/desarrollo.ts";

/** La clave de lo que abre un examen de la lista, para volver a ella con el foco en su sitio. */
export const sitioDelDesarrollo = ({ id }: FilaDeDesarrollo) => `desarrollo:${id}`;
