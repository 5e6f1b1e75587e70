import type { Tarjeta, TarjetaQueSeResiste } from "../../bridge/contrato/repaso.ts";
import { esCursoDeEjemplo } from "../cursos/index.ts";
import { consultarTodas, consultarUna } from "../datos/index.ts";
import { obtenerTarjeta, TARJETA_VIVA } from "../tarjetas/index.ts";
import { deFamiliasEncendidas } from "./familias.ts";
import { fueraDelExamen, TARJETA_DEL_CURSO } from "./mazos.ts";

const FALLOS_PARA_RESISTIRSE = 3;
const ACIERTOS_PARA_SOLTARSE = 2;
const MAXIMO = 60;
const POR_SESION = 20;

type Resistencia = Pick<TarjetaQueSeResiste, "id" | "veces" | "enExamenes" | "ultimoFallo" | "aciertosDesde">;

/**
 * Los olvidos en el repaso y los fallos en exámenes de cada tarjeta. Un examen cuenta cuando se termina: sus respuestas se
 * guardan al montarlo, que puede ser días antes. El «+» y los «CROSS JOIN» evitan los índices, que aquí obligan a leer los
 * repasos y las respuestas salteados.
 */
const FALLOS = `SELECT tarjeta_id AS tarjeta, COUNT(*) AS veces, 0 AS enExamenes, MAX(creado_en) AS ultimo
    FROM repasos WHERE valoracion = 1 GROUP BY +tarjeta_id
    UNION ALL
    SELECT c.id, COUNT(*), COUNT(*), MAX(COALESCE(e.terminado_en, r.creado_en))
    FROM respuestas r CROSS JOIN examenes e ON e.id = r.examen_id CROSS JOIN tarjetas c ON c.pregunta_id = r.pregunta_id
    WHERE r.correcta = 0 GROUP BY c.id`;

/** Cada tarjeta que vino a relevar a otra, con todas las de antes, que le dejan sus fallos. */
const RELEVOS = `SELECT id, tarjeta_anterior_id FROM tarjetas WHERE tarjeta_anterior_id IS NOT NULL
    UNION ALL
    SELECT relevos.tarjeta, antes.tarjeta_anterior_id FROM relevos JOIN tarjetas antes ON antes.id = relevos.anterior
    WHERE antes.tarjeta_anterior_id IS NOT NULL`;

/**
 * Lo que se escapa una y otra vez y aún no se ha vuelto a aprender, lo peor delante. Las tarjetas se miran al final: casi
 * ninguna llega a tantos fallos, y buscarlas todas cuesta más que contarlos.
 */
function buscarLasQueResisten(curso: number | null, cuantas: number): Resistencia[] {
  const familias = esCursoDeEjemplo(curso) ? "0" : `${TARJETA_VIVA} AND ${deFamiliasEncendidas()}`;
  const candidatas = consultarTodas<Omit<Resistencia, "aciertosDesde">>(
    `WITH RECURSIVE fallos AS MATERIALIZED (${FALLOS}), relevos(tarjeta, anterior) AS (${RELEVOS}),
       falladas AS (
         SELECT tarjeta, SUM(veces) AS veces, SUM(enExamenes) AS enExamenes, MAX(ultimo) AS ultimoFallo
         FROM (SELECT * FROM fallos UNION ALL
               SELECT relevos.tarjeta, veces, enExamenes, ultimo FROM relevos JOIN fallos ON fallos.tarjeta = anterior)
         GROUP BY tarjeta HAVING SUM(veces) >= ${FALLOS_PARA_RESISTIRSE}
       )
     SELECT id, veces, enExamenes, ultimoFallo FROM falladas CROSS JOIN tarjetas ON id = tarjeta
     WHERE ${TARJETA_DEL_CURSO} AND ${fueraDelExamen(curso)} OR ${familias}
     ORDER BY veces DESC, ultimoFallo DESC, id LIMIT @candidatas`,
    { curso, candidatas: 4 * cuantas },
  );
  const resisten: Resistencia[] = [];
  for (const tarjeta of candidatas) {
    if (resisten.length === cuantas) break;
    const aciertosDesde = contarAciertos(tarjeta.id, tarjeta.ultimoFallo);
    if (aciertosDesde < ACIERTOS_PARA_SOLTARSE) resisten.push({ ...tarjeta, aciertosDesde });
  }
  return resisten;
}

export const loQueSeResiste = (curso: number | null): TarjetaQueSeResiste[] =>
  buscarLasQueResisten(curso, MAXIMO).flatMap((resistencia) => {
    const tarjeta = obtenerTarjeta(resistencia.id);
    return tarjeta ? { ...tarjeta, ...resistencia } : [];
  });

export const sesionQueSeResiste = (curso: number | null): Tarjeta[] =>
  buscarLasQueResisten(curso, POR_SESION).flatMap(({ id }) => obtenerTarjeta(id) ?? []);

/** Con `CROSS JOIN` se buscan los de la tarjeta; si no, se recorre todo lo contestado desde su último fallo. */
function contarAciertos(id: number, ultimoFallo: string): number {
  return consultarUna<{ n: number }>(
    `WITH RECURSIVE cadena(id, anterior, pregunta) AS (
       SELECT id, tarjeta_anterior_id, pregunta_id FROM tarjetas WHERE id = @id
       UNION ALL
       SELECT t.id, t.tarjeta_anterior_id, t.pregunta_id FROM cadena JOIN tarjetas t ON t.id = cadena.anterior
     )
     SELECT (SELECT COUNT(*) FROM cadena CROSS JOIN repasos r ON r.tarjeta_id = cadena.id
             WHERE r.valoracion > 1 AND r.creado_en > @ultimoFallo)
          + (SELECT COUNT(*) FROM cadena CROSS JOIN respuestas r ON r.pregunta_id = cadena.pregunta
             CROSS JOIN examenes e ON e.id = r.examen_id
             WHERE r.correcta = 1 AND COALESCE(e.terminado_en, r.creado_en) > @ultimoFallo) AS n`,
    { id, ultimoFallo },
  )!.n;
}
