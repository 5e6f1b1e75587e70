import type { BloqueDelTemario, EntradaDeLeyenda } from "../../../bridge/contrato/materias.ts";
import { lineasDe } from "../../../comun/texto/lineas.ts";
import { leerApartadoDelTemario } from "./leerApartado.ts";
import type { Linea, Problema } from "./problemas.ts";

export interface TemarioDelModulo {
  readonly bloques: readonly BloqueDelTemario[];
  readonly leyenda: readonly EntradaDeLeyenda[];
}

const DE_LA_LEYENDA = /^\s*- \*\*(\[[^\]]+\])\*\* = (.+)$/;
const BLOQUE = /^## (\d+)\. (.+)$/;
const RESUMEN = /^resumen(?!\p{L})/iu;
const APARTADO = /^### §(\d+\.\d+)\s+(.+)$/;

export function leerTemario(texto: string, problemas: Problema[]): TemarioDelModulo {
  const bloques: (Omit<BloqueDelTemario, "apartados"> & { apartados: BloqueDelTemario["apartados"][number][] })[] = [];
  const leyenda: EntradaDeLeyenda[] = [];
  let bloque: (typeof bloques)[number] | null = null;
  let apartado: { numero: string; titulo: string; linea: number; lineas: Linea[] } | null = null;
  let enElResumen = false;

  const cerrarApartado = () => {
    if (apartado && bloque) {
      bloque.apartados.push(leerApartadoDelTemario({ ...apartado, bloque: bloque.numero }, problemas));
    }
    apartado = null;
  };

  for (const [i, linea] of lineasDe(texto).entries()) {
    const [, clave, que] = (bloques.length === 0 && DE_LA_LEYENDA.exec(linea)) || [];
    const [, numeroDeBloque, tituloDeBloque = ""] = BLOQUE.exec(linea) ?? [];
    const [, numero, titulo = ""] = APARTADO.exec(linea) ?? [];
    if (clave !== undefined && que !== undefined) leyenda.push({ clave, que: que.trim() });
    else if (linea.startsWith("## ")) {
      cerrarApartado();
      enElResumen = numeroDeBloque !== undefined && RESUMEN.test(tituloDeBloque);
      bloque = null;
      if (numeroDeBloque !== undefined && !enElResumen) {
        bloque = { numero: Number(numeroDeBloque), titulo: tituloDeBloque.trim(), apartados: [] };
        bloques.push(bloque);
      }
    } else if (enElResumen) continue;
    else if (numero !== undefined) {
      cerrarApartado();
      if (bloque) apartado = { numero, titulo, linea: i + 1, lineas: [] };
      else problemas.push({ linea: i + 1, frase: `§${numero}: está fuera de cualquier bloque` });
    } else if (linea.trim() === "---") cerrarApartado();
    else apartado?.lineas.push({ numero: i + 1, texto: linea });
  }
  cerrarApartado();
  return { bloques, leyenda };
}
