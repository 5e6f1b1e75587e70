import { useState } from "react";
import { AlmacenDeNavegacion } from "../almacenes/index.ts";
import { Esqueleto } from "../kit/index.ts";
import { EnSuTurno, usarTurnos } from "../piezas/turnos/index.ts";
import { BarraDeColocar } from "./BarraDeColocar.tsx";
import { LosaEnSuSitio } from "./LosaEnSuSitio.tsx";
import { AlmacenDeLosas, losasDelCentro } from "./losasDelCentro.ts";
import { PrimerosPasos } from "./PrimerosPasos.tsx";
import estilos from "./RejillaDeLosas.module.css";
import { usarFocoQueViaja } from "./usarFocoQueViaja.ts";

const PRIMEROS_PASOS = "primeros-pasos";

/** Todo lo que hay debajo de la portada. */
export function RejillaDeLosas() {
  const orden = AlmacenDeLosas((losas) => losas.orden);
  const ocultas = AlmacenDeLosas((losas) => losas.ocultas);
  const colocando = AlmacenDeLosas((losas) => losas.colocando);
  const losas = orden
    .flatMap((id) => losasDelCentro.find((losa) => losa.id === id) ?? [])
    .map((losa) => ({ ...losa, oculta: ocultas.includes(losa.id) }));
  const puestas = colocando ? losas : losas.filter(({ oculta }) => !oculta);

  const { seVen, alLlegar } = usarTurnos([PRIMEROS_PASOS, ...puestas.map(({ id }) => id)]);
  const alPulsar = usarFocoQueViaja(orden, ocultas);
  const [arrastrada, ponerArrastrada] = useState<string | null>(null);

  return (
    <>
      <EnSuTurno id={PRIMEROS_PASOS} alLlegar={alLlegar}>
        <PrimerosPasos />
      </EnSuTurno>
      {seVen > 1 ? <BarraDeColocar /> : <LosasPorVenir />}
      {puestas.map((losa, i) => (
        <LosaEnSuSitio
          key={losa.id}
          losa={losa}
          puesto={i + 1}
          puestos={puestas.length}
          colocando={colocando}
          porVer={!colocando && i + 1 >= seVen}
          arrastrada={arrastrada}
          alArrastrar={ponerArrastrada}
          alPulsar={alPulsar}
          alLlegar={alLlegar}
        />
      ))}
      {seVen > puestas.length && <LoQueFaltaEstaEnAjustes />}
    </>
  );
}

/** Para que se vea que viene algo. */
export const LosasPorVenir = () => <Esqueleto alto={116} radio={20} estilo={{ gridColumn: "1 / -1" }} />;

const LoQueFaltaEstaEnAjustes = () => (
  <p className={estilos.alFinal}>
    Lo que falta se enumera en{" "}
    <button
      type="button"
      className="enlace"
      onClick={() => AlmacenDeNavegacion.getState().ir("ajustes", { pestana: "sistema", ancla: "ajuste-lo-que-falta" })}
    >
      Ajustes → Sistema
    </button>
    .
  </p>
);
