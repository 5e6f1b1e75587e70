import type { Examen } from "../../../../bridge/contrato/examenes.ts";
import { formatearMarcaDeTiempo } from "../../../../comun/tiempo/fechas.ts";
import { AlmacenDeNavegacion } from "../../../almacenes/index.ts";
import { Boton, Insignia, Losa } from "../../../kit/index.ts";
import { usarExamenEnCurso } from "../usarExamenEnCurso.ts";
import estilos from "./Examenes.module.css";
import { accionesDeExamen, describirResultado, tieneQueEsperar } from "./frasesDeLosExamenes.ts";

interface Props {
  readonly examenes: readonly Examen[];
  readonly soloLectura: boolean;
}

const abrir = (examen: number) => AlmacenDeNavegacion.getState().ir("examinacion", { examen });

export function ListaDeExamenes({ examenes, soloLectura }: Props) {
  const { datos, fallo, recargar } = usarExamenEnCurso(soloLectura);
  return (
    <Losa titulo="Los exámenes de la asignatura" nivel={3}>
      {soloLectura && (
        <p className={estilos.aviso}>
          Es de un curso cerrado: las correcciones se miran en Examinación con el curso abierto.
        </p>
      )}
      {datos?.examen && <ExamenAMedias examen={datos.examen} />}
      {fallo !== null && (
        <div role="alert" className={estilos.aviso}>
          <p>No se ha podido saber si tienes un examen a medias. {fallo} Hasta saberlo, no se abre ninguno.</p>
          <Boton variante="fantasma" tamano="sm" icono="reloj" onClick={recargar}>
            Reintentar
          </Boton>
        </div>
      )}
      <ul>
        {examenes.map((examen) => (
          <Fila key={examen.id} examen={examen} enCurso={datos?.examen} soloLectura={soloLectura} />
        ))}
      </ul>
      {examenes.some(({ estado, nota }) => estado === "corregido" && nota === null) && (
        <p className={estilos.nota}>
          «Sin nota»: todas sus preguntas quedaron fuera de la cuenta (por ejemplo, fallos de inglés), así que no hay
          nota que dar.
        </p>
      )}
    </Losa>
  );
}

const ExamenAMedias = ({ examen: { id, titulo } }: { readonly examen: Examen }) => (
  <div className={estilos.aviso}>
    <p>
      Tienes «{titulo}» a medias. Hasta que lo termines o lo dejes, las correcciones no se pueden mirar: llevan las
      respuestas dentro.
    </p>
    <Boton variante="primario" tamano="sm" onClick={() => abrir(id)}>
      Seguir con el examen
    </Boton>
  </div>
);

const rotulosDeModo: Readonly<Partial<Record<Examen["modo"], string>>> = {
  practica: "Práctica",
  simulacro: "Simulacro",
  repaso_flaquezas: "Repaso de flaquezas",
};

interface PropsDeLaFila {
  readonly examen: Examen;
  readonly enCurso: Examen | null | undefined;
  readonly soloLectura: boolean;
}

function Fila({ examen, enCurso, soloLectura }: PropsDeLaFila) {
  const { id, titulo, modo, estado, terminado_en, creado_en } = examen;
  const espera = tieneQueEsperar(examen, enCurso);
  const accion = accionesDeExamen[estado];
  return (
    <li className={estilos.examen}>
      <span className={estilos.fecha}>{formatearMarcaDeTiempo(terminado_en ?? creado_en)}</span>
      <span className={estilos.titulo}>
        {titulo} {rotulosDeModo[modo] && <Insignia>{rotulosDeModo[modo]}</Insignia>}
      </span>
      <span className={estilos.resultado} data-estado={estado}>
        {describirResultado(examen)}
      </span>
      {!soloLectura && (
        <Boton
          variante="fantasma"
          tamano="sm"
          aria-label={`${accion}: ${titulo}`}
          title={espera && estado === "corregido" ? "Con un examen a medias, las correcciones esperan" : undefined}
          disabled={espera}
          onClick={() => abrir(id)}
        >
          {accion}
        </Boton>
      )}
    </li>
  );
}
