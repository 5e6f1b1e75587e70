import { AlmacenDeBorradores, usarBorrador } from "../almacenes/index.ts";

interface TarjetaAMedias {
  readonly anverso: string;
  readonly reverso: string;
  /** Como en los desplegables: el número escrito, o vacío. */
  readonly asignatura: string;
  readonly tema: string;
}

const CLAVE = "tarjeta-a-mano";
const EN_BLANCO: TarjetaAMedias = { anverso: "", reverso: "", asignatura: "", tema: "" };

/** Si no hay ninguna a medias, la nueva es de `asignatura`. */
export const usarTarjetaAMedias = (asignatura: number | null) =>
  usarBorrador(CLAVE, asignatura === null ? EN_BLANCO : { ...EN_BLANCO, asignatura: String(asignatura) });

export const usarHayTarjetaAMedias = (): boolean =>
  AlmacenDeBorradores(({ borradores }) => {
    const { anverso, reverso } = (borradores[CLAVE] as TarjetaAMedias | undefined) ?? EN_BLANCO;
    return (anverso + reverso).trim() !== "";
  });
