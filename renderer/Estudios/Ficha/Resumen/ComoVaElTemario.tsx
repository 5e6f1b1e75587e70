import type { SituacionDeAsignatura } from "../../../../bridge/contrato/asignaturas.ts";
import { RESPUESTAS_PARA_DOMINIO } from "../../../../comun/examen/limites.ts";
import { formatearPorcentaje } from "../../../../comun/texto/numeros.ts";
import { contar } from "../../../../comun/texto/textos.ts";
import { BarraDeProgreso, Boton, Cifra, Losa } from "../../../kit/index.ts";
import estilos from "./Resumen.module.css";
import type { PropsDelResumen } from "./propsDelResumen.ts";

export function ComoVaElTemario({ resumen, asignatura, temas, alPestana }: PropsDelResumen) {
  const { n_temas, temas_cubiertos, color } = asignatura;
  const irAlTemario = () => alPestana("temario");
  return (
    <Losa titulo="Cómo va el temario" nivel={3} ayudaDe="estudios-temario" className={estilos.losa}>
      {temas.length === 0 ? (
        <>
          <p>Todavía no hay temario. Se pega el índice del programa y se estructura solo.</p>
          <Boton icono="temario" onClick={irAlTemario}>
            Ir al temario
          </Boton>
        </>
      ) : (
        <>
          <BarraDeProgreso etiqueta="Temas dados o dominados" valor={temas_cubiertos} total={n_temas} color={color} />
          <div className={estilos.cifras}>
            <Cifra rotulo="Dominados" valor={temas.filter(({ estado }) => estado === "dominado").length} />
            <Cifra rotulo="En curso" valor={temas.filter(({ estado }) => estado === "en_curso").length} />
            <Cifra rotulo="Fuera del examen" valor={temas.filter(({ entra_examen }) => entra_examen === 0).length} />
          </div>
          {resumen && <DondeMasFallas {...resumen} />}
          <Boton variante="fantasma" tamano="sm" aRas="principio" onClick={irAlTemario}>
            El temario, tema a tema
          </Boton>
        </>
      )}
    </Losa>
  );
}

const DondeMasFallas = ({ flojos, temasSinBase }: SituacionDeAsignatura) => (
  <div className={estilos.apartado}>
    <h4>Donde más fallas {flojos.length > 0 && <small>Aciertos</small>}</h4>
    {flojos.length === 0 ? (
      <p>
        Ningún tema tiene todavía {RESPUESTAS_PARA_DOMINIO} respuestas corregidas, así que no se puede decir cuál va
        peor.
      </p>
    ) : (
      <ul className={estilos.lista}>
        {flojos.map(({ tema_id, titulo, porcentaje, respuestas }) => (
          <li key={tema_id}>
            <span className={estilos.titulo}>{titulo}</span>
            <span className={estilos.dato}>
              {formatearPorcentaje(porcentaje)} en {contar(respuestas, "respuesta", "respuestas")}
            </span>
          </li>
        ))}
      </ul>
    )}
    {temasSinBase > 0 && <p className="nota">{describirTemasSinBase(temasSinBase)}</p>}
  </div>
);

const describirTemasSinBase = (cuantos: number) =>
  cuantos === 1
    ? `Otro tema tiene respuestas, pero menos de ${RESPUESTAS_PARA_DOMINIO}: todavía no dice nada.`
    : `Otros ${cuantos} temas tienen respuestas, pero menos de ${RESPUESTAS_PARA_DOMINIO}: todavía no dicen nada.`;
