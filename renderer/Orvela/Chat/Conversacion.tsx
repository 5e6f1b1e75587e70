import { useEffect, useRef } from "react";
import { quitarCitas } from "../../../comun/texto/citas.ts";
import { AlmacenDeLaConversacion } from "../../almacenes/index.ts";
import { Esqueleto } from "../../kit/index.ts";
import { VistaDeLectura } from "../../piezas/lectura/index.ts";
import { AntesDePreguntar } from "./AntesDePreguntar.tsx";
import estilos from "./Chat.module.css";
import { Mensaje } from "./Mensaje.tsx";
import { LoDeLaUltimaRespuesta } from "./LoDeLaUltimaRespuesta.tsx";

interface Props {
  readonly compacto: boolean;
  /** Una pregunta de las sugeridas ya está en el cuadro. */
  readonly alSugerir: () => void;
}

export function Conversacion({ compacto, alSugerir }: Props) {
  const abierta = AlmacenDeLaConversacion((chat) => chat.abierta);
  const cargando = AlmacenDeLaConversacion((chat) => chat.cargandoAbierta);
  const mensajes = AlmacenDeLaConversacion((chat) => chat.mensajes);
  const pensando = AlmacenDeLaConversacion((chat) => chat.peticion !== null);
  const aqui = AlmacenDeLaConversacion((chat) => chat.pensandoEn === chat.abierta);
  const enDirecto = AlmacenDeLaConversacion((chat) => chat.enDirecto);
  const hoja = useRef<HTMLDivElement>(null);

  // La hoja está del revés en la de estilos, para que lo último se vea aunque crezca: su principio es el final.
  useEffect(() => {
    hoja.current?.scrollTo(0, 0);
  }, [mensajes.length, pensando]);

  if (cargando) {
    return (
      <div className={estilos.hoja}>
        <Esqueleto alto={120} rotulo="Leyendo la conversación" />
      </div>
    );
  }
  return (
    <div
      key={abierta}
      ref={hoja}
      role="log"
      aria-label="La conversación"
      // oxlint-disable-next-line jsx-a11y/no-noninteractive-tabindex -- sin foco, con el teclado no se podría releer
      tabIndex={0}
      className={estilos.hoja}
    >
      <div className={estilos.mensajes}>
        {mensajes.length === 0 && !pensando && <AntesDePreguntar compacto={compacto} alSugerir={alSugerir} />}
        {mensajes.map((mensaje) => (
          <Mensaje key={mensaje.id} mensaje={mensaje} compacto={compacto} />
        ))}
        {pensando && aqui && enDirecto !== "" && (
          // Se anuncia entera al terminar: letra a letra no se entendería nada.
          <div aria-live="off" className={estilos.deOrvela}>
            <span className="solo-lector">Orvela, escribiendo: </span>
            <VistaDeLectura texto={quitarCitas(enDirecto)} desde={4} />
          </div>
        )}
        {!pensando && mensajes.at(-1)?.rol === "usuario" && (
          <p className="nota">ORVELA se cerró mientras contestaba: esta pregunta se quedó sin respuesta.</p>
        )}
        {!pensando && <LoDeLaUltimaRespuesta />}
      </div>
    </div>
  );
}
