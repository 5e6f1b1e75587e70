import type { CorreccionOrientativa, PreguntaDelBanco } from "../../../bridge/contrato/materias.ts";
import { esObjeto } from "../../../comun/objetos.ts";
import { leerPropuestas, textoRecortado } from "../../ia/index.ts";
import { hablaDeNota } from "./hablaDeNota.ts";
import { buscarIdea, dicePoco, ideasDeLaSolucion } from "./ideasDeLaSolucion.ts";

type Punto = CorreccionOrientativa["puntos"][number];

export const VEREDICTOS: readonly Punto["veredicto"][] = ["esta", "a_medias", "falta"];

/** De lo que dice la inteligencia sólo queda lo que cita la solución de verdad y no pone nota. De lo demás se dice por qué. */
export function leerComparacion(
  { solucion, puntos: maximo }: Pick<PreguntaDelBanco, "solucion" | "puntos">,
  dicho: Readonly<Record<string, unknown>> | null,
): Omit<CorreccionOrientativa, "costeCentimos"> {
  const ideas = ideasDeLaSolucion(solucion, maximo);
  const tomadas = new Set<number>();
  const { buenas, motivos } = leerPropuestas(dicho?.["puntos"], (punto) =>
    leerPunto(punto, { solucion, ideas, tomadas }),
  );
  const resumen = textoRecortado(dicho?.["resumen"]);
  const conNota = hablaDeNota(resumen, solucion);
  if (conNota) motivos.push("El resumen ponía una puntuación: la puntuación la pones tú.");
  return {
    orientativa: true,
    oficial: solucion,
    maximo,
    puntos: buenas,
    resumen: conNota || resumen === "" ? null : resumen,
    motivos,
  };
}

interface Contra {
  readonly solucion: string;
  readonly ideas: readonly string[];
  /** Las que ya ha juzgado otro punto. */
  readonly tomadas: Set<number>;
}

/** Un punto que vale, o por qué se descarta. */
function leerPunto(dicho: unknown, { solucion, ideas, tomadas }: Contra): Punto | string {
  if (!esObjeto(dicho)) return "Un punto venía mal escrito.";
  const veredicto = VEREDICTOS.find((uno) => uno === dicho["veredicto"]);
  if (!veredicto) return "Un punto no decía si la idea está, está a medias o falta.";
  const cita = textoRecortado(dicho["cita"]);
  const muestra = cita && ` («${cita.slice(0, 60)}»)`;
  const idea = buscarIdea(cita, ideas);
  if (idea < 0) return `Un punto citaba un criterio que no está en la solución, o sólo un rótulo${muestra}.`;
  if (dicePoco(cita)) return `Un punto citaba demasiado poco de la solución para ser un criterio${muestra}.`;
  if (tomadas.has(idea)) return `Dos puntos citaban el mismo criterio de la solución${muestra}.`;
  const porque = textoRecortado(dicho["porque"]);
  if (porque === "") return "Un punto no decía por qué.";
  if (hablaDeNota(porque, solucion)) return "Un punto ponía una puntuación: la puntuación la pones tú.";
  tomadas.add(idea);
  return { cita, veredicto, porque };
}
