import { type ReactNode, useEffect, useRef, useState } from "react";
import type { Pronunciacion } from "../../../bridge/contrato/ingles.ts";
import { limpiarError } from "../../almacenes/index.ts";
import { Boton, Fallo } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import {
  type Captura,
  capturarMicrofono,
  clasificarFalloDeMicrofono,
  explicarFalloDeMicrofono,
  hayCapturaDeMicrofono,
} from "../dictado/index.ts";
import estilos from "./pronunciacion.module.css";
import { ResultadoDePronunciacion } from "./ResultadoDePronunciacion.tsx";

type Paso = "parado" | "abriendo" | "grabando" | "escuchando";
const ROTULOS: Readonly<Record<Paso, string>> = {
  parado: "Decirlo yo",
  abriendo: "Decirlo yo",
  grabando: "Ya está",
  escuchando: "Escuchándote",
};

/** El núcleo no admite más. */
const LARGO_QUE_SE_COMPARA = 600;

interface Props {
  readonly texto: string;
  /** Lo que va en la misma línea, delante. */
  readonly children?: ReactNode;
}

/** Se dice en voz alta un texto en inglés y se ve qué se ha entendido. Nada de lo grabado sale del ordenador. */
export function PruebaDePronunciacion({ texto, children }: Props) {
  const [paso, ponerPaso] = useState<Paso>("parado");
  const [fallo, ponerFallo] = useState<string | null>(null);
  const [resultado, ponerResultado] = useState<Pronunciacion | null>(null);
  const captura = useRef<Captura | null>(null);
  const enPantalla = useRef(true);
  useEffect(() => {
    enPantalla.current = true;
    return () => {
      enPantalla.current = false;
      captura.current?.cancelar();
    };
  }, []);
  if (!hayCapturaDeMicrofono() || texto.length > LARGO_QUE_SE_COMPARA) return children;

  const fallar = (frase: string) => {
    ponerFallo(frase);
    ponerPaso("parado");
  };
  const empezar = async () => {
    ponerFallo(null);
    ponerResultado(null);
    ponerPaso("abriendo");
    try {
      const { puede, falta } = await orvela.voz.sePuedeDictar();
      if (!puede) return fallar(explicarFalloDeMicrofono("sin_transcripcion", falta));
      const abierta = await capturarMicrofono();
      if (!enPantalla.current) return abierta.cancelar();
      captura.current = abierta;
      ponerPaso("grabando");
    } catch (error) {
      const nombre = error instanceof Error ? error.name : "";
      fallar(explicarFalloDeMicrofono(clasificarFalloDeMicrofono(nombre, limpiarError(error))));
    }
  };
  const comprobar = async () => {
    const audio = captura.current?.parar();
    captura.current = null;
    if (!audio) return;
    ponerPaso("escuchando");
    try {
      ponerResultado(await orvela.ingles.pronunciar({ audio, esperado: texto }));
      ponerPaso("parado");
    } catch (error) {
      fallar(limpiarError(error));
    }
  };

  return (
    <div className={`fila ${estilos.prueba}`}>
      {children}
      <Boton
        tamano="sm"
        icono="microfono"
        variante={paso === "grabando" ? "primario" : "secundario"}
        cargando={paso === "abriendo" || paso === "escuchando"}
        onClick={() => void (paso === "grabando" ? comprobar() : empezar())}
      >
        {ROTULOS[paso]}
      </Boton>
      <div role="status">
        {paso === "grabando" && <p className="nota">Grabando. Dilo y pulsa «Ya está».</p>}
        {resultado && <ResultadoDePronunciacion resultado={resultado} />}
      </div>
      <Fallo porque={fallo} />
    </div>
  );
}
