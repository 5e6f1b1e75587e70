import type { Meta } from "../../../bridge/contrato/metas.ts";
import { hoy } from "../../../comun/tiempo/fechas.ts";
import { orvela } from "../../puente.ts";

/** Las que están en marcha y, hasta mañana, las conseguidas hoy: sin ellas, la que llega desaparecería sin decir nada. */
export async function traerMetasDeHoy(): Promise<Meta[]> {
  const enMarcha = await orvela.metas.enMarcha();
  const conseguidas = await orvela.metas.conseguidas(20);
  const dia = hoy();
  return [
    ...conseguidas.filter(({ conseguida_en }) => conseguida_en !== null && hoy(new Date(conseguida_en)) === dia),
    ...enMarcha,
  ];
}
