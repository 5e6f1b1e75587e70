import { type KeyboardEvent, useState } from "react";
import type { Evento } from "../../../bridge/contrato/eventos.ts";
import { diaDeLaSemana, diasDeLaSemana, diasEntre, sumarDias } from "../../../comun/tiempo/fechas.ts";
import { destinoDeFlecha, Losa, PuntoDeColor, resolverColorDeAsignatura } from "../../kit/index.ts";
import { diasALaVista, mesDe } from "../vistas.ts";
import { describirElDia, hayDeTipo } from "./describirElDia.ts";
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
      <div role="grid" aria-label="Días del mes" className={estilos.rejilla} onKeyDown={mover}>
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
              {diasEntre(lunes, sumarDias(lunes, 6)).map((dia) => {
                const eventos = porDia.get(dia) ?? [];
                return (
                  // Los títulos van fuera del botón: dentro, su nombre tendría que decirlos todos.
                  <div
                    key={dia}
                    role="gridcell"
                    className={estilos.dia}
                    data-hoy={dia === hoy || undefined}
                    data-fuera={mesDe(dia) !== mesDe(elegido) || undefined}
                    onClick={() => alAbrirDia(dia)}
                  >
                    <div className={estilos.numero}>
                      <button
                        type="button"
                        data-dia={dia}
                        tabIndex={dia === conParada ? 0 : -1}
                        aria-label={describirElDia(dia, hoy, eventos)}
                        aria-current={dia === hoy ? "date" : undefined}
                        onFocus={() => pararEn(dia)}
                      >
                        {Number(dia.slice(8))}
                      </button>
                      {eventos.length > TITULOS && (
                        <span aria-hidden="true" className={estilos.mas}>
                          y {eventos.length - TITULOS} más
                        </span>
                      )}
                    </div>
                    {eventos.length > 0 && <EnPuntos eventos={eventos} />}
                    {eventos.length > 0 && <EnTitulos eventos={eventos} />}
                  </div>
                );
              })}
            </div>
          ))}
      </div>
    </Losa>
  );
}

const PUNTOS = 5;
const TITULOS = 3;

const esImportante = ({ tipo }: Evento) => tipo === "examen" || tipo === "entrega";
const juntar = (...partes: (string | null)[]) => partes.filter(Boolean).join(" · ");

/** Donde no cabe ni un título. */
function EnPuntos({ eventos }: { readonly eventos: readonly Evento[] }) {
  return (
    <span aria-hidden="true" className={estilos.puntos}>
      {eventos.slice(0, PUNTOS).map((evento) => (
        <span key={evento.id} title={juntar(evento.asignatura_nombre, evento.titulo)}>
          <PuntoDeColor tam={8} color={evento.asignatura_color ?? colorSinAsignatura(evento)} />
        </span>
      ))}
      {eventos.length > PUNTOS && <span>+{eventos.length - PUNTOS}</span>}
      {(hayDeTipo(eventos, "examen") || hayDeTipo(eventos, "entrega")) && (
        <span className={estilos.ojo} title="Hay un examen o una entrega">
          !
        </span>
      )}
    </span>
  );
}

const colorSinAsignatura = (evento: Evento) => (esImportante(evento) ? "var(--aviso)" : "var(--texto-3)");

/** Un examen no se queda sin sitio por lo que haya antes ese día. */
function EnTitulos({ eventos }: { readonly eventos: readonly Evento[] }) {
  const losImportantesPrimero = eventos.toSorted((a, b) => Number(esImportante(b)) - Number(esImportante(a)));
  return (
    <span aria-hidden="true" className={estilos.titulos}>
      {losImportantesPrimero.slice(0, TITULOS).map((evento) => {
        const { id, titulo, asignatura_nombre, asignatura_color, origen } = evento;
        return (
          <span
            key={id}
            className={estilos.titulo}
            data-importa={esImportante(evento) || undefined}
            title={juntar(titulo, asignatura_nombre)}
            style={asignatura_nombre ? { borderLeftColor: resolverColorDeAsignatura(asignatura_color) } : undefined}
          >
            {origen === "google" && "· "}
            {titulo}
          </span>
        );
      })}
    </span>
  );
}
