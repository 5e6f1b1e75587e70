import { leerNivelMcer, type NivelMcer } from "../../../comun/idioma.ts";
import { consultarTodas, consultarUna, ejecutar, insertarFila } from "../../datos/index.ts";
import { itemsDeLaRonda } from "./escalones.ts";
import { itemDelBanco } from "./preguntas/index.ts";

export interface PruebaGuardada {
  readonly id: number;
  readonly terminada_en: string | null;
  readonly nivel_ronda: string;
  readonly ronda: number;
  /** Los niveles de las rondas hasta ahora: «B1,B2». */
  readonly escalones_vistos: string;
}

interface FilaDeItem {
  readonly clave: string;
  readonly ronda: number;
  readonly elegida: number | null;
  readonly acertada: number | null;
}

export const obtenerPrueba = (id: number): PruebaGuardada | null =>
  consultarUna<PruebaGuardada>("SELECT * FROM ingles_prueba WHERE id = ?", id);

export const pruebaAbierta = (): PruebaGuardada | null =>
  consultarUna<PruebaGuardada>(
    "SELECT * FROM ingles_prueba WHERE terminada_en IS NULL AND abandonada = 0 ORDER BY id DESC LIMIT 1",
  );

export const nivelDeLaRonda = ({ nivel_ronda }: PruebaGuardada): NivelMcer => leerNivelMcer(nivel_ronda) ?? "B1";

export const nivelesVistos = ({ escalones_vistos }: PruebaGuardada): NivelMcer[] =>
  escalones_vistos.split(",").flatMap((nivel) => leerNivelMcer(nivel) ?? []);

const pruebasTerminadas = (): number =>
  consultarUna<{ cuantas: number }>("SELECT count(*) AS cuantas FROM ingles_prueba WHERE terminada_en IS NOT NULL")!
    .cuantas;

export function ponerItemsDeLaRonda(prueba: number, nivel: NivelMcer, ronda: number): void {
  for (const { clave, area } of itemsDeLaRonda(nivel, pruebasTerminadas())) {
    insertarFila("ingles_prueba_items", { prueba_id: prueba, ronda, clave, nivel, area });
  }
}

/** Las preguntas puestas, en su orden. Una que ya no esté en el programa deja de contar. */
export const itemsPuestos = (prueba: number) =>
  consultarTodas<FilaDeItem>(
    "SELECT clave, ronda, elegida, acertada FROM ingles_prueba_items WHERE prueba_id = ? ORDER BY id",
    prueba,
  ).flatMap(({ clave, ronda, elegida, acertada }) => {
    const item = itemDelBanco(clave);
    return item ? [{ item, ronda, elegida, acertada: acertada === 1 }] : [];
  });

/** Falso si no es de esa prueba o ya estaba contestada: una respuesta no se cambia. */
export const apuntarRespuesta = (
  prueba: number,
  clave: string,
  respuesta: { readonly elegida: number; readonly acertada: boolean; readonly fecha: string },
): boolean =>
  ejecutar(
    `UPDATE ingles_prueba_items SET elegida = ?, acertada = ?, contestada_en = ?
     WHERE prueba_id = ? AND clave = ? AND elegida IS NULL`,
    respuesta.elegida,
    respuesta.acertada,
    respuesta.fecha,
    prueba,
    clave,
  ).cambios > 0;
