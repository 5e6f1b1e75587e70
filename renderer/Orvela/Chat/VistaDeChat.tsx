import { type RefObject, useEffect, useLayoutEffect, useRef } from "react";
import type { ContextoPedido } from "../../../bridge/contrato/orvela.ts";
import {
  alinearCurso,
  AlmacenDeConversaciones,
  AlmacenDeLaConversacion,
  AlmacenDelCurso,
  AlmacenDelPanelDeOrvela,
  preguntarAOrvela,
  usarSiEsDelDiario,
} from "../../almacenes/index.ts";
import { Fallo } from "../../kit/index.ts";
import { AvisoDeModoDegradado } from "../../piezas/index.ts";
import { FaltaLaInteligencia, usarInteligencia } from "../../piezas/redaccion/index.ts";
import { Conversacion } from "./Conversacion.tsx";
import { CuadroDePreguntar } from "./CuadroDePreguntar.tsx";
import estilos from "./Chat.module.css";
import { FichaDeContexto } from "./FichaDeContexto.tsx";
import { SobreLaConversacion } from "./SobreLaConversacion.tsx";
import { usarContextoDeLaPregunta } from "./usarContextoDeLaPregunta.ts";

interface Props {
  /** Lo que hay en pantalla, que va con la pregunta. */
  readonly pedido: ContextoPedido;
  /** En el panel de al lado. */
  readonly compacto?: boolean;
  readonly cuadro?: RefObject<HTMLTextAreaElement | null>;
}

const PARA_HABLAR = ["tutor_chat"] as const;

/** La conversación abierta y dónde se escribe. */
export function VistaDeChat({ pedido, compacto = false, cuadro: elDeFuera }: Props) {
  const propio = useRef<HTMLTextAreaElement>(null);
  const cuadro = elDeFuera ?? propio;
  const curso = AlmacenDelCurso(({ activo }) => activo?.id ?? null);
  const cargando = AlmacenDeLaConversacion((chat) => chat.cargandoAbierta);
  const pensando = AlmacenDeLaConversacion((chat) => chat.peticion !== null);
  const falloDeLaLista = AlmacenDeConversaciones((lista) => lista.falloDeLaLista);
  const fallo = AlmacenDeLaConversacion((chat) => chat.fallo) ?? falloDeLaLista;
  const parada = AlmacenDeLaConversacion((chat) => chat.parada);
  const delDiario = usarSiEsDelDiario();
  const contexto = usarContextoDeLaPregunta(cargando || delDiario ? null : pedido);
  const inteligencia = usarInteligencia(PARA_HABLAR, contexto.veces);

  useEffect(() => void AlmacenDelPanelDeOrvela.getState().cargarLoDelIdioma(), []);
  // Antes de pintar: si no, durante un instante se vería la conversación del otro curso.
  useLayoutEffect(() => alinearCurso(), [curso]);

  return (
    <section aria-label="Orvela" data-del-diario={delDiario || undefined} className={estilos.chat}>
      <SobreLaConversacion compacto={compacto} />
      <Conversacion compacto={compacto} alSugerir={() => cuadro.current?.focus()} />
      <div className={estilos.pie}>
        <Fallo porque={fallo} parado={parada} />
        <FaltaLaInteligencia inteligencia={inteligencia} para="hablar con Orvela" />
        {inteligencia.estado === "lista" && <AvisoDeModoDegradado funcion="tutor_chat" refresco={pensando} />}
        {contexto.visto && <FichaDeContexto tarjeta={contexto.visto} />}
        <CuadroDePreguntar
          compacto={compacto}
          cuadro={cuadro}
          alEnfocar={contexto.mirar}
          alMandar={() => void preguntarAOrvela(contexto.paraMandar)}
        />
      </div>
    </section>
  );
}
