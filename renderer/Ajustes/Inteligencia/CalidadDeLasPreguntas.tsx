/*
 * Draws the settings tile that tells what became of each batch of generated questions. The outer
 * component loads the batches through the bridge and, once they are there, hands them to a list
 * that starts short and opens on request. Each batch becomes one item: its badges and sentence
 * come from describirTanda, and the reviewer's note and the dropped questions are added when there
 * are some.
 */
import { useState } from "react";
import type { LoteDePreguntas } from "../../../bridge/contrato/lotesDePreguntas.ts";
import { formatearFechaCorta } from "../../../comun/tiempo/fechas.ts";
import { Boton, EstadoDeCarga, Insignia, Losa, usarCarga } from "../../kit/index.ts";
import { IrASeccion } from "../../piezas/index.ts";
import { orvela } from "../../puente.ts";
import { TextoConFormulas } from "../../piezas/lectura/index.ts";
import comunes from "../losas.module.css";
import estilos from "./CalidadDeLasPreguntas.module.css";
import { describirTanda } from "./describirTanda.ts";

/**
 * Kept outside the component so that usarCarga receives the same function on each render; an arrow
 * written inside would be a new one every time.
 */
const leerLasTandas = () => orvela.preguntas.lotes();
const A_LA_VISTA = 5;

/** Qué ha pasado con las preguntas que escribe la inteligencia. Sin ninguna tanda no sale. */
export function CalidadDeLasPreguntas() {
  const carga = usarCarga(leerLasTandas);
  // The tile goes away only when the load gave an empty list and no failure. While datos is still
  // absent the comparison is undefined against 0, so the tile stays and EstadoDeCarga shows how
  // the load is going.
  if (carga.datos?.length === 0 && carga.fallo === null) return null;
  return (
    <Losa
      ancla="ajuste-calidad"
      titulo="Calidad de las preguntas"
      ayudaDe="examinacion-calidad"
      pie="Qué ha pasado en cada tanda: cuántas se pidieron, cuántas sobrevivieron y por qué se cayeron las demás."
      accion={<IrASeccion cual="examinacion">Ir al banco</IrASeccion>}
    >
      <EstadoDeCarga carga={carga} alto={120}>
        {(lotes) => <Tandas lotes={lotes} />}
      </EstadoDeCarga>
    </Losa>
  );
}

function Tandas({ lotes }: { readonly lotes: readonly LoteDePreguntas[] }) {
  // With 7 batches the list starts with 5 and the button offers all 7; with 5 or fewer there is no
  // button. The slice takes the head of the array, so calling them the latest relies on the
  // batches arriving newest first.
  const [todas, verTodas] = useState(false);
  return (
    <div className={comunes.grupo}>
      <ul className={estilos.tandas}>
        {(todas ? lotes : lotes.slice(0, A_LA_VISTA)).map((lote) => (
          <Tanda key={lote.id} lote={lote} />
        ))}
      </ul>
      {lotes.length > A_LA_VISTA && (
        <div className="fila">
          <Boton variante="fantasma" tamano="sm" onClick={() => verTodas(!todas)}>
            {todas ? "Ver sólo las últimas" : `Ver las ${lotes.length} tandas`}
          </Boton>
        </div>
      )}
    </div>
  );
}

function Tanda({ lote }: { readonly lote: LoteDePreguntas }) {
  // The text of each badge is also its React key, so one batch must not bring two badges with the
  // same text. The dropped questions use their position instead, which lets two identical ones
  // live together.
  const { insignias, frase } = describirTanda(lote);
  return (
    <li>
      <h3 className={`${comunes.titulo} fila`}>
        {lote.asignatura_nombre ?? "Sin asignatura"} · {formatearFechaCorta(lote.creado_en)}
        {insignias.map(({ texto, tono }) => (
          <Insignia key={texto} tono={tono}>
            {texto}
          </Insignia>
        ))}
      </h3>
      {frase && <p>{frase}</p>}
      {lote.nota_del_lote && <p className={comunes.nota}>Lo que dijo el revisor: {lote.nota_del_lote}</p>}
      {lote.tiradas.length > 0 && (
        <details>
          <summary>Ver las que se cayeron</summary>
          <ul className={estilos.tiradas}>
            {lote.tiradas.map(({ enunciado, motivo }, i) => (
              <li key={i}>
                <TextoConFormulas texto={enunciado} />
                <p className={comunes.nota}>{motivo}</p>
              </li>
            ))}
          </ul>
        </details>
      )}
    </li>
  );
}
