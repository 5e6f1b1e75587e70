/**
 * Un guion que sólo se da por bueno si deja cada medida como estaba: la comprobación de la tabla aborta la migración
 * a la primera diferencia. Las medidas son consultas de un solo número.
 */
export function conRecuento(version: string, medidas: Readonly<Record<string, string>>, guion: string): string {
  const tabla = `_recuento_${version}`;
  const filas = Object.entries(medidas);
  return `
CREATE TEMP TABLE ${tabla} (
  que     TEXT PRIMARY KEY,
  antes   INTEGER NOT NULL,
  despues INTEGER,
  CHECK (despues IS NULL OR despues = antes)
);
INSERT INTO ${tabla} (que, antes) VALUES
  ${filas.map(([que, medida]) => `('${que}', (${medida}))`).join(",\n  ")};
${guion}
${filas.map(([que, medida]) => `UPDATE ${tabla} SET despues = (${medida}) WHERE que = '${que}';`).join("\n")}
DROP TABLE ${tabla};
`;
}

export const contar = (tabla: string, condicion = "1"): string => `SELECT count(*) FROM ${tabla} WHERE ${condicion}`;

/** Suma de lo que vale cada fila por un peso que depende de su id: también nota que dos filas se cambien los datos. */
export const firmar = (tabla: string, terminos: readonly string[], modulo = 997): string =>
  `SELECT COALESCE(sum((id % ${modulo} + 1) * (${terminos.join(" + ")})), 0) FROM ${tabla}`;

export const largo = (columna: string): string => `length(COALESCE(${columna}, ''))`;
export const entero = (expresion: string): string => `CAST(round(${expresion}) AS INTEGER)`;
