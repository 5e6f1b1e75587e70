import { ajustes } from "../../bridge/contrato/ajustes.ts";
import { type Asignatura, asignaturas } from "../../bridge/contrato/asignaturas.ts";
import { type CursoPorMeses, type Evento, type EventoNuevo, eventos } from "../../bridge/contrato/eventos.ts";
import { type ClaseDelHorario, horario } from "../../bridge/contrato/horario.ts";
import { type BloqueDeLaSemana, plan } from "../../bridge/contrato/plan.ts";
import { tareas } from "../../bridge/contrato/tareas.ts";
import { contestar } from "../../pruebas/puenteDePrueba.ts";

// Un núcleo de mentira con un calendario de una semana. Las pruebas manejan desde fuera lo que contesta.

const evento = (id: number, datos: Partial<Evento> & Pick<Evento, "titulo" | "inicio">): Evento => ({
  id,
  asignatura_id: null,
  estudio_id: 1,
  fin: null,
  todo_el_dia: 0,
  tipo: "evento",
  lugar: null,
  descripcion: null,
  origen: "orvela",
  google_id: null,
  calendario_google: null,
  recurrencia_de: null,
  etag: null,
  actualizado_en: null,
  sincronizado_en: null,
  pendiente_de_subir: 0,
  en_conflicto_desde: null,
  borrado_en: null,
  prevision_sola_en: null,
  creado_en: "2026-03-01 10:00:00",
  asignatura_nombre: null,
  asignatura_color: null,
  ...datos,
});

const bloque = (desde: string, hasta: string, titulo: string): BloqueDeLaSemana => ({
  clave: `2026-03-10|${desde}|tarea:1`,
  dia: "2026-03-10",
  desde,
  hasta,
  minutos: 45,
  titulo,
  porque: "Vence el 12/3; dijiste que te llevaría 45 min.",
  asignatura_id: 1,
  asignatura_nombre: "Química",
  asignatura_color: "a2",
  tareaId: 1,
  eventoId: null,
});

const clase: ClaseDelHorario = {
  id: 1,
  asignatura_id: 1,
  dia: 1,
  desde: "09:00",
  hasta: "11:00",
  aula: null,
  asignatura: "Química",
  color: "a2",
};

/** Lo que se puede mover desde una prueba. */
export const nucleo = {
  eventos: [
    evento(1, {
      titulo: "Parcial, temas 1 a 4",
      tipo: "examen",
      inicio: "2026-03-13T01:00:00+01:00", // escrito en Madrid: en Nueva York es la noche del 12
      fin: "2026-03-13T05:00:00+01:00",
      lugar: "x".repeat(300),
      asignatura_id: 1,
      asignatura_nombre: "Química",
      asignatura_color: "a2",
    }),
  ] as Evento[],
  clases: [clase] as ClaseDelHorario[],
  /** Lo último que se ha mandado guardar. */
  guardado: null as unknown,
  /** La hora del bloque que no se puede apuntar. */
  ocupada: "11:00",
};

contestar(ajustes.escribir, () => {});
contestar(eventos.entre, () => nucleo.eventos);
contestar(eventos.crear, (nuevo: EventoNuevo) => {
  nucleo.guardado = nuevo;
  const id = nucleo.eventos.length + 1;
  nucleo.eventos = [
    ...nucleo.eventos,
    evento(id, { titulo: nuevo.titulo, inicio: nuevo.inicio, fin: nuevo.fin ?? null }),
  ];
  return id;
});
contestar(eventos.editar, (_id, cambios) => {
  nucleo.guardado = cambios;
  return 0;
});
contestar(eventos.huecos, () => null);
contestar(eventos.loDelExamen, () => null);
contestar(eventos.curso, (): CursoPorMeses => ({
  rango: {
    desde: "2026-03",
    hasta: "2026-04",
    meses: ["2026-03", "2026-04"],
    inicio: "curso",
    fin: "curso",
    recortado: false,
  },
  meses: ["2026-03", "2026-04"].map((mes) => ({
    mes,
    examenes: [{ id: 1, dia: `${mes}-12`, titulo: "Parcial", asignatura_nombre: "Química", asignatura_color: "a2" }],
    entregas: [],
    clasesApuntadas: 0,
    clasesDelHorario: 4,
    otros: 0,
  })),
  horarioContado: true,
}));
contestar(tareas.propuestas, () => []);
contestar(asignaturas.colores, () => ["a1", "a2", "a3"] as const satisfies Asignatura["color"][]);
contestar(horario.ver, () => nucleo.clases);
contestar(horario.guardar, (franja) => {
  nucleo.guardado = franja;
  nucleo.clases = [...nucleo.clases, { ...clase, ...franja, id: 2, aula: franja.aula ?? null }];
  return { id: 2, choca: [clase] };
});
contestar(horario.borrar, (id) => {
  nucleo.clases = nucleo.clases.filter((una) => una.id !== id);
});
contestar(plan.semana, (minutosAlDia, cuanto) => ({
  desde: "2026-03-10",
  hasta: "2026-03-16",
  minutosAlDia,
  bloque: cuanto,
  bloques: [
    bloque("10:00", "10:45", "Esquema"),
    bloque("11:00", "11:45", "Problemas"),
    bloque("12:00", "12:45", "Resumen"),
  ],
  sinDuracion: [{ id: 9, titulo: "Leer el artículo" }],
  noCaben: [],
  paraExamenes: { examenes: 1, ratos: 1 },
  minutosLibres: 600,
  minutosPropuestos: 135,
}));
contestar(plan.aceptarBloque, ({ desde }) => {
  if (desde === nucleo.ocupada) throw new Error("Ese rato ya no está libre entero.");
  return 1;
});
