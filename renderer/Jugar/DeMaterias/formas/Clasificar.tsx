import { type FormEvent, useState } from "react";
import type { Preguntando } from "../forma.ts";
import { BotonComprobar } from "../../enJuego/BotonComprobar.tsx";
import { ElegirUno } from "./ElegirUno.tsx";
import { Contexto, Enunciado } from "../../enJuego/Enunciado.tsx";
import { MarcarVarias } from "./MarcarVarias.tsx";

export function Clasificar({ pregunta, correccion, enviando, responder }: Preguntando<"clasificar">) {
  const { situacion, enunciado, tipos, graficos } = pregunta;
  const [tipo, ponerTipo] = useState<number | null>(null);
  const [marcados, ponerMarcados] = useState<readonly number[]>([]);
  const comprobar = (suceso: FormEvent) => {
    suceso.preventDefault();
    if (tipo !== null) void responder({ tipo, graficos: marcados });
  };
  return (
    <>
      <Contexto texto={situacion} />
      <Enunciado texto={enunciado} />
      <form className="columna-16" onSubmit={comprobar} data-foco="contestar">
        <ElegirUno
          etiqueta="Qué se quiere representar"
          opciones={tipos}
          elegida={tipo}
          buena={correccion?.tipoBueno ?? null}
          alElegir={ponerTipo}
        />
        <MarcarVarias
          etiqueta="Marca los gráficos que sirven (todos los que sirvan)"
          opciones={graficos}
          marcadas={marcados}
          buenas={correccion?.buenas ?? null}
          alMarcar={ponerMarcados}
        />
        <BotonComprobar hecha={correccion !== null} enviando={enviando} disabled={tipo === null} />
      </form>
    </>
  );
}
