import { useEffect, useRef, useState } from "react";
import { Boton, Fallo, Losa } from "../../kit/index.ts";
import { AvisoDeModoDegradado, ElegirTema, SIN_ELEGIR, usarTemas } from "../../piezas/index.ts";
import { FaltaLaInteligencia, usarInteligencia } from "../../piezas/redaccion/index.ts";
import estilos from "./Audio.module.css";
import { GuionEscrito } from "./GuionEscrito.tsx";
import { LoQueCuesta } from "./LoQueCuesta.tsx";
import type { ElGuion } from "./usarGuion.ts";

const PARA_EL_GUION = ["guion_de_audio"] as const;

/** Un tema escrito para el oído, que lee la voz del ordenador. */
export function EscuchaloEnElMetro({ audio }: { readonly audio: ElGuion }) {
  const inteligencia = usarInteligencia(PARA_EL_GUION);
  const [elegido, elegir] = useState(SIN_ELEGIR);
  const temas = usarTemas(elegido.asignatura);
  const { tema } = elegido;
  const { guion, llegando, fallo, parado, escribiendo, escribir, parar } = audio;
  return (
    <Losa
      titulo="Escúchalo en el metro"
      ayudaDe="audio-repaso"
      pie="Un tema convertido en seis o diez minutos para el oído: repetido donde hace falta, con preguntas y con sus pausas."
    >
      <div className="columna-16">
        <div className={estilos.eleccion}>
          <ElegirTema elegido={elegido} temas={temas} alElegir={elegir} />
        </div>
        <FaltaLaInteligencia inteligencia={inteligencia} para="escribir el guion" />
        <div className="fila">
          <Boton
            variante={guion ? "secundario" : "primario"}
            icono="lapiz"
            disabled={tema === ""}
            cargando={escribiendo}
            onClick={() => void escribir(Number(tema))}
          >
            Escribir el guion
          </Boton>
          {escribiendo && (
            <Boton variante="fantasma" onClick={() => void parar()}>
              Parar
            </Boton>
          )}
        </div>
        <Fallo porque={fallo} parado={parado} />
        {escribiendo && (
          <p className={estilos.nota}>
            Tarda un rato: puedes ir repasando. Si sales de Repaso antes de que acabe, se pierde.
          </p>
        )}
        <LoQueCuesta tema={tema} />
        <AvisoDeModoDegradado funcion="guion_de_audio" refresco={escribiendo} />
        {llegando !== "" && <Escribiendose texto={llegando} />}
        {guion && <GuionEscrito guion={guion} />}
      </div>
    </Losa>
  );
}

function Escribiendose({ texto }: { readonly texto: string }) {
  const hoja = useRef<HTMLDivElement>(null);
  useEffect(() => {
    hoja.current?.scrollIntoView({ block: "nearest" });
  }, []);
  return (
    <div ref={hoja} className={estilos.hoja}>
      <p role="status" className={estilos.nota}>
        Escribiéndose…
      </p>
      <div className={estilos.llegando}>
        <p className={estilos.texto}>{texto}</p>
      </div>
    </div>
  );
}
