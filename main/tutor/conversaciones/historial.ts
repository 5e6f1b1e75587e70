import type { CuentasDelHistorial } from "../../../bridge/contrato/orvela.ts";
import { apuntarNumeroBorrado, consultarUna, ejecutar, enTransaccionDeLaBase, sinRastro } from "../../datos/index.ts";
import { diarioAbierto } from "../../diario/index.ts";

interface LoQueSeBorra extends CuentasDelHistorial {
  readonly delDiario: number;
  readonly entranLasDelDiario: boolean;
}

/** Con el Diario cerrado, sus conversaciones ni se cuentan ni se borran. */
const LAS_QUE_ENTRAN = "del_diario <= ?";

export function cuantoSeBorra(): LoQueSeBorra {
  const entranLasDelDiario = diarioAbierto();
  const cuentas = consultarUna<CuentasDelHistorial & { readonly delDiario: number }>(
    `SELECT COUNT(*) AS conversaciones, COALESCE(SUM(del_diario), 0) AS delDiario,
       COALESCE(SUM((SELECT COUNT(*) FROM mensajes m WHERE m.conversacion_id = c.id)), 0) AS mensajes
     FROM conversaciones c WHERE ${LAS_QUE_ENTRAN}`,
    entranLasDelDiario,
  )!;
  return { ...cuentas, entranLasDelDiario };
}

export const borrarHistorial = (): CuentasDelHistorial =>
  enTransaccionDeLaBase(() => {
    const { mensajes, entranLasDelDiario } = cuantoSeBorra();
    const { ultima } = consultarUna<{ ultima: number | null }>(
      `SELECT MAX(id) AS ultima FROM conversaciones WHERE ${LAS_QUE_ENTRAN}`,
      entranLasDelDiario,
    )!;
    if (ultima !== null) apuntarNumeroBorrado("conversaciones", ultima);
    const { cambios } = sinRastro(() =>
      ejecutar(`DELETE FROM conversaciones WHERE ${LAS_QUE_ENTRAN}`, entranLasDelDiario),
    );
    return { conversaciones: cambios, mensajes };
  });
