import { consultarTodas, obtenerBase } from "../../datos/index.ts";

interface ClaveAjena {
  readonly padre: string;
  readonly columna: string;
  readonly destino: string;
  readonly alBorrar: string;
}

interface EsquemaDeTabla {
  /** Si cada columna admite quedarse vacía. */
  readonly columnas: ReadonlyMap<string, { readonly obligatoria: boolean }>;
  readonly claves: readonly ClaveAjena[];
  readonly unicos: readonly (readonly string[])[];
  /** Expresión con la hora UTC en que nació una fila, si la tabla la apunta. */
  readonly creado: string | null;
  /** Columnas que la propia base rellena al insertar. */
  readonly rellenaSola: ReadonlySet<string>;
}

const esquemas = new WeakMap<object, Map<string, EsquemaDeTabla>>();

/** Lo que hay que saber de una tabla para devolverle filas. Sale de la base: una columna nueva no se puede olvidar. */
export function esquemaDeTabla(tabla: string): EsquemaDeTabla {
  const base = obtenerBase();
  let deLaBase = esquemas.get(base);
  if (!deLaBase) esquemas.set(base, (deLaBase = new Map()));
  let esquema = deLaBase.get(tabla);
  if (!esquema) deLaBase.set(tabla, (esquema = leerEsquema(tabla)));
  return esquema;
}

/**
 * Condición: la fila ya estaba en el momento `:desde`. Se da por buena si la tabla no apunta cuándo nacen, o si nació «en
 * el futuro», con el reloj mal puesto: de un curso así no volvería nada de lo que se le borrara.
 */
export function yaHabiaNacido(tabla: string): string {
  const { creado } = esquemaDeTabla(tabla);
  return creado ? `COALESCE(${creado} <= :desde OR ${creado} > datetime('now', '+1 day'), 1)` : "1";
}

function leerEsquema(tabla: string): EsquemaDeTabla {
  const columnas = consultarTodas<{ name: string; obligatoria: number; defecto: string | null }>(
    'SELECT name, "notnull" AS obligatoria, dflt_value AS defecto FROM pragma_table_info(?)',
    tabla,
  );
  const deNacimiento = ["creado_en", "creada_en", "empezada_en"]
    .map((nombre) => columnas.find(({ name, defecto }) => name === nombre && defecto?.includes("now")))
    .find((columna) => columna !== undefined);
  return {
    columnas: new Map(columnas.map(({ name, obligatoria }) => [name, { obligatoria: obligatoria === 1 }])),
    claves: consultarTodas<ClaveAjena>(
      `SELECT "table" AS padre, "from" AS columna, COALESCE("to", 'id') AS destino, upper(on_delete) AS alBorrar
       FROM pragma_foreign_key_list(?)`,
      tabla,
    ),
    unicos: leerUnicos(tabla),
    creado:
      deNacimiento === undefined
        ? null
        : `datetime("${deNacimiento.name}"${deNacimiento.defecto?.includes("localtime") ? ", 'utc'" : ""})`,
    rellenaSola: leerLoQueRellena(tabla, columnas),
  };
}

function leerUnicos(tabla: string): string[][] {
  const columnas = consultarTodas<{ indice: string; columna: string | null }>(
    `SELECT l.name AS indice, i.name AS columna FROM pragma_index_list(?) l JOIN pragma_index_info(l.name) i
     WHERE l."unique" = 1 AND l.origin <> 'pk'`,
    tabla,
  );
  const indices = Map.groupBy(columnas, ({ indice }) => indice).values();
  // Un índice sobre una expresión no tiene nombre de columna, y no se puede comprobar así.
  return [...indices]
    .map((partes) => partes.map(({ columna }) => columna))
    .filter((partes): partes is string[] => !partes.includes(null));
}

function leerLoQueRellena(tabla: string, columnas: readonly { readonly name: string }[]): Set<string> {
  const disparadores = consultarTodas<{ sql: string }>(
    "SELECT sql FROM sqlite_master WHERE type = 'trigger' AND tbl_name = ?",
    tabla,
  ).filter(({ sql }) => /\bAFTER\s+INSERT\b/i.test(sql) && new RegExp(`\\bUPDATE\\s+${tabla}\\b`, "i").test(sql));
  const palabras = new Set(disparadores.flatMap(({ sql }) => sql.match(/\w+/g) ?? []));
  return new Set(columnas.map(({ name }) => name).filter((name) => palabras.has(name)));
}
