import { useCallback, useEffect, useState } from "react";
import type {
  ApartadoDeVerbos,
  LeyendaDeFuentes,
  TeoriaDeLaLengua,
  TeoriaDelTiempo,
} from "../../bridge/contrato/verbos.ts";
import { rotuloDeApartado } from "../../comun/texto/apartados.ts";
import type { LenguaDeVerbos } from "../../comun/verbos/lenguas.ts";
import { nombreDelTiempo, tiemposDe } from "../../comun/verbos/nombres.ts";
import { CampoDeSeleccion, Fallo, Losa, usarLectura } from "../kit/index.ts";
import { Plegable } from "../piezas/index.ts";
import { ApartadoConFuentes, TextoDelTiempo } from "../piezas/verbos/index.ts";
import { orvela } from "../puente.ts";
import { usarPregunta } from "./usarPregunta.ts";
import estilos from "./Verbos.module.css";

interface Props {
  readonly lengua: LenguaDeVerbos;
  readonly inicial: string | null;
}

export function Teoria({ lengua, inicial }: Props) {
  const tiempos = tiemposDe(lengua);
  const [tiempo, elegir] = useState(() => (tiempos.find(({ id }) => id === inicial) ?? tiempos[0])?.id ?? "");
  const { datos: teoria, fallo, preguntar } = usarPregunta<TeoriaDelTiempo>();
  useEffect(() => void preguntar(() => orvela.verbos.teoria({ lengua, tiempo })), [lengua, tiempo, preguntar]);
  return (
    <div className="columna-16">
      <div className={estilos.unTiempo}>
        <CampoDeSeleccion
          etiqueta="Tiempo"
          value={tiempo}
          opciones={tiempos.map(({ id }) => ({ valor: id, titulo: nombreDelTiempo(lengua, id) }))}
          onChange={({ target }) => elegir(target.value)}
        />
      </div>
      <Fallo porque={fallo} />
      {teoria && (
        <Losa titulo={teoria.uso?.apartado ?? nombreDelTiempo(lengua, teoria.tiempo)}>
          <TextoDelTiempo teoria={teoria} desde={3} />
        </Losa>
      )}
      <LoDeLaLengua lengua={lengua} />
    </div>
  );
}

/** Si no se puede leer, no sale: el tiempo que se ha venido a buscar está encima. */
function LoDeLaLengua({ lengua }: Pick<Props, "lengua">) {
  const { datos } = usarLectura(useCallback(() => orvela.verbos.teoriaDeLaLengua(lengua), [lengua]));
  return datos && <Capitulos {...datos} />;
}

function Capitulos({ lengua, contrastes, interferencias, sinFuente, leyenda }: TeoriaDeLaLengua) {
  return (
    <>
      <Capitulo titulo="Contrastes que caen en examen" apartados={contrastes} lengua={lengua} leyenda={leyenda} />
      <Capitulo titulo="Interferencias entre lenguas" apartados={interferencias} lengua={lengua} leyenda={leyenda} />
      {sinFuente.length > 0 && (
        <p className={estilos.nota}>No se enseñan porque el temario no cita fuente en ellos: {sinFuente.join("; ")}.</p>
      )}
    </>
  );
}

interface PropsDeCapitulo {
  readonly titulo: string;
  readonly apartados: readonly ApartadoDeVerbos[];
  readonly lengua: LenguaDeVerbos;
  readonly leyenda: LeyendaDeFuentes;
}

const Capitulo = ({ titulo, apartados, lengua, leyenda }: PropsDeCapitulo) => (
  <Losa titulo={titulo}>
    {apartados.map(({ numero, titulo: deQue, texto, fuentes }) => (
      <Plegable key={numero} titulo={rotuloDeApartado(numero, deQue.replaceAll("*", ""))}>
        <ApartadoConFuentes lengua={lengua} texto={texto} fuentes={fuentes} leyenda={leyenda} desde={4} />
      </Plegable>
    ))}
  </Losa>
);
