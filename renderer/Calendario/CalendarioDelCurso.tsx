import { useEffect, useState } from "react";
import type { Evento } from "../../bridge/contrato/eventos.ts";
import { AlmacenDeHoy, AlmacenDeNavegacion, usarEncargo } from "../almacenes/index.ts";
import { usarDialogoDe } from "../piezas/index.ts";
import { orvela } from "../puente.ts";
import { Cabecera } from "./Cabecera.tsx";
import { VistaDelCursoEntero } from "./Curso/VistaDelCursoEntero.tsx";
import { EventosALaVista } from "./Dias/EventosALaVista.tsx";
import { EditorDeEvento } from "./Evento/EditorDeEvento.tsx";
import { ColoresDeAsignaturas } from "./Horario/ColoresDeAsignaturas.tsx";
import { TuHorario } from "./Horario/TuHorario.tsx";
import type { DondeEsta } from "./vistas.ts";

export function CalendarioDelCurso() {
  const hoy = AlmacenDeHoy((dia) => dia.hoy);
  const [donde, ir] = useState<DondeEsta>({ vista: "mes", dia: hoy });
  /** Un evento que ya está, o el día del que se va a apuntar. */
  const editor = usarDialogoDe<Evento | string>();
  // Lo que traiga llega con el aviso de que ha cambiado algo. Si falla, lo cuenta Ajustes: aquí no se ha pedido.
  useEffect(() => void orvela.google.sincronizarSiToca().catch(() => {}), []);
  const encargo = usarEncargo("calendario");
  const pedido: DondeEsta | undefined =
    typeof encargo === "string" ? { vista: encargo, dia: hoy } : encargo && { vista: "dia", dia: encargo.dia };
  if (pedido && (donde.vista !== pedido.vista || donde.dia !== pedido.dia)) ir(pedido);
  useEffect(() => {
    if (encargo && encargo !== "semana") AlmacenDeNavegacion.getState().atender("calendario"); // ésa, cuando se ve
  }, [encargo]);
  const { vista } = donde;
  return (
    <div className="columna-20">
      <Cabecera donde={donde} hoy={hoy} alIr={ir} alApuntar={() => editor.abrir(donde.dia)} />
      {vista !== "horario" && <ColoresDeAsignaturas />}
      {vista === "horario" ? (
        <TuHorario />
      ) : vista === "curso" ? (
        <VistaDelCursoEntero hoy={hoy} alAbrirMes={(dia) => ir({ vista: "mes", dia })} />
      ) : (
        <EventosALaVista vista={vista} dia={donde.dia} hoy={hoy} alIr={ir} alAbrir={editor.abrir} />
      )}
      <EditorDeEvento abierto={editor.abierto} que={editor.cosa ?? hoy} alCerrar={editor.cerrar} />
    </div>
  );
}
