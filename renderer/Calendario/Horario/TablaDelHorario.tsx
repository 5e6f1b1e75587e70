import type { ClaseDelHorario } from "../../../bridge/contrato/horario.ts";
import { diasDeLaSemana } from "../../../comun/tiempo/fechas.ts";
import { resolverColorDeAsignatura } from "../../kit/index.ts";
import estilos from "./TuHorario.module.css";

interface Props {
  readonly clases: readonly ClaseDelHorario[];
  readonly alAbrir: (clase: ClaseDelHorario) => void;
}

const VIERNES = 5;

export function TablaDelHorario({ clases, alAbrir }: Props) {
  const dias = diasDeLaSemana
    .map((nombre, i) => ({ nombre, dia: i + 1 }))
    .filter(({ dia }) => dia <= VIERNES || clases.some((clase) => clase.dia === dia));
  const horas = [...new Set(clases.map(({ desde }) => desde))].toSorted();
  return (
    <div className={estilos.hueco}>
      <table className={estilos.tabla}>
        <caption className="solo-lector">
          Horario de clase: una columna por día y una fila por hora de comienzo.
        </caption>
        <thead>
          <tr>
            <th scope="col">Hora</th>
            {dias.map(({ nombre }) => (
              <th key={nombre} scope="col">
                {nombre}
              </th>
            ))}
          </tr>
        </thead>
        <tbody>
          {horas.map((hora) => (
            <tr key={hora}>
              <th scope="row">{hora}</th>
              {dias.map(({ dia }) => (
                <td key={dia}>
                  {clases
                    .filter((clase) => clase.dia === dia && clase.desde === hora)
                    .map((clase) => (
                      <Clase key={clase.id} clase={clase} alAbrir={alAbrir} />
                    ))}
                </td>
              ))}
            </tr>
          ))}
        </tbody>
      </table>
    </div>
  );
}

/** Lo mismo donde no caben cinco columnas: un día debajo de otro. */
export const HorarioPorDias = ({ clases, alAbrir }: Props) => (
  <div className={estilos.porDias}>
    {diasDeLaSemana.map((nombre, i) => {
      const suyas = clases.filter(({ dia }) => dia === i + 1).toSorted((a, b) => a.desde.localeCompare(b.desde));
      return (
        suyas.length > 0 && (
          <section key={nombre}>
            <h3 className={estilos.dia}>{nombre}</h3>
            {suyas.map((clase) => (
              <Clase key={clase.id} clase={clase} alAbrir={alAbrir} />
            ))}
          </section>
        )
      );
    })}
  </div>
);

const Clase = ({ clase, alAbrir }: Pick<Props, "alAbrir"> & { readonly clase: ClaseDelHorario }) => (
  <button
    type="button"
    className={estilos.clase}
    style={{ borderLeftColor: resolverColorDeAsignatura(clase.color) }}
    onClick={() => alAbrir(clase)}
  >
    <span className={estilos.asignatura}>{clase.asignatura}</span>
    <span className={estilos.cuando}>
      {clase.desde}–{clase.hasta}
      {clase.aula !== null && ` · ${clase.aula}`}
    </span>
  </button>
);
