import type { Evento, TipoDeEvento } from "../../../bridge/contrato/eventos.ts";
import { diaSiguiente, horaLocal } from "../../../comun/tiempo/fechas.ts";
import { AlmacenDeHoy } from "../../almacenes/index.ts";
import { EstadoDeCarga, Insignia, Losa, PuntoDeColor, usarCarga } from "../../kit/index.ts";
import { IrASeccion } from "../../piezas/index.ts";
import { orvela } from "../../puente.ts";
import { ordenarAgenda, vieneDeAntes } from "./agendaDeHoy.ts";
import estilos from "./losas.module.css";

const traerAgendaDeHoy = async (_curso: number | null, dia: string) =>
  ordenarAgenda(await orvela.eventos.entre(dia, diaSiguiente(dia)), dia);

const rotulosDeTipo: Readonly<Record<TipoDeEvento, string>> = {
  clase: "Clase",
  examen: "Examen",
  entrega: "Entrega",
  tutoria: "Tutoría",
  estudio: "Estudio",
  personal: "Personal",
  evento: "Evento",
};

/** Lo que hay hoy en el calendario del curso. */
export function LosaAgendaDeHoy() {
  const carga = usarCarga(traerAgendaDeHoy);
  const dia = AlmacenDeHoy(({ hoy }) => hoy);
  return (
    <Losa
      nivel={3}
      titulo="Agenda de hoy"
      pie="Lo apuntado en el calendario. El horario de clase está en Calendario."
      ayuda="Lo que hay hoy en el calendario de este curso, por orden de hora. Lo que dura todo el día va primero."
      accion={<IrASeccion cual="calendario">Calendario</IrASeccion>}
    >
      <EstadoDeCarga carga={carga}>
        {(eventos) =>
          eventos.length === 0 ? (
            <p className={estilos.nota}>Hoy no hay nada apuntado en el calendario.</p>
          ) : (
            <ol className="columna-8">
              {eventos.map((evento) => (
                <EventoDeHoy key={evento.id} evento={evento} dia={dia} />
              ))}
            </ol>
          )
        }
      </EstadoDeCarga>
    </Losa>
  );
}

function EventoDeHoy({ evento, dia }: { readonly evento: Evento; readonly dia: string }) {
  const { titulo, tipo, lugar, inicio, todo_el_dia, asignatura_color } = evento;
  const hora = vieneDeAntes(evento, dia) ? "Sigue" : todo_el_dia === 1 ? "Todo el día" : horaLocal(inicio);
  return (
    <li className={estilos.conHora}>
      <span className={estilos.hora}>{hora}</span>
      <div className={estilos.fila}>
        {asignatura_color && <PuntoDeColor color={asignatura_color} tam={9} />}
        <span className={estilos.titulo}>{titulo}</span>
        <Insignia tono={tipo === "examen" || tipo === "entrega" ? "aviso" : "neutro"}>{rotulosDeTipo[tipo]}</Insignia>
        {lugar && <span className={estilos.nota}>{lugar}</span>}
      </div>
    </li>
  );
}
