import { type FormEvent, type ReactNode, useState } from "react";
import { Boton, CampoDeTexto, enfocar } from "../../kit/index.ts";
import comunes from "../losas.module.css";

interface Props {
  readonly frase: string;
  readonly etiqueta: string;
  readonly boton: string;
  readonly children?: ReactNode;
  readonly alBorrar: (escrita: string) => Promise<void>;
  readonly alDejarlo: () => void;
}

/** Lo que no tiene vuelta sólo se borra escribiendo su frase. */
export function FraseParaBorrar({ frase, etiqueta, boton, children, alBorrar, alDejarlo }: Props) {
  const [escrita, escribir] = useState("");
  const [borrando, ponerBorrando] = useState(false);
  const vale = escrita.trim() === frase;

  const borrar = async (suceso: FormEvent) => {
    suceso.preventDefault();
    if (!vale || borrando) return;
    ponerBorrando(true);
    await alBorrar(escrita);
    ponerBorrando(false);
  };
  return (
    <form className={comunes.grupo} onSubmit={(suceso) => void borrar(suceso)}>
      {children}
      <CampoDeTexto
        ref={enfocar}
        etiqueta={etiqueta}
        autoComplete="off"
        spellCheck={false}
        value={escrita}
        onChange={({ currentTarget }) => escribir(currentTarget.value)}
      />
      <div className="fila">
        <Boton type="submit" variante="peligro" cargando={borrando} disabled={!vale}>
          {boton}
        </Boton>
        <Boton variante="fantasma" disabled={borrando} onClick={alDejarlo}>
          Dejarlo
        </Boton>
      </div>
    </form>
  );
}
