import { usarAudioRepaso } from "../../almacenes/index.ts";
import type { OrdenDeAudio } from "../../../comun/sonido/vozAlta.ts";
import type { NombreDeIcono } from "../../kit/index.ts";
import { BotonDeIcono } from "../../piezas/BotonDeIcono.tsx";
import estilos from "./ReproductorDeAudioRepaso.module.css";

/** El repaso que se está escuchando, desde cualquier sección. */
export function ReproductorDeAudioRepaso() {
  const { estado, ocupada, mandar } = usarAudioRepaso();
  const { puesto, tema, tramos, tramo, sonando, terminado } = estado;
  if (!puesto) return null;

  const boton = (nombre: string, icono: NombreDeIcono, orden: OrdenDeAudio) => (
    <BotonDeIcono nombre={nombre} icono={icono} apagada={ocupada} alPulsar={() => void mandar(orden)} />
  );
  return (
    <div role="group" aria-label="Audio-repaso" className={estilos.reproductor}>
      <div className={estilos.textos} title={`${tema} · ${tramos[tramo]}`}>
        <span>{tema}</span>
        <span className={estilos.tramo}>
          {terminado ? "Terminado" : `${tramo + 1} de ${tramos.length} · ${tramos[tramo]}`}
        </span>
      </div>
      {boton("Tramo anterior", "anterior", "anterior")}
      {sonando
        ? boton("Pausar el audio-repaso", "pausa", "pausa")
        : boton("Seguir el audio-repaso", "reproducir", "seguir")}
      {boton("Tramo siguiente", "siguiente", "siguiente")}
      {boton("Quitar el audio-repaso", "cruz", "parar")}
    </div>
  );
}
