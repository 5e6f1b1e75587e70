import { type ReactNode, useEffect, useRef, useState } from "react";
import type { Examen, PreguntaDelExamen } from "../../../bridge/contrato/examenes.ts";
import { enMinuscula } from "../../../comun/texto/textos.ts";
import { Boton, Insignia, Losa } from "../../kit/index.ts";
import { recogerElFoco } from "../../piezas/index.ts";
import { TextoConFormulas } from "../../piezas/lectura/index.ts";
import { GrupoDeRespuestas } from "../../piezas/respuestas/index.ts";
import { CONFIANZAS, nombrarConfianza } from "../opciones.ts";
import { ComoHaIdo } from "./ComoHaIdo.tsx";
import { ComprobarEnEspanol } from "./ComprobarEnEspanol.tsx";
import type { ExamenEnMarcha } from "./examenEnMarcha.ts";
import estilos from "./Pregunta.module.css";

interface Props {
  readonly examen: Examen;
  readonly pregunta: PreguntaDelExamen;
  /** Ya no se puede contestar ni marcar. */
  readonly cerrada: boolean;
  readonly enMarcha: ExamenEnMarcha;
  readonly pie: ReactNode;
}

export function Pregunta({ examen, pregunta, cerrada, enMarcha, pie }: Props) {
  const { respuesta_id: id, enunciado, opciones, respuesta, tema_titulo, idioma } = pregunta;
  const comprobacion = enMarcha.comprobaciones[id];
  const correcta = comprobacion?.idioma?.pendiente ? null : comprobacion?.correcta;
  const buenas = correcta == null ? null : [correcta];
  const losa = useRef<HTMLElement>(null);
  // El botón con el que se ha pasado de pregunta puede no servir ya, y el lector tiene que leer la nueva desde arriba.
  useEffect(() => {
    document.getElementById("contenido")?.scrollTo(0, 0);
    losa.current?.focus({ preventScroll: true });
  }, []);

  const loQueSeSabe = useRef<HTMLDivElement>(null);
  const enEspanol = enMarcha.enEspanol[id];
  const [alAbrirla] = useState({ comprobacion, enEspanol });
  useEffect(() => {
    const caja = loQueSeSabe.current;
    if (!caja || (comprobacion === alAbrirla.comprobacion && enEspanol === alAbrirla.enEspanol)) return;
    caja.scrollIntoView({ block: "nearest" });
    if (enEspanol === "llegando") return;
    // Con el teclado se sigue con Intro, y lo que aparece se lee desde arriba.
    if (comprobacion?.idioma?.pendiente && !enEspanol) caja.querySelector("button")?.focus({ preventScroll: true });
    else recogerElFoco(caja);
  }, [comprobacion, enEspanol, alAbrirla]);

  return (
    <Losa ref={losa} tabIndex={-1} data-foco-tecnico aria-labelledby={`enunciado-${id}`}>
      <div className="columna-20">
        {idioma === "en" && (
          <div className={estilos.ingles}>
            <Insignia>En inglés</Insignia>
            <p>
              Al contestarla podrás comprobarla en español: sólo así cuenta. Ante la duda, el inglés ni suma ni resta.
            </p>
          </div>
        )}
        <h3 id={`enunciado-${id}`} className={estilos.enunciado} lang={idioma}>
          <TextoConFormulas texto={enunciado} />
        </h3>
        {tema_titulo && <p className={estilos.tema}>{tema_titulo}</p>}
        <GrupoDeRespuestas
          definitiva={examen.modo === "practica" || examen.sin_volver}
          soloArribaYAbajo
          etiqueta={{ id: `enunciado-${id}` }}
          opciones={opciones}
          elegida={respuesta ? Number(respuesta) : null}
          buenas={buenas}
          cerrada={cerrada}
          idioma={idioma}
          alElegir={(opcion) => void enMarcha.elegir(opcion)}
        />
        <Marcas examen={examen} pregunta={pregunta} cerrada={cerrada} marcar={enMarcha.marcar} />
        {comprobacion && (
          <div ref={loQueSeSabe} tabIndex={-1} data-foco-tecnico className={estilos.loQueSeSabe}>
            {comprobacion.idioma?.pendiente ? (
              <ComprobarEnEspanol
                version={enEspanol}
                ocupado={enMarcha.comprobandoEnEspanol}
                alPedirla={() => void enMarcha.verEnEspanol()}
                alContestar={(opcion) => void enMarcha.comprobarEnEspanol(opcion)}
              />
            ) : (
              <ComoHaIdo comprobacion={comprobacion} />
            )}
          </div>
        )}
        <footer className={estilos.pie}>{pie}</footer>
      </div>
    </Losa>
  );
}

interface PropsDeLasMarcas {
  readonly examen: Examen;
  readonly pregunta: PreguntaDelExamen;
  readonly cerrada: boolean;
  readonly marcar: ExamenEnMarcha["marcar"];
}

function Marcas({ examen, pregunta: { confianza, para_revisar }, cerrada, marcar }: PropsDeLasMarcas) {
  return (
    <div className={`fila ${estilos.marcas}`}>
      {cerrada ? (
        <p className="nota">
          {confianza === null
            ? "No marcaste con qué seguridad la contestabas."
            : `La contestaste «${enMinuscula(nombrarConfianza(confianza))}».`}
        </p>
      ) : (
        <div role="group" aria-label="Con qué seguridad contestas" className="fila">
          <span className="nota">{examen.modo === "practica" ? "Antes de contestar:" : "Cómo la contestas:"}</span>
          {CONFIANZAS.map(({ valor, titulo }) => (
            <Boton
              key={valor}
              tamano="sm"
              activo={confianza === valor}
              onClick={() => void marcar({ confianza: confianza === valor ? null : valor })}
            >
              {titulo}
            </Boton>
          ))}
        </div>
      )}
      {!examen.sin_volver && (
        <Boton tamano="sm" activo={para_revisar} onClick={() => void marcar({ para_revisar: !para_revisar })}>
          Para revisar
        </Boton>
      )}
    </div>
  );
}
