import type { InformeDeCierre, ResumenDelCurso } from "../../../bridge/contrato/cierre.ts";
import { formatearMinutos } from "../../../comun/tiempo/duraciones.ts";
import { escribirDecimal } from "../../../comun/texto/numeros.ts";
import { contar } from "../../../comun/texto/textos.ts";
import { Cifra, GraficaDeNotas, PuntoDeColor } from "../../kit/index.ts";
import estilos from "./ResumenFinalDelCurso.module.css";
import { decirOrigen, describirElResto, describirEvolucion, describirLasHoras } from "./textosDelInforme.ts";

/** Cómo termina un curso: el que se está cerrando, o uno cerrado tal como se guardó aquel día. */
export const ResumenFinalDelCurso = ({ resumen }: { readonly resumen: ResumenDelCurso }) => (
  <div className={estilos.resumen}>
    <div className={estilos.cifras}>
      <Cifra rotulo="Asignaturas" valor={resumen.asignaturas} />
      <Cifra rotulo="Temas" valor={resumen.temas} pie={contar(resumen.temas_dominados, "dominado", "dominados")} />
      <Cifra rotulo="Días" valor={resumen.dias} pie="desde que empezó" />
      <Cifra rotulo="Apuntes" valor={resumen.apuntes} />
      <Cifra rotulo="Preguntas" valor={resumen.preguntas} pie="escritas en el curso" />
      <Cifra
        rotulo="Nota media"
        valor={resumen.nota_media === null ? "—" : escribirDecimal(resumen.nota_media, 2)}
        pie={resumen.detalle ? "de las notas por asignatura" : contar(resumen.examenes, "examen", "exámenes")}
      />
    </div>
    {resumen.detalle ? (
      <Detalle informe={resumen.detalle} />
    ) : (
      <p className={estilos.nota}>
        Este curso se cerró antes de que ORVELA guardara el resumen completo (nota, horas y tarjetas de cada
        asignatura). Lo de arriba es lo que se guardó aquel día; no se recalcula, porque el Histórico enseña cómo
        terminó.
      </p>
    )}
  </div>
);

const Detalle = ({ informe }: { readonly informe: InformeDeCierre }) => (
  <>
    <section>
      <h3>Cada asignatura</h3>
      {informe.asignaturas.length === 0 ? (
        <p className={estilos.nota}>El curso no tiene asignaturas.</p>
      ) : (
        <>
          <TablaDeAsignaturas asignaturas={informe.asignaturas} />
          <p className={estilos.nota}>{describirLasHoras(informe)}</p>
        </>
      )}
    </section>
    <section>
      <h3>Tus notas, en orden</h3>
      {informe.evolucion.length > 1 && <GraficaDeNotas notas={informe.evolucion} />}
      <p className={estilos.nota}>{describirEvolucion(informe)}</p>
    </section>
    <section>
      <h3>Tarjetas, preguntas y metas</h3>
      <ul className="columna-4">
        {describirElResto(informe).map((frase) => (
          <li key={frase}>{frase}</li>
        ))}
      </ul>
    </section>
  </>
);

const TablaDeAsignaturas = ({ asignaturas }: Pick<InformeDeCierre, "asignaturas">) => (
  <div className={estilos.ancha}>
    <table className={estilos.tabla}>
      <thead>
        <tr>
          {["Asignatura", "Nota", "Horas", "Tarjetas", "Preguntas"].map((columna) => (
            <th key={columna} scope="col">
              {columna}
            </th>
          ))}
        </tr>
      </thead>
      <tbody>
        {asignaturas.map((asignatura) => (
          <tr key={asignatura.asignatura_id}>
            <th scope="row">
              <span className={estilos.asignatura}>
                <PuntoDeColor color={asignatura.color} tam={10} />
                {asignatura.nombre}
              </span>
            </th>
            <td>
              {asignatura.nota === null ? (
                "Sin nota"
              ) : (
                <>
                  {escribirDecimal(asignatura.nota, 2)} <small>{decirOrigen(asignatura)}</small>
                </>
              )}
            </td>
            <td className={estilos.horas}>
              {asignatura.minutos ? formatearMinutos(asignatura.minutos) : "Sin sesiones"}
            </td>
            <td>
              {asignatura.tarjetas === 0 ? (
                "Ninguna"
              ) : (
                <>
                  {asignatura.tarjetas} <small>{contar(asignatura.maduras, "madura", "maduras")}</small>
                </>
              )}
            </td>
            <td>{asignatura.preguntas}</td>
          </tr>
        ))}
      </tbody>
    </table>
  </div>
);
