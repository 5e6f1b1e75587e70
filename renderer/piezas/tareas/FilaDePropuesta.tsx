import type { PropuestaDeTarea } from "../../../bridge/contrato/tareas.ts";
import { AlmacenDeHoy } from "../../almacenes/index.ts";
import { Boton, Insignia, PuntoDeColor } from "../../kit/index.ts";
import { rotularParaCuando } from "./frasesDeTareas.ts";
import estilos from "./Propuestas.module.css";

export type Respuesta = "apuntar" | "descartar";

const origenesDePropuesta: Readonly<Record<PropuestaDeTarea["de"], string>> = {
  examen: "De un examen",
  entrega: "De una entrega",
  tutoria: "De una tutoría",
  aviso: "De un aviso",
};

interface Props {
  readonly propuesta: PropuestaDeTarea;
  readonly compacta: boolean;
  readonly decidiendo: boolean;
  readonly alContestar: (respuesta: Respuesta) => void;
}

export function FilaDePropuesta({ propuesta, compacta, decidiendo, alContestar }: Props) {
  const { de, titulo, porque, vence_en, asignatura_color } = propuesta;
  const hoy = AlmacenDeHoy((dia) => dia.hoy);
  return (
    <li className={estilos.propuesta}>
      {!compacta && asignatura_color && <PuntoDeColor color={asignatura_color} tam={10} />}
      <div className={estilos.textos}>
        <p>{titulo}</p>
        {!compacta && <p className="nota">{porque}</p>}
      </div>
      {!compacta && <Insignia>{origenesDePropuesta[de]}</Insignia>}
      <span className={estilos.vence}>{rotularParaCuando(vence_en, hoy)}</span>
      <div className={estilos.botones}>
        <Boton
          tamano="sm"
          icono="mas"
          cargando={decidiendo}
          data-respuesta="apuntar"
          aria-label={`Apuntarla: ${titulo}`}
          onClick={() => alContestar("apuntar")}
        >
          Apuntarla
        </Boton>
        <Boton
          variante="fantasma"
          tamano="sm"
          data-respuesta="descartar"
          aria-label={`Descartar: ${titulo}`}
          onClick={() => alContestar("descartar")}
        >
          Descartar
        </Boton>
      </div>
    </li>
  );
}
