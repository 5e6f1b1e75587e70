import { useEffect, useId, useRef, useState } from "react";
import type { Palabra } from "../../../bridge/contrato/vocabulario.ts";
import { contar } from "../../../comun/texto/textos.ts";
import { hacerConAviso, recargarResumen } from "../../almacenes/index.ts";
import { Boton, Insignia } from "../../kit/index.ts";
import { BotonDeEscuchar, PruebaDePronunciacion } from "../../piezas/pronunciacion/index.ts";
import { orvela } from "../../puente.ts";
import estilos from "./Ingles.module.css";

interface Props {
  readonly palabra: Palabra;
  readonly abierta: boolean;
  readonly abrir: (si: boolean) => void;
  readonly alQuitar: () => void;
}

const TIPOS: Readonly<Record<string, string>> = {
  tecnico: "técnica",
  expresion: "expresión",
  phrasal: "phrasal",
  falso_amigo: "falso amigo",
};

export function UnaPalabra({ palabra, abierta, abrir, alQuitar }: Props) {
  const { termino_en, termino_es, tipo, nivel_mcer, tarjetas } = palabra;
  const id = useId();
  return (
    <li>
      <button
        type="button"
        className={estilos.palabra}
        aria-expanded={abierta}
        aria-controls={abierta ? id : undefined}
        onClick={() => abrir(!abierta)}
      >
        <span>
          <i lang="en">{termino_en}</i> <span className="nota">{termino_es}</span>
        </span>
        <span className={estilos.datos}>
          {tipo !== "general" && (
            <Insignia tono={tipo === "falso_amigo" ? "aviso" : "neutro"}>{TIPOS[tipo] ?? tipo}</Insignia>
          )}
          {nivel_mcer !== null && <Insignia>{nivel_mcer}</Insignia>}
          <span>{tarjetas === 0 ? "sin tarjetas" : contar(tarjetas, "tarjeta", "tarjetas")}</span>
        </span>
      </button>
      {abierta && (
        <div id={id} className={estilos.detalle}>
          <LoQueSeSabe {...palabra} />
          <PruebaDePronunciacion texto={palabra.ejemplo_en ?? termino_en}>
            <BotonDeEscuchar texto={termino_en} />
          </PruebaDePronunciacion>
          <Quitarla palabra={palabra.id} alQuitar={alQuitar} />
        </div>
      )}
    </li>
  );
}

const LoQueSeSabe = ({ fonetica, ejemplo_en, ejemplo_es, contexto_original, nota_uso }: Palabra) => (
  <>
    {fonetica !== null && <p className={estilos.fonetica}>{fonetica}</p>}
    {ejemplo_en !== null && (
      <p>
        <i lang="en">{ejemplo_en}</i>
      </p>
    )}
    {ejemplo_es !== null && <p className="nota">{ejemplo_es}</p>}
    {contexto_original !== null && (
      <blockquote lang="en" className={estilos.caja}>
        {contexto_original}
      </blockquote>
    )}
    {nota_uso !== null && <p>{nota_uso}</p>}
  </>
);

function Quitarla({ palabra, alQuitar }: { readonly palabra: number; readonly alQuitar: () => void }) {
  const [preguntando, ponerPreguntando] = useState(false);
  const dejarla = useRef<HTMLButtonElement>(null);
  useEffect(() => {
    if (preguntando) dejarla.current?.focus();
  }, [preguntando]);
  if (!preguntando) {
    return (
      <Boton variante="fantasma" tamano="sm" aRas="principio" onClick={() => ponerPreguntando(true)}>
        Quitarla
      </Boton>
    );
  }
  const quitar = async () => {
    const hecho = await hacerConAviso(() => orvela.vocabulario.quitar(palabra), "Quitada.");
    alQuitar();
    if (hecho) recargarResumen.repaso();
  };
  return (
    <div role="group" aria-label="¿La quitas?" className={estilos.datos}>
      <p>¿La quitas? Sus repasos se quedan en el historial.</p>
      <Boton variante="peligro" tamano="sm" onClick={() => void quitar()}>
        Quitarla
      </Boton>
      <Boton ref={dejarla} variante="fantasma" tamano="sm" onClick={() => ponerPreguntando(false)}>
        Dejarla
      </Boton>
    </div>
  );
}
