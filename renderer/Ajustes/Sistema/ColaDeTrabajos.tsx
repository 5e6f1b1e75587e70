/*
 * Shows what the program does on its own: the queue, the night work, the latest failures, the
 * calls to the AI and the counts of the search index. It all comes from one read, carga, shared by
 * the three panels, so a single recargar refreshes everything at once. That reload is set off by a
 * change in the jobs, by the «Actualizar» button and by the end of rebuilding the index. The
 * components below draw their slice of that read, and Indice alone can start work.
 */
import { useCallback, useEffect, useState } from "react";
import type { EstadoAvanzado } from "../../../bridge/contrato/sistema.ts";
import { dineroEnEuros, escribirDecimal } from "../../../comun/texto/numeros.ts";
import { contar } from "../../../comun/texto/textos.ts";
import { hacerConAviso } from "../../almacenes/index.ts";
import { Boton, EstadoDeCarga, Insignia, Losa, usarLectura } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import comunes from "../losas.module.css";
import estilos from "./ColaDeTrabajos.module.css";
import { contarElTrabajoDeNoche } from "./contarElTrabajoDeNoche.ts";
import { momentoCorto } from "./momentoCorto.ts";

/** Lo que ORVELA hace por su cuenta: lo que tiene en la cola, lo que le ha fallado y el índice con el que busca. */
export function ColaDeTrabajos() {
  const carga = usarLectura(useCallback(() => orvela.sistema.avanzado(), []));
  // Taken out of carga so the effect depends on this function alone and not on the whole object,
  // which could otherwise make it unsubscribe and subscribe again after a read.
  const { recargar } = carga;
  // The value returned by alCambiar serves as the cleanup, and having recargar among the
  // dependencies makes the subscription follow it if it changes.
  useEffect(() => orvela.trabajos.alCambiar(recargar), [recargar]);
  return (
    <>
      <Losa
        ancla="ajuste-cola"
        titulo="La cola de trabajos"
        ayudaDe="lo-avanzado"
        pie="Todo lo que ORVELA tiene pendiente o está haciendo, de todos tus cursos. En la Biblioteca se ve sólo lo del curso abierto."
        accion={
          <Boton variante="fantasma" tamano="sm" onClick={recargar}>
            Actualizar
          </Boton>
        }
      >
        <EstadoDeCarga carga={carga}>{({ cola }) => <Cola cola={cola} />}</EstadoDeCarga>
      </Losa>
      <Losa
        ancla="ajuste-registros"
        titulo="Registros"
        ayudaDe="lo-avanzado"
        pie="Lo que ORVELA apunta de lo que hace. No hay ningún fichero de registro: esto es lo que hay, y está en tu base de datos."
      >
        <div className="columna-24">
          <div className={comunes.grupo}>
            <h3 className={comunes.titulo}>El trabajo de noche</h3>
            <EstadoDeCarga carga={carga}>
              {({ noche }) => contarElTrabajoDeNoche(noche).map((frase) => <p key={frase}>{frase}</p>)}
            </EstadoDeCarga>
          </div>
          <div className={comunes.grupo}>
            <h3 className={comunes.titulo}>Lo último que ha fallado</h3>
            <EstadoDeCarga carga={carga}>{({ fallos }) => <Fallos fallos={fallos} />}</EstadoDeCarga>
          </div>
          <div className={comunes.grupo}>
            <h3 className={comunes.titulo}>Las últimas veces que ha preguntado a la inteligencia</h3>
            <EstadoDeCarga carga={carga}>{({ llamadas }) => <Llamadas llamadas={llamadas} />}</EstadoDeCarga>
          </div>
        </div>
      </Losa>
      <Losa
        ancla="ajuste-indice"
        titulo="El índice de la búsqueda"
        ayudaDe="lo-avanzado"
        pie="La copia que ORVELA se hace de tus textos para poder encontrarlos. Rehacerla no borra nada tuyo."
      >
        <EstadoDeCarga carga={carga}>{({ indice }) => <Indice indice={indice} alRehacerlo={recargar} />}</EstadoDeCarga>
      </Losa>
    </>
  );
}

/**
 * A first try isn't worth telling: 0 and 1 give null, which React leaves blank, and from 2 on
 * contar gets the number with both forms of the word.
 */
const decirIntentos = (intentos: number) => (intentos > 1 ? contar(intentos, "intento", "intentos") : null);

function Cola({ cola }: Pick<EstadoAvanzado, "cola">) {
  if (cola.length === 0) {
    return (
      <p className={comunes.nota}>No hay nada en la cola. ORVELA no está haciendo nada por su cuenta ahora mismo.</p>
    );
  }
  // Any estado other than "corriendo" is shown as «Esperando», so a new state in the contract
  // would appear here as waiting.
  return (
    <ul className={estilos.lista}>
      {cola.map(({ id, que, estado, intentos, cuando }) => (
        <li key={id} className={estilos.trabajo}>
          <span className={estilos.que}>{que}</span>
          {estado === "corriendo" ? <Insignia tono="acento">Haciéndose</Insignia> : <Insignia>Esperando</Insignia>}
          <span className={estilos.dato}>{decirIntentos(intentos)}</span>
          <span className={estilos.dato}>{momentoCorto(cuando)}</span>
        </li>
      ))}
    </ul>
  );
}

function Fallos({ fallos }: Pick<EstadoAvanzado, "fallos">) {
  if (fallos.length === 0) return <p className={comunes.nota}>Nada ha fallado.</p>;
  // The test on intentos is needed although decirIntentos makes it too: inside the template its
  // null would be written out, as «tras null». cuando can be missing, and then the date is left
  // blank.
  return (
    <ul className={estilos.lista}>
      {fallos.map(({ id, que, error, intentos, cuando }) => (
        <li key={id} className={estilos.trabajo}>
          <strong className={estilos.que}>{que}</strong>
          <span className={estilos.dato}>{intentos > 1 && `tras ${decirIntentos(intentos)}`}</span>
          <span className={estilos.dato}>{cuando && momentoCorto(cuando)}</span>
          <p className={estilos.motivo}>{error}</p>
        </li>
      ))}
    </ul>
  );
}

function Llamadas({ llamadas }: Pick<EstadoAvanzado, "llamadas">) {
  if (llamadas.length === 0) {
    return <p className={comunes.nota}>Todavía no se ha llamado a ninguna inteligencia.</p>;
  }
  // The rows are keyed by position, which is enough because they hold no state of their own. ms is
  // compared with null and not by truthiness, so a call of 0 ms still shows its time; 1500 ms is
  // divided by 1000 and reaches escribirDecimal as 1.5.
  return (
    <>
      <ul className={estilos.lista}>
        {llamadas.map(({ funcion, modelo, bien, ms, centimos, cuando }, i) => (
          <li key={i} className={estilos.trabajo}>
            <span className={estilos.dato}>{momentoCorto(cuando)}</span>
            <span className={estilos.que}>{funcion}</span>
            {!bien && <Insignia tono="error">Falló</Insignia>}
            <span className={estilos.dato}>{modelo}</span>
            <span className={estilos.dato}>{ms !== null && `${escribirDecimal(ms / 1000)} s`}</span>
            <span className={estilos.dato}>{dineroEnEuros(centimos)}</span>
          </li>
        ))}
      </ul>
      <p className={comunes.nota}>
        De lo que se mandó y de lo que contestó no se guarda aquí ni una palabra: sólo qué se pidió, con qué modelo, si
        salió bien, cuánto tardó y cuánto costó. Lo que manda cada función está en Ajustes → Privacidad.
      </p>
    </>
  );
}

interface PropsDelIndice extends Pick<EstadoAvanzado, "indice"> {
  readonly alRehacerlo: () => void;
}

function Indice({ indice: { fuentes, apuntes, preguntas }, alRehacerlo }: PropsDelIndice) {
  const [rehaciendo, ponerRehaciendo] = useState(false);
  // The button shows as loading until hacerConAviso settles, then the data is read again so that
  // the three counts match the index as it is now. The outcome isn't looked at: the reload follows
  // whenever the await resolves. As alRehacerlo is the recargar of ColaDeTrabajos, the queue and
  // the records are refreshed too.
  const rehacer = async () => {
    ponerRehaciendo(true);
    await hacerConAviso(() => orvela.sistema.rehacerElIndice(), "Índice rehecho.");
    ponerRehaciendo(false);
    alRehacerlo();
  };
  return (
    <div className={estilos.indice}>
      <p>
        Se pueden encontrar {contar(fuentes, "fichero", "ficheros")}, {contar(apuntes, "apunte", "apuntes")} y{" "}
        {contar(preguntas, "pregunta", "preguntas")} del banco. Tu Diario no está aquí dentro, a propósito: no se indexa
        nunca.
      </p>
      <p className={comunes.nota}>
        Se mantiene al día sola. Si una búsqueda no encuentra algo que sabes que está, rehazlo: se vacía y se vuelve a
        llenar con tu material y tus apuntes. Con mucho material puede tardar unos segundos.
      </p>
      <Boton tamano="sm" cargando={rehaciendo} onClick={() => void rehacer()}>
        Rehacer el índice
      </Boton>
    </div>
  );
}
