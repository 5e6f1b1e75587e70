import type { Evento } from "../../../bridge/contrato/eventos.ts";
import { PuntoDeColor, resolverColorDeAsignatura } from "../../kit/index.ts";
import { describirElDia } from "./describirElDia.ts";
import estilos from "./RejillaDelMes.module.css";

interface Props {
  readonly dia: string;
  readonly hoy: string;
  readonly eventos: readonly Evento[];
  /** Es de otro mes. */
  readonly fuera: boolean;
  /** Es el día por el que pasa el tabulador. */
  readonly conParada: boolean;
  readonly alParar: () => void;
  readonly alAbrir: () => void;
}

const PUNTOS = 5;
const TITULOS = 3;

export function DiaDelMes({ dia, hoy, eventos, fuera, conParada, alParar, alAbrir }: Props) {
  const esHoy = dia === hoy;
  return (
    <div role="gridcell" className={estilos.dia} data-hoy={esHoy || undefined} data-fuera={fuera || undefined}>
      <div className={estilos.numero}>
        <button
          type="button"
          data-dia={dia}
          tabIndex={conParada ? 0 : -1}
          aria-label={describirElDia(dia, hoy, eventos)}
          aria-current={esHoy ? "date" : undefined}
          title={eventos.map(nombrarConAsignatura).join("\n") || undefined}
          onFocus={alParar}
          onClick={alAbrir}
        >
          {Number(dia.slice(8))}
        </button>
        {eventos.length > TITULOS && (
          <span aria-hidden="true" className={estilos.mas}>
            y {eventos.length - TITULOS} más
          </span>
        )}
        {eventos.some(esImportante) && (
          <span aria-hidden="true" className={estilos.ojo}>
            !
          </span>
        )}
      </div>
      {eventos.length > 0 && <EnPuntos eventos={eventos} />}
      {eventos.length > 0 && <EnTitulos eventos={eventos} />}
    </div>
  );
}

const esImportante = ({ tipo }: Evento) => tipo === "examen" || tipo === "entrega";
const nombrarConAsignatura = ({ titulo, asignatura_nombre }: Evento) =>
  asignatura_nombre ? `${titulo} · ${asignatura_nombre}` : titulo;

/** Donde no cabe ni un título. */
function EnPuntos({ eventos }: { readonly eventos: readonly Evento[] }) {
  return (
    <span aria-hidden="true" className={estilos.puntos}>
      {eventos.slice(0, PUNTOS).map((evento) => (
        <PuntoDeColor key={evento.id} tam={8} color={evento.asignatura_color ?? colorSinAsignatura(evento)} />
      ))}
      {eventos.length > PUNTOS && <span>+{eventos.length - PUNTOS}</span>}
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
