import { Losa } from "../../kit/index.ts";
import estilos from "./PanelDeImportarCurso.module.css";

interface Props {
  readonly titulo: string;
  readonly pie?: string;
  readonly lineas: readonly string[];
}

/** Sin líneas no sale. */
export const ListaConTitulo = ({ titulo, pie, lineas }: Props) =>
  lineas.length > 0 && (
    <Losa titulo={titulo} pie={pie} nivel={3} relieve="plana">
      <ul className={estilos.lineas}>
        {lineas.map((linea, i) => (
          // Dos asignaturas pueden tener un tema que se llame igual.
          <li key={`${i} ${linea}`}>{linea}</li>
        ))}
      </ul>
    </Losa>
  );
