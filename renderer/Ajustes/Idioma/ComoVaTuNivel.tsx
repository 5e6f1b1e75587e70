import { useState } from "react";
import type { EstadoDeNivel, ResultadoDeRecalibracion } from "../../../bridge/contrato/ingles.ts";
import { formatearPorcentaje } from "../../../comun/texto/numeros.ts";
import { pedirConAviso } from "../../almacenes/index.ts";
import { Boton, Losa } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import comunes from "../losas.module.css";
import estilos from "./Idioma.module.css";
import { PropuestaDeBajar } from "./PropuestaDeBajar.tsx";

const rotulosDeVeredictoDeNivel = {
  sin_datos: "Todavía no se sabe",
  mantiene: "Se queda donde está",
  sube: "Da para subir un escalón",
  baja: "Está por debajo de lo que tienes puesto",
} as const;

interface Props {
  readonly nivel: EstadoDeNivel;
  readonly recargar: () => Promise<void>;
  readonly alPonerSubida: (sola: boolean) => Promise<void>;
}

/** Lo que dice del nivel el vocabulario que se repasa. */
export function ComoVaTuNivel({ nivel, recargar, alPonerSubida }: Props) {
  const [ocupado, ponerOcupado] = useState(false);
  const [revisado, ponerRevisado] = useState<ResultadoDeRecalibracion | null>(null);
  const { subidaAutomatica, recalibracion, propuesta, ventanaDias } = nivel;

  const hacer = async (accion: () => Promise<unknown>) => {
    ponerOcupado(true);
    await accion();
    await recargar();
    ponerOcupado(false);
  };
  const revisar = () => hacer(async () => ponerRevisado((await pedirConAviso(orvela.ingles.recalibrar)) ?? null));
  const responder = (id: number, acepta: boolean) =>
    hacer(async () => {
      ponerRevisado(null);
      await pedirConAviso(() => orvela.ingles.responderPropuesta({ id, acepta }));
    });

  return (
    <Losa
      titulo="Cómo va tu nivel"
      pie={`Se mira lo que ya haces: los aciertos del vocabulario de los últimos ${ventanaDias} días, lo que se te repite al traducir y lo que fallas por el idioma en los exámenes.`}
      accion={
        <Boton tamano="sm" variante="fantasma" cargando={ocupado} onClick={() => void revisar()}>
          Revisar ahora
        </Boton>
      }
    >
      <div className="columna-24">
        {propuesta && (
          <PropuestaDeBajar
            propuesta={propuesta}
            nivelDeAhora={propuesta.nivelAnterior ?? nivel.medido ?? nivel.supuesto}
            ocupado={ocupado}
            alResponder={(acepta) => void responder(propuesta.id, acepta)}
          />
        )}
        <div role="status" className={estilos.revisado}>
          {revisado && <p>{decirQueHaPasado(revisado)}</p>}
        </div>
        <LoQueDicenLosRepasos {...recalibracion} />
        <div className={estilos.subida}>
          <Boton tamano="sm" activo={subidaAutomatica} onClick={() => void alPonerSubida(!subidaAutomatica)}>
            {subidaAutomatica ? "Sube solo" : "No sube solo"}
          </Boton>
          <p className={comunes.nota}>
            Con esto puesto, tu nivel sube solo cuando las cifras lo sostienen, como mucho una vez cada {ventanaDias}{" "}
            días. Se apunta con sus cifras y sale en la curva. Bajar, no baja nunca solo, esté puesto o no.
          </p>
        </div>
      </div>
    </Losa>
  );
}

function decirQueHaPasado({ aplicado, nivelPropuesto, propuestaId, callada }: ResultadoDeRecalibracion): string {
  if (aplicado) return `Revisado: tu nivel ha subido a ${nivelPropuesto}.`;
  if (propuestaId !== null) return "Revisado: tienes arriba una propuesta.";
  return callada ?? "Revisado: no hay nada que cambiar.";
}

const LoQueDicenLosRepasos = ({
  veredicto,
  motivo,
  frenos,
  detalle,
  suelo,
  lecturasHechas,
}: ResultadoDeRecalibracion) => (
  <>
    <div className={comunes.grupo}>
      <h3 className={comunes.titulo}>{rotulosDeVeredictoDeNivel[veredicto]}</h3>
      <p>{motivo.replace(`${rotulosDeVeredictoDeNivel[veredicto]}. `, "")}</p>
      {frenos.length > 0 && (
        <>
          <p>No sube todavía porque:</p>
          <ul className="puntos">
            {frenos.map((freno) => (
              <li key={freno}>{freno}</li>
            ))}
          </ul>
        </>
      )}
    </div>
    {detalle.length > 0 && (
      <div className={comunes.grupo}>
        <table className={`cifra ${estilos.tabla}`}>
          <thead>
            <tr>
              <th scope="col">Escalón</th>
              <th scope="col">Respuestas</th>
              <th scope="col">Aciertos</th>
              <th scope="col">Tasa</th>
            </tr>
          </thead>
          <tbody>
            {detalle.map(({ nivel, respuestas, aciertos }) => (
              <tr key={nivel}>
                <th scope="row">{nivel}</th>
                <td>{respuestas}</td>
                <td>{aciertos}</td>
                <td>{formatearPorcentaje(aciertos / respuestas)}</td>
              </tr>
            ))}
          </tbody>
        </table>
        <p className={comunes.nota}>
          Cuentan las palabras que has guardado con su nivel marcado, y como acierto sólo «Bien» y «Fácil». Hacen falta{" "}
          {suelo} respuestas en total para decir nada, y doce de un escalón para que ese escalón opine.
        </p>
      </div>
    )}
    <p className={comunes.nota}>
      Lecturas en inglés hechas en este tiempo: {lecturasHechas}. No puntúan: que Orvela te haya reescrito un apunte a
      tu nivel dice que existe, no que lo entendieras.
    </p>
  </>
);
