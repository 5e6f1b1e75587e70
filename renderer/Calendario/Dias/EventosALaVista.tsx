import { useLayoutEffect, useRef } from "react";
import type { Evento } from "../../../bridge/contrato/eventos.ts";
import { Esqueleto } from "../../kit/index.ts";
import { NoSeHaLeido, recogerElFoco } from "../../piezas/index.ts";
import { orvela } from "../../puente.ts";
import { ConLaSemanaPropuesta } from "../Semana/ConLaSemanaPropuesta.tsx";
import { usarLecturaDelCalendario } from "../usarLecturaDelCalendario.ts";
import { diasALaVista, type DondeEsta, mesDe, type VistaDeDias } from "../vistas.ts";
import { ListaDeDias } from "./ListaDeDias.tsx";
import { RejillaDelMes } from "./RejillaDelMes.tsx";
import { usarEventos } from "./usarEventos.ts";

const leerElHorario = () => orvela.horario.ver();

interface Props {
  readonly vista: VistaDeDias;
  readonly dia: string;
  readonly hoy: string;
  readonly alIr: (donde: DondeEsta) => void;
  /** Un evento, o el día en que se va a apuntar uno. */
  readonly alAbrir: (que: Evento | string) => void;
}

export function EventosALaVista({ vista, dia, hoy, alIr, alAbrir }: Props) {
  const { primero, cuantos } = diasALaVista(vista, dia);
  const { porDia, fallo, recargar } = usarEventos(primero, cuantos);
  const clases = usarLecturaDelCalendario(leerElHorario).datos ?? [];
  const caja = useRef<HTMLDivElement>(null);
  // El día que se ha pulsado o el evento que se ha borrado ya no están: se sigue por lo que hay ahora.
  useLayoutEffect(() => recogerElFoco(caja.current), [vista, dia, porDia]);

  const dias = porDia && (
    <ListaDeDias
      primero={primero}
      cuantos={cuantos}
      hoy={hoy}
      porDia={porDia}
      clases={clases}
      alVerElHorario={() => alIr({ vista: "horario", dia })}
      alAbrir={alAbrir}
    />
  );
  return (
    <div ref={caja} tabIndex={-1} data-foco-tecnico className="columna-20">
      {fallo !== null && <NoSeHaLeido fallo={fallo} alReintentar={recargar} />}
      {porDia ? (
        vista === "mes" ? (
          <RejillaDelMes
            key={mesDe(dia)}
            primero={primero}
            elegido={dia}
            hoy={hoy}
            porDia={porDia}
            alAbrirDia={(abierto) => alIr({ vista: "dia", dia: abierto })}
          />
        ) : vista === "semana" ? (
          <ConLaSemanaPropuesta lunes={primero} hoy={hoy} alIrALaDe={(otro) => alIr({ vista, dia: otro })}>
            {dias}
          </ConLaSemanaPropuesta>
        ) : (
          dias
        )
      ) : (
        fallo === null && <Esqueleto alto={420} radio={20} rotulo="Leyendo tu calendario" />
      )}
    </div>
  );
}
