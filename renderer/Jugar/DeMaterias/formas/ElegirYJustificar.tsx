import { useState } from "react";
import { AYUDA_PARA_VER_LA_SOLUCION, respuestaSuficiente } from "../../../../comun/juegos/materias.ts";
import { Boton, CampoDeTexto } from "../../../kit/index.ts";
import { GrupoDeRespuestas } from "../../../piezas/respuestas/index.ts";
import estilos from "../DeMaterias.module.css";
import type { Preguntando } from "../forma.ts";
import { BotonesDeJuzgar } from "../../enJuego/BotonesDeJuzgar.tsx";
import { CompararConLaSolucion } from "./CompararConLaSolucion.tsx";
import { Contexto, Enunciado } from "../../enJuego/Enunciado.tsx";
import { barajarSitios, ROTULOS } from "../../enJuego/opcionesBarajadas.ts";
import { usarSolucion } from "./usarSolucion.ts";

/** Elegir el efecto y decir por qué. Con el efecto equivocado, la justificación ya no se juzga. */
export function ElegirYJustificar(props: Preguntando<"opciones">) {
  const { materia, pregunta, correccion, enviando, responder, corregida } = props;
  const { clave, enunciado, opciones, contexto } = pregunta;
  const [orden] = useState(() => barajarSitios(opciones));
  const [elegida, ponerElegida] = useState<number | null>(null);
  const [escrito, ponerEscrito] = useState("");
  const { solucion, pidiendo, pedir } = usarSolucion(materia, clave);
  const indice = elegida === null ? null : orden[elegida]!;

  const verLaSolucion = async () => {
    const dada = await pedir(escrito, indice);
    if (dada?.apuntada) corregida(dada.apuntada);
  };
  return (
    <>
      {contexto !== null && <Contexto texto={contexto} />}
      <Enunciado texto={enunciado} />
      <div data-foco={solucion ? undefined : "contestar"}>
        <GrupoDeRespuestas
          etiqueta={{ texto: enunciado }}
          opciones={orden.map((i) => opciones[i]!)}
          elegida={elegida}
          buenas={correccion?.buenas?.map((buena) => orden.indexOf(buena))}
          cerrada={solucion !== null}
          rotulos={ROTULOS}
          alElegir={ponerElegida}
        />
      </div>
      {solucion ? (
        <>
          <p>
            {solucion.opcionBien
              ? "El efecto que has elegido es el de la solución."
              : `El efecto no es ése: es «${solucion.loCorrecto}».`}
          </p>
          <CompararConLaSolucion solucion={solucion} escrito={escrito} />
          {solucion.opcionBien && !correccion && indice !== null && (
            <BotonesDeJuzgar
              texto="Tu justificación, ¿es la de la solución?"
              enviando={enviando}
              alJuzgar={(juicio) => void responder({ indice, juicio })}
            />
          )}
        </>
      ) : (
        <div className={estilos.escribir}>
          <CampoDeTexto
            etiqueta="Tu justificación"
            ayuda={`En el examen, sin ella no puntúa aunque el efecto esté bien. ${AYUDA_PARA_VER_LA_SOLUCION}`}
            multilinea
            rows={3}
            maxLength={3000}
            value={escrito}
            onChange={({ target }) => ponerEscrito(target.value)}
          />
          <Boton
            variante="primario"
            cargando={pidiendo}
            disabled={elegida === null || !respuestaSuficiente(escrito)}
            onClick={() => void verLaSolucion()}
          >
            Ver la solución
          </Boton>
        </div>
      )}
    </>
  );
}
