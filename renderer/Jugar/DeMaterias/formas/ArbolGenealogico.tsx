import { type FormEvent, useState } from "react";
import estilos from "../DeMaterias.module.css";
import type { Preguntando } from "../forma.ts";
import { ElegirUnaOpcion } from "../../enJuego/ElegirUnaOpcion.tsx";
import { BotonComprobar } from "../../enJuego/BotonComprobar.tsx";
import { Enunciado } from "../../enJuego/Enunciado.tsx";
import { FiguraDelArbol } from "./FiguraDelArbol.tsx";
import { MarcarVarias } from "./MarcarVarias.tsx";

export function ArbolGenealogico(props: Preguntando<"arbol">) {
  const { arbol, disposicion, texto, enunciado, pide, opciones } = props.pregunta;
  return (
    <>
      <FiguraDelArbol arbol={arbol} disposicion={disposicion} texto={texto} />
      <Enunciado texto={enunciado} />
      {pide === "modo" ? (
        <ElegirUnaOpcion {...props} enSuOrden etiqueta={enunciado} opciones={opciones} />
      ) : (
        <MarcarDescartes {...props} />
      )}
    </>
  );
}

function MarcarDescartes({ pregunta, correccion, enviando, responder }: Preguntando<"arbol">) {
  const [marcados, ponerMarcados] = useState<readonly number[]>([]);
  const comprobar = (suceso: FormEvent) => {
    suceso.preventDefault();
    void responder({ marcados });
  };
  return (
    <form className={estilos.escribir} onSubmit={comprobar}>
      <MarcarVarias
        etiqueta="Los que se descartan"
        opciones={pregunta.opciones}
        marcadas={marcados}
        buenas={correccion?.buenas ?? null}
        alMarcar={ponerMarcados}
        conFoco
      />
      <BotonComprobar hecha={correccion !== null} enviando={enviando} disabled={false} />
    </form>
  );
}
