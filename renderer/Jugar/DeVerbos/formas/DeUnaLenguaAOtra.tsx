import { type FormEvent, useState } from "react";
import { NOMBRE_DE_LA_LENGUA } from "../../../../comun/verbos/lenguas.ts";
import { CampoDeSeleccion } from "../../../kit/index.ts";
import { BotonComprobar } from "../../enJuego/BotonComprobar.tsx";
import { barajarSitios } from "../../enJuego/opcionesBarajadas.ts";
import estilos from "../DeVerbos.module.css";
import type { Preguntando } from "../forma.ts";

export function DeUnaLenguaAOtra(props: Preguntando<"de_una_lengua_a_otra">) {
  const { pregunta, correccion, enviando, responder } = props;
  const { lengua, hacia, nombreDelTiempo, ejemplo, opciones, camino } = pregunta;
  const [orden] = useState(() => barajarSitios(opciones.map(({ id }) => id)));
  const [tiempo, ponerTiempo] = useState("");
  const [de, a] = [NOMBRE_DE_LA_LENGUA[lengua], NOMBRE_DE_LA_LENGUA[hacia]];
  const comprobar = (suceso: FormEvent) => {
    suceso.preventDefault();
    if (tiempo !== "") void responder({ tiempo, forma: null });
  };
  return (
    <form className="columna-16" onSubmit={comprobar}>
      <p className={estilos.enunciado}>
        En {de}: <strong lang={lengua}>{nombreDelTiempo}</strong> (<span lang={lengua}>«{ejemplo}»</span>). ¿Qué tiempo
        le corresponde en {a}?
      </p>
      {camino === "por_el_castellano" && (
        <p className="nota">
          Ningún cuadro pone el {de} junto al {a}: se pasa por el castellano (el cuadro catalán y la tabla inglesa), y
          la equivalencia es aproximada.
        </p>
      )}
      <div className={estilos.estrecho}>
        <CampoDeSeleccion
          etiqueta={`Tiempo del ${a}`}
          data-foco="contestar"
          opciones={[
            { valor: "", titulo: "Elige uno" },
            ...orden.map((i) => ({ valor: opciones[i]!.id, titulo: opciones[i]!.nombre })),
          ]}
          value={tiempo}
          disabled={correccion !== null}
          onChange={({ target }) => ponerTiempo(target.value)}
        />
      </div>
      <BotonComprobar hecha={correccion !== null} enviando={enviando} disabled={tiempo === ""} />
    </form>
  );
}
