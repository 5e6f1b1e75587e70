import type {
  CorreccionDePregunta,
  PreguntaDeDesarrollo,
  VeredictoDeCriterio,
} from "../../../bridge/contrato/desarrollo.ts";
import { escribirSinCeros } from "../../../comun/texto/numeros.ts";
import { Insignia, Losa, type Tono } from "../../kit/index.ts";
import { TextoConFormulas } from "../../piezas/lectura/index.ts";
import { CabeceraDePregunta } from "./CabeceraDePregunta.tsx";
import estilos from "./PreguntaCorregida.module.css";
import { contarPuntos, describirExtensionCorregida, describirSuma } from "./textosDeDesarrollo.ts";

interface Props {
  readonly pregunta: PreguntaDeDesarrollo;
  readonly numero: number;
  readonly total: number;
  readonly respuesta: string;
  /** Nada si se dejó sin entregar o no se puede leer. */
  readonly correccion: CorreccionDePregunta | null;
}

export function PreguntaCorregida({ pregunta, numero, total, respuesta, correccion }: Props) {
  const valor = correccion
    ? `${escribirSinCeros(correccion.nota)} de ${escribirSinCeros(correccion.sobre)}`
    : contarPuntos(pregunta.puntos);
  return (
    <Losa>
      <CabeceraDePregunta pregunta={pregunta} numero={numero} total={total} valor={valor} />
      <div className={estilos.pregunta}>
        <section>
          <h4>Lo que escribiste</h4>
          <p className={estilos.respuesta}>{respuesta.trim() === "" ? "Nada: está en blanco." : respuesta}</p>
        </section>
        {correccion ? (
          <Correccion correccion={correccion} pregunta={pregunta} numero={numero} />
        ) : (
          pregunta.rubrica && <Plantilla rubrica={pregunta.rubrica} />
        )}
      </div>
    </Losa>
  );
}

const Plantilla = ({ rubrica }: { readonly rubrica: NonNullable<PreguntaDeDesarrollo["rubrica"]> }) => (
  <section>
    <h4>La plantilla de corrección</h4>
    <ul className="columna-12">
      {rubrica.map(({ criterio, puntos }) => (
        <li key={criterio}>
          <TextoConFormulas texto={criterio} /> · {contarPuntos(puntos)}
        </li>
      ))}
    </ul>
  </section>
);

interface PropsDeLaCorreccion {
  readonly correccion: CorreccionDePregunta;
  readonly pregunta: PreguntaDeDesarrollo;
  readonly numero: number;
}

function Correccion({ correccion, pregunta, numero }: PropsDeLaCorreccion) {
  const { criterios, faltas, extension, loMejor, loSiguiente } = correccion;
  return (
    <section className={estilos.correccion}>
      <h4>La corrección</h4>
      <ul aria-label={`Criterios de la pregunta ${numero}`} className="columna-12">
        {criterios.map((criterio, i) => (
          <Criterio key={criterio.criterio} {...criterio} maximo={loQueValia(criterio.criterio, i, pregunta)} />
        ))}
      </ul>
      {faltas.length > 0 && <Faltas faltas={faltas} />}
      {extension && <p>{describirExtensionCorregida(extension, pregunta)}</p>}
      {loMejor && (
        <p>
          <strong>Lo mejor:</strong> <TextoConFormulas texto={loMejor} />
        </p>
      )}
      {loSiguiente && (
        <p>
          <strong>Lo siguiente:</strong> <TextoConFormulas texto={loSiguiente} />
        </p>
      )}
      <p className={estilos.suma}>{describirSuma(correccion)}</p>
    </section>
  );
}

const ETIQUETAS_DE_VEREDICTO: Readonly<Record<VeredictoDeCriterio, { readonly rotulo: string; readonly tono: Tono }>> =
  {
    cumple: { rotulo: "Cumple", tono: "acento" },
    "a medias": { rotulo: "A medias", tono: "aviso" },
    "no cumple": { rotulo: "No cumple", tono: "error" },
  };

type CriterioCorregido = CorreccionDePregunta["criterios"][number];

function Criterio({
  criterio,
  estado,
  puntos,
  porque,
  maximo,
}: CriterioCorregido & { readonly maximo: number | undefined }) {
  const { rotulo, tono } = ETIQUETAS_DE_VEREDICTO[estado];
  return (
    <li className={`columna-4 ${estilos.criterio}`}>
      <span>
        <TextoConFormulas texto={criterio} />
      </span>
      <span className={estilos.veredicto}>
        <Insignia tono={tono}>{rotulo}</Insignia>
        <span className="cifra">
          {escribirSinCeros(puntos)}
          {maximo !== undefined && ` de ${escribirSinCeros(maximo)}`}
        </span>
      </span>
      {porque && (
        <span className={estilos.porque}>
          <TextoConFormulas texto={porque} />
        </span>
      )}
    </li>
  );
}

/** Si quien corrigió cambió alguna palabra del criterio, se mira el que ocupa su sitio en la plantilla. */
const loQueValia = (criterio: string, sitio: number, { rubrica }: PreguntaDeDesarrollo): number | undefined =>
  (rubrica?.find((uno) => uno.criterio === criterio) ?? rubrica?.[sitio])?.puntos;

const Faltas = ({ faltas }: Pick<CorreccionDePregunta, "faltas">) => (
  <div>
    <p>
      <strong>{faltas.length === 1 ? "Una falta" : `${faltas.length} faltas`}</strong>
    </p>
    <ul>
      {faltas.map(({ escribio, es, tipo }, i) => (
        <li key={i}>
          Escribiste «{escribio}» y es «{es}»{tipo && ` (${tipo})`}.
        </li>
      ))}
    </ul>
  </div>
);
