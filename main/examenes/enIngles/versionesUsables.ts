import type { NivelMcer } from "../../../comun/idioma.ts";
import { leerLista } from "../../../comun/objetos.ts";
import { consultarTodas } from "../../datos/index.ts";
import { nivelesHasta } from "./version.ts";

export interface VersionInglesa {
  readonly enunciado: string;
  readonly opciones: readonly string[];
}

/** De las preguntas dadas, las que se pueden hacer en inglés sin pasar de un nivel; sus opciones van en el mismo orden. */
export function versionesInglesasUsables(preguntas: readonly number[], techo: NivelMcer): Map<number, VersionInglesa> {
  const filas = consultarTodas<{ id: number; enunciado: string; opciones_en: string | null; opciones: string | null }>(
    `SELECT id, enunciado_en AS enunciado, opciones_en, opciones FROM preguntas
     WHERE id IN (SELECT value FROM json_each(?)) AND enunciado_en IS NOT NULL AND en_estado IN ('dentro', 'aceptada')
       AND en_techo IN (SELECT value FROM json_each(?))`,
    JSON.stringify(preguntas),
    JSON.stringify(nivelesHasta(techo)),
  );
  return new Map(
    filas.flatMap(({ id, enunciado, opciones_en, opciones }): [number, VersionInglesa][] => {
      const inglesas = leerLista(opciones_en).map(String);
      const casan = inglesas.length >= 2 && inglesas.length === leerLista(opciones).length;
      return casan ? [[id, { enunciado, opciones: inglesas }]] : [];
    }),
  );
}
