import type { VistaDelTemario } from "../../../bridge/contrato/materias.ts";
import { Losa } from "../../kit/index.ts";
import { Plegable } from "../../piezas/index.ts";
import estilos from "../PruebaDeAcceso.module.css";
import { Apartado } from "./Apartado.tsx";

interface Props {
  readonly temario: VistaDelTemario;
  readonly alVerPregunta: (id: string) => void;
}

export const Temario = ({ temario, alVerPregunta }: Props) => {
  const { bloques, leyenda, temarioOficial, problemas, verbos } = temario;
  return (
    <>
      <Losa titulo="Lo que hay que saber" ayudaDe="prueba">
        <div className="columna-16">
          <p className={estilos.texto}>
            Abre un apartado y léelo: empieza desde cero y dice de dónde sale cada cosa. Al final tiene preguntas para
            practicarlo.
            {temarioOficial && (
              <>
                {" "}
                Los apartados los ha escrito ORVELA para la prueba; el que manda es{" "}
                <a href={temarioOficial} target="_blank" rel="noreferrer noopener">
                  el temario oficial
                </a>
                .
              </>
            )}
          </p>
          {leyenda.length > 0 && (
            <Plegable titulo="Qué significan las siglas entre corchetes">
              <ul className={estilos.lista}>
                {leyenda.map(({ clave, que }) => (
                  <li key={clave}>
                    <strong>{clave}</strong> = {que.replaceAll("*", "")}
                  </li>
                ))}
              </ul>
            </Plegable>
          )}
          {problemas.length > 0 && (
            <p className={estilos.aviso}>Lo que no cuadra en los documentos: {problemas.join("; ")}.</p>
          )}
        </div>
      </Losa>
      {bloques.map(({ numero, titulo, apartados }) => (
        <Losa key={numero} titulo={`${numero}. ${titulo}`}>
          {apartados.map((apartado) => (
            <Apartado key={apartado.numero} apartado={apartado} verbos={verbos} alVerPregunta={alVerPregunta} />
          ))}
        </Losa>
      ))}
    </>
  );
};
