import { escribirDecimal } from "../../../../comun/texto/numeros.ts";
import { AlmacenDelProveedorDeIA } from "../../../almacenes/index.ts";
import { usarCarga } from "../../../kit/index.ts";
import { orvela } from "../../../puente.ts";
import comunes from "../losas.module.css";
import { SIN_PLAN } from "./planDelDia.ts";

/** Vale para cualquier rato: lo que se manda es lo mismo. */
const estimarPlan = () => orvela.plan.estimar(SIN_PLAN.minutos);

export const escribirEuros = (centimos: number) => `${escribirDecimal(centimos / 100, 3)} €`;

/** Lo que se manda, a quién y lo que cuesta como mucho. */
export function PrecioDelPlan() {
  const { nombre, esLocal } = AlmacenDelProveedorDeIA();
  const { datos: centimos } = usarCarga(estimarPlan);
  if (centimos === null) return null;
  return (
    <p className={comunes.nota}>
      {esLocal
        ? "Lo que tienes pendiente, tus exámenes y tus huecos se leen en tu propio ordenador. Montar el plan no cuesta nada."
        : `Lo que tienes pendiente, tus exámenes y tus huecos se mandan a ${nombre}. Montar el plan cuesta como mucho ${escribirEuros(centimos)}.`}
    </p>
  );
}
