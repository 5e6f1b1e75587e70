import { Boton } from "../../kit/index.ts";
import estilos from "./clase.module.css";
import { Dicho } from "./Dicho.tsx";
import { decirTiempoDeClase, formatearTiempoDeClase } from "./tiempoDeClase.ts";
import { usarPeticionDeOir, usarReproductor } from "./usarReproductor.ts";
import type { SaltoDeMinuto } from "./usarSaltos.ts";

const SALTO_DEL_REPRODUCTOR = 15;

interface Props {
  /** La que da el núcleo, «orvela-clase://fuente/12». Para otra grabación hace falta otro reproductor. */
  readonly direccion: string;
  /** El que ya esté puesto al crear el reproductor se da por hecho: no suena nada sin que se pida. */
  readonly salto?: SaltoDeMinuto | null | undefined;
  /** Es el de un apunte, y a él lleva «Escucharla»: en la misma pantalla hay otro junto al texto de la clase. */
  readonly esDelApunte?: boolean;
}

/** Una clase grabada, para oírla entera o desde el minuto que haga falta. */
export function ReproductorDeClase({ direccion, salto = null, esDelApunte = false }: Props) {
  const { sonando, posicion, duracion, error, anuncio, ...reproductor } = usarReproductor(salto);
  const botonDeOir = usarPeticionDeOir(esDelApunte);
  const total = duracion === null ? "una duración que todavía no se sabe" : decirTiempoDeClase(duracion);
  return (
    <div role="group" aria-label="Grabación de la clase" className={estilos.reproductor}>
      {/* Lo que se dice en ella está escrito al lado, en el texto de la clase. */}
      {/* oxlint-disable-next-line jsx-a11y/media-has-caption */}
      <audio {...reproductor.paraElAudio} src={direccionEnLaPagina(direccion)} preload="metadata" />
      <div className={estilos.botones}>
        <Boton tamano="sm" onClick={() => reproductor.moverDesdeAqui(-SALTO_DEL_REPRODUCTOR)}>
          <Dicho visto="−15 s" dicho="Retroceder 15 segundos" />
        </Boton>
        <Boton
          ref={botonDeOir}
          variante="primario"
          tamano="sm"
          icono={sonando ? "pausa" : "reproducir"}
          onClick={reproductor.alternar}
        >
          {sonando ? "Pausa" : "Reproducir"}
        </Boton>
        <Boton tamano="sm" onClick={() => reproductor.moverDesdeAqui(SALTO_DEL_REPRODUCTOR)}>
          <Dicho visto="+15 s" dicho="Avanzar 15 segundos" />
        </Boton>
      </div>
      <input
        type="range"
        aria-label="Posición en la clase"
        aria-valuetext={`${decirTiempoDeClase(posicion)} de ${total}`}
        className={estilos.posicion}
        min={0}
        max={duracion ?? 0}
        step={1}
        value={posicion}
        disabled={duracion === null}
        onChange={(suceso) => reproductor.moverA(suceso.currentTarget.valueAsNumber)}
      />
      <span className="cifra nota">
        {formatearTiempoDeClase(posicion)} / {formatearTiempoDeClase(duracion)}
      </span>
      <p role="status" className="solo-lector">
        {anuncio}
      </p>
      {error && (
        <p role="alert" className={estilos.error}>
          {error}
        </p>
      )}
    </div>
  );
}

/** El navegador sólo pide a trozos lo que es de la propia interfaz: con otra dirección se cargaría entera. */
const direccionEnLaPagina = (direccion: string) => direccion.replace(/^orvela-clase:\/\/fuente\//, "/clase/");
