import { useEffect, useRef, useState } from "react";
import { AlmacenDelCurso } from "../../almacenes/index.ts";
import { Boton, CampoDeSeleccion, Losa } from "../../kit/index.ts";
import { AvisoDeModoDegradado } from "../../piezas/index.ts";
import { FaltaLaInteligencia, usarInteligencia } from "../../piezas/redaccion/index.ts";
import { usarTemas } from "../usarTemas.ts";
import estilos from "./Audio.module.css";
import { GuionEscrito } from "./GuionEscrito.tsx";
import { LoQueCuesta } from "./LoQueCuesta.tsx";
import type { ElGuion } from "./usarGuion.ts";

const PARA_EL_GUION = ["guion_de_audio"] as const;

/** Un tema escrito para el oído, que lee la voz del ordenador. */
export function EscuchaloEnElMetro({ audio }: { readonly audio: ElGuion }) {
  const inteligencia = usarInteligencia(PARA_EL_GUION);
  const [tema, ponerTema] = useState("");
  const { guion, llegando, fallo, escribiendo, escribir, parar } = audio;
  return (
    <Losa
      titulo="Escúchalo en el metro"
      ayudaDe="audio-repaso"
      pie="Un tema convertido en seis o diez minutos para el oído: repetido donde hace falta, con preguntas y con sus pausas."
    >
      <div className={estilos.panel}>
        <ElegirTema tema={tema} alElegir={ponerTema} />
        <FaltaLaInteligencia inteligencia={inteligencia} para="escribir el guion" />
        <div className={estilos.botones}>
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
        {fallo !== null && (
          <p role="alert" className={estilos.fallo}>
            {fallo}
          </p>
        )}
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

interface PropsDeElegir {
  readonly tema: string;
  readonly alElegir: (tema: string) => void;
}

function ElegirTema({ tema, alElegir }: PropsDeElegir) {
  const asignaturas = AlmacenDelCurso((curso) => curso.asignaturas);
  const [asignatura, ponerAsignatura] = useState("");
  const temas = usarTemas(asignatura);
  return (
    <div className={estilos.eleccion}>
      <CampoDeSeleccion
        etiqueta="Asignatura"
        opciones={[
          { valor: "", titulo: "Elige una…" },
          ...asignaturas.map(({ id, nombre }) => ({ valor: String(id), titulo: nombre })),
        ]}
        value={asignatura}
        onChange={({ target }) => {
          ponerAsignatura(target.value);
          alElegir("");
        }}
      />
      <CampoDeSeleccion
        etiqueta="Tema"
        disabled={temas.length === 0}
        opciones={[
          { valor: "", titulo: temas.length === 0 ? "Elige antes la asignatura" : "Elige uno…" },
          ...temas.map(({ id, titulo }) => ({ valor: String(id), titulo })),
        ]}
        value={tema}
        onChange={({ target }) => alElegir(target.value)}
      />
    </div>
  );
}
