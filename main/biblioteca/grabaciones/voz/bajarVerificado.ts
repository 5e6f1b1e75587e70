import { createHash } from "node:crypto";
import { mkdir, open, rm } from "node:fs/promises";
import { dirname, join } from "node:path";
import type { FicheroFijado } from "../../../../comun/sonido/descargasDeVoz.ts";
import { ErrorDeUso, ErrorPasajero } from "../../../../comun/errores.ts";
import { formatearPeso } from "../../../../comun/texto/numeros.ts";
import { darPorBueno } from "../../../disco/index.ts";
import { esSitioPermitido } from "./descargas.ts";

export type Abrir = (direccion: URL, opciones: RequestInit) => Promise<Response>;

interface OpcionesDeDescarga {
  /** Carpeta donde espera lo que aún no se ha comprobado. */
  readonly descargando: string;
  readonly abrir: Abrir;
  /** Milisegundos que se espera a lo siguiente del servidor. */
  readonly sinNoticiasMs: number;
  readonly senal: AbortSignal;
  readonly alBajar: (bajados: number) => void;
  readonly alComprobar: () => void;
}

const SALTOS_MAXIMOS = 5;
const CABECERAS = { "User-Agent": "ORVELA", Accept: "application/octet-stream", "Accept-Encoding": "identity" };

/** Baja un fichero y sólo lo deja en su destino si es, byte a byte, el que tiene que ser. */
export async function bajarVerificado(
  fichero: FicheroFijado,
  destino: string,
  opciones: OpcionesDeDescarga,
): Promise<void> {
  const { descargando, abrir, sinNoticiasMs, senal } = opciones;
  const parcial = join(descargando, `${fichero.nombre}.parcial`);
  const parada = new AbortController();
  const reloj = setTimeout(() => parada.abort(), sinNoticiasMs);
  const signal = AbortSignal.any([senal, parada.signal]);
  try {
    await mkdir(descargando, { recursive: true });
    const respuesta = await seguirSaltos(new URL(fichero.url), (direccion) => {
      reloj.refresh();
      return abrir(direccion, { redirect: "manual", credentials: "omit", headers: CABECERAS, signal });
    });
    const contar = (bajados: number) => {
      reloj.refresh();
      opciones.alBajar(bajados);
    };
    const huella = await recibir(respuesta, fichero, parcial, contar);
    clearTimeout(reloj);
    opciones.alComprobar();
    if (huella !== fichero.sha256) {
      throw new ErrorDeUso(
        `La huella de ${fichero.nombre} no es la que tiene que ser. Puede ser una descarga estropeada o un fichero ` +
          "cambiado en el servidor; se ha borrado y no se usa.",
      );
    }
    senal.throwIfAborted();
    await mkdir(dirname(destino), { recursive: true });
    await darPorBueno(parcial, destino);
  } catch (fallo) {
    await rm(parcial, { force: true }).catch(() => {});
    senal.throwIfAborted();
    throw parada.signal.aborted ? new ErrorPasajero(SIN_NOTICIAS) : errorDeDescarga(fallo);
  } finally {
    clearTimeout(reloj);
  }
}

/** Cada salto vuelve a pasar por la lista: un servidor de confianza puede mandar a otro que no lo es. */
async function seguirSaltos(primera: URL, pedir: (direccion: URL) => Promise<Response>): Promise<Response> {
  let direccion = primera;
  for (let saltos = 0; ; saltos++) {
    const esSegura = direccion.protocol === "https:";
    if (!esSegura || !esSitioPermitido(direccion.hostname)) {
      throw new ErrorDeUso(
        `No se baja nada de ${esSegura ? direccion.hostname : direccion.href}: no está en la lista.`,
      );
    }
    if (saltos > SALTOS_MAXIMOS) {
      throw new ErrorPasajero("El servidor manda de un sitio a otro sin llegar al fichero.");
    }
    const respuesta = await pedir(direccion);
    const adonde = respuesta.status >= 300 && respuesta.status < 400 && respuesta.headers.get("location");
    if (respuesta.status === 200) return respuesta;
    await respuesta.body?.cancel();
    if (!adonde) throw new ErrorPasajero(`El servidor ha contestado con un error (${respuesta.status}).`);
    if (!URL.canParse(adonde, direccion.href)) throw new ErrorDeUso("Esa dirección no es válida.");
    direccion = new URL(adonde, direccion);
  }
}

/** Guarda lo que llega y devuelve su huella. En cuanto no cuadra el tamaño, se deja. */
async function recibir(
  respuesta: Response,
  { nombre, bytes }: FicheroFijado,
  parcial: string,
  alLlegar: (bajados: number) => void,
): Promise<string> {
  const anunciados = Number(respuesta.headers.get("content-length"));
  if (anunciados > 0 && anunciados !== bytes) {
    await respuesta.body?.cancel();
    throw new ErrorDeUso(
      `El servidor dice que ${nombre} pesa ${anunciados} bytes, y tendría que pesar ${bytes}. No se baja: puede que lo ` +
        "hayan cambiado.",
    );
  }
  const huella = createHash("sha256");
  let bajados = 0;
  await using fichero = await open(parcial, "w");
  for await (const trozo of respuesta.body ?? []) {
    bajados += trozo.length;
    if (bajados > bytes) {
      throw new ErrorDeUso(`Está llegando más de lo que pesa ${nombre}. Se ha parado y se ha borrado.`);
    }
    huella.update(trozo);
    await fichero.appendFile(trozo);
    alLlegar(bajados);
  }
  if (bajados < bytes) {
    throw new ErrorPasajero(
      `La descarga se ha cortado (llevaba ${formatearPeso(bajados)} de ${formatearPeso(bytes)}). Se ha borrado lo bajado; ` +
        "puedes volver a intentarlo.",
    );
  }
  return huella.digest("hex");
}

const SIN_NOTICIAS =
  "La conexión se ha quedado parada: no llega nada del servidor. Se ha borrado lo bajado; puedes volver a intentarlo.";

const NO_SE_PUEDE_ESCRIBIR =
  "No se puede escribir en la carpeta de ORVELA. Comprueba que no la bloquee el antivirus o la copia en la nube, y vuelve " +
  "a intentarlo.";
const POR_CODIGO: Readonly<Record<string, string>> = {
  ENOSPC: "El disco se ha llenado mientras se bajaba. Se ha borrado lo bajado; libera sitio y vuelve a intentarlo.",
  EACCES: NO_SE_PUEDE_ESCRIBIR,
  EPERM: NO_SE_PUEDE_ESCRIBIR,
  EROFS: NO_SE_PUEDE_ESCRIBIR,
  EBUSY: NO_SE_PUEDE_ESCRIBIR,
};

export function errorDeDescarga(fallo: unknown): ErrorDeUso {
  if (fallo instanceof ErrorDeUso) return fallo;
  const frase = POR_CODIGO[String((fallo as NodeJS.ErrnoException | null)?.code)];
  if (frase) return new ErrorDeUso(frase, String(fallo));
  console.error("[voz] la descarga ha fallado:", fallo);
  return new ErrorPasajero(
    "La descarga se ha cortado: sin conexión, o el servidor ha dejado de contestar. Se ha borrado lo que se había bajado; " +
      "puedes volver a intentarlo.",
    String(fallo),
  );
}
