import type { ClaveDeMateria } from "../../../comun/materias/catalogo.ts";
import { Losa } from "../../kit/index.ts";
import estilos from "../PruebaDeAcceso.module.css";
import {
  CALENDARIO_DE_2026,
  type ClaveDeFuente,
  describirMateria,
  FASES_DE_LA_PRUEBA,
  FUENTES,
  pesoDelExamen,
  REGLAS_DE_LA_PRUEBA,
} from "./datosDeLaPrueba.ts";
import { ANIO_DE_LAS_NOTAS, NOTAS_DE_CORTE, type NotaDeCorte } from "./notasDeCorte.ts";

/** Qué es la prueba, cómo se puntúa y qué nota hace falta. */
export const LaPrueba = ({ activas }: { readonly activas: readonly ClaveDeMateria[] }) => (
  <>
    <ComoEs activas={activas} />
    <Losa titulo={`Notas de corte de ${ANIO_DE_LAS_NOTAS} (vía de mayores de 25)`}>
      <div className="columna-16">
        <p className={estilos.texto}>
          La nota de la prueba es la nota con la que pides plaza. Éstas son las de la última persona que entró en cada
          centro en {ANIO_DE_LAS_NOTAS}. Cambian cada año, y no hemos podido compararlas con el cuadro oficial: mira la
          de tu centro en él. Faltan los estudios dobles y los que se dan en inglés.
        </p>
        <div className={estilos.columnas}>
          {Object.entries(NOTAS_DE_CORTE).map(([grado, notas]) => (
            <TablaDeNotas key={grado} grado={grado} notas={notas} />
          ))}
        </div>
        <Fuentes cuales={["notasDeCorte"]} />
      </div>
    </Losa>
    <Losa titulo="El calendario">
      <div className="columna-16">
        <p className={estilos.aviso}>
          El de cada año sale en el diario oficial de la Generalitat (DOGC), normalmente en diciembre, y la matrícula
          suele ser en febrero. Aquí no está el que te toca: míralo en la página oficial antes de fiarte de ninguna
          fecha.
        </p>
        <p>Para hacerte una idea, las fechas que tenemos apuntadas de 2026, sin comprobar:</p>
        <ul className={estilos.lista}>
          {CALENDARIO_DE_2026.map(([que, cuando]) => (
            <li key={que}>
              {que}: {cuando}
            </li>
          ))}
        </ul>
        <Fuentes cuales={["pagina", "calendario"]} />
      </div>
    </Losa>
  </>
);

const ComoEs = ({ activas }: { readonly activas: readonly ClaveDeMateria[] }) => (
  <Losa titulo="Cómo es la prueba" ayudaDe="prueba">
    <div className="columna-16">
      <p className={estilos.texto}>
        Es la prueba de acceso a la universidad para mayores de 25 años de Cataluña. Para estudiar, elige arriba una de
        tus materias: tiene su temario, explicado desde el principio, y exámenes para practicar.
      </p>
      <div className={estilos.columnas}>
        {Object.entries(FASES_DE_LA_PRUEBA).map(([clave, { nombre, para, examenes, cuantos }]) => (
          <section key={clave} className={estilos.marco}>
            <h3>{nombre}</h3>
            <p>{para}</p>
            <ul className={estilos.lista}>
              {examenes.map((examen) => (
                <li key={examen}>{examen}</li>
              ))}
            </ul>
            <p>
              Cuentan {cuantos} exámenes. Cada uno pesa el {pesoDelExamen(clave as keyof typeof FASES_DE_LA_PRUEBA)} de
              la nota final.
            </p>
          </section>
        ))}
      </div>
      <ul className={estilos.lista}>
        {REGLAS_DE_LA_PRUEBA.map((regla) => (
          <li key={regla}>{regla}</li>
        ))}
      </ul>
      <p className={estilos.texto}>
        Así que hace falta al menos un 4 en cada fase y un 5 de media para aprobar. Una materia específica vale el doble
        que una lengua. Los porcentajes no están publicados como tales: salen de hacer las dos medias.
      </p>
      {activas.length > 0 && (
        <div>
          <p>Tienes encendidas:</p>
          <ul className={estilos.lista}>
            {activas.map((materia) => (
              <li key={materia}>{describirMateria(materia)}</li>
            ))}
          </ul>
        </div>
      )}
      <Fuentes cuales={["pagina", "realDecreto"]} />
    </div>
  </Losa>
);

const TablaDeNotas = ({ grado, notas }: { readonly grado: string; readonly notas: readonly NotaDeCorte[] }) => (
  <table className={estilos.tabla}>
    <caption>{grado}</caption>
    <thead>
      <tr>
        <th scope="col">Centro</th>
        <th scope="col">Univ.</th>
        <th scope="col">Nota</th>
      </tr>
    </thead>
    <tbody>
      {notas.map(({ codigo, centro, universidad, nota }) => (
        <tr key={codigo}>
          <td>{centro}</td>
          <td>{universidad}</td>
          <td>{nota}</td>
        </tr>
      ))}
    </tbody>
  </table>
);

const Fuentes = ({ cuales }: { readonly cuales: readonly ClaveDeFuente[] }) => (
  <footer className={estilos.fuentes}>
    {cuales
      .map((cual) => FUENTES[cual])
      .map((fuente) => (
        <p key={fuente.titulo}>
          Fuente:{" "}
          {"direccion" in fuente ? (
            <a href={fuente.direccion} target="_blank" rel="noreferrer noopener">
              {fuente.titulo}
            </a>
          ) : (
            fuente.titulo
          )}
          .
        </p>
      ))}
  </footer>
);
