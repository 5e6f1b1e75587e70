import type { ParteDelDia } from "../../../bridge/contrato/ia.ts";
import { leerObjeto } from "../../../comun/objetos.ts";
import { diaAnterior, horaLocal, hoy } from "../../../comun/tiempo/fechas.ts";
import { escribirAjuste, leerAjuste } from "../../datos/index.ts";
import { gastoAutomaticoDelDia } from "../../ia/index.ts";

// Lo que ORVELA ha hecho por su cuenta hoy y ayer.

const AJUSTE = "automatico.parte";
const ULTIMOS = 5;
const CUENTAS = { apuntes: "apuntes", esquema: "esquemas", preguntas: "preguntas", prevision: "previsiones" } as const;

export type PasoAutomatico = keyof typeof CUENTAS;
type Apuntado = Omit<ParteDelDia, "dia" | "centimos">;

const NADA: Apuntado = { apuntes: 0, esquemas: 0, preguntas: 0, previsiones: 0, fallidos: 0, ultimos: [] };

const leerDia = (dia: string): Apuntado => ({
  ...NADA,
  ...(leerObjeto(leerAjuste(AJUSTE) || null)[dia] as Partial<Apuntado> | undefined),
});

export const parteDelDia = (dia: string): ParteDelDia => ({
  ...leerDia(dia),
  dia,
  centimos: gastoAutomaticoDelDia(dia),
});

/** Un paso que se ha hecho, o que se ha pagado sin dejar nada. */
export function apuntarEnElParte(paso: PasoAutomatico, titulo: string, hecho: boolean, momento = new Date()): void {
  const dia = hoy(momento);
  const antes = leerDia(dia);
  const cuenta = CUENTAS[paso];
  const ahora = hecho
    ? {
        ...antes,
        [cuenta]: antes[cuenta] + 1,
        ultimos: [{ paso, titulo, hora: horaLocal(momento.toISOString()) }, ...antes.ultimos].slice(0, ULTIMOS),
      }
    : { ...antes, fallidos: antes.fallidos + 1 };
  const ayer = diaAnterior(dia);
  escribirAjuste(AJUSTE, JSON.stringify({ [ayer]: leerDia(ayer), [dia]: ahora }));
}
