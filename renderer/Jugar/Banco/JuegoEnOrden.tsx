import { type ReactNode, useState } from "react";
import type { PreguntaDeJuego } from "../../../bridge/contrato/jugar.ts";
import { barajar } from "../../../comun/azar.ts";
import type { Juego } from "../../../comun/juegos/catalogo.ts";
import { Boton, Losa, unir } from "../../kit/index.ts";
import { TextoConFormulas } from "../../piezas/lectura/index.ts";
import { BotonSiguiente } from "../enJuego/BotonSiguiente.tsx";
import comunes from "../enJuego/enJuego.module.css";
import { usarFocoDelJuego } from "../enJuego/usarFocoDelJuego.ts";
import { MesaDeJuego } from "../enJuego/MesaDeJuego.tsx";
import estilos from "./Banco.module.css";
import { contarAciertos, FinDePartida, NoHayMas } from "./FinDePartida.tsx";
import { Veredicto } from "./Veredicto.tsx";
import { cambiarDosDeSitio, intercambiar, secuenciasJugables } from "./secuencias.ts";
import { type AlComprobar, usarComprobacion } from "./usarComprobacion.ts";
import { usarPartida } from "./usarPartida.ts";
import { responder, usarRonda } from "./usarRonda.ts";

interface Props {
  readonly juego: Juego;
  readonly partidaId: number;
  readonly preguntas: readonly PreguntaDeJuego[];
  readonly salir: () => void;
}

/** «En orden» y «Caza el fallo». */
export function JuegoEnOrden({ juego, partidaId, preguntas, salir }: Props) {
  const { resumen, terminar } = usarPartida({ partidaId, salir });
  const [secuencias] = useState(() => secuenciasJugables(juego.clave, preguntas));
  const { posicion, pregunta, esLaUltima, cuenta, pasar } = usarRonda(secuencias);
  if (resumen) return <FinDePartida resumen={resumen} contar={contarAciertos} alVolver={salir} />;
  if (!pregunta) return <NoHayMas de="secuencias" alTerminar={terminar} />;
  const Secuencia = juego.clave === "caza_el_fallo" ? CazarElFallo : Colocar;
  return (
    <MesaDeJuego titulo={juego.titulo} posicion={posicion} marcha={cuenta} alDejarlo={terminar}>
      <h3 className={estilos.enunciado}>
        <TextoConFormulas texto={pregunta.enunciado} />
      </h3>
      <Secuencia
        key={posicion}
        pasos={pregunta.opciones}
        alComprobar={(resultado, segundos) =>
          void responder({ partidaId, preguntaId: pregunta.id, resultado, segundos })
        }
        siguiente={<BotonSiguiente esLaUltima={esLaUltima} alPasar={pasar} alTerminar={terminar} />}
      />
    </MesaDeJuego>
  );
}

interface PropsDeSecuencia {
  /** En su orden. */
  readonly pasos: readonly string[];
  readonly alComprobar: AlComprobar;
  readonly siguiente: ReactNode;
}

function Colocar({ pasos, alComprobar, siguiente }: PropsDeSecuencia) {
  const [montones, ponerMontones] = useState(() => ({
    quedan: barajar(pasos.map((texto, id) => ({ id, texto }))),
    puestos: [] as { readonly id: number; readonly texto: string }[],
  }));
  const { quedan, puestos } = montones;
  const comprobacion = usarComprobacion(pasos, puestos, alComprobar);
  // Al pulsar un paso desaparece de su lista: con el teclado se sigue por el siguiente, o por «Comprobar».
  usarFocoDelJuego(comprobacion.sitios ? "siguiente" : "contestar", quedan.length);

  const poner = (id: number) =>
    ponerMontones({
      quedan: quedan.filter((paso) => paso.id !== id),
      puestos: [...puestos, ...quedan.filter((paso) => paso.id === id)],
    });
  const quitarElUltimo = () =>
    ponerMontones({ quedan: [...quedan, ...puestos.slice(-1)], puestos: puestos.slice(0, -1) });
  return (
    <>
      <p className={estilos.nota}>Toca los pasos en el orden en que van.</p>
      <div className={comunes.columnas}>
        <section>
          <h4 className={estilos.columna}>Los pasos</h4>
          <ul className={estilos.pasos} data-foco={quedan.length > 0 ? "contestar" : undefined}>
            {quedan.map(({ id, texto }) => (
              <li key={id}>
                <button type="button" className={unir(estilos.carta, estilos.paso)} onClick={() => poner(id)}>
                  <span className={estilos.textoDeCarta}>
                    <TextoConFormulas texto={texto} />
                  </span>
                </button>
              </li>
            ))}
          </ul>
        </section>
        <section>
          <h4 className={estilos.columna}>Tu orden</h4>
          {puestos.length === 0 && <p className={estilos.nota}>Todavía no has puesto ninguno.</p>}
          <TuOrden
            puestos={puestos}
            sitios={comprobacion.sitios}
            sePulsa={(i) => i === puestos.length - 1}
            alPulsar={quitarElUltimo}
          />
        </section>
      </div>
      <Comprobar {...comprobacion} pasos={pasos} sePuede={quedan.length === 0} siguiente={siguiente} />
    </>
  );
}

function CazarElFallo({ pasos, alComprobar, siguiente }: PropsDeSecuencia) {
  const [puestos, ponerPuestos] = useState(() =>
    cambiarDosDeSitio(pasos, Math.random).map((texto, id) => ({ id, texto })),
  );
  const [elegido, ponerElegido] = useState<number | null>(null);
  const comprobacion = usarComprobacion(pasos, puestos, alComprobar);
  usarFocoDelJuego(comprobacion.sitios ? "siguiente" : "contestar", comprobacion.sitios);

  const pulsar = (sitio: number) => {
    if (elegido !== null && elegido !== sitio) ponerPuestos(intercambiar(puestos, elegido, sitio));
    ponerElegido(elegido === null ? sitio : null);
  };
  return (
    <>
      <p className={estilos.nota}>Hay dos pasos cambiados de sitio. Tócalos para devolverlos a su orden.</p>
      <section data-foco="contestar">
        <h4 className={estilos.columna}>Tu orden</h4>
        <TuOrden
          puestos={puestos}
          elegido={elegido}
          sitios={comprobacion.sitios}
          sePulsa={() => true}
          alPulsar={pulsar}
        />
      </section>
      <Comprobar {...comprobacion} pasos={pasos} sePuede siguiente={siguiente} />
    </>
  );
}

interface PropsDeTuOrden {
  readonly puestos: readonly { readonly id: number; readonly texto: string }[];
  readonly elegido?: number | null;
  /** Cuáles están en su sitio, cuando ya se ha comprobado. */
  readonly sitios: readonly boolean[] | null;
  readonly sePulsa: (sitio: number) => boolean;
  readonly alPulsar: (sitio: number) => void;
}

const TuOrden = ({ puestos, elegido, sitios, sePulsa, alPulsar }: PropsDeTuOrden) => (
  <ol className={estilos.pasos}>
    {puestos.map(({ id, texto }, i) => (
      <li key={id}>
        <button
          type="button"
          className={unir(estilos.carta, estilos.paso, sitios && (sitios[i] ? estilos.bien : estilos.mal))}
          aria-pressed={elegido === undefined ? undefined : elegido === i}
          disabled={sitios !== null || !sePulsa(i)}
          onClick={() => alPulsar(i)}
        >
          <span className={estilos.textoDeCarta}>
            {i + 1}. <TextoConFormulas texto={texto} />
          </span>
          {sitios && <span className={estilos.marca}>{sitios[i] ? "en su sitio" : "fuera de sitio"}</span>}
        </button>
      </li>
    ))}
  </ol>
);

interface PropsDeComprobar {
  readonly sitios: readonly boolean[] | null;
  readonly comprobar: () => void;
  readonly pasos: readonly string[];
  readonly sePuede: boolean;
  readonly siguiente: ReactNode;
}

function Comprobar({ sitios, comprobar, pasos, sePuede, siguiente }: PropsDeComprobar) {
  if (!sitios) {
    return (
      <div className={estilos.veredicto}>
        <Boton variante="primario" disabled={!sePuede} data-foco="contestar" onClick={comprobar}>
          Comprobar
        </Boton>
      </div>
    );
  }
  const bien = sitios.every(Boolean);
  return (
    <Veredicto frase={bien ? "El orden es el correcto." : "No es el orden."} siguiente={siguiente}>
      {!bien && (
        <Losa titulo="El orden era éste" nivel={3} relieve="plana">
          <ol className="columna-4">
            {pasos.map((paso, i) => (
              // oxlint-disable-next-line react/no-array-index-key -- dos pasos pueden decir lo mismo
              <li key={i}>
                {i + 1}. <TextoConFormulas texto={paso} />
              </li>
            ))}
          </ol>
        </Losa>
      )}
    </Veredicto>
  );
}
