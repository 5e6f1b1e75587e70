import { type FormEvent, useState } from "react";
import type { CorreccionDeJuegoDeVerbos } from "../../../../bridge/contrato/juegosDeVerbos.ts";
import { Boton, CampoDeSeleccion, CampoDeTexto } from "../../../kit/index.ts";
import { usarFocoDelJuego } from "../../enJuego/usarFocoDelJuego.ts";
import estilos from "../DeVerbos.module.css";
import type { Preguntando } from "../forma.ts";
import { Enunciado } from "../../enJuego/Enunciado.tsx";

export function QueTiempoPide({ pregunta, correccion, enviando, responder }: Preguntando<"que_tiempo_pide">) {
  const { frase, mal, verbo, tiempos, lengua } = pregunta;
  const [tiempo, ponerTiempo] = useState(tiempos[0]?.id ?? "");
  const [delTiempo, ponerDelTiempo] = useState<CorreccionDeJuegoDeVerbos | null>(null);
  const [forma, ponerForma] = useState("");
  usarFocoDelJuego(correccion ? "siguiente" : "contestar", delTiempo);
  const comprobar = async (suceso: FormEvent) => {
    suceso.preventDefault();
    const corregida = await responder({ tiempo, forma: delTiempo ? forma : null });
    if (corregida?.provisional) ponerDelTiempo(corregida);
  };
  const acertado = delTiempo?.resultado === "bien";
  const buenos = delTiempo?.tiemposBuenos?.map((id) => tiempos.find((uno) => uno.id === id)?.nombre ?? id) ?? [];
  return (
    <form className="columna-16" onSubmit={(suceso) => void comprobar(suceso)}>
      {mal !== null && <Enunciado texto={`Esta frase del temario está mal: ${mal}`} />}
      <Enunciado texto={frase} />
      <div className={estilos.estrecho}>
        <CampoDeSeleccion
          etiqueta="Primero, el tiempo"
          data-foco={delTiempo ? undefined : "contestar"}
          opciones={tiempos.map(({ id, nombre }) => ({ valor: id, titulo: nombre }))}
          value={tiempo}
          disabled={delTiempo !== null}
          onChange={({ target }) => ponerTiempo(target.value)}
        />
      </div>
      {delTiempo && (
        <>
          <p role="status">{acertado ? "El tiempo, bien." : `El tiempo no es ése: ${buenos.join(" o ")}.`}</p>
          <div className={estilos.estrecho}>
            <CampoDeTexto
              etiqueta={`Ahora, la forma de «${verbo}»${acertado ? "" : " en el tiempo que pide"}`}
              data-foco="contestar"
              lang={lengua}
              maxLength={120}
              autoComplete="off"
              autoCapitalize="off"
              spellCheck={false}
              value={forma}
              readOnly={correccion !== null}
              onChange={({ target }) => ponerForma(target.value)}
            />
          </div>
        </>
      )}
      {!correccion && (
        <div>
          <Boton type="submit" variante="primario" cargando={enviando}>
            {delTiempo ? "Comprobar la forma" : "Comprobar el tiempo"}
          </Boton>
        </div>
      )}
    </form>
  );
}
