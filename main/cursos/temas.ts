import type { CambiosDeTema, Tema, TemaNuevo } from "../../bridge/contrato/temas.ts";
import { ErrorDeUso } from "../../comun/errores.ts";
import type { EstadoDeTema } from "../../comun/curso/estudios.ts";
import {
  actualizarCampos,
  consultarTodas,
  consultarUna,
  ejecutar,
  enTransaccionDeLaBase,
  insertarFila,
  moverALaPapelera,
  normalizarValor,
} from "../datos/index.ts";
import { siguienteNumero } from "./numeros.ts";

const CAMPOS = ["numero", "titulo", "descripcion", "estado", "entra_examen"];

export const DOS_NIVELES = "El temario sólo tiene dos niveles";
export const PADRE_DE_OTRA = "El tema padre no es de esta asignatura";

/** En el orden del temario: cada tema seguido de sus subtemas. */
export function temasDeAsignatura(asignatura: number): Tema[] {
  const temas = consultarTodas<Tema>("SELECT * FROM temas WHERE asignatura_id = ? ORDER BY orden, id", asignatura);
  const hijos = Map.groupBy(temas, ({ padre_id }) => padre_id);
  const enArbol = (hijos.get(null) ?? []).flatMap((tema) => [tema, ...(hijos.get(tema.id) ?? [])]);
  // Un tema con un padre que no toca no debe desaparecer de la pantalla: va al final.
  const colocados = new Set(enArbol);
  return [...enArbol, ...temas.filter((tema) => !colocados.has(tema))];
}

export const obtenerTema = (id: number): Tema | null => consultarUna<Tema>("SELECT * FROM temas WHERE id = ?", id);

export const asignaturaDeTema = (id: number): number | null => obtenerTema(id)?.asignatura_id ?? null;

export const siguienteOrdenDeTema = (asignatura: number, padre: number | null): number =>
  consultarUna<{ orden: number }>(
    "SELECT COALESCE(MAX(orden) + 1, 0) AS orden FROM temas WHERE asignatura_id = ? AND padre_id IS ?",
    asignatura,
    padre,
  )!.orden;

export function crearTema(asignatura: number, nuevo: TemaNuevo): number {
  const padre = nuevo.padre_id ?? null;
  if (padre !== null) {
    const tema = obtenerTema(padre);
    if (tema?.asignatura_id !== asignatura) throw new ErrorDeUso(PADRE_DE_OTRA);
    if (tema.padre_id !== null) throw new ErrorDeUso(DOS_NIVELES);
  }
  return insertarTema(siguienteNumero("temas"), asignatura, {
    ...nuevo,
    padre_id: padre,
    orden: siguienteOrdenDeTema(asignatura, padre),
  });
}

/** El curso lo pone la base, a partir de la asignatura. */
export function insertarTema(id: number, asignatura: number, tema: TemaNuevo & { readonly orden: number }): number {
  return insertarFila("temas", {
    id,
    asignatura_id: asignatura,
    padre_id: tema.padre_id,
    numero: normalizarValor(tema.numero),
    titulo: tema.titulo.trim(),
    descripcion: normalizarValor(tema.descripcion),
    orden: tema.orden,
  });
}

/** Poner el estado que ya tenía también cuenta: las metas miran cuándo se marcó por última vez. */
export function actualizarTema(id: number, cambios: CambiosDeTema): number {
  const marca = cambios.estado === undefined ? {} : { estado_en: new Date().toISOString() };
  return actualizarCampos("temas", id, { ...cambios, ...marca }, [...CAMPOS, "estado_en"]);
}

export function marcarRama(tema: number, estado: EstadoDeTema): void {
  ejecutar(
    "UPDATE temas SET estado = ?, estado_en = ? WHERE id = ? OR padre_id = ?",
    estado,
    new Date().toISOString(),
    tema,
    tema,
  );
}

/** Deja a los hermanos en 0, 1, 2… sin cambiarlos de sitio. A los recién llegados se lo hacen los demás. */
export function renumerarTemas(asignatura: number, llegados: ReadonlySet<number> = new Set()): void {
  for (const hermanos of Map.groupBy(temasDeAsignatura(asignatura), ({ padre_id }) => padre_id).values()) {
    const enFila = hermanos.filter(({ id }) => !llegados.has(id));
    for (const tema of hermanos) if (llegados.has(tema.id)) enFila.splice(tema.orden, 0, tema);
    for (const [puesto, { id, orden }] of enFila.entries()) {
      if (orden !== puesto) ejecutar("UPDATE temas SET orden = ? WHERE id = ?", puesto, id);
    }
  }
}

export function borrarTema(id: number): void {
  const tema = obtenerTema(id);
  if (!tema) return;
  enTransaccionDeLaBase(() => {
    for (const hijo of consultarTodas<{ id: number }>("SELECT id FROM temas WHERE padre_id = ?", id)) {
      moverALaPapelera("temas", hijo.id, "subtema de un tema borrado");
    }
    moverALaPapelera("temas", id, "borrado desde el temario");
    ejecutar("DELETE FROM temas WHERE id = ?", id);
    renumerarTemas(tema.asignatura_id);
  });
}
