import { useState } from "react";
import type { CorreccionDeJuegoDeVerbos } from "../../../bridge/contrato/juegosDeVerbos.ts";
import { tituloDeJuegoDeVerbos } from "../../../comun/juegos/verbos.ts";
import { usarCierreDiferido } from "../../piezas/usarCierreDiferido.ts";
import { orvela } from "../../puente.ts";
import { BotonSiguiente } from "../enJuego/BotonSiguiente.tsx";
import { MesaDeJuego } from "../enJuego/MesaDeJuego.tsx";
import { contarLoContestado, contarLoQueVaAlRepaso } from "../enJuego/resumen.ts";
import { SeAcabo } from "../enJuego/SeAcabo.tsx";
import type { PartidaDeVerbosEnMarcha } from "./partidaEnMarcha.ts";
import { PreguntaDeVerbos } from "./PreguntaDeVerbos.tsx";
import { ResumenDelExamen } from "./ResumenDelExamen.tsx";
import { estadoPorApartado } from "./resumenDelExamen.ts";
import { TeoriaDelApartado } from "./TeoriaDelApartado.tsx";

interface Props {
  readonly partida: PartidaDeVerbosEnMarcha;
  readonly cambiar: (cambios: Partial<PartidaDeVerbosEnMarcha>) => void;
  readonly salir: () => void;
}

export function PartidaDeVerbos({ partida, cambiar, salir }: Props) {
  const { juego, lengua, comienzo, contestadas, terminada } = partida;
  // Después del PIN se sigue por la primera sin contestar.
  const [posicion, ponerPosicion] = useState(contestadas.length);
  const cerrarLaSesion = usarCierreDiferido(() => orvela.verbos.terminar().catch(() => {}));
  const pregunta = comienzo.preguntas[posicion];
  if (terminada || !pregunta) return <ComoHaIdo partida={partida} salir={salir} />;

  const terminar = () => {
    void cerrarLaSesion();
    cambiar({ terminada: true });
  };
  const apuntar = ({ resultado, alRepaso, corrige }: CorreccionDeJuegoDeVerbos) =>
    cambiar({ contestadas: [...contestadas, { resultado, alRepaso, corrige, apartado: pregunta.apartado }] });
  const esLaUltima = posicion === comienzo.preguntas.length - 1;
  return (
    <MesaDeJuego
      titulo={tituloDeJuegoDeVerbos(juego)}
      posicion={posicion}
      marcha={`${posicion + 1} de ${comienzo.preguntas.length}`}
      alDejarlo={terminar}
    >
      {comienzo.aviso !== null && <p className="nota">{comienzo.aviso}</p>}
      <PreguntaDeVerbos key={pregunta.clave} pregunta={pregunta} alCorregir={apuntar} />
      {contestadas.length > posicion && (
        <>
          {pregunta.apartado !== null && (
            <TeoriaDelApartado lengua={lengua} numero={pregunta.apartado} titulo={pregunta.tituloDelApartado} />
          )}
          <div>
            <BotonSiguiente esLaUltima={esLaUltima} alPasar={() => ponerPosicion(posicion + 1)} alTerminar={terminar} />
          </div>
        </>
      )}
    </MesaDeJuego>
  );
}

function ComoHaIdo({ partida, salir }: Omit<Props, "cambiar">) {
  const { juego, lengua, comienzo, contestadas } = partida;
  const esExamen = juego === "examen";
  return (
    <SeAcabo titulo={esExamen ? "Cómo ha ido esta pasada" : undefined} alVolver={salir}>
      {esExamen ? (
        <ResumenDelExamen lengua={lengua} filas={estadoPorApartado(comienzo.apartados, contestadas)} />
      ) : (
        <p>{contarLoContestado(contestadas)}</p>
      )}
      <p>{contarLoQueVaAlRepaso(contestadas)}</p>
    </SeAcabo>
  );
}
