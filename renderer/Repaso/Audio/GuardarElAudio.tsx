import { useState } from "react";
import type { AudioGuardado, GuionDeAudio } from "../../../bridge/contrato/audio.ts";
import type { DestinoDeAudio } from "../../../comun/sonido/vozAlta.ts";
import { formatearTamano } from "../../../comun/texto/numeros.ts";
import { usarPeticionConFallo } from "../../almacenes/index.ts";
import { Boton, Fallo } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import estilos from "./Audio.module.css";

interface Props {
  readonly guion: GuionDeAudio;
  readonly partes: number;
}

export function GuardarElAudio({ guion, partes }: Props) {
  const [guardando, pedir, fallo] = usarPeticionConFallo();
  const [guardado, ponerGuardado] = useState<AudioGuardado | null>(null);

  const guardar = async (donde: DestinoDeAudio) => {
    ponerGuardado(null);
    ponerGuardado((await pedir(() => orvela.audio.guardar({ ...guion, donde }))) ?? null);
  };

  return (
    <>
      <div className="fila">
        <Boton tamano="sm" cargando={guardando} onClick={() => void guardar("medios")}>
          Guardarlo en ORVELA
        </Boton>
        <Boton tamano="sm" cargando={guardando} onClick={() => void guardar("elegir")}>
          Guardarlo donde yo diga
        </Boton>
      </div>
      <p className={estilos.nota}>
        Lo escribe la voz de tu ordenador: no cuesta nada y no sale de aquí.{" "}
        {partes === 1 ? "Cabe en una parte." : `Son ${partes} partes.`}
      </p>
      <Fallo porque={fallo} />
      <p role="status">{guardado && describirLoGuardado(guardado)}</p>
    </>
  );
}

const describirLoGuardado = ({ nombre, bytes, enMedios }: AudioGuardado) =>
  `Guardado como ${nombre} (${formatearTamano(bytes)})${enMedios ? ", en la carpeta de ORVELA." : ", donde lo has puesto."}`;
