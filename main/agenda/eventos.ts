import { type Evento, type EventoNuevo, eventos } from "../../bridge/contrato/eventos.ts";
import { ErrorDeUso } from "../../comun/errores.ts";
import { diaAnterior, diaDeUnaFecha, horaLocal, hoy, sumarDias } from "../../comun/tiempo/fechas.ts";
import { fueraDelEjemplo } from "../cursos/index.ts";
import {
  actualizarCampos,
  consultarTodas,
  consultarUna,
  ejecutar,
  enTransaccionDeLaBase,
  insertarFila,
  normalizarValor,
} from "../datos/index.ts";
import { avisarATodas } from "../nucleo/index.ts";
import { comprobarFechasDeEvento } from "./fechasDeEvento.ts";
import { moverSusTareas } from "./propuestas/moverSusTareas.ts";
import { olvidarPropuestasDe } from "./propuestas/propuestasDecididas.ts";
import { ratosQueYaNoPreparan, llevarSusRatos } from "./ratosDePreparacion.ts";

const EVENTO = `SELECT e.*, a.nombre AS asignatura_nombre, a.color AS asignatura_color
  FROM eventos e LEFT JOIN asignaturas a ON a.id = e.asignatura_id`;
const ACABA = "COALESCE(e.fin, e.inicio)";
const EN_ORDEN = "ORDER BY e.inicio, e.id";

const delCurso = (curso: number | null) =>
  `e.borrado_en IS NULL AND ${curso === null ? fueraDelEjemplo("e.estudio_id") : "e.estudio_id = @curso"}`;

/** Los que tocan ese rato; el que empieza justo en `hasta` ya no. Sin curso, los de todos menos el de ejemplo. */
export function eventosEntre(curso: number | null, desde: string, hasta: string): Evento[] {
  const [principio, final] = [deAqui(desde), deAqui(hasta)];
  return consultarTodas<Evento>(
    `${EVENTO} WHERE ${delCurso(curso)} AND e.inicio < @hasta AND ${ACABA} >= @desde ${EN_ORDEN}`,
    // Los textos llevan la zona en que se escribieron: un día más por cada lado, y se elige con la hora de aquí.
    { curso, desde: sumarDias(principio.slice(0, 10), -1), hasta: sumarDias(final.slice(0, 10), 2) },
  ).filter(({ inicio, fin }) => deAqui(inicio) < final && deAqui(fin ?? inicio) >= principio);
}

const deAqui = (fecha: string) => `${diaDeUnaFecha(fecha)} ${horaLocal(fecha)}`;

/** Lo que todavía no ha acabado: un día entero vale hasta que acaba el día, y lo que tiene hora, hasta su hora. */
export const VIGENTE = `CASE WHEN ${ACABA} < @ayer THEN 0 WHEN e.todo_el_dia = 1 THEN ${ACABA} >= @hoy
  ELSE datetime(${ACABA}, 'utc') >= datetime(@ahora) END`;

/** Lo que piden las consultas que llevan `VIGENTE`. */
export const datosDeVigente = (ahora: Date) => ({
  ayer: diaAnterior(hoy(ahora)),
  hoy: hoy(ahora),
  ahora: ahora.toISOString(),
});

export const proximosEventos = (curso: number | null, cuantos = 5, ahora = new Date()): Evento[] =>
  consultarTodas<Evento>(`${EVENTO} WHERE ${delCurso(curso)} AND ${VIGENTE} ${EN_ORDEN} LIMIT @cuantos`, {
    curso,
    cuantos,
    ...datosDeVigente(ahora),
  });

export const obtenerEvento = (id: number): Evento | null =>
  consultarUna<Evento>(`${EVENTO} WHERE e.id = ? AND e.borrado_en IS NULL`, id);

type LoDeGoogle = Pick<Evento, "google_id" | "calendario_google" | "recurrencia_de" | "etag" | "actualizado_en">;

interface EventoDelCurso extends EventoNuevo, Partial<LoDeGoogle> {
  readonly estudio_id?: number | null;
  readonly origen?: Evento["origen"];
}

const alGuardarse = new Set<(evento: number) => void>();

/** Se entera de cada examen que se apunta o se cambia, venga de donde venga. */
export const alGuardarUnExamen = (oyente: (evento: number) => void): void => void alGuardarse.add(oyente);

export function avisarDelExamen(id: number): void {
  for (const oyente of alGuardarse) {
    try {
      oyente(id);
    } catch (fallo) {
      console.error("[agenda] no se ha podido mirar la previsión del examen:", fallo);
    }
  }
}

/** Queda pendiente de subir a Google, si no viene de allí. */
export function crearEvento(evento: EventoDelCurso): number {
  const deGoogle = evento.origen === "google";
  comprobarFechasDeEvento(evento.inicio, evento.fin ?? null, evento.todo_el_dia === true);
  const id = insertarFila("eventos", {
    titulo: evento.titulo.trim(),
    inicio: evento.inicio,
    fin: evento.fin,
    todo_el_dia: evento.todo_el_dia === true,
    tipo: evento.tipo ?? "evento",
    lugar: normalizarValor(evento.lugar),
    descripcion: normalizarValor(evento.descripcion),
    asignatura_id: evento.asignatura_id,
    estudio_id: evento.estudio_id,
    origen: evento.origen,
    google_id: evento.google_id,
    calendario_google: evento.calendario_google,
    recurrencia_de: evento.recurrencia_de,
    etag: evento.etag,
    actualizado_en: evento.actualizado_en,
    sincronizado_en: deGoogle ? new Date().toISOString() : null,
    pendiente_de_subir: !deGoogle,
  });
  olvidarPropuestasDe("evento", id);
  if (evento.tipo === "examen") avisarDelExamen(id);
  avisarCambioDeEventos();
  return id;
}

const CAMPOS = ["titulo", "inicio", "fin", "todo_el_dia", "tipo", "lugar", "descripcion", "asignatura_id"];
const DE_LA_SUBIDA = ["actualizado_en", "pendiente_de_subir"];

/** Devuelve cuántos ratos de prepararlo quedaban ya detrás del examen, y se han quitado. */
export function editarEvento(id: number, cambios: Partial<EventoNuevo>): number {
  const evento = obtenerEvento(id);
  if (!evento) throw new ErrorDeUso("Ese evento ya no existe.");
  const { inicio, fin, todo_el_dia } = { ...evento, ...cambios };
  comprobarFechasDeEvento(inicio, fin ?? null, Boolean(todo_el_dia));
  if (Object.keys(cambios).length === 0) return 0;
  const porSubir = { actualizado_en: new Date().toISOString(), pendiente_de_subir: true };
  const quitados = enTransaccionDeLaBase(() => {
    actualizarCampos("eventos", id, { ...cambios, ...porSubir }, [...CAMPOS, ...DE_LA_SUBIDA]);
    const despues = obtenerEvento(id)!;
    llevarLoSuyo(evento, despues);
    // Llevado a un día que ya pasó será un error al teclear: sus ratos le harán falta al corregirlo.
    const seAdelanta = despues.inicio < evento.inicio && diaDeUnaFecha(despues.inicio) >= hoy();
    const desde = new Date(Math.max(Date.parse(despues.inicio), Date.now()));
    const sobran = seAdelanta ? ratosQueYaNoPreparan(despues, desde) : [];
    for (const rato of sobran) quitarEvento(rato);
    return sobran.length;
  });
  if ((cambios.tipo ?? evento.tipo) === "examen") avisarDelExamen(id);
  avisarCambioDeEventos();
  return quitados;
}

/** Lo que se aceptó para un examen va con él: si no, hablaría del de antes y se propondría otra vez. */
export function llevarLoSuyo(antes: Evento, despues: Evento): void {
  moverSusTareas(antes, despues);
  llevarSusRatos(antes, despues);
}

export function renombrarLoDeUnaAsignatura(id: number, llamaba: string): void {
  const examenes = consultarTodas<Evento>(
    `${EVENTO} WHERE e.borrado_en IS NULL AND e.asignatura_id = ? AND e.tipo IN ('examen', 'entrega', 'tutoria')`,
    id,
  );
  for (const examen of examenes) llevarLoSuyo({ ...examen, asignatura_nombre: llamaba }, examen);
  avisarCambioDeEventos();
}

/** Con un examen se van los ratos que se aceptaron para prepararlo. */
export function borrarEvento(id: number, ahora = new Date()): void {
  enTransaccionDeLaBase(() => {
    const evento = obtenerEvento(id);
    quitarEvento(id);
    if (evento) for (const rato of ratosQueYaNoPreparan(evento, ahora)) quitarEvento(rato);
  });
  avisarCambioDeEventos();
}

/** El que está o puede estar en el calendario de fuera se queda apuntado, sin verse, hasta que se borre también allí. */
function quitarEvento(id: number): void {
  const { cambios } = ejecutar(
    "DELETE FROM eventos WHERE id = ? AND google_id IS NULL AND calendario_google IS NULL",
    id,
  );
  if (cambios === 0) {
    ejecutar(
      "UPDATE eventos SET borrado_en = ?, pendiente_de_subir = 1 WHERE id = ? AND borrado_en IS NULL",
      new Date().toISOString(),
      id,
    );
  }
}

const ESPERA_PARA_AVISAR = 250;
let aviso: NodeJS.Timeout | null = null;

/** Una ráfaga de cambios da un solo aviso a las ventanas. */
export function avisarCambioDeEventos(): void {
  aviso ??= setTimeout(() => {
    aviso = null;
    avisarATodas(eventos.alCambiar);
  }, ESPERA_PARA_AVISAR).unref();
}
