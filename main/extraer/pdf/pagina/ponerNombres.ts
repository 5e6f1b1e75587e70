import { acabaElParrafo } from "./figuras.ts";
import type { LineaDePdf } from "../renglones/linea.ts";
import { margenDerecho } from "../renglones/margen.ts";
import { hayPuntoYAparte } from "../renglones/saltos.ts";
import { acabaLaFrase } from "../renglones/frase.ts";
import type { NombresAlMargen } from "./nombresAlMargen.ts";

/** Cada nombre se lee delante del párrafo que tiene al lado, en su propio renglón. */
export function ponerNombres(
  lineas: readonly LineaDePdf[],
  alMargen: readonly NombresAlMargen[],
): readonly LineaDePdf[] {
  const delante = new Map<number, LineaDePdf[]>();
  for (const { renglon, nombres, vaDebajo, loEmpieza } of alMargen) {
    const sitio = vaDebajo ? dondeAcaba(lineas, renglon) : dondeEmpieza(lineas, renglon, loEmpieza ? null : delante);
    delante.set(sitio, [...(delante.get(sitio) ?? []), ...nombres]);
  }
  const todos = alMargen.flatMap(({ nombres }) => nombres);
  return [...lineas, undefined].flatMap((linea, i) => {
    const puestos = (delante.get(i) ?? []).map((nombre) => ({
      ...nombre,
      y: linea ? linea.y + linea.tam : nombre.y,
      alLado: false,
      paso: null,
      esDeIndice: true,
      alMargen: todos.indexOf(nombre) + 1,
    }));
    if (!linea) return puestos;
    // «\titulo{texto}», lo que se escribe de una orden, no sigue en lo que hace.
    const comoSeEscribe =
      linea.piezas?.every(({ fija }) => fija) &&
      lineas[i + 1]?.paso === null &&
      !lineas[i + 1]!.alLado &&
      puestos.some(({ texto }) => linea.texto.startsWith(texto));
    return [...puestos, comoSeEscribe || delante.has(i + 1) ? { ...linea, esDeIndice: true } : linea];
  });
}

function dondeEsta(lineas: readonly LineaDePdf[], { x, y }: NombresAlMargen["renglon"]): number {
  const suyo = lineas.findIndex(({ piezas }) => piezas?.some((pieza) => pieza.x === x && pieza.y === y));
  return suyo === -1 ? lineas.findIndex((linea) => Math.abs(linea.y - y) < 0.3 * linea.tam) : suyo;
}

function dondeAcaba(lineas: readonly LineaDePdf[], renglon: NombresAlMargen["renglon"]): number {
  let i = dondeEsta(lineas, renglon) + 1;
  while (lineas[i]?.alLado) i += 1;
  return i;
}

/** Una frase acaba donde empieza otra: «i.e.» la deja a medias. */
const empiezaFrase = (anterior: LineaDePdf, { texto }: LineaDePdf): boolean =>
  /[。！？：；]$/.test(anterior.texto) || (acabaLaFrase(anterior) && !/^\p{Ll}/u.test(texto));

/** La de la tabla de un renglón, si lo es de una con dos columnas: los nombres que van a su lado no la parten. */
function primeraFila(lineas: readonly LineaDePdf[], i: number, ocupados: ReadonlyMap<number, unknown>): number {
  const columnas = [lineas[i], lineas[i + 1]];
  let fila = i;
  for (let j = i - 1; j >= 0 && columnas[1]?.alLado; j--) {
    const linea = lineas[j]!;
    const cual = columnas.findIndex((una) => Math.abs(una!.x - linea.x) < 0.3 * linea.tam);
    const empieza = cual === 0 && lineas[j + 1]!.alLado && !ocupados.has(j);
    if (empieza) fila = j;
    else if (cual !== 1) break;
  }
  return fila;
}

/**
 * El párrafo de un renglón, que casi siempre empieza en él: si antes acaba una frase, no se corta nada. Si ya tiene encima otros
 * nombres, van con ellos.
 */
function dondeEmpieza(
  lineas: readonly LineaDePdf[],
  renglon: NombresAlMargen["renglon"],
  ocupados: ReadonlyMap<number, unknown> | null,
): number {
  let i = dondeEsta(lineas, renglon);
  const sigueElDeAntes = () => {
    const [anterior, linea] = [lineas[i - 1]!, lineas[i]!];
    return (
      anterior.tam === linea.tam &&
      !acabaElParrafo(anterior, linea) &&
      !hayPuntoYAparte(lineas, i - 1, margenDerecho(lineas, anterior))
    );
  };
  while (i > 0 && lineas[i]!.alLado) i -= 1;
  const fila = ocupados ? primeraFila(lineas, i, ocupados) : i;
  if (fila < i) return fila;
  if (!ocupados || (i > 0 && empiezaFrase(lineas[i - 1]!, lineas[i]!))) return Math.max(0, i);
  while (i > 0 && !ocupados.has(i) && (lineas[i]!.alLado || sigueElDeAntes())) i -= 1;
  return Math.max(0, i);
}
