import type { Etapa } from "../../../bridge/contrato/rumbo.ts";
import { etapaPorClave } from "./mapaDeEtapas.ts";

/** El título es el mismo. */
const LA_ESO = ["eso", "eso-adultos"];
const MAYOR_DE_EDAD = 18;

/** Pide haber trabajado en el campo de esa carrera, y eso no se sabe: sólo cuenta para quien lo ha marcado. */
const POR_EXPERIENCIA = "acceso-40";

const GRADOS = ["grado", "grado-largo", "grado-medicina"];

/**
 * Lo que tiene, además, quien tiene cada título. Casi nadie marca más que el último, y sin esto quien ya es Técnico Superior
 * tendría que volver a la ESO para opositar. El Grado Superior abre lo mismo que el Bachillerato, hasta la EBAU si quiere
 * subir nota; Medicina, lo mismo que las carreras de cinco años.
 */
const TRAE: Readonly<Record<string, string>> = {
  bachillerato: "eso",
  gm: "eso",
  gs: "bachillerato",
  ebau: "bachillerato",
  grado: "ebau",
  "grado-largo": "ebau",
  "grado-medicina": "grado-largo",
  master: "grado",
  doctorado: "master",
};

export const sumarMeses = (pasos: readonly Pick<Etapa, "meses">[]): number =>
  pasos.reduce((suma, { meses }) => suma + meses, 0);

/**
 * Las etapas que faltan hasta `destino`, por donde antes se llega. Ninguna si ya está terminada; nada si no existe o no se
 * llega. Sin saber la edad, las vías que piden una están cerradas.
 */
export function caminoHastaEtapa(
  destino: string,
  terminadas: readonly string[] = [],
  edad?: number | null,
): Etapa[] | null {
  if (!etapaPorClave(destino)) return null;
  if (terminada(destino, terminadas)) return [];
  const tiene = conLoQueTraen(terminadas);

  const llegar = (clave: string, yaPasadas: readonly string[]): Etapa[] | null => {
    const etapa = etapaPorClave(clave);
    if (!etapa || yaPasadas.includes(clave) || (etapa.edadMinima ?? 0) > (edad ?? 0)) return null;
    if (etapa.desde.length === 0) return [etapa];
    let mejor: Etapa[] | null = null;
    for (const previa of etapa.desde) {
      if (previa === POR_EXPERIENCIA && !tiene.has(previa)) continue;
      const camino = tiene.has(previa) ? [] : llegar(previa, [...yaPasadas, clave]);
      if (camino && (mejor === null || sumarMeses(camino) < sumarMeses(mejor))) mejor = camino;
    }
    return mejor && [...mejor, etapa];
  };
  // Al instituto no se vuelve con treinta años.
  return llegar(destino === "eso" && (edad ?? 0) >= MAYOR_DE_EDAD ? "eso-adultos" : destino, []);
}

/** Sólo lo que ha marcado: quien tiene un grado puede querer el ciclo o la carrera que ese grado da por hechos. */
const terminada = (clave: string, terminadas: readonly string[]): boolean =>
  (LA_ESO.includes(clave) ? LA_ESO : [clave]).some((una) => terminadas.includes(una));

function conLoQueTraen(terminadas: readonly string[]): ReadonlySet<string> {
  const tiene = new Set(terminadas);
  const haDichoSuGrado = GRADOS.some((grado) => tiene.has(grado));
  for (const clave of tiene) {
    const otra = TRAE[clave];
    // Del máster de una veterinaria no sale un grado de cuatro años, que abriría la oposición a maestra.
    if (otra && !(otra === "grado" && haDichoSuGrado)) tiene.add(otra);
  }
  return tiene;
}
