import type { CorreccionOrientativa } from "../../../bridge/contrato/materias.ts";
import type { Procedencia } from "../../../comun/materias/procedencia.ts";
import { fraseDeCosteGastado } from "../../../comun/texto/numeros.ts";
import { Insignia, Losa, type Tono } from "../../kit/index.ts";
import { AvisoDeModoDegradado, ListaDeDescartes } from "../../piezas/index.ts";
import { VistaDeLectura } from "../../piezas/lectura/index.ts";
import { escribirPuntos } from "../../piezas/prueba/index.ts";
import estilos from "../PruebaDeAcceso.module.css";

const VEREDICTOS: Readonly<
  Record<CorreccionOrientativa["puntos"][number]["veredicto"], { readonly rotulo: string; readonly tono: Tono }>
> = {
  esta: { rotulo: "Está", tono: "accion" },
  a_medias: { rotulo: "A medias", tono: "aviso" },
  falta: { rotulo: "Falta", tono: "error" },
};

interface Props {
  readonly correccion: CorreccionOrientativa;
  readonly procedencia: Procedencia;
}

export const Comparacion = ({ correccion, procedencia }: Props) => {
  const { puntos, resumen, motivos, costeCentimos, oficial, maximo } = correccion;
  const vale = `(vale ${escribirPuntos(maximo)} p)`;
  return (
    <div className={estilos.columnas}>
      <Losa titulo="Lo que dice la inteligencia">
        <div role="status" className="columna-16">
          <p className={estilos.nota}>
            Orientativo. La inteligencia compara tu respuesta con la solución de esta pregunta, que tienes al lado. No
            pone nota: la puntuación la pones tú.
          </p>
          {puntos.length === 0 && <p>No ha quedado ninguna idea que se pueda comprobar con la solución.</p>}
          {puntos.map(({ cita, veredicto, porque }) => (
            <div key={cita}>
              <p>
                <Insignia tono={VEREDICTOS[veredicto].tono}>{VEREDICTOS[veredicto].rotulo}</Insignia> La solución dice:
                «{cita.replaceAll("*", "")}»
              </p>
              <p className={estilos.nota}>{porque}</p>
            </div>
          ))}
          {resumen && <p>{resumen}</p>}
          <ListaDeDescartes motivos={motivos} por="por no ajustarse a la solución" />
          <p className={estilos.nota}>{fraseDeCosteGastado(costeCentimos)}</p>
          <AvisoDeModoDegradado funcion="materia_corregir" refresco={correccion} />
        </div>
      </Losa>
      <Losa titulo={procedencia === "oficial" ? `Corrección oficial ${vale}` : `Solución de ORVELA ${vale}`}>
        <VistaDeLectura texto={oficial.replace(/^Solución:\s*/, "")} desde={3} />
      </Losa>
    </div>
  );
};
