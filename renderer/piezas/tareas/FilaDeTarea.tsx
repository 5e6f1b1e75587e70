import type { Asignatura } from "../../../bridge/contrato/asignaturas.ts";
import type { Tarea } from "../../../bridge/contrato/tareas.ts";
import { Icono, Insignia, resolverColorDeAsignatura } from "../../kit/index.ts";
import { EditorDeTarea } from "./EditorDeTarea.tsx";
import estilos from "./FilaDeTarea.module.css";
import { estaVencida, rotularVencimiento } from "./frasesDeTareas.ts";

interface Props {
  readonly tarea: Tarea;
  readonly hoy: string;
  readonly abierta: boolean;
  readonly alAbrir: () => void;
  readonly alMarcar: () => void;
  /** Donde todas son de la misma asignatura, no hace falta decirla. */
  readonly conAsignatura?: boolean;
  readonly asignaturas: readonly Pick<Asignatura, "id" | "nombre">[];
  readonly alCambiar: () => unknown;
}

const rotulosDeOrigen: Readonly<Record<Tarea["origen"], string | null>> = {
  a_mano: null,
  ia: "La apuntó Orvela",
  calendario: "Salió del calendario",
  aviso: "Salió de un aviso",
};

export function FilaDeTarea(props: Props) {
  const { tarea, hoy, abierta, alAbrir, alMarcar, conAsignatura = true, asignaturas, alCambiar } = props;
  const { titulo, detalle, estado, prioridad, origen, vence_en, asignatura_nombre, asignatura_color } = tarea;
  const hecha = estado === "hecha";
  const pendiente = !hecha && estado !== "descartada";
  return (
    <li
      className={estilos.tarea}
      data-hecha={hecha || undefined}
      style={asignatura_nombre ? { borderLeftColor: resolverColorDeAsignatura(asignatura_color) } : undefined}
    >
      <div className={estilos.linea}>
        <input
          type="checkbox"
          checked={hecha}
          aria-label={`${titulo}: ${hecha ? "desmarcar" : "marcar como hecha"}`}
          onChange={alMarcar}
        />
        <button type="button" className={estilos.abrir} aria-expanded={abierta} onClick={alAbrir}>
          <Icono nombre={abierta ? "abajo" : "derecha"} tam={14} />
          <span className={estilos.textos}>
            <span className={estilos.titulo}>{titulo}</span>
            {detalle && <span className={estilos.detalle}>{detalle}</span>}
          </span>
        </button>
        <span className={estilos.insignias}>
          {conAsignatura && asignatura_nombre && <Insignia>{asignatura_nombre}</Insignia>}
          {rotulosDeOrigen[origen] && <Insignia>{rotulosDeOrigen[origen]}</Insignia>}
          {estado === "descartada" && <Insignia>Descartada</Insignia>}
          {pendiente && prioridad === 1 && <Insignia tono="aviso">Alta</Insignia>}
          {pendiente && prioridad === 3 && <Insignia>Baja</Insignia>}
        </span>
        <span className={estilos.vence} data-vencida={(pendiente && estaVencida(vence_en, hoy)) || undefined}>
          {rotularVencimiento(vence_en, hoy)}
        </span>
      </div>
      {abierta && <EditorDeTarea tarea={tarea} asignaturas={asignaturas} alCambiar={alCambiar} />}
    </li>
  );
}
