/*
 * Plays a started round question by question and ends with a summary. The answers live in the
 * parent's partida and are changed through cambiar, while the position on screen is local and
 * starts from how many are answered. Each correction adds one entry, which brings up the syllabus
 * reference and the button to move on.
 */
import { useState } from "react";
import { juegosDeLaMateria } from "../../../comun/juegos/materias.ts";
import { usarCierreDiferido } from "../../piezas/usarCierreDiferido.ts";
import { orvela } from "../../puente.ts";
import { BotonSiguiente } from "../enJuego/BotonSiguiente.tsx";
import { MesaDeJuego } from "../enJuego/MesaDeJuego.tsx";
import { SeAcabo } from "../enJuego/SeAcabo.tsx";
import { olvidarPartidaDeMateria, type PartidaDeMateriaEnMarcha } from "./partidaEnMarcha.ts";
import { PreguntaDeMateria } from "./PreguntaDeMateria.tsx";
import { contarLoContestado, contarLoQueVaAlRepaso } from "../enJuego/resumen.ts";

interface Props {
  readonly partida: PartidaDeMateriaEnMarcha;
  readonly cambiar: (cambios: Partial<PartidaDeMateriaEnMarcha>) => void;
}

export function PartidaDeMateria({ partida, cambiar }: Props) {
  const { materia, juego, inicio, contestadas, terminada } = partida;
  // Después del PIN se sigue por la primera sin contestar.
  const [posicion, ponerPosicion] = useState(contestadas.length);
  // The empty catch keeps a failed close from becoming an unhandled rejection.
  const cerrarLaSesion = usarCierreDiferido(() => orvela.materias.terminar().catch(() => {}));
  const pregunta = inicio.preguntas[posicion];
  // A round also ends when the position has no question: coming back with 10 of 10 answered starts
  // at position 10, one past the last index, 9.
  if (terminada || !pregunta) {
    return (
      <SeAcabo alVolver={olvidarPartidaDeMateria}>
        <p>{contarLoContestado(contestadas)}</p>
        <p>{contarLoQueVaAlRepaso(contestadas)}</p>
      </SeAcabo>
    );
  }
  const terminar = () => {
    void cerrarLaSesion();
    cambiar({ terminada: true });
  };
  const esLaUltima = posicion === inicio.preguntas.length - 1;
  // Answers are added in question order, so the count tells whether this one is done: at position
  // 3 with 3 answers it is still open, and its correction makes 4.
  const contestada = contestadas.length > posicion;
  const { apartado, tituloDelApartado } = pregunta;
  return (
    <MesaDeJuego
      titulo={juegosDeLaMateria(materia).find(({ clave }) => clave === juego)?.titulo ?? juego}
      posicion={posicion}
      marcha={`${posicion + 1} de ${inicio.preguntas.length}`}
      alDejarlo={terminar}
    >
      {inicio.aviso !== null && <p className="nota">{inicio.aviso}</p>}
      <PreguntaDeMateria
        key={pregunta.clave}
        materia={materia}
        pregunta={pregunta}
        alCorregir={({ resultado, alRepaso }) => cambiar({ contestadas: [...contestadas, { resultado, alRepaso }] })}
      />
      {contestada && (
        <>
          <p className="nota">
            Temario, apartado {apartado}
            {tituloDelApartado !== null && `: ${tituloDelApartado}`}
          </p>
          <div>
            <BotonSiguiente esLaUltima={esLaUltima} alPasar={() => ponerPosicion(posicion + 1)} alTerminar={terminar} />
          </div>
        </>
      )}
    </MesaDeJuego>
  );
}
