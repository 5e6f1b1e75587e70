import { useEffect, useEffectEvent, useState } from "react";
import { enMinutosYSegundos } from "../../../comun/tiempo/duraciones.ts";
import { Insignia, type Tono } from "../../kit/index.ts";
import { segundosDesde } from "./abrirExamen.ts";

interface Props {
  readonly inicio: number;
  readonly limite: number | null;
  readonly alPasarUnSegundo: () => void;
  readonly alAcabarse: () => void;
}

/** Lleva su propia cuenta para que, cada segundo, sólo se dibuje él. */
export function Reloj({ inicio, limite, alPasarUnSegundo, alAcabarse }: Props) {
  const [pasados, ponerPasados] = useState(() => segundosDesde(inicio));
  const contar = useEffectEvent(() => {
    alPasarUnSegundo();
    ponerPasados(segundosDesde(inicio));
  });
  useEffect(() => {
    const reloj = setInterval(() => contar(), 1000);
    return () => clearInterval(reloj);
  }, []);

  const quedan = limite === null ? null : Math.max(0, limite - pasados);
  const seAcabo = quedan === 0;
  const avisarDelFinal = useEffectEvent(alAcabarse);
  useEffect(() => {
    if (seAcabo) avisarDelFinal();
  }, [seAcabo]);

  return (
    <>
      <Insignia tono={quedan === null ? "neutro" : tonoDeLoQueQueda(quedan)} icono="cronometro">
        <span className="cifra">
          {quedan === null ? enMinutosYSegundos(pasados) : `Quedan ${enMinutosYSegundos(quedan)}`}
        </span>
      </Insignia>
      <span role="status" className="solo-lector">
        {quedan !== null && avisarDeLoQueQueda(quedan)}
      </span>
    </>
  );
}

const tonoDeLoQueQueda = (quedan: number): Tono => (quedan < 60 ? "error" : quedan < 300 ? "aviso" : "neutro");

const avisarDeLoQueQueda = (quedan: number) =>
  quedan <= 60 ? "Queda un minuto" : quedan <= 300 ? "Quedan cinco minutos" : "";
