import { useCallback, useEffect, useRef, useState } from "react";
import type { EntradaDeTraduccion } from "../../../bridge/contrato/ingles.ts";
import { escribirMilesimas } from "../../../comun/texto/numeros.ts";
import { usarPeticionConFallo } from "../../almacenes/index.ts";
import { Boton, Fallo, usarLectura } from "../../kit/index.ts";
import { AvisoDeModoDegradado } from "../../piezas/index.ts";
import { FaltaLaInteligencia, usarInteligencia } from "../../piezas/redaccion/index.ts";
import { orvela } from "../../puente.ts";
import { EntradaTraducida } from "./EntradaTraducida.tsx";
import { GuardarComoTarjeta } from "./GuardarComoTarjeta.tsx";
import estilos from "./traduccion.module.css";

interface Props {
  readonly texto: string;
  readonly contexto: string | null;
  readonly alCerrar: () => void;
}

const PARA_TRADUCIR = ["traducir"] as const;

type Traducida = EntradaDeTraduccion & { readonly yaGuardada: number | null };

/** Primero lo que cuesta; traducido, lo que significa ahí y cómo guardarlo. */
export function LoTraducido({ texto, contexto, alCerrar }: Props) {
  const estimar = useCallback(() => orvela.ingles.traducirEstimar({ texto, contexto }), [texto, contexto]);
  const { datos: precio, fallo: sinPrecio } = usarLectura(estimar);
  const inteligencia = usarInteligencia(PARA_TRADUCIR);
  const sinClave = inteligencia.estado === "sin-clave";
  const sePuede = precio !== null && inteligencia.estado !== "sin-saber" && !sinClave;
  const [traduciendo, pedir, sinTraducir] = usarPeticionConFallo();
  const [traducida, ponerTraducida] = useState<Traducida | null>(null);
  const fallo = sinPrecio ?? sinTraducir;
  const cuerpo = useRef<HTMLDivElement>(null);
  const boton = useRef<HTMLButtonElement>(null);

  useEffect(() => {
    if (sePuede) boton.current?.focus();
  }, [sePuede]);

  const traducir = async () => {
    cuerpo.current?.focus(); // el botón se va, y con él se iría el foco
    const llegada = await pedir(() => orvela.ingles.traducir({ texto, contexto }));
    if (llegada) ponerTraducida(llegada);
  };

  return (
    <>
      <div
        ref={cuerpo}
        tabIndex={-1}
        data-foco-tecnico
        aria-live="polite"
        aria-busy={traduciendo}
        className={estilos.cuerpo}
      >
        <AvisoDeModoDegradado funcion="traducir" refresco={traduciendo} />
        {sinClave && <FaltaLaInteligencia inteligencia={inteligencia} para="traducir" alIr={alCerrar} />}
        {sePuede && !traducida && !traduciendo && (
          <>
            <LoQueCuesta {...precio} />
            <Boton ref={boton} variante="primario" icono="orvela" onClick={() => void traducir()}>
              Traducirlo
            </Boton>
          </>
        )}
        {traduciendo && <p>Traduciendo…</p>}
        <Fallo porque={fallo} />
        {traducida && <EntradaTraducida entrada={traducida} />}
      </div>
      {traducida && (
        <footer className={estilos.pie}>
          <GuardarComoTarjeta entrada={traducida} contexto={contexto} yaGuardada={traducida.yaGuardada} />
          <p className="nota">
            {traducida.costeCentimos === 0
              ? "Esta traducción no ha costado nada."
              : `${escribirMilesimas(traducida.costeCentimos)} esta traducción.`}
          </p>
        </footer>
      )}
    </>
  );
}

const LoQueCuesta = ({ centimos, conContexto }: { readonly centimos: number; readonly conContexto: boolean }) => (
  <p>
    {centimos === 0 ? (
      "Traducir esto no cuesta nada. "
    ) : (
      <>
        Traducir esto cuesta <strong>{escribirMilesimas(centimos)}</strong>, más o menos.{" "}
      </>
    )}
    {conContexto
      ? "Va con la frase donde está, que es lo que hace que la traducción valga aquí."
      : "Va sin frase alrededor: es lo único que había subrayado."}
  </p>
);
