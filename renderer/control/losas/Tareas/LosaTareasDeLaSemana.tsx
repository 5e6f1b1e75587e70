import { useRef, useState } from "react";
import type { TareaDeLaSemana } from "../../../../bridge/contrato/plan.ts";
import { AlmacenDeHoy, hacerConAviso, usarTareasDeLaSemana } from "../../../almacenes/index.ts";
import { EstadoDeCarga, Losa, PuntoDeColor } from "../../../kit/index.ts";
import { IrASeccion } from "../../../piezas/index.ts";
import { rotularVencimiento } from "../../../piezas/tareas/index.ts";
import { orvela } from "../../../puente.ts";
import comunes from "../losas.module.css";
import estilos from "./LosaTareasDeLaSemana.module.css";
import { agruparPorDia, decirLasQueNoSeVen, resumirLaSemana } from "./tareasDeLaSemana.ts";

/** Las que vencen en siete días y las que se pasaron. Se tachan aquí mismo. */
export function LosaTareasDeLaSemana() {
  const carga = usarTareasDeLaSemana();
  const hoy = AlmacenDeHoy((reloj) => reloj.hoy);
  return (
    <Losa
      nivel={3}
      titulo="Tareas de la semana"
      ayuda="Las tareas con fecha de hoy y de los siete días que vienen, día a día, y las que se pasaron sin hacer. Se tachan aquí. Las de hoy siguen tachadas hasta mañana. Las que no tienen fecha están en Tareas."
      accion={<IrASeccion cual="tareas">Ir a Tareas</IrASeccion>}
    >
      <EstadoDeCarga carga={carga}>
        {(tareas) =>
          tareas.length === 0 ? (
            <p className={comunes.nota}>No vence nada esta semana y no hay nada atrasado.</p>
          ) : (
            <Semana tareas={tareas} hoy={hoy} recargar={carga.recargar} />
          )
        }
      </EstadoDeCarga>
    </Losa>
  );
}

interface PropsDeLaSemana {
  readonly tareas: readonly TareaDeLaSemana[];
  readonly hoy: string;
  readonly recargar: () => void;
}

function Semana({ tareas, hoy, recargar }: PropsDeLaSemana) {
  const [cambiando, ponerCambiando] = useState(false);
  /** Lo que era cada una antes de tacharla aquí, por si se destacha. */
  const antes = useRef(new Map<number, TareaDeLaSemana["estado"]>());

  async function tachar({ id, estado }: TareaDeLaSemana): Promise<void> {
    if (cambiando) return;
    ponerCambiando(true);
    const estabaHecha = estado === "hecha";
    const nuevo = estabaHecha ? (antes.current.get(id) ?? "pendiente") : "hecha";
    if (await hacerConAviso(() => orvela.tareas.estado(id, nuevo))) {
      if (estabaHecha) antes.current.delete(id);
      else antes.current.set(id, estado);
    }
    ponerCambiando(false);
    recargar();
  }

  const grupos = agruparPorDia(tareas, hoy);
  const noSeVen = decirLasQueNoSeVen(tareas, grupos);
  return (
    <div className="columna-16">
      <p>{resumirLaSemana(tareas, hoy)}</p>
      {grupos.map(({ rotulo, atrasadas, tareas: suyas }) => (
        <section key={rotulo} aria-label={rotulo}>
          <h4 className={estilos.dia} data-atrasadas={atrasadas || undefined}>
            {rotulo}
          </h4>
          <ul className="columna-8">
            {suyas.map((tarea) => (
              <li key={tarea.id} className={estilos.tarea} data-hecha={tarea.estado === "hecha" || undefined}>
                <label className={estilos.rotulo}>
                  <input
                    type="checkbox"
                    checked={tarea.estado === "hecha"}
                    // Con `disabled` se perdería el foco del teclado.
                    aria-disabled={cambiando || undefined}
                    aria-label={`${tarea.titulo}: ${tarea.estado === "hecha" ? "desmarcar" : "marcar como hecha"}`}
                    onChange={() => void tachar(tarea)}
                  />
                  {tarea.asignatura_color && <PuntoDeColor color={tarea.asignatura_color} tam={9} />}
                  <span className={comunes.titulo}>
                    {tarea.titulo}{" "}
                    {tarea.asignatura_nombre && <span className={estilos.asignatura}>{tarea.asignatura_nombre}</span>}
                  </span>
                </label>
                {atrasadas && tarea.estado !== "hecha" && (
                  <span className={estilos.retraso}>{rotularVencimiento(tarea.vence_en, hoy)}</span>
                )}
              </li>
            ))}
          </ul>
        </section>
      ))}
      {noSeVen && <p className={comunes.nota}>{noSeVen}</p>}
    </div>
  );
}
