import type { Examen } from "../../../bridge/contrato/examenes.ts";
import { formatearMarcaDeTiempo } from "../../../comun/tiempo/fechas.ts";
import { escribirDecimal } from "../../../comun/texto/numeros.ts";
import { contar } from "../../../comun/texto/textos.ts";
import { hacerConAviso } from "../../almacenes/index.ts";
import { Boton, DialogoDeBorrar, Insignia, Losa, Vacio } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import { type AccionesDeLaSala, sitioDelExamen } from "../sala.ts";
import { usarDialogoDe } from "../usarDialogoDe.ts";
import estilos from "./ListaDeExamenes.module.css";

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
      <ul className={estilos.lista}>
        {examenes.map((examen) => (
          <li key={examen.id} className={estilos.examen}>
            <button
              type="button"
              className={estilos.abrir}
              data-tarjeta={sitioDelExamen(examen)}
              onClick={() => acciones.abrir(examen)}
            >
              <span className={estilos.titulo}>{examen.titulo}</span>
              <span className={estilos.datos}>{describirExamen(examen)}</span>
            </button>
            <ComoQuedo examen={examen} />
            <Boton
              variante="fantasma"
              tamano="sm"
              icono="papelera"
              aRas="final"
              aria-label={`Borrar ${examen.titulo}`}
              onClick={() => preguntar(examen)}
            >
              Borrar
            </Boton>
          </li>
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
