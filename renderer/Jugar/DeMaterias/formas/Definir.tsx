import { useState } from "react";
import { AYUDA_PARA_VER_LA_SOLUCION, respuestaSuficiente } from "../../../../comun/juegos/materias.ts";
import { Boton, CampoDeTexto } from "../../../kit/index.ts";
import estilos from "../DeMaterias.module.css";
import type { Preguntando } from "../forma.ts";
import { BotonesDeJuzgar } from "../../enJuego/BotonesDeJuzgar.tsx";
import { CompararConLaSolucion } from "./CompararConLaSolucion.tsx";
import { Enunciado } from "../../enJuego/Enunciado.tsx";
import { usarSolucion } from "./usarSolucion.ts";

export function Definir({ materia, pregunta, correccion, enviando, responder }: Preguntando<"escribir">) {
  const [escrito, ponerEscrito] = useState("");
  const { solucion, pidiendo, pedir } = usarSolucion(materia, pregunta.clave);
  return (
    <>
      <Enunciado texto={pregunta.enunciado} />
      {solucion ? (
        <>
          <CompararConLaSolucion solucion={solucion} escrito={escrito} />
          {!correccion && (
            <BotonesDeJuzgar
              texto="Compárala tú con la solución: ¿te la sabías?"
              enviando={enviando}
              alJuzgar={(juicio) => void responder({ juicio })}
            />
          )}
        </>
      ) : (
        <div className={estilos.escribir}>
          <CampoDeTexto
            etiqueta="Tu definición"
            ayuda={AYUDA_PARA_VER_LA_SOLUCION}
            multilinea
            rows={4}
            maxLength={3000}
            data-foco="contestar"
            value={escrito}
            onChange={({ target }) => ponerEscrito(target.value)}
          />
          <Boton
            variante="primario"
            cargando={pidiendo}
            disabled={!respuestaSuficiente(escrito)}
            onClick={() => void pedir(escrito)}
          >
            Ver la solución
          </Boton>
        </div>
      )}
    </>
  );
}
