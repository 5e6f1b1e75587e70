import { type FormEvent, type KeyboardEvent, useState } from "react";
import { usarPeticion } from "../../../almacenes/index.ts";
import { Boton, CampoDeTexto } from "../../../kit/index.ts";
import { VistaDeLectura } from "../../../piezas/lectura/index.ts";
import { orvela } from "../../../puente.ts";
import { BotonesDeJuzgar } from "../../enJuego/BotonesDeJuzgar.tsx";
import estilos from "../DeVerbos.module.css";
import type { Preguntando } from "../forma.ts";
import { ElegirUnaOpcion } from "../../enJuego/ElegirUnaOpcion.tsx";
import { Enunciado } from "../../enJuego/Enunciado.tsx";

export function DelTemario(props: Preguntando<"del_temario">) {
  const { enunciado, opciones, lengua } = props.pregunta;
  return (
    <>
      <Enunciado texto={enunciado} />
      {opciones ? (
        <ElegirUnaOpcion {...props} etiqueta={enunciado} opciones={opciones} idioma={lengua} />
      ) : (
        <ConTusPalabras {...props} />
      )}
    </>
  );
}

type Solucion = Awaited<ReturnType<typeof orvela.juegosDeVerbos.solucion>>;

function ConTusPalabras({ pregunta, correccion, enviando, responder }: Preguntando<"del_temario">) {
  const [escrito, ponerEscrito] = useState("");
  const [solucion, ponerSolucion] = useState<Solucion | null>(null);
  const [pidiendo, pedir] = usarPeticion();
  const verLaSolucion = async () => {
    const dada = await pedir(() => orvela.juegosDeVerbos.solucion(pregunta.clave));
    if (dada) ponerSolucion(dada);
  };
  if (!solucion) {
    return (
      <form
        className="columna-16"
        onSubmit={(suceso: FormEvent) => {
          suceso.preventDefault();
          void verLaSolucion();
        }}
      >
        <CampoDeTexto
          etiqueta="Tu respuesta, para ti"
          ayuda="No se guarda ni se manda: sirve para comprometerte antes de mirar. Con Intro se ve la solución."
          multilinea
          rows={3}
          data-foco="contestar"
          value={escrito}
          onChange={({ target }) => ponerEscrito(target.value)}
          onKeyDown={(suceso: KeyboardEvent<HTMLTextAreaElement>) => {
            if (suceso.key !== "Enter" || suceso.shiftKey || suceso.nativeEvent.isComposing) return;
            suceso.preventDefault();
            void verLaSolucion();
          }}
        />
        <div>
          <Boton type="submit" variante="primario" cargando={pidiendo}>
            Ver la solución
          </Boton>
        </div>
      </form>
    );
  }
  return (
    <div className="columna-16">
      {escrito.trim() !== "" && (
        <div>
          <h4>Lo que escribiste</h4>
          <p className={estilos.escrito}>{escrito}</p>
        </div>
      )}
      <div>
        <h4>Lo que dice el temario</h4>
        <VistaDeLectura texto={solucion.solucion} desde={5} />
        {solucion.explicacion !== null && <VistaDeLectura texto={solucion.explicacion} desde={5} />}
      </div>
      {!correccion && (
        <>
          <p className="nota">Fuente: {solucion.fuentes.join("; ")}.</p>
          <BotonesDeJuzgar
            texto="El motor no puede corregir una respuesta con tus palabras. Compárala tú: ¿te la sabías?"
            enviando={enviando}
            alJuzgar={(juicio) => void responder({ juicio })}
          />
        </>
      )}
    </div>
  );
}
