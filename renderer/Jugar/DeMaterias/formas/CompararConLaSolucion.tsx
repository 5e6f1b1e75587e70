import type { SolucionParaJuzgar } from "../../../../bridge/contrato/juegosDeMaterias.ts";
import { Insignia } from "../../../kit/index.ts";
import { VistaDeLectura } from "../../../piezas/lectura/index.ts";
import estilos from "../DeMaterias.module.css";

interface Props {
  readonly solucion: SolucionParaJuzgar;
  readonly escrito: string;
}

export const CompararConLaSolucion = ({ solucion: { solucion, fuentes, palabras }, escrito }: Props) => (
  <div className="columna-16">
    <div className="columna-4">
      <h4>Lo que escribiste</h4>
      <p className={estilos.escrito}>{escrito}</p>
    </div>
    <div className="columna-4">
      <h4>La solución</h4>
      <VistaDeLectura texto={solucion} desde={5} />
    </div>
    {palabras && palabras.length > 0 && (
      <div className="columna-4">
        <p>Lo que resalta la solución, buscado en lo que has escrito:</p>
        <ul className={estilos.palabras}>
          {palabras.map(({ texto, esta }) => (
            <li key={texto}>
              <Insignia tono={esta ? "accion" : "neutro"}>
                {esta ? "Está" : "No está"}: {texto}
              </Insignia>
            </li>
          ))}
        </ul>
        <p className="nota">
          Sólo se buscan las palabras: un sinónimo no cuenta, y una palabra puede estar sin la idea. No decide nada; lo
          decides tú.
        </p>
      </div>
    )}
    {fuentes.length > 0 && <p className="nota">Fuente: {fuentes.join("; ")}.</p>}
  </div>
);
