import { useEffect, useRef, useState } from "react";
import { contar, contarPalabras } from "../../comun/texto/textos.ts";
import { enMinutosYSegundos } from "../../comun/tiempo/duraciones.ts";
import { Boton, CampoDeTexto, Losa } from "../kit/index.ts";
import { BotonDeDictar, juntarDictado } from "../piezas/dictado/index.ts";
import { AvisoDeModoDegradado } from "../piezas/index.ts";
import { AlmacenDeFeynman, type EnMarcha } from "./almacenDeFeynman.ts";
import estilos from "./Feynman.module.css";
import { usarPrecioEnIngles } from "./usarPrecioEnIngles.ts";
import { LoQueCuesta, LoQueCuestaEnIngles } from "./LoQueCuesta.tsx";
import { usarCronometro } from "./usarCronometro.ts";

interface Props {
  readonly curso: number;
  readonly enMarcha: EnMarcha;
  readonly alCambiar: (explicacion: EnMarcha) => void;
  readonly alDejarlo: () => void;
}

const EN_ESPANOL = {
  pie: "Cuéntalo como se lo contarías a alguien que no sabe nada del tema.",
  sugerencia:
    "Empieza por lo más importante y sigue como te salga. No te pares a corregir: para eso está la evaluación del final.",
  dictar: "Explicarlo hablando",
};
const EN_INGLES = {
  pie: "En inglés, como se lo contarías a alguien que no sabe nada del tema. Tu inglés no resta en la nota.",
  sugerencia:
    "Start with the most important idea and keep going. No te pares a corregir el inglés: se evalúa lo que sabes, y el inglés va aparte.",
  dictar: "Explicarlo hablando en inglés",
};

export function Explicar({ curso, enMarcha, alCambiar, alDejarlo }: Props) {
  const { titulo, texto, enIngles = false } = enMarcha;
  const textos = enIngles ? EN_INGLES : EN_ESPANOL;
  const evaluando = AlmacenDeFeynman((feynman) => feynman.evaluando !== null);
  const fallo = AlmacenDeFeynman((feynman) => feynman.fallo);
  const evaluar = AlmacenDeFeynman((feynman) => feynman.evaluar);
  const segundos = usarCronometro(enMarcha.segundos, !evaluando);
  const cuadro = useRef<HTMLTextAreaElement>(null);
  useEffect(() => cuadro.current?.focus(), []);

  const precio = usarPrecioEnIngles(enMarcha);
  const escribir = (nuevo: string) => alCambiar({ ...enMarcha, texto: nuevo, segundos });
  // En inglés son dos llamadas: la primera vez que se pulsa, se dice lo que cuestan.
  const terminar = () =>
    enIngles && precio.centimos === null ? precio.calcular() : evaluar(curso, { ...enMarcha, segundos });
  return (
    <Losa titulo={titulo} pie={textos.pie} accion={<span className="cifra">{enMinutosYSegundos(segundos)}</span>}>
      <div className="columna-16">
        <CampoDeTexto
          multilinea
          rows={16}
          ref={cuadro}
          lang={enIngles ? "en" : "es"}
          etiqueta="Tu explicación"
          etiquetaOculta
          maxLength={60_000}
          disabled={evaluando}
          placeholder={textos.sugerencia}
          value={texto}
          onChange={({ target }) => escribir(target.value)}
        />
        <div className={estilos.debajo}>
          <BotonDeDictar
            etiqueta={textos.dictar}
            idioma={enIngles ? "en" : "es"}
            desactivado={evaluando}
            alTexto={(dictado) => escribir(juntarDictado(texto, dictado))}
          />
          <p className="nota">{contar(contarPalabras(texto), "palabra", "palabras")}</p>
        </div>
        {(precio.fallo ?? fallo) !== null && (
          <p role="alert" className={estilos.fallo}>
            {precio.fallo ?? fallo}
          </p>
        )}
        {enIngles && <AvisoDeModoDegradado funcion="feynman_en_ingles" refresco={evaluando} />}
        <AvisoDeModoDegradado funcion="evaluar_feynman" refresco={evaluando} />
        {enIngles ? (
          !evaluando && <LoQueCuestaEnIngles centimos={precio.centimos} />
        ) : (
          <LoQueCuesta tema={enMarcha.temaId} />
        )}
        <div className={estilos.botones}>
          <Boton
            variante="primario"
            cargando={evaluando || precio.calculando}
            disabled={texto.trim() === ""}
            onClick={() => void terminar()}
          >
            {evaluando ? "Evaluando" : precio.centimos === null ? "He terminado" : "Evaluar"}
          </Boton>
          <Dejarlo hayTexto={texto.trim() !== ""} disabled={evaluando} alDejarlo={alDejarlo} />
        </div>
      </div>
    </Losa>
  );
}

interface PropsDeDejarlo {
  readonly hayTexto: boolean;
  readonly disabled: boolean;
  readonly alDejarlo: () => void;
}

function Dejarlo({ hayTexto, disabled, alDejarlo }: PropsDeDejarlo) {
  const [preguntando, preguntar] = useState(false);
  if (!preguntando) {
    return (
      <Boton variante="fantasma" disabled={disabled} onClick={() => (hayTexto ? preguntar(true) : alDejarlo())}>
        Dejarlo
      </Boton>
    );
  }
  return <PreguntaSiSeDeja alDejarlo={alDejarlo} alSeguir={() => preguntar(false)} />;
}

function PreguntaSiSeDeja({ alDejarlo, alSeguir }: { readonly alDejarlo: () => void; readonly alSeguir: () => void }) {
  const seguir = useRef<HTMLButtonElement>(null);
  useEffect(() => seguir.current?.focus(), []);
  return (
    <div role="group" aria-label="¿Lo dejas?" className={estilos.botones}>
      <p role="alert">¿Lo dejas? Se pierde lo escrito.</p>
      <Boton variante="peligro" onClick={alDejarlo}>
        Dejarlo
      </Boton>
      <Boton ref={seguir} onClick={alSeguir}>
        Seguir
      </Boton>
    </div>
  );
}
