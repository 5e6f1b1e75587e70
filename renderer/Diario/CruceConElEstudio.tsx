import { useState } from "react";
import type { EstadoDelCruce, GrupoDelCruce } from "../../bridge/contrato/diario.ts";
import { escribirEntero } from "../../comun/texto/textos.ts";
import { pedirConAviso } from "../almacenes/index.ts";
import { Boton, Esqueleto, Losa, usarCarga } from "../kit/index.ts";
import { orvela } from "../puente.ts";
import estilos from "./Diario.module.css";

const leerCruce = () => orvela.diario.cruce();

/** Cómo se estudió según cómo se durmió y cómo se estaba, si se quiere mirar. */
export function CruceConElEstudio() {
  const { datos, fallo, recargar } = usarCarga<EstadoDelCruce>(leerCruce);
  const [ocupado, ponerOcupado] = useState(false);
  const encender = async (si: boolean) => {
    ponerOcupado(true);
    await pedirConAviso(() => orvela.diario.ponerCruce(si));
    recargar();
    ponerOcupado(false);
  };
  if (datos?.estado === "apagado") {
    return (
      <Losa titulo="Tu Diario y tu estudio">
        <div className={estilos.fila}>
          <p>Apagado. ORVELA no cruza lo que apuntas aquí con tu estudio.</p>
          <Boton tamano="sm" cargando={ocupado} onClick={() => void encender(true)}>
            Encenderlo
          </Boton>
        </div>
      </Losa>
    );
  }
  return (
    <Losa
      titulo="Tu Diario y tu estudio"
      pie="Calculado aquí, sin la inteligencia artificial, con los últimos seis meses del curso que tienes abierto. Son medias de días parecidos, no causas."
      accion={
        <Boton tamano="sm" cargando={ocupado} disabled={!datos} onClick={() => void encender(false)}>
          Apagarlo
        </Boton>
      }
    >
      {fallo !== null ? (
        <p role="alert" className={estilos.error}>
          {fallo}
        </p>
      ) : datos ? (
        <LoQueSale datos={datos} />
      ) : (
        <Esqueleto alto={90} rotulo="Cruzando tu Diario y tu estudio" />
      )}
    </Losa>
  );
}

function LoQueSale({ datos }: { readonly datos: EstadoDelCruce }) {
  if (datos.estado !== "encendido") {
    return <p>No tienes ningún curso abierto, así que no hay estudio con el que cruzarlo.</p>;
  }
  const { sueno, animo } = datos.cruce;
  return (
    <div className={estilos.comparaciones}>
      <ComparacionDelCruce
        pregunta="Según lo que dormiste"
        grupos={[
          ["Menos de 7 horas", sueno.menosDeSiete],
          ["7 horas o más", sueno.sieteOMas],
        ]}
      />
      <ComparacionDelCruce
        pregunta="Según cómo estabas"
        grupos={[
          ["Días de ánimo bajo", animo.bajo],
          ["Días de ánimo alto", animo.alto],
        ]}
      />
    </div>
  );
}

interface PropsDeLaComparacion {
  readonly pregunta: string;
  readonly grupos: readonly (readonly [rotulo: string, grupo: GrupoDelCruce | null])[];
}

function ComparacionDelCruce({ pregunta, grupos }: PropsDeLaComparacion) {
  if (grupos.some(([, grupo]) => grupo === null)) {
    return (
      <p>
        <strong>{pregunta}.</strong> Todavía no hay bastantes días en los dos grupos para compararlos: hacen falta al
        menos cinco en cada uno.
      </p>
    );
  }
  return (
    <div>
      <h3>{pregunta}</h3>
      {grupos.map(([rotulo, grupo]) => grupo && <GrupoDeDias key={rotulo} rotulo={rotulo} grupo={grupo} />)}
    </div>
  );
}

const GrupoDeDias = ({ rotulo, grupo }: { readonly rotulo: string; readonly grupo: GrupoDelCruce }) => (
  <p>
    {rotulo} ({grupo.dias} días): <strong className="cifra">{grupo.minutosDeMedia}</strong> min de estudio de media
    {grupo.recuerdo === null
      ? ", y pocos repasos para decir cuánto recordabas."
      : `, y recordaste el ${grupo.recuerdo}\u00a0% en ${escribirEntero(grupo.repasos)} repasos.`}
  </p>
);
