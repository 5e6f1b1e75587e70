import type { Examen } from "../../../bridge/contrato/examenes.ts";
import { BancoAbierto } from "./BancoAbierto.tsx";
import { BancoCerrado } from "./BancoCerrado.tsx";
import { usarFiltro } from "./usarFiltro.ts";

interface Props {
  /** Con un examen a medias no se enseña nada del banco: lleva las respuestas dentro. */
  readonly enCurso: Examen | null;
  /** Los que han terminado aquí: cada uno trae preguntas que la lista aún no tiene. */
  readonly lotes?: number;
  readonly alSeguir: (examen: Examen) => void;
  readonly alDejar: (examen: Examen) => Promise<void>;
  /** Se ha tocado alguna pregunta: quien cuenta las que hay vuelve a contarlas. */
  readonly alCambiar: () => unknown;
  /** Sólo el banco de esta asignatura. */
  readonly asignaturaFija?: number | null;
}

/** Las preguntas del curso abierto, con su respuesta y la frase del material de la que salen. */
export function BancoDePreguntas({ enCurso, lotes = 0, alSeguir, alDejar, alCambiar, asignaturaFija = null }: Props) {
  const [filtro, filtrar] = usarFiltro(asignaturaFija);
  return enCurso ? (
    <BancoCerrado examen={enCurso} alSeguir={alSeguir} alDejar={alDejar} />
  ) : (
    <BancoAbierto
      lotes={lotes}
      filtro={filtro}
      alFiltrar={filtrar}
      asignaturaFija={asignaturaFija}
      alCambiar={alCambiar}
    />
  );
}
