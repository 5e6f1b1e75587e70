import { useEffect, useRef } from "react";
import { pedirConAviso } from "../../almacenes/index.ts";
import { Boton } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";

interface Props {
  /** En inglés. */
  readonly texto: string;
  /** Para saber de qué palabra es, en una lista de muchas. */
  readonly nombre?: string;
}

/** Lo dice una voz inglesa. Al irse el botón se calla: ya no habría con qué pararla. */
export function BotonDeEscuchar({ texto, nombre }: Props) {
  const diciendo = useRef(0);
  useEffect(
    () => () => {
      if (diciendo.current > 0) void orvela.voz.callar().catch(() => {});
    },
    [],
  );
  const decir = async () => {
    diciendo.current += 1;
    await pedirConAviso(() => orvela.voz.decir(texto, "en"));
    diciendo.current -= 1;
  };
  return (
    <Boton tamano="sm" icono="reproducir" aria-label={nombre && `Escucharla: ${nombre}`} onClick={() => void decir()}>
      Escucharla
    </Boton>
  );
}
