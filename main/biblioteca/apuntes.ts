import {
  type Apunte,
  type CambiosDeApunte,
  type DatosDeApunte,
  exigirLargoDeApunte,
  type FilaDeApunte,
  type FormatoDeApunte,
  type TipoDeApunte,
} from "../../bridge/contrato/apuntes.ts";
import { ErrorDeUso } from "../../comun/errores.ts";
import {
  consultarTodas,
  consultarUna,
  ejecutar,
  enTransaccionDeLaBase,
  insertarFila,
  moverALaPapelera,
} from "../datos/index.ts";
import { leerDatosDeApunte } from "./datosDeApunte.ts";
import { type SitioDelMaterial, SQL_SITIO } from "./fuentes.ts";

/** Condición SQL de los que se leen: la última versión de cada uno, y sin archivar. */
export const APUNTE_VIGENTE = "(vigente = 1 AND archivado_en IS NULL)";

/**
 * El apunte `:apunte` y las versiones a las que sustituye. Lo que salió de ellas sigue siendo suyo: al rehacerlo no se
 * vuelven a escribir ni a pagar las mismas preguntas, ni queda su esquema de antes al lado del nuevo.
 */
const SUS_VERSIONES = `(
  WITH RECURSIVE versiones(id, anterior) AS (
    SELECT id, apunte_anterior_id FROM apuntes WHERE id = :apunte
    UNION SELECT a.id, a.apunte_anterior_id FROM apuntes a JOIN versiones v ON a.id = v.anterior
  ) SELECT id FROM versiones)`;
export const DE_ESTE_APUNTE = `apunte_id IN ${SUS_VERSIONES}`;

/** El número de orden de una continuación; 0 en el apunte principal de su fuente. */
export const EXPRESION_DE_CONTINUACION = "iif(json_valid(datos), COALESCE(datos ->> '$.continuacion', 0), 0)";

const YA_NO_ESTA = "Ese apunte ya no está.";
export const LARGO_DE_TITULO = 140;

interface DatosQueSeGuardan extends DatosDeApunte {
  /** Lo ya pagado de unos apuntes a los que les faltan partes, para seguirlos. No sale del núcleo. */
  readonly a_medias?: object;
}

export interface ApunteNuevo {
  readonly fuente_id?: number | null;
  readonly asignatura_id?: number | null;
  readonly estudio_id?: number | null;
  readonly tema_id?: number | null;
  readonly tipo: TipoDeApunte;
  readonly titulo: string;
  readonly contenido_md: string;
  readonly formato?: FormatoDeApunte;
  /** La versión a la que sustituye; sin ella empieza una cadena nueva. */
  readonly anterior_id?: number | null;
  /** La anterior también se queda a la vista: dice cosas que ésta no dice. */
  readonly con_la_anterior?: boolean;
  /** El apunte del que sale este esquema o formulario. */
  readonly origen_id?: number | null;
  readonly modelo?: string | null;
  readonly datos?: DatosQueSeGuardan | null;
  readonly idioma?: "es" | "en";
  readonly apunte_gemelo_id?: number | null;
  readonly nivel_mcer?: string | null;
  readonly hecho_solo?: boolean;
}

export function crearApunte(nuevo: ApunteNuevo): number {
  return enTransaccionDeLaBase(() => {
    const anterior = nuevo.anterior_id ?? null;
    const { version, favorito } = consultarUna<{ version: number; favorito: 0 | 1 }>(
      "SELECT version, favorito FROM apuntes WHERE id = ?",
      anterior,
    ) ?? { version: 0, favorito: 0 };
    const id = insertarFila("apuntes", {
      fuente_id: nuevo.fuente_id,
      asignatura_id: nuevo.asignatura_id,
      estudio_id: nuevo.estudio_id,
      tema_id: nuevo.tema_id,
      tipo: nuevo.tipo,
      titulo: nuevo.titulo,
      contenido_md: nuevo.contenido_md,
      formato: nuevo.formato ?? "markdown",
      version: version + 1,
      apunte_anterior_id: anterior,
      apunte_origen_id: nuevo.origen_id,
      modelo: nuevo.modelo,
      datos: nuevo.datos && JSON.stringify(nuevo.datos),
      idioma: nuevo.idioma ?? "es",
      apunte_gemelo_id: nuevo.apunte_gemelo_id,
      nivel_mcer: nuevo.nivel_mcer,
      hecho_solo: nuevo.hecho_solo === true,
      favorito,
    });
    if (anterior !== null && !nuevo.con_la_anterior) jubilarApunte(anterior);
    return id;
  });
}

/**
 * Pone al día un apunte que se escribe por partes. Dice si ha podido: el que el estudiante ha editado o borrado mientras
 * tanto se deja como está.
 */
export const seguirApunte = (
  { id, creado_en }: Pick<Apunte, "id" | "creado_en">,
  { contenido_md, datos, modelo }: Pick<ApunteNuevo, "contenido_md" | "datos" | "modelo">,
): boolean =>
  ejecutar(
    `UPDATE apuntes SET contenido_md = ?, datos = ?, modelo = ?, actualizado_en = datetime('now')
     WHERE id = ? AND creado_en = ? AND vigente = 1 AND editado_a_mano = 0`,
    contenido_md,
    JSON.stringify(datos),
    modelo,
    id,
    creado_en,
  ).cambios > 0;

/** Lo que se guardó en él para seguirlo; nada si está entero. */
export const loQueSeQuedoAMedias = (id: number): string | null =>
  consultarUna<{ a_medias: string | null }>(
    "SELECT iif(json_valid(datos), datos ->> '$.a_medias', NULL) AS a_medias FROM apuntes WHERE id = ?",
    id,
  )?.a_medias ?? null;

export const jubilarApunte = (id: number): void =>
  void ejecutar("UPDATE apuntes SET vigente = 0 WHERE id = ? AND vigente = 1", id);

/** Quitar la versión vigente devuelve su sitio a la anterior. */
export function eliminarApunte(id: number): boolean {
  return enTransaccionDeLaBase(() => {
    const fila = consultarUna<{ vigente: number; anterior: number | null }>(
      "SELECT vigente, apunte_anterior_id AS anterior FROM apuntes WHERE id = ?",
      id,
    );
    if (!fila) return false;
    moverALaPapelera("apuntes", id, "borrado desde el visor");
    ejecutar("DELETE FROM apuntes WHERE id = ?", id);
    if (fila.vigente === 1) ejecutar("UPDATE apuntes SET vigente = 1 WHERE id = ?", fila.anterior);
    return true;
  });
}

type FilaEntera = {
  readonly [C in keyof Apunte]: Apunte[C] extends boolean ? 0 | 1 : C extends "datos" ? string | null : Apunte[C];
};

export function obtenerApunte(id: number): Apunte | null {
  const fila = consultarUna<FilaEntera>("SELECT * FROM apuntes WHERE id = ?", id);
  return (
    fila && {
      ...fila,
      vigente: fila.vigente === 1,
      editado_a_mano: fila.editado_a_mano === 1,
      favorito: fila.favorito === 1,
      hecho_solo: fila.hecho_solo === 1,
      datos: leerDatosDeApunte(fila.datos),
    }
  );
}

/**
 * Nada si ya no es aquel con el que se empezó: su número puede ser de otro. Si se ha borrado el material del que salió,
 * el apunte sigue siendo el mismo, pero ya no es de ninguno.
 */
export const sitioDeApunte = (
  apunte: Pick<Apunte, "id" | "creado_en" | "fuente_id">,
): (SitioDelMaterial & Pick<Apunte, "fuente_id">) | null =>
  consultarUna(
    `${SQL_SITIO}, m.fuente_id FROM apuntes m
     WHERE m.id = ? AND m.creado_en = ? AND (m.fuente_id IS NULL OR m.fuente_id = ?)`,
    apunte.id,
    apunte.creado_en,
    apunte.fuente_id,
  );

export function exigirApunte(id: number): Apunte {
  const apunte = obtenerApunte(id);
  if (!apunte) throw new ErrorDeUso(YA_NO_ESTA);
  return apunte;
}

/**
 * Una edición cambia la versión que se edita; no hace otra. Marcarla como favorita no cuenta como editarla. Lo escrito por
 * el estudiante no se queda nunca detrás de otra versión, tampoco si los apuntes se rehicieron mientras lo escribía.
 */
export const guardarApunte = (id: number, cambios: CambiosDeApunte): boolean =>
  enTransaccionDeLaBase(() => {
    const guardado = cambiarApunte(id, cambios);
    if (guardado && cambios.contenido_md != null) sacarDeDetras(id);
    return guardado;
  });

function sacarDeDetras(id: number): void {
  const { cambios } = ejecutar("UPDATE apuntes SET vigente = 1 WHERE id = ? AND vigente = 0 AND tipo = 'resumen'", id);
  if (cambios > 0) ejecutar("UPDATE apuntes SET apunte_anterior_id = NULL WHERE apunte_anterior_id = ?", id);
}

function cambiarApunte(id: number, { titulo, contenido_md, favorito }: CambiosDeApunte): boolean {
  const cambios: string[] = [];
  const valores: unknown[] = [];
  if (titulo != null) {
    cambios.push("titulo = ?");
    valores.push(exigirTitulo(titulo.trim()));
  }
  if (contenido_md != null) {
    if (largoRecortado(contenido_md) === 0) {
      throw new ErrorDeUso("Un apunte vacío no se guarda. Si lo que quieres es quitarlo, bórralo desde el visor.");
    }
    cambios.push("contenido_md = ?", "editado_a_mano = 1", "editado_en = datetime('now')");
    valores.push(exigirLargoDeApunte(contenido_md));
  }
  if (favorito !== undefined) {
    cambios.push("favorito = ?");
    valores.push(favorito);
  }
  if (cambios.length === 0) return false;
  const sql = `UPDATE apuntes SET ${cambios.join(", ")}, actualizado_en = datetime('now') WHERE id = ?`;
  return ejecutar(sql, ...valores, id).cambios > 0;
}

function exigirTitulo(titulo: string): string {
  if (titulo === "") throw new ErrorDeUso("El título no puede quedarse vacío.");
  if (titulo.length > LARGO_DE_TITULO) {
    throw new ErrorDeUso(`Ese título tiene ${titulo.length} caracteres y caben ${LARGO_DE_TITULO}.`);
  }
  return titulo;
}

/** Los blancos que no cuentan como texto, iguales para JavaScript y para la base. */
const ESPACIOS = [32, 9, 10, 11, 12, 13, 160, 65279];
export const ESPACIOS_SQL = `char(${ESPACIOS.join(", ")})`;

function largoRecortado(texto: string): number {
  let desde = 0;
  let hasta = texto.length;
  while (desde < hasta && ESPACIOS.includes(texto.charCodeAt(desde))) desde += 1;
  while (hasta > desde && ESPACIOS.includes(texto.charCodeAt(hasta - 1))) hasta -= 1;
  return hasta - desde;
}

const listarApuntes = (resto: string, id: number | { readonly apunte: number }): FilaDeApunte[] =>
  consultarTodas<FilaDeApunte>(
    `SELECT id, tipo, titulo, formato, idioma, version, favorito, editado_a_mano, hecho_solo, creado_en
     FROM apuntes WHERE ${APUNTE_VIGENTE} AND ${resto}`,
    id,
  );

export const apuntesDeFuente = (fuente: number): FilaDeApunte[] =>
  listarApuntes(
    `fuente_id = ? ORDER BY tipo = 'resumen' DESC, idioma = 'es' DESC, ${EXPRESION_DE_CONTINUACION}, creado_en DESC, id DESC`,
    fuente,
  );

/** De una foto que no se lee, lo único que se sabe es lo que el estudiante haya copiado de ella. */
export const LO_COPIADO =
  "SELECT contenido_md FROM apuntes WHERE fuente_id = f.id AND tipo = 'manual' AND vigente = 1 ORDER BY id DESC LIMIT 1";

export const loCopiadoDe = (fuente: number): string =>
  consultarUna<{ texto: string | null }>(`SELECT (${LO_COPIADO}) AS texto FROM fuentes f WHERE id = ?`, fuente)
    ?.texto ?? "";

export const apuntesDeAsignatura = (asignatura: number): FilaDeApunte[] =>
  listarApuntes("asignatura_id = ? ORDER BY creado_en DESC, id DESC LIMIT 200", asignatura);

export const apuntesSinMaterial = (curso: number): FilaDeApunte[] =>
  listarApuntes("estudio_id = ? AND fuente_id IS NULL ORDER BY creado_en DESC, id DESC LIMIT 200", curso);

export const loQueSaleDe = (apunte: number): FilaDeApunte[] =>
  listarApuntes(`apunte_origen_id IN ${SUS_VERSIONES} ORDER BY creado_en DESC, id DESC`, { apunte });

/**
 * Un apunte leído en inglés no cuenta mientras esté el suyo en español, aunque se haya rehecho: dicen lo mismo, y a quien
 * explica el tema se le pediría dos veces.
 */
const LO_DICE_EL_ESPANOL = `(a.idioma = 'en' AND EXISTS (
  SELECT 1 FROM apuntes e WHERE e.idioma = 'es' AND e.vigente = 1 AND e.archivado_en IS NULL AND e.tipo = a.tipo
    AND (e.id = a.apunte_gemelo_id OR e.fuente_id = a.fuente_id)))`;

export const contenidoDeTema = (tema: number): { titulo: string; contenido_md: string }[] =>
  consultarTodas(
    `SELECT titulo, contenido_md FROM apuntes a
     WHERE tema_id = ? AND ${APUNTE_VIGENTE} AND NOT ${LO_DICE_EL_ESPANOL}
     ORDER BY creado_en DESC, id DESC LIMIT 20`,
    tema,
  );

export const apunteCitable = (id: number, curso: number): { id: number; fuente_id: number; titulo: string } | null =>
  consultarUna(
    `SELECT id, fuente_id, titulo FROM apuntes
     WHERE id = ? AND estudio_id = ? AND ${APUNTE_VIGENTE} AND fuente_id IS NOT NULL`,
    id,
    curso,
  );
