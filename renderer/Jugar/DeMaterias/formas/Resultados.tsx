import estilos from "../DeMaterias.module.css";
import { CasillaDeNumero } from "./CasillaDeNumero.tsx";
import type { usarCasillas } from "./usarCasillas.ts";

interface Props {
  readonly cuales: Iterable<number>;
  readonly escritas: ReturnType<typeof usarCasillas>;
}

export const Resultados = ({ cuales, escritas }: Props) => (
  <div className={estilos.resultados} data-foco="contestar">
    {Array.from(cuales, (cual) => (
      <CasillaDeNumero key={cual} {...escritas.casilla(cual)} />
    ))}
  </div>
);

export const ComoSeEscriben = () => (
  <p className="nota">Vale con coma o con punto, como fracción y con el signo %: 0,25, 1/4 o 25 %.</p>
);
