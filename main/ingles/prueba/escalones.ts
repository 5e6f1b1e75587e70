import {
  type AreaDeLaPrueba,
  AREAS_DE_LA_PRUEBA,
  type ResultadoDeLaPruebaDeNivel,
} from "../../../bridge/contrato/ingles.ts";
import { moverNivel, NIVELES_MCER, type NivelMcer } from "../../../comun/idioma.ts";
import { type ItemDeLaPrueba, PREGUNTAS_DE_LA_PRUEBA } from "./preguntas/index.ts";

const ITEMS_POR_AREA = 2;
const ITEMS_POR_RONDA = 6;
const ACIERTOS_PARA_SUBIR = 5;
const ACIERTOS_PARA_BAJAR = 3;
export const RONDAS_COMO_MUCHO = 4;

/** Cómo ha ido una ronda. */
export interface Balance {
  readonly nivel: NivelMcer;
  readonly aciertos: number;
  readonly preguntas: number;
}

/** Dos preguntas de cada área. El desplazamiento hace que quien repite la prueba encuentre otras. */
export const itemsDeLaRonda = (nivel: NivelMcer, desplazamiento: number): ItemDeLaPrueba[] =>
  AREAS_DE_LA_PRUEBA.flatMap((area) => {
    const suyas = PREGUNTAS_DE_LA_PRUEBA.filter((item) => item.nivel === nivel && item.area === area);
    return Array.from({ length: ITEMS_POR_AREA }, (_, i) => suyas[(desplazamiento + i) % suyas.length]!);
  });

/** El nivel de la ronda que viene; nada si la prueba ha terminado. */
export function siguienteEscalon({ nivel, aciertos }: Balance, vistos: readonly NivelMcer[]): NivelMcer | null {
  if (vistos.length >= RONDAS_COMO_MUCHO) return null;
  const paso = aciertos >= ACIERTOS_PARA_SUBIR ? 1 : aciertos <= ACIERTOS_PARA_BAJAR ? -1 : 0;
  const candidato = moverNivel(nivel, paso);
  return vistos.includes(candidato) ? null : candidato;
}

const pasa = ({ aciertos }: Balance) => aciertos >= ACIERTOS_PARA_SUBIR;
const rango = (nivel: NivelMcer) => NIVELES_MCER.indexOf(nivel);

/** El nivel que sale de las rondas hechas; nada si ninguna se contestó entera. */
export function resultadoDeLaPrueba(
  rondas: readonly Balance[],
): Pick<ResultadoDeLaPruebaDeNivel, "nivel" | "confianza" | "porDebajoDeLaEscala" | "rondas"> | null {
  const enteras = rondas.filter(({ preguntas }) => preguntas >= ITEMS_POR_RONDA);
  if (enteras.length === 0) return null;
  // Una ronda pasada da su nivel; una a medias, el de debajo.
  const sostenidos = enteras.flatMap((ronda) => {
    if (pasa(ronda)) return [rango(ronda.nivel)];
    return ronda.aciertos > ACIERTOS_PARA_BAJAR ? [rango(ronda.nivel) - 1] : [];
  });
  // Sin ninguna, el de debajo de la más baja que se ha preguntado: de lo que no se ha preguntado no se sabe nada.
  const masBaja = Math.min(...enteras.map(({ nivel }) => rango(nivel)));
  const mejor = sostenidos.length > 0 ? Math.max(...sostenidos) : masBaja - 1;
  const acotado = enteras.some(
    (ronda) => pasa(ronda) && enteras.some((otra) => rango(otra.nivel) === rango(ronda.nivel) + 1 && !pasa(otra)),
  );
  const confianza = 0.45 + (acotado ? 0.25 : 0) + Math.min(0.3, 0.1 * (enteras.length - 1));
  return {
    nivel: NIVELES_MCER[Math.max(0, mejor)]!,
    confianza: Math.min(0.95, Math.round(confianza * 100) / 100),
    porDebajoDeLaEscala: mejor < 0,
    rondas: enteras.length,
  };
}

export const aciertosPorArea = (
  respondidas: readonly { readonly area: AreaDeLaPrueba; readonly acertada: boolean }[],
): ResultadoDeLaPruebaDeNivel["areas"] =>
  AREAS_DE_LA_PRUEBA.map((area) => {
    const suyas = respondidas.filter((respondida) => respondida.area === area);
    return { area, aciertos: suyas.filter(({ acertada }) => acertada).length, preguntas: suyas.length };
  });
