import { contestar } from "../../pruebas/puenteDePrueba.ts";
import { type Examen, examenes } from "../../bridge/contrato/examenes.ts";
import type { EstadisticaDeTema } from "../../bridge/contrato/progreso.ts";
import { type FiltroDelBanco, type PreguntaDelBanco, preguntas } from "../../bridge/contrato/preguntas.ts";

// Un núcleo de mentira con un banco de 20.000 preguntas y unas cuantas notas. Las pruebas manejan desde fuera lo que
// contesta.

const NIVELES = ["recordar", "comprender", "aplicar"] as const;

const pregunta = (id: number): PreguntaDelBanco => ({
  id,
  asignatura_id: 1,
  estudio_id: 1,
  tema_id: 1,
  apunte_id: null,
  fuente_id: null,
  tipo: "test",
  enunciado: `¿Qué pasa en el caso ${id}?`,
  opciones: ["Se libera calor", "Se absorbe calor", "No pasa nada", "Depende de la presión"],
  correcta: "0",
  explicacion: "La reacción es exotérmica.",
  cita_origen: "Al formarse el enlace se libera energía.",
  nivel_bloom: NIVELES[id % 3]!,
  dificultad: 3,
  origen: "ia",
  revisada: 1,
  revisor_nota: null,
  veredicto: "aceptar",
  sin_revisar: 0,
  lote_id: null,
  activa: 1,
  reportada: 0,
  motivo_reporte: null,
  veces_usada: 0,
  veces_acertada: 0,
  creado_en: "2026-03-01 10:00:00",
  editada_en: null,
  enunciado_en: null,
  en_estado: null,
  tema_titulo: "El enlace",
  asignatura_nombre: "Química",
  tarjeta: "ninguna",
});

const enElBanco = Array.from({ length: 20_000 }, (_, i) => pregunta(20_000 - i));

/** Lo que se puede mover desde una prueba. */
export const nucleo = {
  /** Lo que se ha pedido del banco, en orden. */
  pedidas: [] as FiltroDelBanco[],
  /** Lo buscado en cada una que ya ha vuelto. */
  contestadas: [] as (string | null | undefined)[],
  /** Lo que tarda cada lista, según lo buscado. */
  tarda: {} as Record<string, number>,
  /** Con un texto, la siguiente petición del banco falla con él. */
  falla: null as string | null,
  editar: null as string | null,
  examenAMedias: false,
};

contestar(preguntas.listar, async (filtro = {}) => {
  nucleo.pedidas.push(filtro);
  const { texto, soloCuarentena, soloReportadas } = filtro;
  await new Promise((seguir) => setTimeout(seguir, nucleo.tarda[texto ?? ""] ?? 0));
  nucleo.contestadas.push(texto);
  const { falla } = nucleo;
  nucleo.falla = null;
  if (falla !== null) throw new Error(falla);
  if (soloCuarentena || soloReportadas) return [];
  return enElBanco.filter(({ enunciado }) => enunciado.includes(texto ?? "")).slice(0, 500);
});
contestar(preguntas.editar, () => {
  if (nucleo.editar !== null) throw new Error(nucleo.editar);
});
contestar(preguntas.cuantas, () => enElBanco.length);
contestar(preguntas.cuantasEnTemas, () => enElBanco.length);

const tema = (datos: Partial<EstadisticaDeTema> & { readonly titulo: string }): EstadisticaDeTema => {
  const { aciertos = 0, total = 8 } = datos;
  return {
    tema_id: 1,
    asignatura_id: 1,
    aciertos,
    total,
    dominio: total < 4 ? null : aciertos / total,
    tendencia: null,
    recientes: { aciertos, total },
    anteriores: { aciertos: 0, total: 0 },
    dominio_del_tema: { dominado: false, falta: ["aciertos"], tarjetas: 0, maduras: 0, olvidos_recientes: 0 },
    ...datos,
  };
};

const aMedias = { id: 9, titulo: "Parcial", estado: "en_curso", modo: "examen" } as Examen;
contestar(examenes.enCurso, () => (nucleo.examenAMedias ? aMedias : null));
contestar(examenes.listar, () => []);
contestar(examenes.evolucion, () =>
  [6.3, 6.4, 6.3, 6.4].map((nota, i) => ({
    examen_id: i + 1,
    titulo: `Examen ${i + 1}`,
    fecha: `2026-03-${10 + i} 10:00:00`,
    nota,
    asignatura_nombre: "Química",
  })),
);
contestar(examenes.radar, () => [
  tema({ titulo: "El enlace", tema_id: 1, aciertos: 7 }),
  tema({ titulo: "El átomo", tema_id: 2, aciertos: 2 }),
  tema({ titulo: "Sin tema", tema_id: null, asignatura_id: null, aciertos: 4 }),
  tema({ titulo: "Equilibrio", tema_id: 3, aciertos: 3, total: 3 }),
]);
contestar(examenes.calor, () => ({
  semanas: ["2026-03-02", "2026-03-09"],
  filas: Array.from({ length: 13 }, (_, i) => ({
    tema_id: i + 1,
    titulo: `Tema ${i + 1}`,
    celdas: [
      { aciertos: i === 1 ? 0 : 3, total: 4 },
      { aciertos: 0, total: i === 0 ? 3 : 0 },
    ],
  })),
}));
contestar(examenes.temarioDominadoDelCurso, () => [
  { id: 1, nombre: "Química", temario: { temas: 3, dominados: 1, titulos: ["El enlace"] } },
  { id: 2, nombre: "Latín", temario: { temas: 0, dominados: 0, titulos: [] } },
]);
