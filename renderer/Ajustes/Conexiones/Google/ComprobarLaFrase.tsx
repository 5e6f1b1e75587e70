import { type FormEvent, useState } from "react";
import { limpiarError } from "../../../almacenes/index.ts";
import { Boton, CampoDeTexto } from "../../../kit/index.ts";
import { orvela } from "../../../puente.ts";
import estilos from "../Conexiones.module.css";

/** Para no descubrir que se ha olvidado el día que haga falta. */
export function ComprobarLaFrase() {
  const [frase, escribir] = useState("");
  const [resultado, ponerResultado] = useState("");
  const comprobar = async (suceso: FormEvent) => {
    suceso.preventDefault();
    if (frase === "") return;
    ponerResultado("");
    try {
      const es = await orvela.copias.comprobarFrase(frase);
      ponerResultado(es ? "Sí, ésa es la frase." : "No, ésa no es la frase que está puesta.");
      escribir("");
    } catch (fallo) {
      ponerResultado(limpiarError(fallo));
    }
  };
  return (
    <form className={estilos.formulario} onSubmit={(suceso) => void comprobar(suceso)}>
      <CampoDeTexto
        type="password"
        autoComplete="off"
        etiqueta="¿La recuerdas? Escríbela para comprobarlo"
        value={frase}
        onChange={({ currentTarget }) => escribir(currentTarget.value)}
      />
      <div className="fila">
        {/* Sin apagarse al vaciar el campo: perdería el foco quien lo acaba de pulsar. */}
        <Boton type="submit" tamano="sm" aria-disabled={frase === "" || undefined}>
          Comprobar
        </Boton>
        <p role="status">{resultado}</p>
      </div>
    </form>
  );
}
