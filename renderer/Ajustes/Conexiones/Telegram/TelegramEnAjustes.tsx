import { useCallback, useEffect } from "react";
import { Esqueleto, Losa, usarLectura } from "../../../kit/index.ts";
import { NoSeHaLeido } from "../../../piezas/index.ts";
import { orvela } from "../../../puente.ts";
import comunes from "../../losas.module.css";
import { AvisoDeConexion } from "../AvisoDeConexion.tsx";
import estilos from "../Conexiones.module.css";
import { usarAvisoDeConexion } from "../usarAvisoDeConexion.ts";
import { usarFocoAlCambiar } from "../usarFocoAlCambiar.ts";
import { TokenDelBot } from "./TokenDelBot.tsx";
import { type PropsDelBot, TuBot } from "./TuBot.tsx";

/** Lo que se hace desde el teléfono se ve aquí sin tocar nada. */
const CADA_CUANTO_SE_MIRA = 4000;

export function TelegramEnAjustes() {
  const { datos: estado, fallo, recargar, releer } = usarLectura(useCallback(() => orvela.telegram.estado(), []));
  useEffect(() => {
    const reloj = setInterval(recargar, CADA_CUANTO_SE_MIRA);
    return () => clearInterval(reloj);
  }, [recargar]);
  return (
    <Losa
      ancla="ajuste-telegram"
      titulo="Telegram"
      ayudaDe="telegram"
      pie="Para mandarle cosas a ORVELA desde el móvil: una foto de la pizarra, un PDF, una nota. Lo que llegue sin asignatura se coloca desde el propio chat, con un botón."
    >
      <div className="columna-24">
        {fallo !== null && <NoSeHaLeido fallo={`No se ha podido leer el estado: ${fallo}`} alReintentar={recargar} />}
        {estado === null && fallo === null && <Esqueleto alto={120} />}
        {estado && <Telegram estado={estado} releer={releer} />}
      </div>
    </Losa>
  );
}

function Telegram({ estado, releer }: PropsDelBot) {
  const { hayToken, activo, codigo, chatId, ultimoFallo } = estado;
  const aviso = usarAvisoDeConexion("telegram");
  const sitio = usarFocoAlCambiar([hayToken, codigo, chatId].join());
  return (
    <>
      {aviso && <AvisoDeConexion aviso={aviso} />}
      <QueSale />
      <div
        ref={sitio}
        tabIndex={-1}
        data-foco-tecnico
        role="group"
        aria-label="Tu bot de Telegram"
        className="columna-24"
      >
        {hayToken ? <TuBot estado={estado} releer={releer} /> : <TokenDelBot alGuardar={releer} />}
      </div>
      {ultimoFallo && ultimoFallo !== aviso?.motivo && (
        <p role="alert" className={estilos.ojo}>
          {activo ? "Lo último que le pasó: " : "Se ha apagado solo: "}
          {ultimoFallo}
        </p>
      )}
    </>
  );
}

const QueSale = () => (
  <div className={comunes.caja}>
    <p>
      <strong>Qué sale de este ordenador.</strong> Todo lo que le mandes al bot —fotos, notas de voz, PDF, texto— pasa
      por los servidores de Telegram, que se quedan una copia y no cifran de extremo a extremo lo que se habla con un
      bot. También lo que él te contesta: con <code>/hoy</code> y <code>/repaso</code> salen lo que te toca estudiar y
      lo que pone en tus tarjetas; con <code>/pregunta</code>, lo que te diga Orvela; y en los botones, los nombres de
      tus asignaturas.
    </p>
    <p>Lo que no deba pasar por Telegram, arrástralo a la ventana de ORVELA.</p>
  </div>
);
