import { useEffect } from "react";
import type { Constancia } from "../../../bridge/contrato/plan.ts";
import { formatearMinutos } from "../../../comun/tiempo/duraciones.ts";
import { formatearFechaCorta } from "../../../comun/tiempo/fechas.ts";
import { AlmacenDeSesion } from "../../almacenes/index.ts";
import { Cifra, EstadoDeCarga, Losa, usarCarga } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import estilos from "./LosaLoQueLlevas.module.css";

const traerConstancia = () => orvela.plan.constancia();

/** Lo estudiado en los últimos treinta días, según el reloj. */
export function LosaLoQueLlevas() {
  const carga = usarCarga(traerConstancia);
  const { recargar } = carga;
  // Al parar el reloj, lo que se acaba de estudiar ya cuenta.
  useEffect(() => AlmacenDeSesion.subscribe((ahora, antes) => antes.sesion && !ahora.sesion && recargar()), [recargar]);
  return (
    <Losa
      titulo="Lo que llevas"
      nivel={3}
      ayuda="Cuánto has estudiado: los minutos de hoy, la media de los días que estudias y cuántos de los últimos treinta tienen algo. Sale de lo que ha contado el reloj, no de lo que planeaste."
      pie="Los últimos treinta días. Sin rachas, ni medallas, ni felicitaciones: descansar un día no rompe nada."
    >
      <EstadoDeCarga carga={carga}>{(constancia) => <Cifras {...constancia} />}</EstadoDeCarga>
    </Losa>
  );
}

const Cifras = ({ hoy, mediaPorDia, diasConAlgo, dias }: Constancia) => (
  <div className="columna-12">
    <div className={estilos.cifras}>
      <Cifra rotulo="Hoy" valor={formatearMinutos(hoy)} />
      <Cifra
        rotulo="Cuando estudias"
        valor={diasConAlgo === 0 ? "—" : formatearMinutos(mediaPorDia)}
        pie="de media, los días que estudias"
      />
      <Cifra rotulo="Días con algo" valor={`${diasConAlgo} de ${dias.length}`} />
    </div>
    <div
      role="img"
      aria-label={`${diasConAlgo} de los últimos ${dias.length} días con estudio`}
      className={estilos.dias}
    >
      {dias.map(({ dia, minutos }) => (
        <span
          key={dia}
          data-estudio={minutos > 0 || undefined}
          title={`${formatearFechaCorta(dia)}: ${minutos > 0 ? formatearMinutos(minutos) : "nada"}`}
        />
      ))}
    </div>
    <p className="nota">Días con estudio, de hace un mes a hoy.</p>
  </div>
);
