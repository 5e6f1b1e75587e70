import { closeSync, fsyncSync, mkdirSync, openSync, readdirSync, renameSync, rmSync, statSync } from "node:fs";
import { join } from "node:path";
import Database from "better-sqlite3";
import { ErrorDeUso } from "../../comun/errores.ts";

export const SUFIJO_A_MEDIAS = ".aescribir";
export const PREFIJO_DE_LA_NOCHE = "de_la_noche_v";
const PREFIJO_DE_ANTES = "antes_v";
const PREFIJOS_QUE_SE_PODAN = [PREFIJO_DE_ANTES, "antes-de-restaurar_", PREFIJO_DE_LA_NOCHE];
const COPIAS_QUE_SE_GUARDAN = 5;
const DIAS_DE_COPIAS = 30;

/** Copia la base entera y no la da por hecha hasta haber contado, tabla por tabla, que no le falta ninguna fila. */
export function hacerCopiaVerificada(
  base: Database.Database,
  carpeta: string,
  version: number,
  prefijo = PREFIJO_DE_ANTES,
): string {
  const copias = join(carpeta, "copias");
  const ruta = join(copias, `${prefijo}${version}_${new Date().toISOString().replaceAll(/[:.]/g, "-")}.db`);
  const aMedias = ruta + SUFIJO_A_MEDIAS;
  try {
    mkdirSync(copias, { recursive: true });
    rmSync(aMedias, { force: true });
    base.prepare("VACUUM INTO ?").run(aMedias);
    compararFilas(base, aMedias);
    llevarAlDisco(aMedias);
    renameSync(aMedias, ruta);
    llevarAlDisco(copias);
    return ruta;
  } catch (fallo) {
    borrar(aMedias, "no se ha podido borrar la copia a medias");
    console.error("[bd] no se ha podido hacer la copia previa:", fallo);
    const { paraElla, detalle } = explicarFalloDeCopia(
      fallo instanceof Error ? fallo.message : String(fallo),
      carpeta,
      () => !probarEscritura(copias),
    );
    throw new ErrorDeUso(paraElla, detalle);
  }
}

/** Las tablas de verdad, también las que la búsqueda guarda por dentro: todo lo que la copia tiene que traer. */
export const listarTablasReales = (base: Database.Database): string[] =>
  base
    .prepare(
      `SELECT name FROM sqlite_master WHERE type = 'table' AND name NOT LIKE 'sqlite_%'
         AND (sql IS NULL OR sql NOT LIKE 'CREATE VIRTUAL%') ORDER BY name`,
    )
    .pluck()
    .all() as string[];

export const contarFilas = (base: Database.Database, tabla: string): number =>
  base
    .prepare(`SELECT count(*) FROM "${tabla.replaceAll('"', '""')}"`)
    .pluck()
    .get() as number;

function compararFilas(base: Database.Database, rutaDeLaCopia: string): void {
  const tablas = listarTablasReales(base);
  if (tablas.length === 0) throw new Error("la base no tiene ninguna tabla que comprobar");
  const copia = new Database(rutaDeLaCopia, { readonly: true });
  try {
    for (const tabla of tablas) {
      const [enLaCopia, enLaBase] = [contarFilas(copia, tabla), contarFilas(base, tabla)];
      if (enLaCopia !== enLaBase) {
        throw new Error(`la copia tiene ${enLaCopia} filas de ${tabla} y la base ${enLaBase}`);
      }
    }
  } finally {
    copia.close();
  }
}

/** Sin esto, un corte de luz después de renombrar deja con su nombre definitivo un fichero a medias. */
function llevarAlDisco(ruta: string): void {
  const esCarpeta = statSync(ruta).isDirectory();
  if (esCarpeta && process.platform === "win32") return;
  const fichero = openSync(ruta, esCarpeta ? "r" : "r+");
  try {
    fsyncSync(fichero);
  } finally {
    closeSync(fichero);
  }
}

const FALTA_LA_CARPETA = /ENOTDIR|ENOENT|not a directory|no such file/i;

export function explicarFalloDeCopia(
  mensaje: string,
  carpeta: string,
  noDejaEscribir: () => boolean,
): { paraElla: string; detalle: string } {
  return {
    paraElla: [
      "ORVELA tiene que actualizar tus datos, y antes hace una copia de seguridad. Esa copia no se ha podido hacer, así que no ha tocado nada.",
      explicarCausa(mensaje, noDejaEscribir),
      "Tus datos siguen donde estaban, sin cambiar.",
    ].join(" "),
    detalle: `La carpeta es ${carpeta}. El sistema dijo: ${mensaje}`,
  };
}

function explicarCausa(mensaje: string, noDejaEscribir: () => boolean): string {
  if (/malformed|not a database|corrupt|encrypted/i.test(mensaje)) {
    return "El fichero de datos está dañado. Dentro de tu carpeta de datos hay una carpeta «copias» con copias anteriores: la más reciente que abra sirve para recuperar el curso.";
  }
  if (FALTA_LA_CARPETA.test(mensaje)) {
    return "No se encuentra tu carpeta de datos, o hay algo con ese nombre que no es una carpeta.";
  }
  if (/disk is full|ENOSPC|no space/i.test(mensaje)) {
    return "No queda sitio en el disco. Haz hueco y vuelve a abrir ORVELA.";
  }
  if (noDejaEscribir()) {
    return "No hay permiso para escribir en tu carpeta de datos. Comprueba que no esté en solo lectura.";
  }
  return "No se ha podido escribir la copia en tu carpeta de datos. Comprueba que existe y que hay sitio, y vuelve a abrir ORVELA.";
}

export function probarEscritura(carpeta: string): boolean {
  const prueba = join(carpeta, `.puedo-escribir-${Date.now()}`);
  try {
    closeSync(openSync(prueba, "w"));
  } catch {
    return false;
  }
  rmSync(prueba, { force: true });
  return true;
}

/** Se guardan las cinco últimas de cada clase y todo lo que no tenga un mes. */
export function podarCopias(carpeta: string): void {
  const copias = join(carpeta, "copias");
  const nombres = listar(copias);
  for (const nombre of nombres.filter((nombre) => nombre.endsWith(SUFIJO_A_MEDIAS))) {
    borrar(join(copias, nombre), "no se ha podido borrar una copia a medias");
  }
  const limite = Date.now() - DIAS_DE_COPIAS * 86_400_000;
  for (const prefijo of PREFIJOS_QUE_SE_PODAN) {
    const viejas = nombres
      .filter((nombre) => nombre.startsWith(prefijo) && nombre.endsWith(".db"))
      .map((nombre) => ({ ruta: join(copias, nombre), hecha: leerFecha(join(copias, nombre)) }))
      .sort((a, b) => b.hecha - a.hecha)
      .slice(COPIAS_QUE_SE_GUARDAN)
      .filter(({ hecha }) => hecha < limite);
    for (const { ruta } of viejas) borrar(ruta, "no se ha podido borrar una copia vieja");
  }
}

function listar(carpeta: string): string[] {
  try {
    return readdirSync(carpeta);
  } catch {
    return [];
  }
}

const leerFecha = (ruta: string): number => statSync(ruta, { throwIfNoEntry: false })?.mtimeMs ?? Date.now();

function borrar(ruta: string, siFalla: string): void {
  try {
    rmSync(ruta, { force: true });
  } catch (fallo) {
    console.error(`[bd] ${siFalla}:`, fallo);
  }
}
