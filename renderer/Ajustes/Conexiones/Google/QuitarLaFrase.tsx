import { type FormEvent, useState } from "react";
import { hacerConAviso } from "../../../almacenes/index.ts";
import { Boton, CampoDeTexto } from "../../../kit/index.ts";
import { orvela } from "../../../puente.ts";
import estilos from "../Conexiones.module.css";

export interface PropsDeFrase {
  readonly alAcabar: () => Promise<void>;
  readonly alDejarlo: () => void;
}

export function QuitarLaFrase({ alAcabar, alDejarlo }: PropsDeFrase) {
  const [actual, escribir] = useState("");
  const [ocupado, ponerOcupado] = useState(false);
  const quitar = async (suceso: FormEvent) => {
    suceso.preventDefault();
    if (ocupado) return;
    ponerOcupado(true);
    const hecho = await hacerConAviso(
      () => orvela.copias.quitarFrase(actual),
      "Las próximas copias suben sin cifrar. Las que ya están en Drive siguen pidiendo su frase.",
    );
    ponerOcupado(false);
    if (hecho) await alAcabar();
  };
  return (
    <form className={estilos.formulario} onSubmit={(suceso) => void quitar(suceso)}>
      <p>
        Las próximas copias subirán sin cifrar. Las que ya están en Drive siguen pidiendo su frase, así que apúntala
        mientras la recuerdes.
      </p>
      <CampoDeTexto
        type="password"
        autoComplete="off"
        etiqueta="La frase de ahora"
        value={actual}
        onChange={({ currentTarget }) => escribir(currentTarget.value)}
      />
      <div className="fila">
        <Boton type="submit" variante="peligro" cargando={ocupado}>
          Dejar de cifrar
        </Boton>
        <Boton variante="fantasma" disabled={ocupado} onClick={alDejarlo}>
          Dejarlo
        </Boton>
      </div>
    </form>
  );
}
