import { ErrorDeUso } from "../../comun/errores.ts";
import { LINEAS_MAXIMAS_DEL_TEMARIO, type LineaDeTemario, normalizarTituloDeTema } from "../../comun/curso/temario.ts";
import { consultarTodas, ejecutar, enTransaccionDeLaBase, moverALaPapelera } from "../datos/index.ts";
import { siguienteNumero } from "./numeros.ts";
import { insertarTema, siguienteOrdenDeTema, temasDeAsignatura } from "./temas.ts";

const TABLAS_CON_TEMA = ["fuentes", "apuntes", "notas_sueltas", "preguntas", "tarjetas", "feynman"] as const;

/** Algo que colgaba de un tema del temario viejo, con la clave del título de aquel tema. */
interface Enlace {
  readonly tabla: (typeof TABLAS_CON_TEMA)[number];
  readonly id: number;
  readonly clave: string;
}

/**
 * Añade las líneas al temario o lo cambia por ellas. Al reemplazar, lo que colgaba de un tema pasa al que ahora se
 * llama igual. Devuelve cuántos temas han entrado.
 */
export function guardarTemarioImportado(
  asignatura: number,
  lineas: readonly LineaDeTemario[],
  reemplazar = false,
): number {
  if (lineas.length > LINEAS_MAXIMAS_DEL_TEMARIO) {
    throw new ErrorDeUso(`El temario no puede pasar de ${LINEAS_MAXIMAS_DEL_TEMARIO} líneas`);
  }
  return enTransaccionDeLaBase(() => {
    const enlaces = reemplazar ? quitarTemarioViejo(asignatura) : [];
    const nuevos = insertarLineas(asignatura, lineas);
    volverAEnlazar(enlaces, nuevos);
    return nuevos.length;
  });
}

function quitarTemarioViejo(asignatura: number): Enlace[] {
  const viejos = temasDeAsignatura(asignatura);
  const enlaces = TABLAS_CON_TEMA.flatMap((tabla) =>
    consultarTodas<{ id: number; titulo: string }>(
      `SELECT f.id, t.titulo FROM ${tabla} f JOIN temas t ON t.id = f.tema_id WHERE t.asignatura_id = ?`,
      asignatura,
    ).map(({ id, titulo }) => ({ tabla, id, clave: normalizarTituloDeTema(titulo) })),
  );
  for (const { id } of viejos) moverALaPapelera("temas", id, "temario reemplazado");
  ejecutar("DELETE FROM temas WHERE asignatura_id = ?", asignatura);
  return enlaces;
}

interface TemaInsertado {
  readonly id: number;
  readonly clave: string;
}

function insertarLineas(asignatura: number, lineas: readonly LineaDeTemario[]): TemaInsertado[] {
  const nuevos: TemaInsertado[] = [];
  let id = siguienteNumero("temas");
  let orden = siguienteOrdenDeTema(asignatura, null);
  let padre: number | null = null;
  let ordenDentro = 0;
  for (const { titulo, numero, nivel } of lineas) {
    if (titulo.trim() === "") continue;
    const esSubtema: boolean = nivel === 1 && padre !== null;
    insertarTema(id, asignatura, {
      titulo,
      numero: numero ?? null,
      padre_id: esSubtema ? padre : null,
      orden: esSubtema ? ordenDentro++ : orden++,
    });
    if (!esSubtema) [padre, ordenDentro] = [id, 0];
    nuevos.push({ id, clave: normalizarTituloDeTema(titulo) });
    id += 1;
  }
  return nuevos;
}

/** Si dos temas nuevos se llaman igual no se adivina a cuál iba: se queda sin tema. */
function volverAEnlazar(enlaces: readonly Enlace[], nuevos: readonly TemaInsertado[]): void {
  const porClave = Map.groupBy(nuevos, ({ clave }) => clave);
  for (const { tabla, id, clave } of enlaces) {
    const [tema, otro] = porClave.get(clave) ?? [];
    if (tema && !otro) ejecutar(`UPDATE ${tabla} SET tema_id = ? WHERE id = ? AND tema_id IS NULL`, tema.id, id);
  }
}
