import type { Examen } from "../../../bridge/contrato/examenes.ts";
import { formatearMarcaDeTiempo } from "../../../comun/tiempo/fechas.ts";
import { escribirDecimal } from "../../../comun/texto/numeros.ts";
import { contar } from "../../../comun/texto/textos.ts";
import { hacerConAviso } from "../../almacenes/index.ts";
import { DialogoDeBorrar, Insignia, Losa, Vacio } from "../../kit/index.ts";
import { usarDialogoDe } from "../../piezas/index.ts";
import { orvela } from "../../puente.ts";
import { type AccionesDeLaSala, sitioDelExamen } from "../sala.ts";
import { FilaDeExamen } from "../FilaDeExamen.tsx";
import estilos from "../FilaDeExamen.module.css";

interface Props {
  readonly examenes: readonly Examen[];
  readonly acciones: AccionesDeLaSala;
}

export function ListaDeExamenes({ examenes, acciones }: Props) {
  const { abierto, cosa: porBorrar, abrir: preguntar, cerrar } = usarDialogoDe<Examen>();

  if (examenes.length === 0) {
    return (
      <Losa>
        <Vacio
          icono="examinacion"
          titulo="Todavía no has hecho ningún examen"
          texto="Cuando hagas el primero, aquí quedan todos con su nota, para poder mirar atrás."
        />
      </Losa>
    );
  }
  return (
    <Losa titulo="Tus exámenes" nivel={3}>
      <ul>
        {examenes.map((examen) => (
          <FilaDeExamen
            key={examen.id}
            sitio={sitioDelExamen(examen)}
            titulo={examen.titulo}
            datos={describirExamen(examen)}
            estado={<ComoQuedo examen={examen} />}
            alAbrir={() => acciones.abrir(examen)}
            alBorrar={() => preguntar(examen)}
          />
        ))}
      </ul>
      <DialogoDeBorrar
        abierto={abierto}
        titulo={`Borrar ${porBorrar?.titulo || "este examen"}`}
        vaALaPapelera
        borrar={async () =>
          porBorrar !== null && hacerConAviso(() => orvela.examenes.eliminar(porBorrar.id), "Examen borrado.")
        }
        alCerrar={cerrar}
        alBorrar={acciones.recargar}
      >
        <p>
          {porBorrar?.estado === "corregido"
            ? "Se lleva su nota, y con ella su punto en la gráfica y lo que aporta al radar de temas. Las preguntas siguen en el banco."
            : "Este examen todavía no está corregido, así que no se pierde ninguna nota. Las preguntas siguen en el banco."}
        </p>
      </DialogoDeBorrar>
    </Losa>
  );
}

const describirExamen = ({ terminado_en, creado_en, n_preguntas, modo, sin_volver }: Examen) =>
  [
    formatearMarcaDeTiempo(terminado_en ?? creado_en),
    contar(n_preguntas, "pregunta", "preguntas"),
    ...(modo === "examen" ? ["modo examen"] : []),
    ...(sin_volver ? ["sin volver atrás"] : []),
  ].join(" · ");

function ComoQuedo({ examen: { estado, nota } }: { readonly examen: Examen }) {
  switch (estado) {
    case "corregido":
      return <span className={`cifra ${estilos.nota}`}>{nota === null ? "—" : escribirDecimal(nota)}</span>;
    case "en_curso":
      return <Insignia tono="accion">A medias</Insignia>;
    case "abandonado":
      return <Insignia>Sin terminar</Insignia>;
    case "creado":
      return <Insignia>Sin empezar</Insignia>;
    default:
      return estado satisfies never;
  }
}
