import type { FormEvent, ReactNode } from "react";
import { BotonComprobar } from "../../enJuego/BotonComprobar.tsx";
import { pasarConIntro } from "../../enJuego/pasarConIntro.ts";
import type { PropsDeForma } from "../forma.ts";
import type { usarCasillas } from "./usarCasillas.ts";

interface Props extends Pick<PropsDeForma, "correccion" | "enviando" | "responder"> {
  readonly escritas: ReturnType<typeof usarCasillas>;
  readonly children: ReactNode;
}

/** Casillas que se mandan juntas: basta con haber escrito una. */
export function FormularioDeCasillas({ escritas, correccion, enviando, responder, children }: Props) {
  const comprobar = (suceso: FormEvent) => {
    suceso.preventDefault();
    if (escritas.hayAlguna) void responder({ numeros: escritas.numeros });
  };
  return (
    // oxlint-disable-next-line jsx-a11y/no-noninteractive-element-interactions -- Intro es de las casillas de dentro
    <form className="columna-16" onSubmit={comprobar} onKeyDown={pasarConIntro} data-foco="contestar">
      {children}
      <BotonComprobar hecha={correccion !== null} enviando={enviando} disabled={!escritas.hayAlguna} />
    </form>
  );
}
