import { useEffect, useRef } from "react";
import { quitarCitas } from "../../../comun/texto/citas.ts";
import { AlmacenDeConversaciones } from "../../almacenes/index.ts";
import { Esqueleto } from "../../kit/index.ts";
import { AntesDePreguntar } from "./AntesDePreguntar.tsx";
import estilos from "./Chat.module.css";
import { Mensaje } from "./Mensaje.tsx";
import { LoDeLaUltimaRespuesta } from "./LoDeLaUltimaRespuesta.tsx";

/** Lo que cuenta como estar al final, en píxeles. */
const CERCA = 60;

export function Conversacion({ compacto }: { readonly compacto: boolean }) {
  const abierta = AlmacenDeConversaciones((chat) => chat.abierta);
  const cargando = AlmacenDeConversaciones((chat) => chat.cargandoAbierta);
  const mensajes = AlmacenDeConversaciones((chat) => chat.mensajes);
  const pensando = AlmacenDeConversaciones((chat) => chat.peticion !== null);
  const aqui = AlmacenDeConversaciones((chat) => chat.pensandoEn === chat.abierta);
  const enDirecto = AlmacenDeConversaciones((chat) => chat.enDirecto);
  const hoja = useRef<HTMLDivElement>(null);
  const alFinal = useRef(true);

  useEffect(() => {
    alFinal.current = true;
  }, [mensajes.length, pensando, cargando]);
  useEffect(() => {
    if (alFinal.current) hoja.current?.scrollTo(0, hoja.current.scrollHeight); // a quien relee lo de antes no se le mueve
  }, [mensajes.length, pensando, cargando, enDirecto]);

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
      onScroll={({ currentTarget: { scrollTop, scrollHeight, clientHeight } }) => {
        alFinal.current = scrollHeight - scrollTop - clientHeight < CERCA;
      }}
    >
      {mensajes.length === 0 && !pensando && <AntesDePreguntar compacto={compacto} />}
      {mensajes.map((mensaje) => (
        <Mensaje key={mensaje.id} mensaje={mensaje} compacto={compacto} />
      ))}
      {pensando && aqui && enDirecto !== "" && (
        // Se anuncia entera al terminar: letra a letra no se entendería nada.
        <div aria-live="off" className={estilos.deOrvela}>
          <span className="solo-lector">Orvela, escribiendo: </span>
          <p className={estilos.llegando}>{quitarCitas(enDirecto)}</p>
        </div>
      )}
      {!pensando && <LoDeLaUltimaRespuesta />}
    </div>
  );
}
