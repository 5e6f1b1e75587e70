import { leerNivelMcer, NIVELES_MCER, type NivelMcer } from "../../../comun/idioma.ts";
import { escribirMarcaDeTiempo } from "../../../comun/tiempo/fechas.ts";
import { fueraDelEjemplo } from "../../cursos/index.ts";
import { consultarTodas, consultarUna } from "../../datos/index.ts";
import { haceDias } from "./historialDeNivel.ts";

export const VENTANA_DE_NIVEL_DIAS = 90;
const VECES_DE_UN_ERROR_VIVO = 3;

/** Lo repasado de las palabras de un nivel. */
export interface EscalonDeRepaso {
  readonly nivel: NivelMcer;
  readonly respuestas: number;
  readonly aciertos: number;
}

export interface DatosDeNivel {
  /** El nivel que se juzga. */
  readonly base: NivelMcer;
  readonly escalones: readonly EscalonDeRepaso[];
  /** Preguntas que se sabía en español y falló por el inglés. */
  readonly fallosDeIdiomaEnExamenes: number;
  readonly patronesDeErrorVivos: number;
  readonly lecturasHechas: number;
}

/** Lo que el estudiante ha hecho en inglés en los últimos meses, fuera del curso de ejemplo. */
export function datosDeNivel(base: NivelMcer, ahora: Date): DatosDeNivel {
  const ventana = { desde: haceDias(ahora, VENTANA_DE_NIVEL_DIAS), hasta: escribirMarcaDeTiempo(ahora) };
  const contar = (tabla: string) =>
    consultarUna<{ cuantos: number }>(`SELECT count(*) AS cuantos FROM ${tabla}`, ventana)!.cuantos;
  return {
    base,
    escalones: escalonesDeRepaso(ventana),
    fallosDeIdiomaEnExamenes: contar(
      `respuestas r JOIN examenes e ON e.id = r.examen_id
       WHERE r.fallo_idioma = 1 AND r.creado_en BETWEEN @desde AND @hasta AND ${fueraDelEjemplo("e.estudio_id")}`,
    ),
    patronesDeErrorVivos: contar(
      `ingles_errores WHERE superado = 0 AND veces >= ${VECES_DE_UN_ERROR_VIVO}
         AND COALESCE(ultima_vez, creado_en) BETWEEN @desde AND @hasta`,
    ),
    // Curso a curso: así usa el índice, y no lee todos los apuntes de años para saber en qué idioma están.
    lecturasHechas: contar(
      `(SELECT id AS curso FROM estudios WHERE es_ejemplo = 0 UNION ALL SELECT NULL)
       CROSS JOIN apuntes ON estudio_id IS curso
       WHERE vigente IN (0, 1) AND creado_en BETWEEN @desde AND @hasta AND idioma = 'en'`,
    ),
  };
}

/** Las demás tarjetas se apartan sin leerlas, y cada una se suma antes de mirar su palabra: son meses de repasos. */
function escalonesDeRepaso(ventana: { readonly desde: string; readonly hasta: string }): EscalonDeRepaso[] {
  const filas = consultarTodas<{ nivel: string; respuestas: number; aciertos: number }>(
    `SELECT upper(trim(v.nivel_mcer)) AS nivel, sum(r.respuestas) AS respuestas, sum(r.aciertos) AS aciertos
     FROM (
       SELECT tarjeta_id, count(*) AS respuestas, sum(valoracion >= 3) AS aciertos FROM repasos
       WHERE creado_en BETWEEN @desde AND @hasta
         AND +tarjeta_id IN (SELECT id FROM tarjetas WHERE vocabulario_id IS NOT NULL) GROUP BY tarjeta_id
     ) r JOIN tarjetas t ON t.id = r.tarjeta_id JOIN vocabulario v ON v.id = t.vocabulario_id
     WHERE t.familia = 'vocabulario' AND ${fueraDelEjemplo("t.estudio_id")} GROUP BY 1`,
    ventana,
  );
  return filas
    .flatMap(({ nivel, ...cuentas }) => {
      const suyo = leerNivelMcer(nivel);
      return suyo ? [{ nivel: suyo, ...cuentas }] : [];
    })
    .toSorted((a, b) => NIVELES_MCER.indexOf(a.nivel) - NIVELES_MCER.indexOf(b.nivel));
}
