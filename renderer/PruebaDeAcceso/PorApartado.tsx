import { useState } from "react";
import type {
  ApartadoALaVista,
  PreguntaReal as Pregunta,
  VistaDeExamenes,
  VistaDelTemario,
} from "../../bridge/contrato/materias.ts";
import { nombreDeApartado, rotuloDeApartado } from "../../comun/texto/apartados.ts";
import { contar, enMinuscula } from "../../comun/texto/textos.ts";
import { CampoDeSeleccion, Losa } from "../kit/index.ts";
import { PreguntaReal } from "../piezas/prueba/index.ts";
import { NotaDeVerbos } from "./NotaDeVerbos.tsx";
import estilos from "./PruebaDeAcceso.module.css";

interface Props {
  readonly temario: VistaDelTemario;
  readonly datos: VistaDeExamenes;
  readonly alCambiar: () => void;
}

/** Las preguntas de todos los exámenes que son de un apartado del temario. */
export function PorApartado({ temario, datos: { materia, preguntas }, alCambiar }: Props) {
  const apartados = temario.bloques.flatMap((bloque) => bloque.apartados);
  const [numero, elegir] = useState(
    () =>
      (apartados.find((uno) => preguntas.some(({ secciones }) => secciones[0] === uno.numero)) ?? apartados[0])?.numero,
  );
  const apartado = apartados.find((uno) => uno.numero === numero);
  if (!apartado) return <p>Esta materia todavía no tiene temario.</p>;
  const suyas = ordenar(preguntas.filter(({ secciones }) => secciones[0] === apartado.numero));
  const loNecesitan = ordenar(preguntas.filter(({ secciones }) => secciones.includes(apartado.numero, 1)));
  const ficha = (pregunta: Pregunta) => {
    const [principal = "", ...otros] = pregunta.secciones;
    const tambien = otros.includes(apartado.numero)
      ? `; también necesita el ${enMinuscula(nombreDeApartado(apartado.numero))}`
      : "";
    return (
      <PreguntaReal
        key={pregunta.id}
        materia={materia}
        pregunta={pregunta}
        suelta
        etiqueta={`Es del ${enMinuscula(nombreDeApartado(principal))}${tambien}.`}
        alCambiar={alCambiar}
      />
    );
  };
  return (
    <Losa titulo="Preguntas de un apartado" ayudaDe="prueba">
      <div className="columna-16">
        <CampoDeSeleccion
          etiqueta="Apartado del temario"
          value={apartado.numero}
          opciones={apartados.map((uno) => ({
            valor: uno.numero,
            titulo: `${rotuloDeApartado(uno.numero, uno.titulo)}${cuantasHay(uno, preguntas)}`,
          }))}
          onChange={({ target }) => elegir(target.value)}
        />
        {temario.verbos && apartado.remiteALosVerbos && <NotaDeVerbos lengua={temario.verbos} />}
        {suyas.length + loNecesitan.length === 0 && (
          <p>
            De este apartado no hay ninguna pregunta aquí. Está en el temario, así que puede caer: su teoría está en
            «Temario».
          </p>
        )}
        <div>{suyas.map(ficha)}</div>
        {loNecesitan.length > 0 && (
          <section>
            <h3 className={estilos.subtitulo}>También lo necesitan, aunque son de otro apartado</h3>
            {loNecesitan.map(ficha)}
          </section>
        )}
      </div>
    </Losa>
  );
}

const ordenar = (preguntas: readonly Pregunta[]): Pregunta[] =>
  preguntas.toSorted((una, otra) => otra.anio - una.anio || una.id.localeCompare(otra.id));

function cuantasHay({ numero }: ApartadoALaVista, preguntas: readonly Pregunta[]): string {
  const cuantas = preguntas.filter(({ secciones }) => secciones.includes(numero)).length;
  return cuantas === 0 ? "" : ` (${contar(cuantas, "pregunta", "preguntas")})`;
}
