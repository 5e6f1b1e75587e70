import type { EstadisticaDeTema } from "../../../bridge/contrato/progreso.ts";
import type { Tema } from "../../../bridge/contrato/temas.ts";
import { enMinuscula } from "../../../comun/texto/textos.ts";
import { rotuloDeDominado } from "../../piezas/frasesDeDominio.ts";
import { Boton, unir } from "../../kit/index.ts";
import { Casilla } from "../../piezas/index.ts";
import { marcarTema } from "./eleccion.ts";
import estilos from "./MontarExamen.module.css";
import { describirFlojos, temasFlojos } from "./temasFlojos.ts";

interface Props {
  readonly temas: readonly Tema[];
  /** Nada mientras se lee: hasta entonces no se sabe qué se lleva flojo. */
  readonly radar: readonly EstadisticaDeTema[] | null;
  readonly marcados: readonly number[];
  readonly alMarcar: (marcados: readonly number[]) => void;
}

export function TemasDelExamen({ temas, radar, marcados, alMarcar }: Props) {
  const comparados = radar && temasFlojos(radar, temas);
  const flojos = comparados?.flojos ?? [];
  const dominados = new Set(radar?.filter((tema) => tema.dominio_del_tema.dominado).map((tema) => tema.tema_id));
  return (
    <fieldset className={estilos.grupo}>
      <legend className={estilos.rotulo}>Temas</legend>
      <p className="nota">{explicarMarcados(marcados.length)}</p>
      <ul className={estilos.temas}>
        {temas.map(({ id, numero, titulo, padre_id }) => (
          <li key={id} className={unir(padre_id !== null && estilos.subtema)}>
            <Casilla
              puesta={marcados.includes(id)}
              alCambiar={(puesta) => alMarcar(marcarTema(marcados, temas, id, puesta))}
            >
              {numero && `${numero}. `}
              {titulo}
              {dominados.has(id) && <span className="nota"> · {enMinuscula(rotuloDeDominado)}</span>}
            </Casilla>
          </li>
        ))}
      </ul>
      <div className="fila">
        {flojos.length > 0 && (
          <Boton tamano="sm" onClick={() => alMarcar(flojos.flatMap(({ tema_id }) => tema_id ?? []))}>
            Lo que llevo flojo
          </Boton>
        )}
        {marcados.length > 0 && (
          <Boton variante="fantasma" tamano="sm" onClick={() => alMarcar([])}>
            Quitar las marcas
          </Boton>
        )}
      </div>
      {comparados && <p className="nota">{describirFlojos(comparados)}</p>}
    </fieldset>
  );
}

function explicarMarcados(cuantos: number): string {
  if (cuantos === 0) {
    return "Sin ninguno marcado, entra la asignatura entera. Marcar un tema marca también sus subtemas.";
  }
  return cuantos === 1
    ? "Un tema marcado: sólo salen preguntas de él."
    : `${cuantos} temas marcados: sólo salen preguntas de ellos.`;
}
