import { useState } from "react";
import type { CorreccionDePregunta, ExamenDesarrollo } from "../../../bridge/contrato/desarrollo.ts";
import { escribirCentimos, escribirSinCeros } from "../../../comun/texto/numeros.ts";
import { contar } from "../../../comun/texto/textos.ts";
import { Boton, Cifra, Losa } from "../../kit/index.ts";
import { CabeceraConVuelta, TituloConDatos } from "../../piezas/index.ts";
import { CambiarLaNota } from "./CambiarLaNota.tsx";
import estilos from "./DesarrolloCorregido.module.css";
import { PreguntaCorregida } from "./PreguntaCorregida.tsx";
import { TextoDelExamen } from "./TextoDelExamen.tsx";
import { fechaDelExamen, notaQueVale } from "./textosDeDesarrollo.ts";

interface Props {
  readonly examen: ExamenDesarrollo;
  readonly alVolver: () => void;
  readonly alCambiar: (examen: ExamenDesarrollo) => void;
}

/** Un examen entregado, con su corrección, o uno que se dejó, con la plantilla que se habría usado. */
export function DesarrolloCorregido({ examen, alVolver, alCambiar }: Props) {
  const { tema_titulo, titulo, asignatura_nombre, estado, texto, preguntas, respuestas, correcciones } = examen;
  return (
    <>
      <CabeceraConVuelta
        volverA="Volver a la lista"
        alVolver={alVolver}
        titulo={
          <TituloConDatos
            nombre={tema_titulo ?? titulo}
            datos={[
              asignatura_nombre ?? "Sin asignatura",
              fechaDelExamen(examen),
              contar(preguntas.length, "pregunta", "preguntas"),
            ].join(" · ")}
          />
        }
      />
      {estado === "corregido" ? (
        <LaNota examen={examen} alCambiar={alCambiar} />
      ) : (
        <Losa>
          <p>
            Lo dejaste sin entregar, así que no se corrigió y no tiene nota. Abajo está lo que escribiste y la plantilla
            con la que se habría corregido.
          </p>
        </Losa>
      )}
      {texto && <TextoDelExamen texto={texto} />}
      {preguntas.map((pregunta, i) => (
        <PreguntaCorregida
          key={i}
          pregunta={pregunta}
          numero={i + 1}
          total={preguntas.length}
          respuesta={respuestas[i] ?? ""}
          correccion={correcciones?.[i] ?? null}
        />
      ))}
    </>
  );
}

function LaNota({ examen, alCambiar }: Pick<Props, "examen" | "alCambiar">) {
  const { nota, nota_ajustada, motivo_ajuste, sobre, correcciones, por_falta, coste_centimos, degradado } = examen;
  const [cambiando, cambiar] = useState(false);
  const enSuSitio = notaQueVale(examen);
  const dePartida = nota_ajustada !== null && nota !== null ? ` (la corrección decía ${escribirSinCeros(nota)})` : "";
  return (
    <Losa
      titulo="La nota"
      nivel={3}
      ayudaDe="examinacion-desarrollo-correccion"
      accion={
        nota !== null && (
          <Boton tamano="sm" icono="lapiz" onClick={() => cambiar(true)}>
            Cambiar la nota
          </Boton>
        )
      }
    >
      <div className={`columna-12 ${estilos.nota}`}>
        <div className={estilos.cifras}>
          <Cifra
            rotulo="Nota"
            valor={enSuSitio === null ? "—" : escribirSinCeros(enSuSitio)}
            pie={`sobre ${escribirSinCeros(sobre)}${dePartida}`}
          />
          {correcciones && <Cuentas correcciones={correcciones} />}
        </div>
        {nota_ajustada !== null && motivo_ajuste && <p>La cambiaste tú: {motivo_ajuste}</p>}
        {correcciones ? (
          <p>
            {nota_ajustada === null ? "La nota" : "La de la corrección"} es la suma de lo que se lleva cada pregunta:
            los puntos de los criterios que cumple, la mitad de los que cumple a medias, menos{" "}
            {escribirSinCeros(por_falta)} por cada falta de lengua, y ninguna pregunta por debajo de cero. No la ha
            puesto el corrector: la ha sumado ORVELA.
          </p>
        ) : (
          <p role="alert">
            Este examen está corregido, pero la corrección guardada no se puede leer. La nota es la que se sumó al
            corregirlo.
          </p>
        )}
        <p className="nota">
          Esta nota no entra en la predicción de nota ni en «Cómo vas»: esas cuentas son de los exámenes de test.
          {coste_centimos > 0 && ` Montarlo y corregirlo costó ${escribirCentimos(coste_centimos)}.`}
        </p>
        {degradado && (
          <p className="nota">
            Parte de este examen la ha hecho el modelo barato, porque este mes has llegado al tope de gasto. Se sube en
            Ajustes.
          </p>
        )}
      </div>
      <CambiarLaNota abierto={cambiando} examen={examen} alCerrar={() => cambiar(false)} alCambiar={alCambiar} />
    </Losa>
  );
}

function Cuentas({ correcciones }: { readonly correcciones: readonly CorreccionDePregunta[] }) {
  const sumar = (cuanto: (correccion: CorreccionDePregunta) => number) =>
    escribirSinCeros(correcciones.reduce((suma, correccion) => suma + cuanto(correccion), 0));
  return (
    <>
      <Cifra rotulo="Contenido" valor={sumar(({ puntosDeContenido }) => puntosDeContenido)} />
      <Cifra rotulo="Faltas" valor={sumar(({ faltas }) => faltas.length)} />
      <Cifra rotulo="Restan" valor={sumar(({ penalizacion }) => penalizacion)} />
    </>
  );
}
