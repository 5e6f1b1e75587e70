import { hacerConAviso } from "../../almacenes/index.ts";
import { Boton, Losa, usarCarga } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import comunes from "../losas.module.css";

const traerAvisos = () => orvela.avisos.estado();

/** Las notificaciones del escritorio. Vienen apagadas. */
export function AvisosEnAjustes() {
  const { datos, fallo, recargar } = usarCarga(traerAvisos);
  const alternar = async (encendidos: boolean) => {
    await hacerConAviso(() => orvela.avisos.poner(encendidos));
    recargar();
  };
  return (
    <Losa
      ancla="ajuste-avisos"
      titulo="Avisos"
      ayudaDe="avisos"
      pie="Notificaciones de tu ordenador, como mucho dos al día y nunca de noche."
      accion={
        datos && (
          <Boton tamano="sm" activo={datos.encendidos} onClick={() => void alternar(!datos.encendidos)}>
            {datos.encendidos ? "Avisos encendidos" : "Encender los avisos"}
          </Boton>
        )
      }
    >
      <div className={comunes.grupo}>
        {fallo !== null && <p role="alert">No se ha podido mirar si están encendidos: {fallo}</p>}
        <ul className="puntos">
          <li>
            <strong>Lo que vence hoy.</strong> Una vez al día, si hay tarjetas esperando. Dice cuántas y ya.
          </li>
          <li>
            <strong>Lo que tienes mañana.</strong> Un examen, una entrega, una tutoría. La víspera, una vez.
          </li>
        </ul>
        <p className={comunes.nota}>
          Lo que <strong>no</strong> hace: no te dice que llevas días sin estudiar, no cuenta rachas y no felicita.
          Avisa de lo que viene, no de lo que dejaste.
        </p>
      </div>
    </Losa>
  );
}
