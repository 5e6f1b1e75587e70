import type { Evento, TipoDeEvento } from "../../../bridge/contrato/eventos.ts";
import type { ClaseDelHorario } from "../../../bridge/contrato/horario.ts";
import { diaDeUnaFecha, diasEntre, horaLocal, sumarDias } from "../../../comun/tiempo/fechas.ts";
import { contar } from "../../../comun/texto/textos.ts";
import { AlmacenDelCurso, AlmacenDeNavegacion } from "../../almacenes/index.ts";
import { Boton, Insignia, Losa, PuntoDeColor, resolverColorDeAsignatura, type Tono } from "../../kit/index.ts";
import { diaCorto, diaSinAno } from "../decirElDia.ts";
import { nombraSuAsignatura } from "../nombraSuAsignatura.ts";
import type { EventosPorDia } from "./eventosPorDia.ts";
import { horasDeClase } from "./horasDeClase.ts";
import estilos from "./ListaDeDias.module.css";

interface Props {
  readonly primero: string;
  readonly cuantos: number;
  readonly hoy: string;
  readonly porDia: EventosPorDia;
  readonly clases: readonly ClaseDelHorario[];
  readonly alVerElHorario: () => void;
  /** Un evento, o el día en que se va a apuntar uno. */
  readonly alAbrir: (que: Evento | string) => void;
}

/** Un día, o los siete de una semana, con lo que hay en cada uno. */
export function ListaDeDias({ primero, cuantos, hoy, porDia, clases, alVerElHorario, alAbrir }: Props) {
  const curso = AlmacenDelCurso(({ activo }) => activo);
  const enSemana = cuantos > 1;
  return (
    <div className={estilos.dias}>
      {diasEntre(primero, sumarDias(primero, cuantos - 1)).map((dia) => {
        const eventos = porDia.get(dia) ?? [];
        const enClase = horasDeClase(dia, clases, curso);
        return (
          <Losa key={dia} alta={dia === hoy} relieve={dia === hoy ? "fuera" : "plana"} className={estilos.dia}>
            <h3 className={estilos.rotulo}>
              {enSemana
                ? `${diaCorto(dia)}${dia === hoy ? " · hoy" : ""}`
                : eventos.length === 0
                  ? enClase
                    ? "Nada más apuntado"
                    : "Nada apuntado"
                  : contar(eventos.length, "cosa", "cosas")}
            </h3>
            {eventos.length > 0 || enClase ? (
              <ul className={`columna-4 ${estilos.eventos}`}>
                {enClase && (
                  <li>
                    <button type="button" className={estilos.clase} title="Ver tu horario" onClick={alVerElHorario}>
                      {enClase}
                    </button>
                  </li>
                )}
                {eventos.map((evento) => (
                  <li key={evento.id}>
                    <EventoDelDia evento={evento} dia={dia} alAbrir={() => alAbrir(evento)} />
                    {evento.tipo === "examen" && dia >= hoy && !yaHaSido(evento) && <Prepararlo examen={evento} />}
                  </li>
                ))}
              </ul>
            ) : (
              <p className={estilos.nada}>{enSemana && "Nada este día."}</p>
            )}
            <Boton
              variante="fantasma"
              tamano="sm"
              icono="mas"
              className={estilos.anadir}
              aria-label={`Añadir algo el ${diaSinAno(dia)}`}
              onClick={() => alAbrir(dia)}
            >
              Añadir
            </Boton>
          </Losa>
        );
      })}
    </div>
  );
}

/** El de esta mañana ya no se prepara. */
const yaHaSido = ({ inicio, fin, todo_el_dia }: Evento) =>
  todo_el_dia === 0 && new Date(fin ?? inicio).getTime() < Date.now();

/** Lo que se distingue de un vistazo; lo demás no lleva nada. */
const INSIGNIAS: Readonly<Partial<Record<TipoDeEvento, readonly [string, Tono]>>> = {
  examen: ["Examen", "aviso"],
  entrega: ["Entrega", "aviso"],
  tutoria: ["Tutoría", "acento"],
  estudio: ["Estudio", "accion"],
};

interface PropsDelEvento {
  readonly evento: Evento;
  readonly dia: string;
  readonly alAbrir: () => void;
}

function EventoDelDia({ evento, dia, alAbrir }: PropsDelEvento) {
  const { titulo, tipo, origen, asignatura_nombre, asignatura_color, en_conflicto_desde } = evento;
  const [rotulo, tono] = INSIGNIAS[tipo] ?? [];
  return (
    <button
      type="button"
      className={estilos.evento}
      style={asignatura_nombre ? { borderLeftColor: resolverColorDeAsignatura(asignatura_color) } : undefined}
      onClick={alAbrir}
    >
      <span className={estilos.hora}>{decirLaHora(evento, dia)}</span>
      <span className={estilos.que}>
        <span className={estilos.titulo}>{titulo}</span>
        <span className={estilos.insignias}>
          {rotulo && <Insignia tono={tono}>{rotulo}</Insignia>}
          {asignatura_nombre && !nombraSuAsignatura(evento) && (
            <Insignia>
              <PuntoDeColor color={asignatura_color} tam={8} />
              {asignatura_nombre}
            </Insignia>
          )}
          {origen === "google" && <span>Google</span>}
          {en_conflicto_desde !== null && <Insignia tono="aviso">Sin resolver</Insignia>}
        </span>
      </span>
    </button>
  );
}

/** La hora a la que empezó ayer no es de hoy. */
function decirLaHora({ inicio, todo_el_dia }: Evento, dia: string): string {
  if (todo_el_dia === 1) return "Todo el día";
  return diaDeUnaFecha(inicio) < dia ? "Sigue" : horaLocal(inicio);
}

function Prepararlo({ examen: { titulo, asignatura_id, asignatura_nombre } }: { readonly examen: Evento }) {
  if (asignatura_id === null) return null;
  const montarUno = () => AlmacenDeNavegacion.getState().ir("examinacion", { montar: { asignaturaId: asignatura_id } });
  return (
    <Boton
      tamano="sm"
      icono="examinacion"
      aria-label={`Prepararlo: ${titulo}`}
      title={`Hacer un examen de prueba de ${asignatura_nombre}`}
      onClick={montarUno}
    >
      Prepararlo
    </Boton>
  );
}
