import type { CambiosDeHito, Etapa, Hito } from "../../../bridge/contrato/rumbo.ts";
import { hoy } from "../../../comun/tiempo/fechas.ts";
import {
  actualizarCampos,
  consultarTodas,
  consultarUna,
  ejecutar,
  enTransaccionDeLaBase,
  insertarFila,
} from "../../datos/index.ts";

export type PasoDeRecorrido = Pick<Hito, "nombre" | "meses"> &
  Partial<Pick<Hito, "etapa" | "que" | "ademas" | "fuente" | "estado">>;

/** Una etapa del mapa como parada. Guarda sus textos: si el mapa cambia, el recorrido sigue diciendo lo que dijo. */
export const pasoDeEtapa = ({ clave, nombre, que, meses, estimado, ademas, fuente }: Etapa): PasoDeRecorrido => ({
  nombre,
  etapa: clave,
  que: estimado ? `${que} La duración es una estimación de preparación, no una norma.` : que,
  meses,
  ademas: ademas ?? null,
  fuente,
});

export const hitosDelRumbo = (rumbo: number): Hito[] =>
  consultarTodas<Hito>("SELECT * FROM hitos WHERE rumbo_id = ? ORDER BY orden, id", rumbo);

export const obtenerHito = (id: number): Hito | null => consultarUna<Hito>("SELECT * FROM hitos WHERE id = ?", id);

/** Va detrás de las que haya. */
export function crearHito(rumbo: number, paso: PasoDeRecorrido): number {
  const orden = (hitosDelRumbo(rumbo).at(-1)?.orden ?? -1) + 1;
  return insertarFila("hitos", { rumbo_id: rumbo, orden, ...paso });
}

export const borrarHito = (id: number): void => void ejecutar("DELETE FROM hitos WHERE id = ?", id);

/** La que se marca como hecha dos veces conserva el día de la primera; la que deja de estarlo lo pierde. */
export function actualizarHito(id: number, cambios: Omit<CambiosDeHito, "id">): void {
  const hecho_en = cambios.estado === "hecho" ? (obtenerHito(id)?.hecho_en ?? hoy()) : null;
  actualizarCampos("hitos", id, cambios.estado === undefined ? cambios : { ...cambios, hecho_en }, [
    "nombre",
    "nota",
    "nota_texto",
    "meses",
    "estado",
    "hecho_en",
  ]);
}

/** En un recorrido, un curso va con una parada como mucho. Sin curso, la suelta. */
export function enlazarHito({ id, rumbo_id, estado }: Hito, curso: number | null): void {
  enTransaccionDeLaBase(() => {
    ejecutar("UPDATE hitos SET estudio_id = NULL WHERE rumbo_id = ? AND estudio_id = ?", rumbo_id, curso);
    ejecutar("UPDATE hitos SET estudio_id = ? WHERE id = ?", curso, id);
    if (curso !== null && estado !== "hecho") actualizarHito(id, { estado: "en curso" });
  });
}
