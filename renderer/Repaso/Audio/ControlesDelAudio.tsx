import type { GuionDeAudio } from "../../../bridge/contrato/audio.ts";
import { rotularVelocidad, VELOCIDADES_DE_VOZ } from "../../../comun/sonido/vozAlta.ts";
import { AlmacenDelAudioRepaso } from "../../almacenes/index.ts";
import { Boton } from "../../kit/index.ts";
import estilos from "./Audio.module.css";

interface Props {
  readonly guion: GuionDeAudio;
  /** Es lo que está puesto en el lector. */
  readonly puesto: boolean;
}

/** Ponerlo y, una vez puesto, pararlo y moverse por él. */
export function ControlesDelAudio({ guion, puesto }: Props) {
  const { estado, poner, mandar } = AlmacenDelAudioRepaso();
  const { tramos, tramo, sonando } = estado;
  const suena = puesto && sonando;
  return (
    <>
      <div className="fila">
        {puesto && (
          <Boton icono="anterior" disabled={tramo === 0} onClick={() => void mandar("anterior")}>
            Atrás
          </Boton>
        )}
        <Boton
          variante="primario"
          icono={suena ? "pausa" : "reproducir"}
          onClick={() => void (puesto ? mandar(sonando ? "pausa" : "seguir") : poner(guion))}
        >
          {suena ? "Pausa" : puesto ? "Seguir" : "Escucharlo"}
        </Boton>
        {puesto && (
          <>
            <Boton icono="siguiente" disabled={tramo >= tramos.length - 1} onClick={() => void mandar("siguiente")}>
              Siguiente
            </Boton>
            <Boton variante="fantasma" onClick={() => void mandar("parar")}>
              Quitarlo
            </Boton>
          </>
        )}
      </div>
      {puesto && <PorDondeVa />}
    </>
  );
}

function PorDondeVa() {
  const { estado, irAlTramo, ponerVelocidad } = AlmacenDelAudioRepaso();
  const { tramos, tramo, sonando, velocidad, terminado, fallo } = estado;
  return (
    <>
      {fallo === null ? (
        <p role="status" className={estilos.nota}>
          {terminado ? "Terminado." : `${sonando ? "Sonando" : "En pausa"} · parte ${tramo + 1} de ${tramos.length}.`}
          {sonando && " Puedes irte a otra sección: sigue sonando."}
        </p>
      ) : (
        <p role="alert" className={estilos.fallo}>
          {fallo}
        </p>
      )}
      <div role="group" aria-label="Velocidad" className="fila">
        {VELOCIDADES_DE_VOZ.map((una) => (
          <Boton key={una} tamano="sm" activo={una === velocidad} onClick={() => void ponerVelocidad(una)}>
            {rotularVelocidad(una)}
          </Boton>
        ))}
        <span className={estilos.nota}>Cambiarla vuelve a empezar la parte que suena.</span>
      </div>
      <ol className={estilos.tramos}>
        {tramos.map((titulo, i) => (
          // oxlint-disable-next-line react/no-array-index-key -- dos partes se pueden llamar igual, y no cambian de orden
          <li key={i}>
            <button type="button" aria-current={i === tramo ? "true" : undefined} onClick={() => void irAlTramo(i)}>
              <span className="cifra">{i + 1}</span> {titulo}
            </button>
          </li>
        ))}
      </ol>
    </>
  );
}
