import type { OpcionDeRumbo, Orientacion } from "../../../bridge/contrato/rumbo.ts";
import { Boton, Insignia } from "../../kit/index.ts";
import { contarMeses } from "./frasesDelRumbo.ts";
import estilos from "./Rumbo.module.css";

interface Props {
  readonly orientacion: Orientacion;
  /** La opción que se está convirtiendo en recorrido. */
  readonly creando: number | null;
  readonly ocupada: boolean;
  readonly alElegir: (opcion: OpcionDeRumbo, indice: number) => void;
}

/** Lo que ha contestado la orientadora: una pregunta, o hasta tres caminos. */
export function PropuestaDeRumbo({ orientacion, creando, ocupada, alElegir }: Props) {
  const { entiendo, preguntar, degradado, opciones, ademas, descartadas } = orientacion;
  return (
    <div className={estilos.propuesta}>
      {entiendo && <p>{entiendo}</p>}
      {preguntar && <p className={estilos.marco}>{preguntar}</p>}
      {degradado && (
        <p className={estilos.ojo}>
          Esto lo ha pensado el modelo barato, porque este mes has llegado al tope de gasto. Para una decisión de años
          conviene volver a preguntarlo el mes que viene, o subir el tope en Ajustes.
        </p>
      )}
      {opciones.map((opcion, i) => (
        <Opcion key={i} opcion={opcion}>
          <Boton
            variante="primario"
            tamano="sm"
            cargando={creando === i}
            disabled={ocupada && creando !== i}
            onClick={() => alElegir(opcion, i)}
          >
            Quedarme con este
          </Boton>
        </Opcion>
      ))}
      {ademas.length > 0 && (
        <div>
          <p>Además de los títulos, hace falta:</p>
          <ul className={estilos.puntos}>
            {ademas.map((uno, i) => (
              <li key={i}>{uno}</li>
            ))}
          </ul>
        </div>
      )}
      {opciones.length + descartadas > 0 && (
        <p className="nota">
          Los pasos no los escribe la IA: salen del mapa del sistema educativo que trae ORVELA, con la norma detrás de
          cada uno. Lo que decide la IA es a dónde llevan tus palabras.{decirDescartadas(descartadas)}
        </p>
      )}
    </div>
  );
}

interface PropsDeOpcion {
  readonly opcion: OpcionDeRumbo;
  readonly children: React.ReactNode;
}

const Opcion = ({ opcion: { meta, cuanto, porque, pasos, ojo }, children }: PropsDeOpcion) => (
  <article className={estilos.marco}>
    <div className="fila">
      <h3>{meta}</h3>
      <Insignia>{cuanto}</Insignia>
    </div>
    {porque && <p>{porque}</p>}
    <ol className={estilos.pasos}>
      {pasos.map(({ nombre, estimado, meses, ademas }) => (
        <li key={nombre}>
          {nombre} · {estimado && "unos "}
          {contarMeses(meses)}
          {ademas && <p className={estilos.aviso}>Ojo: {ademas}</p>}
        </li>
      ))}
    </ol>
    {ojo && <p className={estilos.ojo}>{ojo}</p>}
    {children}
  </article>
);

function decirDescartadas(cuantas: number): string {
  if (cuantas === 0) return "";
  return cuantas === 1
    ? " Una vía propuesta no existía y no se ha enseñado."
    : ` ${cuantas} vías propuestas no existían y no se han enseñado.`;
}
