import { type ReactNode, useRef } from "react";
import type { LenguaDeVerbos } from "../../comun/verbos/lenguas.ts";
import { Boton, CampoDeTexto } from "../kit/index.ts";
import { QuizaBuscas } from "./QuizaBuscas.tsx";
import estilos from "./Verbos.module.css";

interface Props {
  readonly etiqueta: string;
  readonly ayuda: ReactNode;
  readonly boton: string;
  readonly lengua: LenguaDeVerbos;
  readonly maximo: number;
  readonly valor: string;
  readonly quizas: readonly string[];
  readonly alCambiar: (valor: string) => void;
  readonly ocupado: boolean;
  /** Nunca en blanco. */
  readonly alEnviar: (valor: string) => void;
}

/** Un verbo o una forma, y el botón que hace algo con ella. */
export function CampoYBoton({ etiqueta, ayuda, boton, lengua, maximo, valor, quizas, ocupado, ...props }: Props) {
  const campo = useRef<HTMLInputElement>(null);
  const elegir = (palabra: string) => {
    campo.current?.focus();
    props.alCambiar(palabra);
    props.alEnviar(palabra);
  };
  return (
    <>
      <form
        className={estilos.pregunta}
        onSubmit={(suceso) => {
          suceso.preventDefault();
          if (valor.trim()) props.alEnviar(valor);
        }}
      >
        <CampoDeTexto
          ref={campo}
          etiqueta={etiqueta}
          ayuda={ayuda}
          lang={lengua}
          value={valor}
          maxLength={maximo}
          autoComplete="off"
          autoCapitalize="off"
          spellCheck={false}
          onChange={({ target }) => props.alCambiar(target.value)}
        />
        <Boton type="submit" variante="primario" cargando={ocupado}>
          {boton}
        </Boton>
      </form>
      <QuizaBuscas palabras={quizas} lengua={lengua} alElegir={elegir} />
    </>
  );
}
