import { useRef } from "react";
import { CampoDeTexto } from "../../kit/index.ts";
import { AsiQueda } from "../Temario/AsiQueda.tsx";
import { QuitarLoDemas } from "../Temario/QuitarLoDemas.tsx";
import { type AsignaturaEnMarcha, leerTemario } from "./cursoEnMarcha.ts";
import estilos from "./TemarioPegado.module.css";

interface Props {
  readonly temario: string;
  readonly traido: AsignaturaEnMarcha["traido"];
  readonly alCambiar: (texto: string) => void;
}

const UN_EJEMPLO = `Tema 1. Célula y tejidos
  1.1 Membrana
  1.2 Orgánulos
Tema 2. Aparato...`;

export function TemarioPegado({ temario, traido, alCambiar }: Props) {
  const pegar = useRef<HTMLTextAreaElement>(null);
  return (
    <div className={estilos.columnas}>
      <CampoDeTexto
        ref={pegar}
        multilinea
        rows={12}
        etiqueta="Pega aquí el temario"
        placeholder={UN_EJEMPLO}
        ayuda={explicar(temario, traido)}
        value={temario}
        onChange={({ target }) => alCambiar(target.value)}
      />
      <AsiQueda lineas={leerTemario({ temario, ...(traido && { traido }) })}>
        {!traido && (
          <QuitarLoDemas
            texto={temario}
            alQuitarlo={(temas) => {
              alCambiar(temas);
              pegar.current?.focus();
            }}
          />
        )}
      </AsiQueda>
    </div>
  );
}

function explicar(temario: string, traido: Props["traido"]): string {
  if (!traido) return "Vale tal cual venga del PDF del programa. Se estructura solo.";
  return traido.texto === temario
    ? "Traído de otro curso, con su estructura. Si cambias el texto, se vuelve a leer desde lo que escribas."
    : "Has cambiado el texto traído: se lee desde lo que hay escrito, y así queda como se ve al lado.";
}
