import type { IntentoCorregido, IntentoDeOposicion } from "../../bridge/contrato/oposiciones.ts";
import { ErrorDeUso } from "../../comun/errores.ts";
import type { ComoFue } from "../../comun/oposiciones/notas.ts";
import { consultarTodas, insertarFila } from "../datos/index.ts";

export interface RespuestaCorregida {
  readonly pregunta: string;
  readonly tema: string | null;
  readonly como: ComoFue;
}

type Cuentas = Pick<IntentoCorregido, "aciertos" | "errores" | "blancos" | "nota">;

interface IntentoNuevo extends Cuentas {
  readonly oposicion: string;
  readonly que: IntentoDeOposicion["que"] | IntentoCorregido["que"];
  readonly referencia: string;
  readonly minutos: number | null;
}

export function guardarIntento(intento: IntentoNuevo, respuestas: readonly RespuestaCorregida[]): void {
  const { aciertos, errores, blancos } = intento;
  if (aciertos + errores + blancos === 0) throw new ErrorDeUso("Un intento sin ninguna pregunta no se guarda.");
  const intento_id = insertarFila("oposicion_intentos", { ...intento });
  for (const { pregunta, tema, como } of respuestas) {
    insertarFila("oposicion_respuestas", { intento_id, pregunta, tema, como });
  }
}

export interface UltimoIntento {
  readonly referencia: string;
  readonly nota: number | null;
  readonly cuando: string;
}

/** El último de cada examen o supuesto. Por su número: uno hecho con el reloj adelantado sería el último un año entero. */
export const ultimosIntentos = (oposicion: string, que: "examen" | "supuesto"): ReadonlyMap<string, UltimoIntento> =>
  new Map(
    consultarTodas<UltimoIntento>(
      `SELECT referencia, nota, creado_en AS cuando, max(id) FROM oposicion_intentos
       WHERE oposicion = ? AND que = ? GROUP BY referencia`,
      oposicion,
      que,
    ).map(({ referencia, nota, cuando }) => [referencia, { referencia, nota, cuando }]),
  );

interface TestsDeUnTema {
  readonly tema: string;
  readonly tests: number;
  readonly respondidas: number;
  readonly acertadas: number;
  readonly ultimo: string;
}

export const testsPorTema = (oposicion: string): TestsDeUnTema[] =>
  consultarTodas(
    `SELECT referencia AS tema, count(*) AS tests, sum(aciertos + errores + blancos) AS respondidas,
       sum(aciertos) AS acertadas, max(creado_en) AS ultimo
     FROM oposicion_intentos WHERE oposicion = ? AND que = 'tema' GROUP BY referencia`,
    oposicion,
  );

/**
 * Lo contestado de cada tema. Lo que se repite practicando fallos no suma: haría subir el tema por saberse de memoria
 * cuatro preguntas. De los tests que se guardaron sin sus respuestas sólo se sabe el total.
 */
export const respuestasPorTema = (oposicion: string): { tema: string; respondidas: number; acertadas: number }[] =>
  consultarTodas(
    `SELECT tema, sum(respondidas) AS respondidas, sum(acertadas) AS acertadas FROM (
       SELECT r.tema, count(*) AS respondidas, sum(r.como = 'bien') AS acertadas
       FROM oposicion_intentos i JOIN oposicion_respuestas r ON r.intento_id = i.id
       WHERE i.oposicion = @oposicion AND i.que <> 'fallos' AND r.tema IS NOT NULL GROUP BY r.tema
       UNION ALL
       SELECT referencia, aciertos + errores + blancos, aciertos FROM oposicion_intentos i
       WHERE oposicion = @oposicion AND que = 'tema'
         AND NOT EXISTS (SELECT 1 FROM oposicion_respuestas r WHERE r.intento_id = i.id)
     ) GROUP BY tema`,
    { oposicion },
  );

/** Las que la última vez no salieron bien, desde la que hace más que se vio. */
export const ultimosFallos = (oposicion: string): { pregunta: string; tema: string | null }[] =>
  consultarTodas(
    `SELECT r.pregunta, r.tema FROM (
       SELECT min(r.id) AS primera, max(r.id) AS ultima
       FROM oposicion_intentos i JOIN oposicion_respuestas r ON r.intento_id = i.id
       WHERE i.oposicion = ? GROUP BY r.pregunta
     ) JOIN oposicion_respuestas r ON r.id = ultima
     WHERE r.como <> 'bien' ORDER BY primera`,
    oposicion,
  );

export const yaContestadas = (oposicion: string): ReadonlySet<string> =>
  new Set(
    consultarTodas<{ pregunta: string }>(
      `SELECT DISTINCT r.pregunta FROM oposicion_intentos i JOIN oposicion_respuestas r ON r.intento_id = i.id
       WHERE i.oposicion = ?`,
      oposicion,
    ).map(({ pregunta }) => pregunta),
  );
