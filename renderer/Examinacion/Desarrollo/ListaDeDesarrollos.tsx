import type { FilaDeDesarrollo } from "../../../bridge/contrato/desarrollo.ts";
import { escribirSinCeros } from "../../../comun/texto/numeros.ts";
import { contar } from "../../../comun/texto/textos.ts";
import { hacerConAviso } from "../../almacenes/index.ts";
import { DialogoDeBorrar, Insignia, Losa, Vacio } from "../../kit/index.ts";
import { usarDialogoDe } from "../../piezas/index.ts";
import { orvela } from "../../puente.ts";
import { FilaDeExamen } from "../FilaDeExamen.tsx";
import estilos from "../FilaDeExamen.module.css";
import { sitioDelDesarrollo } from "./sitioDelDesarrollo.ts";
import { fechaDelExamen, notaQueVale } from "./textosDeDesarrollo.ts";

interface Props {
  readonly examenes: readonly FilaDeDesarrollo[];
  readonly alAbrir: (examen: FilaDeDesarrollo) => void;
  readonly alBorrar: (examen: FilaDeDesarrollo) => void;
}

export function ListaDeDesarrollos({ examenes, alAbrir, alBorrar }: Props) {
  const { abierto, cosa: porBorrar, abrir: preguntar, cerrar } = usarDialogoDe<FilaDeDesarrollo>();
  if (examenes.length === 0) {
    return (
      <Losa>
        <Vacio
          icono="examinacion"
          titulo="Todavía no has hecho ningún examen de desarrollo"
          texto="Cuando hagas el primero, aquí quedan todos con lo que escribiste, su corrección y su nota."
        />
      </Losa>
    );
  }
  return (
    <Losa titulo="Tus exámenes de desarrollo" nivel={3}>
      <ul aria-label="Exámenes de desarrollo anteriores">
        {examenes.map((examen) => (
          <FilaDeExamen
            key={examen.id}
            sitio={sitioDelDesarrollo(examen)}
            titulo={examen.tema_titulo ?? examen.titulo}
            datos={describir(examen)}
            estado={<ComoQuedo examen={examen} />}
            alAbrir={() => alAbrir(examen)}
            alBorrar={() => preguntar(examen)}
          />
        ))}
      </ul>
      <DialogoDeBorrar
        abierto={abierto}
        titulo={`Borrar ${porBorrar?.titulo || "este examen"}`}
        vaALaPapelera
        borrar={async () =>
          porBorrar !== null && hacerConAviso(() => orvela.desarrollo.borrar(porBorrar.id), "Examen borrado.")
        }
        alCerrar={cerrar}
        alBorrar={() => porBorrar && alBorrar(porBorrar)}
      >
        <p>{porBorrar && LO_QUE_SE_LLEVA[porBorrar.estado]}</p>
      </DialogoDeBorrar>
    </Losa>
  );
}

const LO_QUE_SE_LLEVA: Readonly<Record<FilaDeDesarrollo["estado"], string>> = {
  corregido: "Se lleva lo que escribiste, la corrección y la nota. Lo que costó montarlo y corregirlo no se recupera.",
  en_curso: "Todavía no está entregado. Se lleva lo que llevas escrito, y lo que costó montarlo no se recupera.",
  abandonado: "Se dejó sin entregar. Se lleva lo que escribiste.",
};

const describir = (examen: FilaDeDesarrollo) =>
  [
    fechaDelExamen(examen),
    examen.asignatura_nombre ?? "Sin asignatura",
    contar(examen.n_preguntas, "pregunta", "preguntas"),
  ].join(" · ");

function ComoQuedo({ examen }: { readonly examen: FilaDeDesarrollo }) {
  const nota = notaQueVale(examen);
  if (examen.estado === "en_curso") return <Insignia tono="accion">A medias</Insignia>;
  if (examen.estado === "abandonado") return <Insignia>Sin entregar</Insignia>;
  if (nota === null) return "—";
  return (
    <span>
      <span aria-hidden="true" className={`cifra ${estilos.nota}`}>
        {escribirSinCeros(nota)}
      </span>
      <span className="solo-lector">
        Nota {escribirSinCeros(nota)} sobre {escribirSinCeros(examen.sobre)}
      </span>
      {examen.nota_ajustada !== null && <span className={estilos.datos}> cambiada por ti</span>}
    </span>
  );
}
