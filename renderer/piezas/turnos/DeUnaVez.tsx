import type { ReactNode } from "react";
import estilos from "./DeUnaVez.module.css";
import { EnSuTurno } from "./EnSuTurno.tsx";
import { usarTurnos } from "./usarTurnos.ts";

const EN_ORDEN = ["lo-de-dentro", "verlo"] as const;

/** Lo que se lee no da saltos mientras llega lo que va encima: se ve cuando ya está todo. */
export function DeUnaVez({ children }: { readonly children: ReactNode }) {
  const { seVen, alLlegar } = usarTurnos(EN_ORDEN);
  return (
    <div className={seVen < EN_ORDEN.length ? estilos.porVer : undefined}>
      <EnSuTurno id={EN_ORDEN[0]} alLlegar={alLlegar}>
        {children}
      </EnSuTurno>
    </div>
  );
}
