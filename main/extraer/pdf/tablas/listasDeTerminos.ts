import { vaEntreComillas } from "../renglones/letraDeMaquina.ts";
import type { LineaDePdf } from "../renglones/linea.ts";
import type { CeldaDePdf, Fila } from "./filas.ts";

/** Los dos nombres de una opción van tan juntos como los renglones de una frase, en letras. */
const SEGUIDOS = 1.3;

/** Lo que se dice de algo, y no otro trozo de un programa ni la clase de una función. */
const FRASE = /^\p{L}[\p{L},’'-]*(?: \S+){2}/u;

/**
 * Las filas de una lista de opciones, cada una con lo que hace al lado, que no son las de una tabla: en una celda no cabe un
 * programa, con cada línea en la suya, ni «-q» y «--quiet», uno debajo de otro, son dos filas. Si lo es alguna, lo son todas las
 * que empiezan donde ella.
 */
export function buscarListasDeTerminos(filas: readonly Fila[]): (fila: Fila) => boolean {
  const listas = filas.filter((fila, i) => esUnPar(fila) && (llevaUnEjemplo(fila) || tieneOtroNombre(filas, i)));
  return (fila) => esUnPar(fila) && listas.some((otra) => estanALaPar(fila, otra));
}

const esUnPar = ({ celdas: [nombre, explicacion, otra] }: Fila): boolean =>
  explicacion !== undefined && !otra && !nombre!.lineas[1] && explicacion.lineas[0]!.paso === null;

const estanALaPar = (fila: Fila, otra: Fila): boolean =>
  fila.celdas.every(({ x, lineas }, i) => Math.abs(x - otra.celdas[i]!.x) < 0.1 * lineas[0]!.tam);

/** Lo que cuelga al lado de un texto puede haberse tomado por un rótulo suyo, y no por un nombre de un programa: «‘-q’». */
const esUnNombre = ({ paso, piezas = [] }: LineaDePdf): boolean =>
  paso !== null || (piezas.length > 0 && piezas.every(({ fija, texto }) => fija || /^[‘’]$/.test(texto)));

/** Un programa entra más que la frase que lo anuncia; una orden sola, al lado de lo que no es de ninguno, puede ser de la frase. */
function llevaUnEjemplo({ celdas }: Fila): boolean {
  const [nombre, explicacion] = celdas as [CeldaDePdf, CeldaDePdf];
  const deEjemplo = explicacion.lineas.filter(({ paso, x, tam }) => paso !== null && x > explicacion.x + tam);
  const bastan = esUnNombre(nombre.lineas[0]!) ? 1 : 2;
  return deEjemplo.length >= bastan && FRASE.test(explicacion.lineas[0]!.texto);
}

function tieneOtroNombre(filas: readonly Fila[], i: number): boolean {
  const [deAntes, otroNombre, fila] = [filas[i - 2], filas[i - 1], filas[i]!];
  const [linea, sobra] = otroNombre?.celdas.length === 1 ? otroNombre.celdas[0]!.lineas : [];
  if (!otroNombre || !linea || sobra || !FRASE.test(fila.celdas[1]!.lineas[0]!.texto)) return false;
  const nombre = fila.celdas[0]!.lineas[0]!;
  const salto = otroNombre.abajo - fila.arriba;
  return (
    esUnNombre(linea) &&
    esUnNombre(nombre) &&
    Math.abs(linea.x - nombre.x) < 0.1 * nombre.tam &&
    salto > 0 &&
    salto < SEGUIDOS * nombre.tam &&
    (!deAntes || deAntes.abajo - otroNombre.arriba > 1.2 * salto)
  );
}

/** El nombre de algo de un programa, y debajo lo que es, como si no cupiera a su lado. */
export function conLoSuyoDebajo([nombre, explicacion, ...demas]: readonly LineaDePdf[]): readonly LineaDePdf[] | null {
  if (!nombre || !explicacion || !esUnNombre(nombre)) return null;
  const { fin, x, texto, piezas = [] } = nombre;
  const paso = nombre.paso ?? (vaEntreComillas(piezas) ? null : (fin - x) / texto.length);
  return [{ ...nombre, paso, esDeIndice: false }, { ...explicacion, alLado: false }, ...demas];
}
