import { useCallback } from "react";
import type { ResultadoDePreguntas } from "../../../bridge/contrato/lotesDePreguntas.ts";
import { frasesDeCuota, type OfertaDeRefuerzo, refuerzoDeCuota } from "../../../comun/examen/frasesDeCuota.ts";
import { AlmacenDelProveedorDeIA } from "../../almacenes/index.ts";
import { Boton, usarLectura } from "../../kit/index.ts";
import { loQueHaEntrado, pedirPreguntas, type Redaccion } from "../../piezas/redaccion/index.ts";
import { orvela } from "../../puente.ts";
import { TextoConFormulas } from "../../piezas/lectura/index.ts";
import { decirElCamino, decirLoQueCuestaElRefuerzo, decirQueCumple, rotularRefuerzo } from "./frasesDelLote.ts";
import estilos from "./Lotes.module.css";

interface Props {
  /** El apunte del que salió, que puede no ser el elegido ahora. */
  readonly apunte: Pick<Redaccion, "id" | "creado_en" | "titulo">;
  readonly lote: ResultadoDePreguntas;
}

export function ResultadoDelLote({ apunte, lote }: Props) {
  const { tiradas, degradado, notaDelLote, cuota } = lote;
  const camino = decirElCamino(lote);
  return (
    <section aria-label="Cómo ha ido el lote" className={estilos.caja}>
      <div role="status">
        <h4>{loQueHaEntrado(lote)}</h4>
        <p className="nota">De «{apunte.titulo}»</p>
      </div>
      {camino.length > 0 && (
        <ul className="puntos">
          {camino.map((frase) => (
            <li key={frase}>{frase}</li>
          ))}
        </ul>
      )}
      {cuota.cumple ? <p>{decirQueCumple(cuota)}</p> : <CuotaSinCumplir apunte={apunte} lote={lote} />}
      {degradado && (
        <p>Se han escrito con el modelo barato porque este mes has llegado al tope de gasto. Se sube en Ajustes.</p>
      )}
      {notaDelLote && <p>Lo que dijo el revisor: {notaDelLote}</p>}
      {tiradas.length > 0 && (
        <details>
          <summary>Ver las que no llegaron a guardarse</summary>
          <ul className={estilos.tiradas}>
            {tiradas.map(({ enunciado, motivo }, i) => (
              <li key={i}>
                <TextoConFormulas texto={enunciado} />
                <p className="nota">{motivo}</p>
              </li>
            ))}
          </ul>
        </details>
      )}
    </section>
  );
}

function CuotaSinCumplir({ apunte, lote: { cuota, cuotaPasada } }: Props) {
  const frases = frasesDeCuota(cuota);
  if (!cuotaPasada && frases.length === 0) return null;
  const oferta = refuerzoDeCuota(cuota);
  return (
    <div className={estilos.aviso}>
      <p>
        {cuotaPasada ? "Este lote no cumple la cuota por niveles." : "La cuota por niveles no se ha podido comprobar."}{" "}
        {frases.join(" ")}
      </p>
      {cuotaPasada && (
        <p>
          Las preguntas ya están en el banco igual. Con un apunte más desarrollado salen más de comprender y de aplicar;
          si no, se pueden pedir aparte.
        </p>
      )}
      {oferta.cuantas > 0 && <PedirLasQueFaltan apunte={apunte} oferta={oferta} />}
      {oferta.demasiadas && (
        <p>
          Para cumplir los mínimos faltarían {oferta.faltan} preguntas, más de las que caben en un lote, así que no se
          ofrece pedirlas. Pide otro lote normal o baja los mínimos.
        </p>
      )}
    </div>
  );
}

interface PropsDelRefuerzo extends Pick<Props, "apunte"> {
  readonly oferta: OfertaDeRefuerzo;
}

function PedirLasQueFaltan({ apunte, oferta }: PropsDelRefuerzo) {
  const { id: apunteId } = apunte;
  const { cuantas } = oferta;
  const esLocal = AlmacenDelProveedorDeIA((proveedor) => proveedor.esLocal);
  const grupos = oferta.grupos.join(" ");
  const estimar = useCallback(async () => {
    const refuerzo = grupos.split(" ") as OfertaDeRefuerzo["grupos"][number][];
    const estimacion = await orvela.preguntas.estimar({ apunteId, cuantas, refuerzo }).catch(() => null);
    return estimacion?.centimos ?? "sin-saber";
  }, [apunteId, cuantas, grupos]);
  const { datos: centimos } = usarLectura(estimar);
  return (
    <div className={estilos.renglon}>
      <Boton
        tamano="sm"
        disabled={!esLocal && typeof centimos !== "number"}
        onClick={() => void pedirPreguntas(apunte, { cuantas, refuerzo: oferta.grupos })}
      >
        {rotularRefuerzo(oferta)}
      </Boton>
      <p className="nota">{decirLoQueCuestaElRefuerzo(oferta, centimos, esLocal)}</p>
    </div>
  );
}
