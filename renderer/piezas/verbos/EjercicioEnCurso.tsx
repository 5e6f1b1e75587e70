import { type ReactNode, useEffect, useRef, useState } from "react";
import type { CorreccionDeVerbos, EjercicioDeVerbos } from "../../../bridge/contrato/verbos.ts";
import { usarPeticionConFallo } from "../../almacenes/index.ts";
import { Boton } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import { Contestar, respuestaDe, sinEscribir } from "./Contestar.tsx";
import estilos from "./EjercicioEnCurso.module.css";
import { ExplicacionDelFallo } from "./ExplicacionDelFallo.tsx";
import { TeoriaDelFallo } from "./TeoriaDelFallo.tsx";
import { Veredicto } from "./Veredicto.tsx";

interface Props {
  readonly ejercicio: EjercicioDeVerbos;
  readonly donde: "practica" | "repaso";
  /** Se puede pedir a la inteligencia que explique un fallo. */
  readonly conIa?: boolean;
  /** No, si hay otro antes por el que empezar. */
  readonly conFoco?: boolean;
  readonly alCorregir?: (correccion: CorreccionDeVerbos) => void;
  /** Qué más se puede hacer cuando no se ha podido corregir, además de volver a intentarlo. */
  readonly siNoSePuede?: ReactNode;
}

/** Un ejercicio de verbos, que se contesta una sola vez. A cada uno le toca una pieza nueva: dale su «key». */
export function EjercicioEnCurso({ ejercicio, donde, conIa = false, conFoco = true, alCorregir, siNoSePuede }: Props) {
  const [escrito, escribir] = useState(() => sinEscribir(ejercicio.lengua));
  const [correccion, ponerCorreccion] = useState<CorreccionDeVerbos | null>(null);
  const [ocupado, pedir, fallo] = usarPeticionConFallo();
  const veredicto = useRef<HTMLDivElement>(null);
  // En el campo, que ya no se puede escribir, las teclas del repaso no harían nada.
  useEffect(() => {
    if (!correccion) return;
    veredicto.current?.focus({ preventScroll: true });
    veredicto.current?.scrollIntoView({ block: "nearest" });
  }, [correccion]);

  const respuesta = respuestaDe(ejercicio, escrito);
  const comprobar = async () => {
    if (correccion) return;
    const corregido = await pedir(() => orvela.verbos.corregir(ejercicio, respuesta, donde));
    if (!corregido) return;
    ponerCorreccion(corregido);
    alCorregir?.(corregido);
  };

  const fallado = correccion?.veredicto === "mal" || correccion?.veredicto === "forma_bien";
  return (
    <div className="columna-16">
      <p className={estilos.enunciado}>{ejercicio.enunciado}</p>
      <form
        className={estilos.formulario}
        onSubmit={(suceso) => {
          suceso.preventDefault();
          void comprobar();
        }}
      >
        <Contestar
          ejercicio={ejercicio}
          escrito={escrito}
          alEscribir={escribir}
          cerrado={correccion !== null}
          conFoco={conFoco}
        />
        {!correccion && (
          <Boton type="submit" variante="primario" cargando={ocupado}>
            Comprobar
          </Boton>
        )}
      </form>
      {fallo !== null && (
        <div className={estilos.fallo}>
          <p role="alert">No se ha podido corregir: {fallo}</p>
          {siNoSePuede}
        </div>
      )}
      <div ref={veredicto} role="status" tabIndex={-1} data-foco-tecnico className={estilos.loQueSeLee}>
        {correccion && (
          <Veredicto correccion={correccion} lengua={ejercicio.lengua} enPractica={donde === "practica"} />
        )}
      </div>
      {fallado && <TeoriaDelFallo ejercicio={ejercicio} />}
      {fallado && conIa && <ExplicacionDelFallo ejercicio={ejercicio} respuesta={respuesta} />}
    </div>
  );
}
