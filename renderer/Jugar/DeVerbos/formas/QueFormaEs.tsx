import { type FormEvent, useState } from "react";
import type { PersonaDeVerbo } from "../../../../comun/verbos/lenguas.ts";
import { CampoDeSeleccion, CampoDeTexto } from "../../../kit/index.ts";
import { BotonComprobar } from "../../enJuego/BotonComprobar.tsx";
import estilos from "../DeVerbos.module.css";
import type { Preguntando } from "../forma.ts";

export function QueFormaEs({ pregunta, correccion, enviando, responder }: Preguntando<"que_forma_es">) {
  const { forma, tiempos, personas, lengua } = pregunta;
  const [infinitivo, ponerInfinitivo] = useState("");
  const [tiempo, ponerTiempo] = useState(tiempos[0]?.id ?? "");
  const [persona, ponerPersona] = useState("0");
  const hecha = correccion !== null;
  const conPersona = !tiempos.find(({ id }) => id === tiempo)?.sinPersona;
  const comprobar = (suceso: FormEvent) => {
    suceso.preventDefault();
    if (infinitivo.trim() === "") return;
    void responder({ infinitivo, tiempo, persona: conPersona ? (Number(persona) as PersonaDeVerbo) : null });
  };
  return (
    <form className="columna-16" onSubmit={comprobar}>
      <p className={estilos.enunciado}>
        ¿De qué verbo, en qué tiempo y en qué persona es{" "}
        <span className={estilos.forma} lang={lengua}>
          «{forma}»
        </span>
        ? Si tiene más de una lectura, basta con una.
      </p>
      <div className={estilos.campos}>
        <CampoDeTexto
          etiqueta="Infinitivo"
          data-foco="contestar"
          lang={lengua}
          maxLength={80}
          autoComplete="off"
          autoCapitalize="off"
          spellCheck={false}
          value={infinitivo}
          readOnly={hecha}
          onChange={({ target }) => ponerInfinitivo(target.value)}
        />
        <CampoDeSeleccion
          etiqueta="Tiempo"
          opciones={tiempos.map(({ id, nombre }) => ({ valor: id, titulo: nombre }))}
          value={tiempo}
          disabled={hecha}
          onChange={({ target }) => ponerTiempo(target.value)}
        />
        {conPersona && (
          <CampoDeSeleccion
            etiqueta="Persona"
            opciones={personas.map((titulo, i) => ({ valor: String(i), titulo }))}
            value={persona}
            disabled={hecha}
            onChange={({ target }) => ponerPersona(target.value)}
          />
        )}
      </div>
      <BotonComprobar hecha={hecha} enviando={enviando} disabled={infinitivo.trim() === ""} />
    </form>
  );
}
