import { escribirDecimal } from "../../../comun/texto/numeros.ts";
import { enMinutosYSegundos } from "../../../comun/tiempo/duraciones.ts";
import { Boton, Cifra, Cifras, Losa } from "../../kit/index.ts";
import { TextoConFormulas } from "../../piezas/lectura/index.ts";
import type { ResultadoDeFeynman } from "../almacenDeFeynman.ts";
import estilos from "../Feynman.module.css";
import { TuIngles } from "./TuIngles.tsx";
import { Cobertura } from "./Cobertura.tsx";

interface Props extends ResultadoDeFeynman {
  readonly alRepetir: () => void;
  readonly alElegirOtro: () => void;
}

export function Resultado({ sesion, anterior, alRepetir, alElegirOtro }: Props) {
  const { huecos, errores, claridad, profundidad, repregunta } = sesion;
  return (
    <div className="columna-24">
      <Losa titulo={sesion.tema_titulo} pie="Lo que has explicado, medido.">
        <LasCifras sesion={sesion} anterior={anterior} />
        {sesion.degradado && (
          <p className={`nota ${estilos.degradado}`}>
            Esto lo ha juzgado el modelo barato, porque este mes has llegado al tope de gasto. La nota es más dura de lo
            que sería y los huecos, más gruesos. El tope se sube en Ajustes.
          </p>
        )}
      </Losa>
      <Cobertura cobertura={sesion.cobertura_secciones} />
      {huecos.length > 0 && (
        <Losa titulo="Lo que te has dejado" pie={huecos.length === 3 && "Los tres que más importan."}>
          <ol className={estilos.huecos}>
            {huecos.map((hueco) => (
              <li key={hueco}>
                <TextoConFormulas texto={hueco} />
              </li>
            ))}
          </ol>
        </Losa>
      )}
      {errores.length > 0 && (
        <Losa titulo="Lo que has dicho mal">
          <ul className={`columna-16 ${estilos.errores}`}>
            {errores.map(({ dijo, es }) => (
              <li key={dijo}>
                <p>
                  <span className="solo-lector">Dijiste: </span>
                  <s>
                    <TextoConFormulas texto={dijo} />
                  </s>
                </p>
                <p>
                  <span className="solo-lector">Es: </span>
                  <TextoConFormulas texto={es} />
                </p>
              </li>
            ))}
          </ul>
        </Losa>
      )}
      {(claridad || profundidad) && (
        <div className={estilos.pareja}>
          {claridad && (
            <Losa titulo="Claridad">
              <p>
                <TextoConFormulas texto={claridad} />
              </p>
            </Losa>
          )}
          {profundidad && (
            <Losa titulo="Profundidad">
              <p>
                <TextoConFormulas texto={profundidad} />
              </p>
            </Losa>
          )}
        </div>
      )}
      {sesion.idioma_nota && <TuIngles nota={sesion.idioma_nota} />}
      {repregunta && (
        <Losa titulo="Para la próxima vez">
          <p className={estilos.repregunta}>
            <TextoConFormulas texto={repregunta} />
          </p>
        </Losa>
      )}
      <div className={estilos.botones}>
        <Boton variante="primario" onClick={alRepetir}>
          Explicarlo otra vez
        </Boton>
        <Boton onClick={alElegirOtro}>Elegir otro tema</Boton>
      </div>
    </div>
  );
}

function LasCifras({ sesion: { nota, duracion_seg }, anterior }: ResultadoDeFeynman) {
  const notaAnterior = anterior?.nota ?? null;
  return (
    <Cifras>
      {nota === null ? (
        <Cifra rotulo="Nota" valor="—" pie="no ha puesto nota" />
      ) : (
        <Cifra rotulo="Nota" valor={escribirDecimal(nota)} pie="sobre 10" />
      )}
      {Boolean(duracion_seg) && <Cifra rotulo="Has tardado" valor={enMinutosYSegundos(duracion_seg!)} />}
      {nota !== null && notaAnterior !== null && (
        <Cifra rotulo="La vez anterior" valor={escribirDecimal(notaAnterior)} pie={comparar(nota, notaAnterior)} />
      )}
    </Cifras>
  );
}

function comparar(nota: number, anterior: number): string {
  const diferencia = escribirDecimal(Math.abs(nota - anterior));
  if (diferencia === "0,0") return "igual";
  return `has ${nota > anterior ? "subido" : "bajado"} ${diferencia}`;
}
