import type { Asignatura } from "../../bridge/contrato/asignaturas.ts";
import type { Tarea } from "../../bridge/contrato/tareas.ts";
import { contar } from "../../comun/texto/textos.ts";
import { AlmacenDeHoy } from "../almacenes/index.ts";
import { Esqueleto, PuntoDeColor, Vacio } from "../kit/index.ts";
import { FilaDeTarea } from "../piezas/tareas/index.ts";
import { agruparPorAsignatura } from "./agruparPorAsignatura.ts";
import { filtrosDeTareas } from "./filtrosDeTareas.ts";
import type { ListaDeTareas } from "./listaDeTareas.ts";
import estilos from "./Tareas.module.css";

interface Props {
  readonly lista: ListaDeTareas;
  /** Las de la asignatura que se mira. */
  readonly tareas: readonly Tarea[] | null;
  readonly asignaturas: readonly Asignatura[];
  readonly agrupadas: boolean;
  readonly alCambiar: () => Promise<void>;
}

export function ListaPorGrupos({ lista, tareas, asignaturas, agrupadas, alCambiar }: Props) {
  const hoy = AlmacenDeHoy((dia) => dia.hoy);
  if (!tareas) return <Esqueleto alto={160} rotulo="Leyendo las tareas" />;
  if (tareas.length === 0) return <NoHayNinguna {...lista} />;

  const filas = (deAqui: readonly Tarea[]) => (
    <ul>
      {deAqui.map((tarea) => (
        <FilaDeTarea
          key={tarea.id}
          tarea={tarea}
          hoy={hoy}
          abierta={lista.abierta === tarea.id}
          alAbrir={() => lista.abrir(tarea.id)}
          alMarcar={() => void lista.marcar(tarea)}
          conAsignatura={!agrupadas}
          asignaturas={asignaturas}
          alCambiar={alCambiar}
        />
      ))}
    </ul>
  );
  if (!agrupadas) return filas(tareas);
  return agruparPorAsignatura(tareas, asignaturas).map(({ asignaturaId, nombre, color, tareas: suyas }) => (
    <section key={asignaturaId} className={estilos.grupo}>
      <h3>
        {asignaturaId !== null && <PuntoDeColor color={color} tam={10} />}
        {nombre}
        <span className="nota">{contar(suyas.length, "tarea", "tareas")}</span>
      </h3>
      {filas(suyas)}
    </section>
  ));
}

function NoHayNinguna({ filtro, tareas }: ListaDeTareas) {
  if (tareas?.length) {
    return (
      <Vacio
        icono="tareas"
        titulo="Ninguna de esta asignatura"
        texto="Con este filtro no sale ninguna. «Todas las asignaturas» las enseña todas."
      />
    );
  }
  return (
    <Vacio
      icono="tareas"
      titulo={filtrosDeTareas.find(({ valor }) => valor === filtro)!.vacia}
      texto={
        filtro === "todas"
          ? "Apunta arriba lo que tengas que hacer. También puedes pedírselo a Orvela en la conversación, o apuntar las que te propone ORVELA de tus exámenes y de los avisos del profesor."
          : "Lo que vas haciendo se queda en «Todas»."
      }
    />
  );
}
