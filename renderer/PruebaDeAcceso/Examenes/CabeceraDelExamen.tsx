import type { VistaDeExamenes } from "../../../bridge/contrato/materias.ts";
import { nombreDelExamen, procedenciaDe } from "../../../comun/materias/procedencia.ts";
import { CampoDeSeleccion, Losa } from "../../kit/index.ts";
import { BotonQuePregunta } from "../../piezas/index.ts";
import { TextoDeLectura } from "../../piezas/prueba/index.ts";
import estilos from "../PruebaDeAcceso.module.css";
import {
  claveDelExamen,
  type Examen,
  type Marcas,
  notasDeLasPartes,
  preguntasDe,
  resumenDeLaEleccion,
} from "./marcas.ts";

interface Props {
  readonly datos: VistaDeExamenes;
  readonly examenes: readonly Examen[];
  readonly examen: Examen;
  readonly marcas: Marcas;
  readonly alElegir: (examen: string) => void;
  readonly alEmpezarDeNuevo: () => void;
}

/** Qué examen es, cómo va y, si es de lengua, el texto que hay que leer. */
export function CabeceraDelExamen({ datos, examenes, examen, marcas, alElegir, alEmpezarDeNuevo }: Props) {
  const notas = notasDeLasPartes(datos, examen, marcas);
  const empezado = preguntasDe(datos, examen).some(({ id }) => id in marcas.tests || id in marcas.propios);
  return (
    <Losa titulo={nombreDelExamen(examen)} ayudaDe="prueba">
      <div className="columna-16">
        {examenes.length > 1 && (
          <div className={estilos.campo}>
            <CampoDeSeleccion
              etiqueta="Examen"
              value={claveDelExamen(examen)}
              opciones={examenes.map((uno) => ({ valor: claveDelExamen(uno), titulo: nombreDelExamen(uno) }))}
              onChange={({ target }) => alElegir(target.value)}
            />
          </div>
        )}
        <p className={estilos.nota}>{presentar(examen)}</p>
        <p role="status">{resumenDeLaEleccion(datos, examen, marcas)}</p>
        {notas.length > 0 && (
          <ul className={estilos.lista}>
            {notas.map(({ parte, linea }) => (
              <li key={parte}>
                <strong>{parte}:</strong> {linea}
              </li>
            ))}
          </ul>
        )}
        {empezado && (
          <BotonQuePregunta
            pregunta="¿Borro lo que has escrito y puntuado en este examen? Lo que ya está en tu repaso se queda."
            si="Sí, empezar de nuevo"
            alConfirmar={alEmpezarDeNuevo}
          >
            Empezar este examen de nuevo
          </BotonQuePregunta>
        )}
        {datos.problemas.length > 0 && (
          <p className={estilos.aviso}>
            El banco tiene cosas que no cuadran, y lo que no se ha podido leer entero no sale:{" "}
            {datos.problemas.join("; ")}.
          </p>
        )}
        {examen.texto && <TextoDeLectura lectura={examen.texto} />}
      </div>
    </Losa>
  );
}

function presentar({ tribunal, cita, texto }: Examen): string {
  if (procedenciaDe(tribunal) === "practica") {
    return "Examen de práctica escrito por ORVELA, con los mismos ejercicios y los mismos puntos que el de la prueba. No es de ninguna convocatoria.";
  }
  return texto
    ? `${cita} Los enunciados y las soluciones son los del examen y su corrección, tal cual; lo subrayado en el examen va subrayado. Las de opciones se corrigen solas con la letra oficial y su penalización; las de escribir te las puntúas tú.`
    : `${cita} Los enunciados son la versión castellana oficial; lo que se ha añadido al copiarlo va aparte y lo dice. Los contextos largos van resumidos, las soluciones son la traducción al castellano de la corrección oficial, y los textos de terceros que trae el examen están en el PDF.`;
}
