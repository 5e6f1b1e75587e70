import { useId } from "react";
import type { VistaDeExamenes } from "../../../bridge/contrato/materias.ts";
import { CampoDeTexto, Losa } from "../../kit/index.ts";
import { Plegable } from "../../piezas/index.ts";
import { VistaDeLectura } from "../../piezas/lectura/index.ts";
import { PreguntaReal } from "../../piezas/prueba/index.ts";
import estilos from "../PruebaDeAcceso.module.css";
import { claveDeLasFaltas, type Examen, type Marcas, sinLasPreguntas } from "./marcas.ts";
import type { ParteALaVista, PiezaALaVista } from "./partesDelExamen.ts";

interface Comun {
  readonly datos: VistaDeExamenes;
  readonly marcar: (cambio: (antes: Marcas) => Marcas) => void;
  readonly alCambiar: () => void;
}

interface Props extends ParteALaVista, Comun {
  readonly examen: Examen;
  readonly marcas: Marcas;
  readonly alAlternar: (pieza: string) => void;
}

/** Una parte del examen: lo que se elige en ella y las preguntas de lo elegido. */
export function Parte(props: Props) {
  const { parte, titulo, grupo, botones, estado, piezas, examen, marcas, marcar, alAlternar } = props;
  const nombreDelGrupo = useId();
  const faltas = claveDeLasFaltas(examen, parte.nombre);
  const porFalta = parte.correccion?.porFalta;
  return (
    <Losa titulo={titulo}>
      <div className="columna-16">
        {botones.length > 0 && (
          <div role={parte.elige === 1 ? "radiogroup" : "group"} aria-label={grupo} className={estilos.eleccion}>
            {botones.map(({ clave, texto, elegida }) => (
              <label key={clave} className={estilos.opcion}>
                <input
                  type={parte.elige === 1 ? "radio" : "checkbox"}
                  name={nombreDelGrupo}
                  checked={elegida}
                  onChange={() => alAlternar(clave)}
                />
                {texto}
              </label>
            ))}
          </div>
        )}
        {estado && <p role="status">{estado}</p>}
        {parte.correccion && (
          <Plegable titulo="Cómo se corrige esta parte en el examen">
            <ul className={estilos.lista}>
              {parte.correccion.citas.map((cita) => (
                <li key={cita}>«{cita}»</li>
              ))}
            </ul>
          </Plegable>
        )}
        {piezas.length === 0 && <p>No has elegido ninguna.</p>}
        {piezas.map((pieza) => (
          <Pieza key={`${examen.anio}:${examen.tribunal}:${pieza.clave}`} {...props} {...pieza} />
        ))}
        {porFalta && (
          <div className={estilos.campo}>
            <CampoDeTexto
              etiqueta={`Faltas que has contado en esta parte${porFalta.distintas ? " (distintas)" : ""}`}
              ayuda="Las cuentas tú con la corrección delante; aquí sólo se restan con la regla oficial."
              inputMode="numeric"
              autoComplete="off"
              value={marcas.faltas[faltas] ?? ""}
              onChange={({ target }) =>
                marcar((antes) => ({ ...antes, faltas: { ...antes.faltas, [faltas]: target.value } }))
              }
            />
          </div>
        )}
      </div>
    </Losa>
  );
}

function Pieza({ ejercicio, titulo, datos, marcar, alCambiar }: PiezaALaVista & Comun) {
  if (!ejercicio) return <p>Este examen no trae este ejercicio en el banco.</p>;
  return (
    <div className="columna-8">
      {titulo && <h3 className={estilos.subtitulo}>{titulo}</h3>}
      {ejercicio.contexto && <VistaDeLectura texto={ejercicio.contexto} desde={4} />}
      {datos.preguntas
        .filter(({ id }) => ejercicio.preguntas.includes(id))
        .map((pregunta) => (
          <PreguntaReal
            key={pregunta.id}
            materia={datos.materia}
            pregunta={pregunta}
            deUnExamen
            alCambiar={alCambiar}
            alPuntuar={({ puntos }) => {
              if (!pregunta.opciones) {
                marcar((antes) => ({ ...antes, propios: { ...antes.propios, [pregunta.id]: puntos } }));
              }
            }}
            alCorregirTest={(resultado) =>
              marcar((antes) => ({ ...antes, tests: { ...antes.tests, [pregunta.id]: resultado } }))
            }
            alOlvidar={() => marcar((antes) => sinLasPreguntas(antes, [pregunta.id]))}
          />
        ))}
    </div>
  );
}
