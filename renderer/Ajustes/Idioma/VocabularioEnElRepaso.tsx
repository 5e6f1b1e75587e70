/*
 * Edits the daily cap of vocabulary cards and shows two counts beside it. What is being typed
 * lives here as a draft, apart from the stored value in `estado`, and the draft is dropped once
 * saving finishes.
 */
import { useState } from "react";
import type { EstadoDeIngles } from "../../../bridge/contrato/ingles.ts";
import { Boton, CampoDeTexto, Cifra, Losa } from "../../kit/index.ts";
import estilos from "./Idioma.module.css";

interface Props {
  readonly estado: EstadoDeIngles;
  readonly alPonerTope: (tope: string) => Promise<void>;
}

export function VocabularioEnElRepaso({ estado, alPonerTope }: Props) {
  const guardado = String(estado.topeDiario);
  // Null means there is no draft and the stored value shows through. An empty string is a draft,
  // and `??` keeps it, so the field can be emptied without the old number jumping back.
  const [escrito, escribir] = useState<string | null>(null);
  const tope = escrito ?? guardado;
  const guardar = async () => {
    // The draft is kept until this finishes; clearing it earlier would briefly show the old cap.
    await alPonerTope(tope);
    escribir(null); // con lo que ha quedado puesto: de 200 no pasa
  };
  // Typing keeps digits only, so "3a5" becomes "35". The button stays off for an empty field or an
  // unchanged value, but "0" passes, since it is a valid cap.
  return (
    <Losa
      ancla="ajuste-vocabulario"
      titulo="El vocabulario en el repaso"
      ayudaDe="tope-vocabulario"
      pie="Las palabras que guardas son tarjetas como las demás: salen en el repaso del día, mezcladas con las de tus asignaturas. No son de ningún curso, así que siguen saliendo cuando cierras uno y aún no has abierto el siguiente."
    >
      <div className="columna-24">
        <form
          className={estilos.tope}
          onSubmit={(suceso) => {
            // Without this the browser would submit the form itself and reload the page.
            suceso.preventDefault();
            void guardar();
          }}
        >
          <CampoDeTexto
            etiqueta="Tope diario de palabras"
            inputMode="numeric"
            autoComplete="off"
            value={tope}
            onChange={({ currentTarget }) => escribir(currentTarget.value.replace(/\D/g, ""))}
            ayuda="Aparte del tope académico, y como mucho 200. En semana de exámenes puedes bajarlo a 0 sin perder nada: las palabras se quedan, sólo dejan de salir."
          />
          <Boton type="submit" disabled={tope === "" || tope === guardado}>
            Guardar
          </Boton>
        </form>
        <div className={estilos.cifras}>
          <Cifra rotulo="Guardadas" valor={estado.palabras} />
          <Cifra rotulo="Se sostienen solas" valor={estado.aprendidas} pie="Aguantan tres semanas o más" />
        </div>
      </div>
    </Losa>
  );
}
