import { readFile } from "node:fs/promises";
import { buffer } from "node:stream/consumers";
import { crc32 } from "node:zlib";
import { type Entry, fromBufferPromise, openPromise, type ZipFile } from "yauzl";
import { ErrorDeUso } from "../../../comun/errores.ts";
import { decodificarEntidades } from "../markdown.ts";

const MB = 1_048_576;
const TOPE_POR_PARTE = 12 * MB;
const TOPE_DESCOMPRIMIDO = 100 * MB;

const DANADO = "El fichero está dañado o no es del tipo que dice su extensión.";

/** El ZIP por dentro de un documento de Office. */
export interface Paquete {
  readonly nombres: readonly string[];
  /** Lo que dice medir una parte al descomprimirla. */
  tamano(nombre: string): number;
  leer(nombre: string): Promise<Buffer>;
}

/** Abre el documento, comprueba que por dentro no es desmesurado y lo cierra al acabar. */
export async function conPaquete<T>(ruta: string, usar: (paquete: Paquete) => Promise<T>): Promise<T> {
  const zip = await openPromise(ruta, { autoClose: false })
    .catch(() => abrirSinLoDeDetras(ruta))
    .catch(danado);
  try {
    const partes = new Map<string, Entry>();
    for await (const parte of zip.eachEntry()) partes.set(parte.fileName, parte);
    const paquete: Paquete = {
      nombres: [...partes.keys()],
      tamano: (nombre) => partes.get(nombre)!.uncompressedSize,
      leer: (nombre) => descomprimir(zip, partes.get(nombre)!),
    };
    await vigilarOoxml(paquete);
    return await usar(paquete);
  } catch (fallo) {
    return fallo instanceof ErrorDeUso ? Promise.reject(fallo) : danado(fallo);
  } finally {
    zip.close();
  }
}

const FIN_DEL_ZIP = Buffer.from("PK\x05\x06");
const LARGO_DEL_FIN = 22;

/** Algunas descargas dejan algún byte detrás del documento. PowerPoint lo abre igual, y el descompresor no. */
async function abrirSinLoDeDetras(ruta: string): Promise<ZipFile> {
  const bytes = await readFile(ruta);
  const fin = bytes.lastIndexOf(FIN_DEL_ZIP);
  const entero = bytes.subarray(0, fin + LARGO_DEL_FIN);
  if (fin !== -1) entero.writeUInt16LE(0, entero.length - 2);
  return fromBufferPromise(entero);
}

const danado = (fallo: unknown): never => {
  throw new ErrorDeUso(DANADO, String(fallo));
};

/**
 * Los tamaños que declara un ZIP los escribe quien lo hizo: se exigen al descomprimir, y lo que pasa de ellos corta la
 * lectura en el primer byte de más.
 */
async function descomprimir(zip: ZipFile, parte: Entry): Promise<Buffer> {
  const contenido = await buffer(await zip.openReadStreamPromise(parte));
  if (crc32(contenido) !== parte.crc32) throw new ErrorDeUso(DANADO, `${parte.fileName}: no cuadra su suma`);
  return contenido;
}

const DE_ADORNO = /(?:^|\/)(?:media|embeddings)\//i;

/** Una imagen grande que el documento ya no usa no impide leerlo; todo lo demás tiene que caber. */
async function vigilarOoxml(paquete: Paquete): Promise<void> {
  const pesadas = paquete.nombres.filter((nombre) => paquete.tamano(nombre) > TOPE_POR_PARTE);
  const referenciadas = pesadas.some((nombre) => DE_ADORNO.test(nombre)) ? await partesReferenciadas(paquete) : null;
  if (pesadas.some((nombre) => !DE_ADORNO.test(nombre) || referenciadas?.has(nombre.toLowerCase()) !== false)) {
    throw new ErrorDeUso("Una parte de este documento pesa demasiado por dentro para leerla.");
  }
  exigirQueQuepa(paquete, paquete.nombres, "Este documento es demasiado grande por dentro para leerlo entero.");
}

export function exigirQueQuepa(paquete: Paquete, nombres: readonly string[], frase: string): void {
  const total = nombres.reduce((suma, nombre) => suma + paquete.tamano(nombre), 0);
  if (total > TOPE_DESCOMPRIMIDO) throw new ErrorDeUso(frase);
}

/** Las partes que nombra alguna relación del documento, en minúsculas; nada si no se pueden leer. */
async function partesReferenciadas(paquete: Paquete): Promise<Set<string> | null> {
  const referenciadas = new Set<string>();
  try {
    for (const nombre of paquete.nombres) {
      const carpeta = /^(.*?)_rels\/[^/]*\.rels$/i.exec(nombre)?.[1];
      if (carpeta === undefined) continue;
      exigirQueQuepa(paquete, [nombre], DANADO);
      for (const destino of destinosDeRelaciones((await paquete.leer(nombre)).toString())) {
        referenciadas.add(resolverDestino(carpeta, destino).toLowerCase());
      }
    }
  } catch {
    return null;
  }
  return referenciadas;
}

function destinosDeRelaciones(xml: string): string[] {
  return [...xml.matchAll(/\sTarget\s*=\s*(?:"([^"]*)"|'([^']*)')/gi)]
    .map(([, entreDobles, entreSimples]) => entreDobles ?? entreSimples ?? "")
    .filter((destino) => destino !== "" && !/^https?:/i.test(destino));
}

function resolverDestino(carpeta: string, destino: string): string {
  if (destino.startsWith("/")) return destino.slice(1);
  const tramos: string[] = [];
  for (const tramo of (carpeta + destino).split("/")) {
    if (tramo === "..") tramos.pop();
    else if (tramo !== "." && tramo !== "") tramos.push(tramo);
  }
  return tramos.join("/");
}

/** Lo que una parte usa, por el nombre que ella le da. */
async function relacionesDe(paquete: Paquete, parte: string): Promise<readonly (readonly [string, string])[]> {
  const [, carpeta = "", nombre = ""] = /^(.*?)([^/]*)$/.exec(parte)!;
  const relaciones = `${carpeta}_rels/${nombre}.rels`;
  if (!paquete.nombres.includes(relaciones)) return [];
  const xml = (await paquete.leer(relaciones)).toString();
  return Array.from(xml.matchAll(/<Relationship\s[^>]*>/g), ([una]) => [
    /\sId\s*=\s*["']([^"']*)/.exec(una)?.[1] ?? "",
    una,
  ]);
}

/** Las partes que usa otra, por el nombre que ella les da. */
export async function partesRelacionadas(paquete: Paquete, parte: string): Promise<Map<string, string>> {
  const carpeta = parte.slice(0, parte.lastIndexOf("/") + 1);
  return new Map(
    (await relacionesDe(paquete, parte)).flatMap(([id, relacion]) => {
      const [destino] = destinosDeRelaciones(relacion).map((uno) => resolverDestino(carpeta, uno));
      return destino && paquete.nombres.includes(destino) ? [[id, destino]] : [];
    }),
  );
}

/** Las direcciones de internet a las que lleva una parte, por el nombre que ella les da. */
export async function direccionesDe(paquete: Paquete, parte: string): Promise<ReadonlyMap<string, string>> {
  const relaciones = await relacionesDe(paquete, parte);
  return new Map(
    relaciones.flatMap(([id, relacion]) => {
      const direccion = /\sTarget\s*=\s*(["'])(https?:\/\/(?:(?!\1)\S)+)\1/i.exec(relacion)?.[2];
      return direccion ? [[id, decodificarEntidades(direccion)] as const] : [];
    }),
  );
}
