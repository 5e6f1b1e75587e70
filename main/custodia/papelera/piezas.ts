import { ErrorDeUso } from "../../../comun/errores.ts";
import { esObjeto, valorDeJson } from "../../../comun/objetos.ts";
import { consultarTodas, TABLAS_CON_PAPELERA } from "../../datos/index.ts";
import { esquemaDeTabla } from "./esquemaDeTabla.ts";
import { YA_NO_ESTA } from "./lotes.ts";
import type { Datos } from "./palabras.ts";

/** Algo borrado, con todo lo que hace falta para devolverlo a su sitio. */
export interface Pieza {
  readonly clave: string;
  readonly tabla: string;
  /** El número que tenía; puede volver con otro. */
  readonly id: number;
  readonly borradoEn: string;
  readonly datos: Datos;
  /** Las filas que colgaban de ella y se quedaron sueltas: {"tabla.columna": [ids]}. */
  readonly enlaces: Datos | null;
}

export const clavePieza = (tabla: string, id: number) => `${tabla}:${id}`;

const DANADA = "La copia de la papelera está dañada y no se puede leer. Se puede vaciar.";
const YA_NO_SE_GUARDA = "Esto se borró de una parte de ORVELA que ya no guarda así sus datos, y no se puede devolver.";
const DOS_IGUALES =
  "En este borrado hay dos cosas distintas con la misma referencia interna, y no se puede saber cuál devolver.";

interface FilaDePapelera {
  readonly tabla: string;
  readonly fila_id: number;
  readonly datos_json: string;
  readonly enlaces: string | null;
  readonly borrado_en: string;
}

export function leerPiezas(lote: number): Map<string, Pieza> {
  const filas = consultarTodas<FilaDePapelera>("SELECT * FROM papelera WHERE lote = ? ORDER BY id", lote);
  if (filas.length === 0) throw new ErrorDeUso(YA_NO_ESTA);
  const guardado = new Map<string, string>();
  const piezas = new Map<string, Pieza>();
  for (const { tabla, fila_id: id, datos_json, enlaces, borrado_en: borradoEn } of filas) {
    if (!TABLAS_CON_PAPELERA.includes(tabla) || esquemaDeTabla(tabla).columnas.size === 0) {
      throw new ErrorDeUso(`${YA_NO_SE_GUARDA} Se puede vaciar.`);
    }
    const datos = leerODecirQueEstaDanada(datos_json);
    if (datos["id"] !== id) throw new ErrorDeUso(DANADA);
    const clave = clavePieza(tabla, id);
    if (piezas.has(clave)) {
      if (guardado.get(clave) === datos_json) continue;
      throw new ErrorDeUso(`${DOS_IGUALES} Se puede vaciar.`);
    }
    guardado.set(clave, datos_json);
    const suyos = enlaces === null ? null : leerODecirQueEstaDanada(enlaces);
    piezas.set(clave, { clave, tabla, id, borradoEn, datos, enlaces: suyos });
  }
  return piezas;
}

function leerODecirQueEstaDanada(json: string): Datos {
  const valor = valorDeJson(json);
  if (!esObjeto(valor)) throw new ErrorDeUso(DANADA);
  return valor;
}

/** Las claves de las piezas del mismo lote a las que apunta una. */
export const padresEnElLote = ({ tabla, datos }: Pieza, piezas: ReadonlyMap<string, Pieza>): string[] =>
  esquemaDeTabla(tabla).claves.flatMap(({ padre, columna, destino }) => {
    const valor = datos[columna];
    const clave = destino === "id" && typeof valor === "number" ? clavePieza(padre, valor) : "";
    return piezas.has(clave) ? [clave] : [];
  });

/** Cada una detrás de aquello de lo que cuelga. Un círculo se corta donde se vuelve a encontrar la misma. */
export function ordenarPiezas(piezas: ReadonlyMap<string, Pieza>): Pieza[] {
  const vistas = new Set<string>();
  const ordenadas: Pieza[] = [];
  const colocar = (clave: string) => {
    if (vistas.has(clave)) return;
    vistas.add(clave);
    const pieza = piezas.get(clave)!;
    padresEnElLote(pieza, piezas).forEach(colocar);
    ordenadas.push(pieza);
  };
  for (const clave of piezas.keys()) colocar(clave);
  return ordenadas;
}
