import type { Prevision, PrevisionDeExamen, TemaPrevisto } from "../../../bridge/contrato/prevision.ts";
import { fuentesDeEntonces } from "../../biblioteca/index.ts";
import { temasDeAsignatura } from "../../cursos/index.ts";
import { consultarTodas, consultarUna, insertarFila } from "../../datos/index.ts";
import { escribirResultado, leerResultadoDePrevision, type ResultadoDePrevision } from "./leerResultadoDePrevision.ts";

interface PrevisionNueva {
  readonly asignatura: number;
  readonly curso: number;
  readonly resultado: ResultadoDePrevision;
  readonly fuentes: number;
  readonly avisos: number;
  readonly citasTiradas: number;
  readonly modelo: string;
  readonly centimos: number;
  readonly sola: boolean;
}

export const guardarPrevision = ({ asignatura, curso, resultado, ...nueva }: PrevisionNueva): number =>
  insertarFila("previsiones_examen", {
    asignatura_id: asignatura,
    estudio_id: curso,
    resultado: escribirResultado(resultado),
    fuentes: nueva.fuentes,
    avisos: nueva.avisos,
    citas_tiradas: nueva.citasTiradas,
    modelo: nueva.modelo,
    coste_centimos: nueva.centimos,
    hecha_sola: Number(nueva.sola),
    evento_id: resultado.examen?.eventoId ?? null,
  });

interface Fila {
  readonly id: number;
  readonly asignatura_id: number;
  readonly resultado: string;
  readonly fuentes: number;
  readonly avisos: number;
  readonly citas_tiradas: number;
  readonly modelo: string | null;
  readonly coste_centimos: number | null;
  readonly creado_en: string;
  readonly hecha_sola: 0 | 1;
}

function vistaDePrevision({ resultado, ...fila }: Fila): Prevision {
  const { fuentesTotal, fuentesEnteras, recortado, ...leido } = leerResultadoDePrevision(resultado);
  const citadas = leido.temas.flatMap(({ conceptos }) =>
    conceptos.flatMap(({ citas }) => citas.map(({ fuente_id }) => fuente_id)),
  );
  return {
    ...leido,
    id: fila.id,
    temas: soltarCitas(leido.temas, fuentesDeEntonces(citadas, fila.creado_en)),
    temasQueNoEntran: temasDeAsignatura(fila.asignatura_id)
      .filter(({ entra_examen }) => entra_examen === 0)
      .map(({ id }) => id),
    fuentes: fila.fuentes,
    avisos: fila.avisos,
    ficherosNuevos: ficherosDesde(fila),
    citasTiradas: fila.citas_tiradas,
    fuentesTotal: leido.formaVieja ? null : fuentesTotal,
    fuentesEnteras: leido.formaVieja ? null : fuentesEnteras,
    recortado: leido.formaVieja ? null : recortado,
    hechaSola: fila.hecha_sola === 1,
    modelo: fila.modelo,
    costeCentimos: fila.coste_centimos,
    creadoEn: fila.creado_en,
  };
}

const ficherosDesde = ({ asignatura_id, creado_en }: Pick<Fila, "asignatura_id" | "creado_en">): number =>
  consultarUna<{ n: number }>(
    "SELECT COUNT(*) AS n FROM fuentes WHERE asignatura_id = ? AND estado = 'lista' AND creado_en > ?",
    asignatura_id,
    creado_en,
  )!.n;

/** Una cita de un fichero que ya no está conserva sus palabras, pero no lleva a ninguno: su número puede ser de otro. */
export const soltarCitas = (temas: readonly TemaPrevisto[], siguen: ReadonlySet<number>): TemaPrevisto[] =>
  temas.map((tema) => ({
    ...tema,
    conceptos: tema.conceptos.map((concepto) => ({
      ...concepto,
      citas: concepto.citas.map((cita) =>
        cita.fuente_id < 0 || siguen.has(cita.fuente_id) ? cita : { ...cita, fuente_id: 0 },
      ),
    })),
  }));

const ver = (condicion: string, id: number): Prevision | null => {
  const fila = consultarUna<Fila>(`SELECT * FROM previsiones_examen WHERE ${condicion}`, id);
  return fila && vistaDePrevision(fila);
};

export const obtenerPrevision = (id: number) => ver("id = ?", id);

/** La última que se guardó: por su hora, una hecha con el reloj adelantado taparía todas las que se paguen después. */
export const ultimaPrevision = (asignatura: number) => ver("asignatura_id = ? ORDER BY id DESC LIMIT 1", asignatura);

/** El número de un examen borrado se vuelve a dar: lo guardado antes de que existiera es de otro. */
const DE_SU_EXAMEN = `p.hecha_sola = 1 AND p.asignatura_id = e.asignatura_id AND p.creado_en >= e.creado_en`;

/** `desde` es un momento UTC como los que guarda la base. No cuentan las que se hicieron con el reloj adelantado. */
export const hayPrevisionDesde = (asignatura: number, desde: string): boolean =>
  consultarUna(
    "SELECT 1 FROM previsiones_examen WHERE asignatura_id = ? AND creado_en BETWEEN ? AND datetime('now')",
    asignatura,
    desde,
  ) !== null;

export const previsionSolaHecha = (evento: number): boolean =>
  consultarUna(
    `SELECT 1 FROM eventos e JOIN previsiones_examen p ON p.evento_id = e.id WHERE e.id = ? AND ${DE_SU_EXAMEN}`,
    evento,
  ) !== null;

/** Los exámenes de un curso que ya tienen la suya, hecha sin pedirla; la más reciente, primero. */
export const previsionesSolas = (curso: number): PrevisionDeExamen[] =>
  consultarTodas(
    `SELECT p.evento_id AS eventoId, p.asignatura_id AS asignaturaId, MAX(p.creado_en) AS creadoEn
     FROM previsiones_examen p JOIN eventos e ON e.id = p.evento_id
     WHERE p.estudio_id = ? AND ${DE_SU_EXAMEN}
     GROUP BY p.evento_id, p.asignatura_id ORDER BY creadoEn DESC, eventoId LIMIT 50`,
    curso,
  );
