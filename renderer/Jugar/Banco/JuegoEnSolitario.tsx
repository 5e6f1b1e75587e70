import { type FormEvent, type ReactNode, useId, useState } from "react";
import type { PreguntaDeJuego } from "../../../bridge/contrato/jugar.ts";
import type { Juego } from "../../../comun/juegos/catalogo.ts";
import type { ResultadoDeJuego } from "../../../comun/juegos/claves.ts";
import { enMinutosYSegundos } from "../../../comun/tiempo/duraciones.ts";
import { Boton, CampoDeTexto, Insignia, Losa } from "../../kit/index.ts";
import { TextoConFormulas } from "../../piezas/lectura/index.ts";
import { GrupoDeRespuestas, usarTeclasDeRespuesta } from "../../piezas/respuestas/index.ts";
import { BotonSiguiente } from "../enJuego/BotonSiguiente.tsx";
import { usarFocoDelJuego } from "../enJuego/usarFocoDelJuego.ts";
import { MesaDeJuego } from "../enJuego/MesaDeJuego.tsx";
import { usarCuentaAtras } from "../enJuego/usarCuentaAtras.ts";
import estilos from "./Banco.module.css";
import { esLaPalabra, opcionesEnPantalla } from "./contestarEnSolitario.ts";
import { contarAciertos, FinDePartida, NoHayMas } from "./FinDePartida.tsx";
import { usarPartida } from "./usarPartida.ts";
import { responder, usarRonda, usarSegundos } from "./usarRonda.ts";
import { Veredicto } from "./Veredicto.tsx";

const SEGUNDOS_CON_RELOJ = 180;

interface Props {
  readonly juego: Juego;
  readonly partidaId: number;
  readonly preguntas: readonly PreguntaDeJuego[];
  readonly salir: () => void;
}

/** «Contrarreloj», «Sí o no» y «Rellena». */
export function JuegoEnSolitario({ juego, partidaId, preguntas, salir }: Props) {
  const { resumen, terminar } = usarPartida({ partidaId, salir });
  const { posicion, pregunta, esLaUltima, cuenta, pasar } = usarRonda(preguntas);
  const [fin] = useState(() => (juego.conReloj ? Date.now() + SEGUNDOS_CON_RELOJ * 1000 : null));
  const quedan = usarCuentaAtras(resumen ? null : fin, terminar);
  if (resumen) return <FinDePartida resumen={resumen} contar={contarAciertos} alVolver={salir} />;
  if (!pregunta) return <NoHayMas de="preguntas" alTerminar={terminar} />;

  const Pregunta = juego.clave === "rellena" ? FraseConHueco : ElegirUna;
  return (
    <MesaDeJuego
      titulo={juego.titulo}
      posicion={posicion}
      marcha={
        <>
          <span>{cuenta}</span>
          {quedan !== null && (
            <Insignia icono="cronometro" tono={quedan <= 30 ? "aviso" : "neutro"}>
              <span role="timer" className={estilos.reloj}>
                {enMinutosYSegundos(quedan)}
              </span>
            </Insignia>
          )}
        </>
      }
      alDejarlo={terminar}
    >
      <Pregunta
        key={posicion}
        pregunta={pregunta}
        alContestar={(resultado, segundos) =>
          void responder({ partidaId, preguntaId: pregunta.id, resultado, segundos })
        }
        siguiente={<BotonSiguiente esLaUltima={esLaUltima} alPasar={pasar} alTerminar={terminar} />}
      />
    </MesaDeJuego>
  );
}

interface PropsDePregunta {
  readonly pregunta: PreguntaDeJuego;
  readonly alContestar: (resultado: ResultadoDeJuego, segundos: number) => void;
  readonly siguiente: ReactNode;
}

function ElegirUna({ pregunta, alContestar, siguiente }: PropsDePregunta) {
  const { id, enunciado, respuesta, explicacion } = pregunta;
  const [opciones] = useState(() => opcionesEnPantalla(pregunta));
  const [elegida, ponerElegida] = useState<number | null>(null);
  const segundos = usarSegundos();
  const contestada = elegida !== null;
  const bien = contestada && opciones[elegida] === respuesta;
  usarFocoDelJuego(contestada ? "siguiente" : "contestar", id);

  const contestar = (opcion: number) => {
    if (contestada) return;
    ponerElegida(opcion);
    alContestar(opciones[opcion] === respuesta ? "bien" : "mal", segundos());
  };
  usarTeclasDeRespuesta(contestada ? 0 : opciones.length, contestar);
  return (
    <>
      <h3 id={`enunciado-${id}`} className={estilos.enunciado}>
        <TextoConFormulas texto={enunciado} />
      </h3>
      <div data-foco="contestar">
        <GrupoDeRespuestas
          definitiva
          etiqueta={{ id: `enunciado-${id}` }}
          opciones={opciones}
          elegida={elegida}
          buenas={contestada ? opciones.flatMap((opcion, i) => (opcion === respuesta ? [i] : [])) : null}
          cerrada={contestada}
          rotulos={{ buena: "la correcta", elegida: "la tuya" }}
          alElegir={contestar}
        />
      </div>
      <Veredicto frase={contestada ? (bien ? "Eso es." : `No. Era «${respuesta}».`) : null} siguiente={siguiente}>
        {explicacion && <PorQue texto={explicacion} />}
      </Veredicto>
    </>
  );
}

function FraseConHueco({ pregunta, alContestar, siguiente }: PropsDePregunta) {
  const { id, enunciado, respuesta, explicacion } = pregunta;
  const formulario = useId();
  const [escrito, ponerEscrito] = useState("");
  const [contestado, ponerContestado] = useState<"bien" | "mal" | null>(null);
  const segundos = usarSegundos();
  usarFocoDelJuego(contestado ? "siguiente" : "contestar", id);

  const contestar = (palabra: string) => {
    if (contestado) return;
    const resultado = palabra !== "" && esLaPalabra(palabra, respuesta) ? "bien" : "mal";
    ponerContestado(resultado);
    alContestar(resultado, segundos());
  };
  const comprobar = (suceso: FormEvent) => {
    suceso.preventDefault();
    if (escrito.trim() !== "") contestar(escrito);
  };
  return (
    <>
      <h3 className={estilos.enunciado}>
        <TextoConFormulas texto={enunciado} />
      </h3>
      <form id={formulario} className={estilos.escribir} onSubmit={comprobar}>
        <CampoDeTexto
          etiqueta="La palabra que falta"
          data-foco="contestar"
          autoComplete="off"
          spellCheck={false}
          value={escrito}
          readOnly={contestado !== null}
          onChange={({ target }) => ponerEscrito(target.value)}
        />
      </form>
      {contestado ? (
        <Veredicto frase={contestado === "bien" ? "Eso es." : `Era «${respuesta}».`} siguiente={siguiente}>
          {explicacion && <PorQue texto={explicacion} />}
        </Veredicto>
      ) : (
        <div className={estilos.botones}>
          <Boton type="submit" form={formulario} variante="primario" disabled={escrito.trim() === ""}>
            Comprobar
          </Boton>
          <Boton onClick={() => contestar("")}>No me sale</Boton>
        </div>
      )}
    </>
  );
}

const PorQue = ({ texto }: { readonly texto: string }) => (
  <Losa titulo="Por qué" nivel={3} relieve="plana">
    <p className={estilos.explicacion}>
      <TextoConFormulas texto={texto} />
    </p>
  </Losa>
);
