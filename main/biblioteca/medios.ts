import { createHash, randomUUID } from "node:crypto";
import { constants, createReadStream, existsSync, rmSync, type Stats } from "node:fs";
import { chmod, copyFile, mkdir, open, rm, stat } from "node:fs/promises";
import { basename, extname, join, relative, isAbsolute, resolve, sep } from "node:path";
import { setImmediate } from "node:timers/promises";
import { ErrorDeUso } from "../../comun/errores.ts";
import { hoy } from "../../comun/tiempo/fechas.ts";
import { consultarTodas, consultarUna, ejecutar, obtenerCarpetaDeDatos } from "../datos/index.ts";
import { darPorBueno } from "../disco/index.ts";
import { comprobarContenido, tipoPorExtension, TOPE_GENERAL, TOPES_POR_TIPO } from "../extraer/index.ts";
import { plataforma } from "../nucleo/index.ts";

export interface FicheroGuardado {
  readonly ruta: string;
  readonly hash: string;
  readonly bytes: number;
  readonly nombre: string;
  /** Día local de su última modificación, nunca después de hoy. */
  readonly fecha: string;
}

const ES_UNA_CARPETA = "Eso es una carpeta. Arrastra los ficheros que hay dentro.";
const MB = 1_048_576;

const carpetaDeMedios = () => resolve(obtenerCarpetaDeDatos(), "medios");

export function estaEnMedios(ruta: string): boolean {
  const dentro = ruta && relative(carpetaDeMedios(), resolve(ruta));
  return dentro !== "" && dentro !== ".." && !dentro.startsWith(`..${sep}`) && !isAbsolute(dentro);
}

/** Mira qué es sin abrirlo: abrir una tubería esperaría para siempre a que alguien escriba en ella. */
export async function examinar(ruta: string): Promise<Stats> {
  const datos = await stat(ruta).catch((fallo: unknown) => {
    throw new ErrorDeUso("Ese fichero ya no está donde estaba", String(fallo));
  });
  if (datos.isDirectory()) throw new ErrorDeUso(ES_UNA_CARPETA);
  if (!datos.isFile()) throw new ErrorDeUso("Eso no es un fichero");
  return datos;
}

/** Lo que ya tiene su sitio y todavía no es de ninguna fuente: borrarlo por huérfano la dejaría sin fichero. */
const llegando = new Set<FicheroGuardado>();

/**
 * Guarda una copia con el nombre de su contenido y la da a `anotar`. Todo se comprueba sobre la copia, porque el original
 * puede estar cambiando.
 */
export async function guardarEnMedios<T = FicheroGuardado>(
  ruta: string,
  extensionForzada: string | null = null,
  anotar: (fichero: FicheroGuardado) => T = (fichero) => fichero as T,
): Promise<T> {
  const tipo = extensionForzada ? "audio" : tipoPorExtension(ruta);
  const extension = extensionForzada ?? extname(ruta).toLowerCase();
  const original = await examinar(ruta);
  exigirTamano(original.size, TOPES_POR_TIPO[tipo ?? "otro"] ?? TOPE_GENERAL);

  const copia = join(carpetaDeMedios(), `.a-medias-${randomUUID()}${extension}`);
  let fichero: FicheroGuardado | undefined;
  try {
    await copiar(ruta, copia);
    const { size: bytes } = await stat(copia);
    exigirTamano(bytes, TOPES_POR_TIPO[tipo ?? "otro"] ?? TOPE_GENERAL);
    if (tipo) await comprobarContenido(copia, tipo);
    const hash = await huellaDeFichero(copia);
    const fecha = hoy(new Date(Math.min(original.mtimeMs, Date.now())));
    fichero = { ruta: join(carpetaDeMedios(), hash + extension), hash, bytes, nombre: basename(ruta), fecha };
    llegando.add(fichero);
    await ponerEnSuSitio(copia, fichero);
    return anotar(fichero);
  } finally {
    await rm(copia, { force: true }).catch(() => {});
    if (fichero) llegando.delete(fichero);
  }
}

function exigirTamano(bytes: number, tope: number): void {
  if (bytes === 0) throw new ErrorDeUso("El fichero está vacío");
  if (bytes > tope) {
    throw new ErrorDeUso(
      `El fichero pesa ${Math.ceil(bytes / MB)} MB y para este tipo el tope son ${Math.round(tope / MB)} MB`,
    );
  }
}

async function copiar(ruta: string, copia: string): Promise<void> {
  await exigirQueSeLea(ruta);
  try {
    await mkdir(carpetaDeMedios(), { recursive: true });
    await copyFile(ruta, copia, constants.COPYFILE_EXCL | constants.COPYFILE_FICLONE);
    // La copia hereda los permisos, y la de un fichero de sólo lectura no se podría borrar en Windows.
    await chmod(copia, 0o600);
  } catch (fallo) {
    if (!["EACCES", "EPERM", "EROFS"].includes((fallo as NodeJS.ErrnoException).code ?? "")) throw fallo;
    throw new ErrorDeUso(
      "ORVELA no ha podido guardar el fichero en su propia carpeta. " +
        "Comprueba que no esté bloqueada por el antivirus o por la copia en la nube.",
      String(fallo),
    );
  }
}

/** Se abre de verdad: un Mac dice que se puede leer, y luego no deja. */
async function exigirQueSeLea(ruta: string): Promise<void> {
  try {
    await (await open(ruta)).close();
  } catch (fallo) {
    const { sinPermisoParaLeer } = plataforma();
    if (sinPermisoParaLeer === null || (fallo as NodeJS.ErrnoException).code !== "EPERM") throw fallo;
    throw new ErrorDeUso(sinPermisoParaLeer, String(fallo));
  }
}

async function huellaDeFichero(ruta: string): Promise<string> {
  const huella = createHash("sha256");
  for await (const trozo of createReadStream(ruta)) huella.update(trozo as Buffer);
  return huella.digest("hex");
}

/**
 * Si ese contenido ya estaba guardado, vale el que está: puede que alguien lo esté leyendo. Un corte de luz puede haberlo
 * dejado vacío, o lleno de ceros.
 */
async function ponerEnSuSitio(copia: string, { ruta, hash }: FicheroGuardado): Promise<void> {
  const guardado = await huellaDeFichero(ruta).catch(() => null);
  if (guardado !== hash) await darPorBueno(copia, ruta);
}

/** El mismo fichero puede ser de varios cursos, o de una fuente y de la que salió de una de sus lecturas. */
const ficheroEnUso = (ruta: string, hash: string | null): boolean =>
  consultarUna(
    "SELECT 1 FROM fuentes WHERE ruta_fichero = ? UNION ALL SELECT 1 FROM fuentes WHERE hash_contenido = ? LIMIT 1",
    ruta,
    hash,
  ) !== null;

export interface FicheroDeFuente {
  readonly ruta: string | null;
  readonly hash: string | null;
}

/** Borra los ficheros de unas fuentes que ya no están, menos los que use alguna otra. */
export async function borrarFicherosHuerfanos(ficheros: readonly FicheroDeFuente[]): Promise<void> {
  for (const { ruta, hash } of ficheros) {
    // Se mira y se borra de una vez: con una espera en medio, otra fuente podría empezar a usarlo.
    if (ruta && estaEnMedios(ruta) && !ficheroEnUso(ruta, hash) && !estaLlegando(ruta)) borrarFicheroGuardado(ruta);
    await setImmediate();
  }
}

const estaLlegando = (ruta: string) => [...llegando].some((fichero) => fichero.ruta === ruta);

/** Con él se va su gemelo: lo que se sacó de un audio para poder oírlo, o de una foto del iPhone para poder verla. */
function borrarFicheroGuardado(ruta: string): void {
  for (const sobra of [ruta, `${ruta}.wav`, `${ruta}.jpg`]) {
    try {
      rmSync(sobra, { force: true });
    } catch (fallo) {
      console.error("[biblioteca] no se ha podido borrar", sobra, fallo);
    }
  }
}

/**
 * Las rutas se guardan enteras: al abrir una copia en otra carpeta o en otro ordenador apuntan donde ya no hay nada. Si
 * el fichero está en la carpeta de ahora, es ése.
 */
export function dondeEstaAhora(ruta: string): string {
  if (estaEnMedios(ruta)) return ruta;
  const aqui = join(carpetaDeMedios(), ruta.split(/[\\/]/).at(-1)!);
  return estaEnMedios(aqui) && existsSync(aqui) ? aqui : ruta;
}

/** Apunta dónde está ahora cada fichero. Los que se copien con el programa abierto se apuntan la próxima vez. */
export function recolocarFicheros(): number {
  const rutas = consultarTodas<{ ruta: string }>(
    "SELECT DISTINCT ruta_fichero AS ruta FROM fuentes WHERE ruta_fichero IS NOT NULL",
  );
  let recolocadas = 0;
  for (const { ruta } of rutas) {
    const aqui = dondeEstaAhora(ruta);
    if (aqui === ruta) continue;
    recolocadas += ejecutar("UPDATE fuentes SET ruta_fichero = ? WHERE ruta_fichero = ?", aqui, ruta).cambios;
  }
  return recolocadas;
}
