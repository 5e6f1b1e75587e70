import { useCallback } from "react";
import type { EstadoDeVoz } from "../../../bridge/contrato/voz.ts";
import { hacerConAviso } from "../../almacenes/index.ts";
import { Boton, EstadoDeCarga, Insignia, Losa, usarLectura } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import comunes from "../losas.module.css";
import { Hablar } from "./Hablar.tsx";
import { InstalarLaVoz } from "./InstalarLaVoz.tsx";
import estilos from "./Voz.module.css";

export function VozEnAjustes() {
  const carga = usarLectura(useCallback(() => orvela.voz.estado(), []));
  return (
    <Losa
      ancla="ajuste-voz"
      titulo="Voz"
      ayudaDe="voz"
      pie="Sacarle el texto a tus audios sin que salgan de aquí, y que Orvela lea sus respuestas en voz alta."
    >
      <EstadoDeCarga carga={carga} alto={320}>
        {(estado) => <Escuchar estado={estado} alCambiar={carga.recargar} />}
      </EstadoDeCarga>
    </Losa>
  );
}

interface Props {
  readonly estado: EstadoDeVoz;
  readonly alCambiar: () => void;
}

function Escuchar({ estado, alCambiar }: Props) {
  const { listo, falta, binario, modelo } = estado;
  const cambiar = async (accion: () => Promise<void>) => {
    await hacerConAviso(accion);
    alCambiar();
  };
  return (
    <div className="columna-24">
      <div className={comunes.caja}>
        <p>
          <strong>Tu voz no sale de este ordenador.</strong> Las clases y los dictados se pasan a texto aquí dentro, sin
          mandarle el audio a nadie. Para hablar se usa la voz de tu sistema, que no se conecta con nadie.
        </p>
        <p>
          <strong>El audio no sale; el texto, según dónde.</strong> Si conectas una inteligencia, a ella va el de tus
          clases, para colocarlas y hacer sus apuntes, lo que dices en el modo Feynman y lo que le preguntas a Orvela.
          El Diario, nunca. Una clase grabada sólo sube a tu Drive, si enciendes esa copia con tus ficheros dentro.
        </p>
        <p>
          <strong>Para instalarlo, y sólo si pulsas el botón,</strong> se piden el programa y el modelo a las páginas
          que los publican: el fichero y nada más.
        </p>
      </div>
      <div className={comunes.grupo}>
        <h3 className={`${comunes.titulo} fila`}>
          Escuchar
          {listo ? <Insignia tono="acento">Listo</Insignia> : <Insignia tono="aviso">{falta.slice(0, -1)}</Insignia>}
        </h3>
        <p>
          Hacen falta dos cosas, una sola vez: el programa <code>whisper.cpp</code> y un modelo de voz. Se instalan aquí
          abajo con un botón, o se eligen si ya los tienes.
        </p>
        <p>
          Con ellos puedes dictar donde veas el micrófono, y a las grabaciones que metes en la Biblioteca se les saca el
          texto. Sin ellos esos botones siguen ahí y dicen qué falta; escribir funciona igual.
        </p>
        <FicheroElegido
          titulo="El programa"
          ruta={binario}
          pie="whisper-cli (whisper-cli.exe en Windows)."
          alBuscar={() => void cambiar(orvela.voz.elegirBinario)}
          alQuitar={() => void cambiar(orvela.voz.quitarBinario)}
        />
        <FicheroElegido
          titulo="El modelo"
          ruta={modelo}
          pie="El fichero .bin del modelo."
          alBuscar={() => void cambiar(orvela.voz.elegirModelo)}
          alQuitar={() => void cambiar(orvela.voz.quitarModelo)}
        />
      </div>
      <InstalarLaVoz estado={estado} alCambiar={alCambiar} />
      <div className={comunes.caja}>
        <h3 className={comunes.titulo}>Audios de grabadoras (Plaud y similares)</h3>
        <p>
          Entran por la Biblioteca, con «Añadir material» o arrastrándolos a la ventana: WAV, MP3, FLAC, OGG, M4A, AAC y
          las notas de voz de WhatsApp y Telegram (Opus), también sin extensión, porque se mira lo que llevan dentro.
        </p>
        <p>
          Los que la transcripción no lee tal cual se pasan antes a WAV en este ordenador, sin instalar nada: de una
          clase de dos horas, un par de minutos. El M4A sin pérdida (ALAC) no entra: expórtalo como M4A normal o MP3.
        </p>
      </div>
      <Hablar estado={estado} cambiar={cambiar} />
      <div className={comunes.caja}>
        <p>
          <strong>No hay palabra de activación,</strong> ni la habrá. Para oírla, el micrófono tendría que estar siempre
          abierto, y aquí sólo se abre cuando lo abres tú, se ve que lo está y se cierra al salir de la pantalla.
        </p>
        <p>
          <strong>El dictado no tiene atajo de teclado:</strong> se empieza con el botón del micrófono. Uno que valiera
          con ORVELA cerrada le quitaría esas teclas a todo el ordenador y abriría el micrófono sin que la tengas
          delante.
        </p>
      </div>
    </div>
  );
}

interface PropsDeFichero {
  readonly titulo: string;
  readonly ruta: string;
  readonly pie: string;
  readonly alBuscar: () => void;
  readonly alQuitar: () => void;
}

function FicheroElegido({ titulo, ruta, pie, alBuscar, alQuitar }: PropsDeFichero) {
  return (
    <div role="group" aria-label={titulo} className={estilos.fichero}>
      <div>
        <p>
          <strong>{titulo}</strong>
        </p>
        <p className={estilos.ruta}>{ruta || "Sin elegir todavía."}</p>
        <p className={comunes.nota}>{pie}</p>
      </div>
      <div className="fila">
        <Boton tamano="sm" onClick={alBuscar}>
          {ruta ? "Cambiarlo" : "Buscarlo"}
        </Boton>
        {ruta && (
          <Boton tamano="sm" variante="fantasma" onClick={alQuitar}>
            Quitar
          </Boton>
        )}
      </div>
    </div>
  );
}
