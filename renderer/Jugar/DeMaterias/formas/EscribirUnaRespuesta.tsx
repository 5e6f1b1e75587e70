import { type FormEvent, useState } from "react";
import { CampoDeTexto } from "../../../kit/index.ts";
import estilos from "../DeMaterias.module.css";
import type { Preguntando } from "../forma.ts";
import { BotonComprobar } from "../../enJuego/BotonComprobar.tsx";
import { Enunciado } from "../../enJuego/Enunciado.tsx";
import { TablaDelCodigoGenetico } from "./TablaDelCodigoGenetico.tsx";

/** De qué es el campo, y las formas de escribirlo que valen. */
const CAMPOS = {
  cuantas: ["Cuántas plantas", "Un número entero."],
  probabilidad: ["La probabilidad", "Como fracción (1/4), porcentaje (25 %) o decimal (0,25)."],
  bases: ["La cadena molde", "Las bases, con espacios o sin ellos."],
  aminoacidos: [
    "Los aminoácidos, en orden",
    "Con su abreviatura de tres letras, separados por guiones o espacios (Met - Tyr - …); la parada, «Stop».",
  ],
} as const;

export function EscribirUnaRespuesta(props: Preguntando<"numero" | "secuencia">) {
  const { pregunta, correccion, enviando, responder } = props;
  const [texto, ponerTexto] = useState("");
  const [etiqueta, ayuda] = CAMPOS[pregunta.pide];
  const comprobar = (suceso: FormEvent) => {
    suceso.preventDefault();
    if (texto.trim() !== "") void responder({ texto });
  };
  return (
    <>
      <Enunciado texto={pregunta.enunciado} />
      {pregunta.forma === "secuencia" && <TablaDelCodigoGenetico />}
      <form className={estilos.escribir} onSubmit={comprobar}>
        <CampoDeTexto
          etiqueta={etiqueta}
          ayuda={ayuda}
          data-foco="contestar"
          autoComplete="off"
          spellCheck={false}
          maxLength={600}
          value={texto}
          readOnly={correccion !== null}
          onChange={({ target }) => ponerTexto(target.value)}
        />
        <BotonComprobar hecha={correccion !== null} enviando={enviando} disabled={texto.trim() === ""} />
      </form>
    </>
  );
}
