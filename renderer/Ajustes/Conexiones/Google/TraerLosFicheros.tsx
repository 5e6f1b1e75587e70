import { type FormEvent, useState } from "react";
import { AlmacenDeAvisos, usarPeticion } from "../../../almacenes/index.ts";
import { Boton, CampoDeTexto, enfocar } from "../../../kit/index.ts";
import { orvela } from "../../../puente.ts";
import comunes from "../../losas.module.css";
import estilos from "../Conexiones.module.css";
import { contarLoTraido } from "./frasesDeGoogle.ts";
import type { AccionesDeGoogle } from "./accionesDeGoogle.ts";

/** Lo que se cifró en otro ordenador pide aquí mismo su frase: la que haya puesta en éste da otra llave. */
export function TraerLosFicheros({ haciendo, hacer }: Pick<AccionesDeGoogle, "haciendo" | "hacer">) {
  const [pideFrase, pedirLaFrase] = useState(false);
  const traer = async (frase?: string) => {
    const traido = await orvela.google.traerLosMedios(frase);
    pedirLaFrase(traido.pideFrase);
    return contarLoTraido(traido);
  };
  return (
    <>
      <div className="fila">
        <Boton tamano="sm" cargando={haciendo === "traer"} onClick={() => hacer("traer", () => traer())}>
          Traer mis ficheros de Drive
        </Boton>
        <p className={comunes.nota}>
          Después de restaurar una copia en otro ordenador. No pisa nada de lo que ya tengas.
        </p>
      </div>
      {pideFrase && <FraseDeLosFicheros traer={traer} alDejarlo={() => pedirLaFrase(false)} />}
    </>
  );
}

interface Props {
  readonly traer: (frase: string) => Promise<string>;
  readonly alDejarlo: () => void;
}

function FraseDeLosFicheros({ traer, alDejarlo }: Props) {
  const [frase, escribir] = useState("");
  const [abriendo, pedir] = usarPeticion();
  const abrir = async (suceso: FormEvent) => {
    suceso.preventDefault();
    await pedir(async () => AlmacenDeAvisos.getState().mostrar(await traer(frase)));
  };
  return (
    <form className={estilos.formulario} onSubmit={(suceso) => void abrir(suceso)}>
      <CampoDeTexto
        ref={enfocar}
        type="password"
        autoComplete="off"
        etiqueta="La frase con la que se cifraron"
        ayuda="La que tenía la copia cuando se hizo, en este ordenador o en el otro."
        value={frase}
        onChange={({ currentTarget }) => escribir(currentTarget.value)}
      />
      <div className="fila">
        <Boton type="submit" cargando={abriendo} disabled={frase === ""}>
          Abrirlos y traerlos
        </Boton>
        <Boton variante="fantasma" disabled={abriendo} onClick={alDejarlo}>
          Dejarlo
        </Boton>
      </div>
    </form>
  );
}
