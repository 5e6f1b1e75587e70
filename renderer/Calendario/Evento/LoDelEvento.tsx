import { useCallback, useState } from "react";
import type { Evento } from "../../../bridge/contrato/eventos.ts";
import { diaDeUnaFecha } from "../../../comun/tiempo/fechas.ts";
import { usarLectura } from "../../kit/index.ts";
import { ApuntarTarea, Propuestas } from "../../piezas/tareas/index.ts";
import { orvela } from "../../puente.ts";
import estilos from "./EditorDeEvento.module.css";
import { explicarElExamen } from "./explicarElExamen.ts";

/** Lo que rodea a un evento que ya está: cuánto queda para un examen, y qué hay que hacer para él. */
export function LoDelEvento({ evento }: { readonly evento: Evento }) {
  const { tipo, inicio, asignatura_id, asignatura_nombre } = evento;
  const seLePrepara = tipo === "examen" || tipo === "entrega" || tipo === "tutoria";
  const [apuntadas, contarApuntada] = useState(0);
  return (
    <aside className="columna-16">
      {tipo === "examen" && <NotaDelExamen evento={evento.id} />}
      <div className={estilos.marco}>
        {seLePrepara && (
          <Propuestas
            compacta
            eventoId={evento.id}
            vuelta={apuntadas}
            titulo="Tareas para esto"
            vacio="No hay ninguna tarea que proponer para esto: o ya las decidiste, o ya ha pasado."
          />
        )}
        <ApuntarTarea
          asignaturaId={asignatura_id}
          vence={seLePrepara ? diaDeUnaFecha(inicio) : null}
          etiqueta={asignatura_nombre ? `Apuntar una tarea de ${asignatura_nombre}` : "Apuntar una tarea"}
          alApuntar={() => contarApuntada(apuntadas + 1)}
        />
      </div>
    </aside>
  );
}

function NotaDelExamen({ evento }: { readonly evento: number }) {
  const leer = useCallback(() => orvela.eventos.loDelExamen(evento), [evento]);
  const { datos } = usarLectura(leer);
  if (!datos) return null;
  return (
    <div className={estilos.marco}>
      <p>{explicarElExamen(datos)}</p>
      <p>{datos.prevision.explicacion}</p>
    </div>
  );
}
