import type { PlanDeEstudioDelDia } from "../../../../bridge/contrato/plan.ts";
import { contar } from "../../../../comun/texto/textos.ts";
import { formatearMinutos } from "../../../../comun/tiempo/duraciones.ts";
import { Insignia } from "../../../kit/index.ts";
import comunes from "../losas.module.css";
import estilos from "./LosaQueHagoHoy.module.css";
import { escribirEuros } from "./PrecioDelPlan.tsx";

type Bloque = PlanDeEstudioDelDia["bloques"][number];

const nombresDeBloque: Readonly<Record<Bloque["tipo"], string>> = {
  repaso: "Repaso",
  estudio: "Estudio",
  examen: "Examen",
  feynman: "Explicarlo",
  descanso: "Descanso",
};

export function PlanDelDia({ plan }: { readonly plan: PlanDeEstudioDelDia }) {
  const { resumen, bloques, minutos, costeCentimos, degradado } = plan;
  return (
    <>
      {degradado && (
        <p className={comunes.nota}>
          Este plan lo ha montado el modelo barato, porque este mes has llegado al tope de gasto. Se sube en Ajustes.
        </p>
      )}
      {resumen !== "" && <p>{resumen}</p>}
      {bloques.length === 0 ? (
        <p>No ha salido ningún bloque. Vuelve a pedirlo.</p>
      ) : (
        <>
          <ol className={estilos.bloques}>
            {bloques.map((bloque, i) => (
              <BloqueDelPlan key={i} {...bloque} />
            ))}
          </ol>
          <p className={comunes.nota}>
            {contar(bloques.length, "bloque", "bloques")} · {formatearMinutos(minutos)} en total
            {costeCentimos > 0 && ` · ${escribirEuros(costeCentimos)} montarlo`}. Es una propuesta: cambia el orden si
            te viene mejor otro.
          </p>
        </>
      )}
    </>
  );
}

const BloqueDelPlan = ({ que, minutos, tipo, porque, asignatura }: Bloque) => (
  <li className={estilos.bloque} data-tipo={tipo}>
    <p className={comunes.datos}>
      <span className={estilos.que}>{que}</span>
      <Insignia>{nombresDeBloque[tipo]}</Insignia>
      <span>{formatearMinutos(minutos)}</span>
      {asignatura !== null && <Insignia>{asignatura}</Insignia>}
    </p>
    {porque !== "" && <p className={estilos.porque}>{porque}</p>}
  </li>
);
