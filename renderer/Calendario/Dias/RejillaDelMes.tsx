import { type KeyboardEvent, useState } from "react";
import { diaDeLaSemana, diasDeLaSemana, diasEntre, sumarDias } from "../../../comun/tiempo/fechas.ts";
import { destinoDeFlecha, Losa } from "../../kit/index.ts";
import { diasALaVista, mesDe } from "../vistas.ts";
import { DiaDelMes } from "./DiaDelMes.tsx";
import type { EventosPorDia } from "./eventosPorDia.ts";
import estilos from "./RejillaDelMes.module.css";

interface Props {
  readonly primero: string;
  /** Un día del mes que se ve. Por él se entra con el teclado. */
  readonly elegido: string;
  readonly hoy: string;
  readonly porDia: EventosPorDia;
  readonly alAbrirDia: (dia: string) => void;
}

const INICIALES = ["L", "M", "X", "J", "V", "S", "D"] as const;

/** Seis semanas enteras. Las flechas van de un día a otro, y el tabulador pasa de largo. */
export function RejillaDelMes({ primero, elegido, hoy, porDia, alAbrirDia }: Props) {
  const { cuantos } = diasALaVista("mes", elegido);
  const dias = diasEntre(primero, sumarDias(primero, cuantos - 1));
  const [conParada, pararEn] = useState(elegido);

  const mover = (suceso: KeyboardEvent<HTMLElement>) => {
    const destino = destinoDeFlecha(suceso.key, dias.indexOf(conParada), cuantos, 7);
    const dia = destino === null ? undefined : dias[destino];
    if (!dia) return;
    suceso.preventDefault();
    pararEn(dia);
    suceso.currentTarget.querySelector<HTMLElement>(`[data-dia="${dia}"]`)?.focus();
  };

  return (
    <Losa className={estilos.losa}>
      {/* oxlint-disable-next-line jsx-a11y/interactive-supports-focus -- el foco lo llevan los días, uno a uno */}
      <div role="grid" aria-label="Días del mes" className="columna-4" onKeyDown={mover}>
        <div role="row" className={estilos.semana}>
          {INICIALES.map((inicial, i) => (
            <span key={inicial} role="columnheader" aria-label={diasDeLaSemana[i]} className={estilos.inicial}>
              {inicial}
            </span>
          ))}
        </div>
        {dias
          .filter((dia) => diaDeLaSemana(dia) === 1)
          .map((lunes) => (
            <div key={lunes} role="row" className={estilos.semana}>
              {diasEntre(lunes, sumarDias(lunes, 6)).map((dia) => (
                <DiaDelMes
                  key={dia}
                  dia={dia}
                  hoy={hoy}
                  eventos={porDia.get(dia) ?? []}
                  fuera={mesDe(dia) !== mesDe(elegido)}
                  conParada={dia === conParada}
                  alParar={() => pararEn(dia)}
                  alAbrir={() => alAbrirDia(dia)}
                />
              ))}
            </div>
          ))}
      </div>
    </Losa>
  );
}
