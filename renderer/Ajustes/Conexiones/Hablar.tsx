import { useCallback } from "react";
import type { EstadoDeVoz } from "../../../bridge/contrato/voz.ts";
import { leerVelocidad, rotularVelocidad, VELOCIDADES_DE_VOZ } from "../../../comun/sonido/vozAlta.ts";
import { hacerConAviso } from "../../almacenes/index.ts";
import { Boton, CampoDeSeleccion, CampoDeTexto, Esqueleto, Interruptor, usarLectura } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import comunes from "../losas.module.css";
import estilos from "./Voz.module.css";

const MUESTRA = "Esto es lo que vas a oír cuando Orvela lea sus respuestas.";
const velocidades = VELOCIDADES_DE_VOZ.map((una) => ({
  valor: String(una),
  titulo: una === 1 ? "Normal" : rotularVelocidad(una),
}));

interface Props {
  readonly estado: EstadoDeVoz;
  readonly cambiar: (accion: () => Promise<void>) => Promise<void>;
}

export function Hablar({ estado: { voz, velocidad, leeLasRespuestas }, cambiar }: Props) {
  const { datos: voces } = usarLectura(useCallback(() => orvela.voz.voces().catch(() => []), []));
  return (
    <div className={comunes.grupo}>
      <h3 className={comunes.titulo}>Hablar</h3>
      <p>La voz de tu sistema. No hay que instalar nada.</p>
      <Interruptor
        etiqueta="Leer las respuestas en voz alta"
        encendido={leeLasRespuestas}
        alCambiar={(si) => void cambiar(() => orvela.voz.leerRespuestas(si))}
      />
      <div className={estilos.hablar}>
        {voces === null ? (
          <Esqueleto alto={64} />
        ) : (
          <QueVoz voces={voces} voz={voz} alElegir={(otra) => void cambiar(() => orvela.voz.elegir(otra || null))} />
        )}
        <CampoDeSeleccion
          etiqueta="A qué velocidad"
          opciones={velocidades}
          value={velocidad}
          onChange={({ target }) => void cambiar(() => orvela.voz.ponerVelocidad(leerVelocidad(target.value)))}
        />
      </div>
      {voces !== null && voces.length > 0 && <p className={comunes.nota}>{describirVozElegida(voz, voces)}</p>}
      <div>
        <Boton tamano="sm" onClick={() => void hacerConAviso(() => orvela.voz.decir(MUESTRA))}>
          Probar cómo suena
        </Boton>
      </div>
    </div>
  );
}

interface PropsDeVoz {
  readonly voces: readonly string[];
  readonly voz: string;
  readonly alElegir: (voz: string) => void;
}

function QueVoz({ voces, voz, alElegir }: PropsDeVoz) {
  if (voces.length > 0) {
    return (
      <CampoDeSeleccion
        etiqueta="Qué voz"
        opciones={[{ valor: "", titulo: "La del sistema" }, ...voces.map((una) => ({ valor: una, titulo: una }))]}
        value={voces.includes(voz) ? voz : ""}
        onChange={({ target }) => alElegir(target.value)}
      />
    );
  }
  return (
    <CampoDeTexto
      key={voz}
      etiqueta="Qué voz"
      placeholder="Mónica"
      ayuda="No se ha podido preguntarle a tu sistema qué voces tiene. Escribe el nombre exacto, o déjalo en blanco para la de siempre."
      autoComplete="off"
      spellCheck={false}
      defaultValue={voz}
      onBlur={({ target }) => {
        if (target.value.trim() !== voz) alElegir(target.value.trim());
      }}
    />
  );
}

function describirVozElegida(voz: string, voces: readonly string[]): string {
  if (voz === "") return "Se usa la voz que tu sistema tenga puesta.";
  return voces.includes(voz)
    ? `Se oye «${voz}».`
    : `«${voz}» no está instalada en este ordenador: se oirá la voz que tenga puesta tu sistema.`;
}
