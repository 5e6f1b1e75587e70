import type { TarjetaDelCurso } from "../../bridge/contrato/repaso.ts";
import { buscarTarjetas } from "../tarjetas/index.ts";
import { fueraDelExamen } from "./mazos.ts";

const MAXIMO = 500;

/** Las del propio curso que no se han quitado, también las apartadas por un tiempo. */
export const listarTarjetas = (curso: number | null, asignatura: number | null): TarjetaDelCurso[] =>
  buscarTarjetas(
    `estudio_id = @curso AND archivada_en IS NULL AND (@asignatura IS NULL OR asignatura_id = @asignatura)
     AND ${fueraDelExamen(curso)}`,
    { curso, asignatura },
    MAXIMO,
  );
