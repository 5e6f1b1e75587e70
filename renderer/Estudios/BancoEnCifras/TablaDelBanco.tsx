import type { EstadoDelBanco } from "../../../bridge/contrato/estudios.ts";
import { formatearPorcentaje } from "../../../comun/texto/numeros.ts";
import { contar } from "../../../comun/texto/textos.ts";
import { Cifra, Cifras } from "../../kit/index.ts";
import { TextoConFormulas } from "../../piezas/lectura/index.ts";
import { juntarConPuntos } from "../vocabulario.ts";
import estilos from "./BancoEnCifras.module.css";
import { describirLasQueNoSalen, describirPendientes, explicarElMinimo } from "./frasesDelBanco.ts";
import { TablaPorGrupo } from "./TablaPorGrupo.tsx";

export function TablaDelBanco({ estado }: { readonly estado: EstadoDelBanco }) {
  const { enElBanco, enCuarentena, apartadas, reportadas, usadas, sinUsar, pendientesDeComprobar } = estado;
  if (enElBanco + enCuarentena + apartadas + pendientesDeComprobar === 0) {
    return <p className="nota">Este curso todavía no tiene preguntas.</p>;
  }
  return (
    <div className="columna-24">
      <Cifras>
        <Cifra rotulo="En el banco" valor={enElBanco} pie="las que usa un examen" />
        <Cifra rotulo="En cuarentena" valor={enCuarentena} pie="descartadas o sin revisar" />
        <Cifra rotulo="Apartadas" valor={apartadas} pie={contar(reportadas, "reportada por ti", "reportadas por ti")} />
        <Cifra
          rotulo="Usadas"
          valor={usadas}
          pie={enElBanco === 0 ? "ninguna en el banco" : `${sinUsar.toLocaleString("es")} sin usar todavía`}
        />
      </Cifras>
      {pendientesDeComprobar > 0 && <p className="nota">{describirPendientes(pendientesDeComprobar)}</p>}
      {enElBanco > 0 && (
        <div className={estilos.tablas}>
          <TablaPorGrupo titulo="Por asignatura" grupos={estado.porAsignatura} enElBanco={enElBanco} />
          <TablaPorGrupo titulo="Por nivel" grupos={estado.porNivel} enElBanco={enElBanco} />
          <TablaPorGrupo titulo="Por origen" grupos={estado.porOrigen} enElBanco={enElBanco} />
          <TablaPorGrupo titulo="Por tema" grupos={estado.porTema} enElBanco={enElBanco} larga />
        </div>
      )}
      <LasQueMasFallas estado={estado} />
    </div>
  );
}

function LasQueMasFallas({ estado }: { readonly estado: EstadoDelBanco }) {
  // Una que se acierta siempre no es de las que se fallan, aunque no haya ninguna peor.
  const masFalladas = estado.masFalladas.filter(({ aciertos, respuestas }) => aciertos < respuestas);
  const lasQueNoSalen = describirLasQueNoSalen(estado.conBase, masFalladas.length);
  return (
    <section className={`columna-8 ${estilos.falladas}`}>
      <h3>Las que más fallas</h3>
      <p className="nota">{explicarElMinimo(estado)}</p>
      {masFalladas.length === 0 ? (
        <p>
          {estado.conBase === 0
            ? "Ninguna pregunta llega todavía al mínimo."
            : "De las que llegan al mínimo, no has fallado ninguna."}
        </p>
      ) : (
        <ol>
          {masFalladas.map(({ id, enunciado, asignatura, respuestas, aciertos, parte }) => (
            <li key={id}>
              <div className="nota">
                <strong className="cifra">{formatearPorcentaje(parte)}</strong> aciertos
              </div>
              <div>
                <p className={estilos.enunciado} title={enunciado}>
                  <TextoConFormulas texto={enunciado} />
                </p>
                <p className="nota">{juntarConPuntos(`${aciertos} de ${respuestas}`, asignatura)}</p>
              </div>
            </li>
          ))}
        </ol>
      )}
      {lasQueNoSalen && <p className="nota">{lasQueNoSalen}</p>}
    </section>
  );
}
