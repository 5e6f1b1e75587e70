import { createCipheriv, createDecipheriv, randomBytes, scrypt, type ScryptOptions, scryptSync } from "node:crypto";
import { promisify } from "node:util";
import { ErrorDeUso } from "../../../comun/errores.ts";
import { NOMBRES_DERIVADOS } from "../../../comun/identidad.ts";

/**
 * Un fichero cifrado: la cabecera (marca, versión, coste de la llave, sal y vector), el sello y el contenido. El sello
 * responde también de la cabecera: con un byte cambiado en cualquier sitio, no se abre.
 */
const MARCA = Buffer.from(NOMBRES_DERIVADOS.magiaDeLaCopiaCifrada, "ascii");
const VERSION = 1;
const SITIO_DEL_COSTE = MARCA.length + 1;
const SITIO_DE_LA_SAL = SITIO_DEL_COSTE + 3;
const SAL = 16;
const VECTOR = 12;
const CABECERA = SITIO_DE_LA_SAL + SAL + VECTOR;
const SELLO = 16;
const LLAVE = 32;
const CIFRADO = "aes-256-gcm";
/** OpenSSL no admite de una vez más de dos gigas. */
const TROZO = 64 * 1_048_576;

interface CosteDeLaLlave {
  readonly logN: number;
  readonly r: number;
  readonly p: number;
}

/** Cambiarlo deja sin abrir con la llave guardada lo que ya está cifrado. */
const COSTE: CosteDeLaLlave = { logN: 15, r: 8, p: 1 };

interface CopiaCifrada {
  readonly sal: Buffer;
  readonly coste: CosteDeLaLlave;
  readonly abrir: (llave: Uint8Array) => Buffer;
}

export const nuevaSal = (): Buffer => randomBytes(SAL);
export const esLlave = (llave: Uint8Array): boolean => llave.length === LLAVE;
export const esSal = (sal: Uint8Array): boolean => sal.length === SAL;

export const esCopiaCifrada = (bytes: Uint8Array): boolean => MARCA.equals(bytes.subarray(0, MARCA.length));

/** Cada vez con otro vector: cifrar dos cosas con el mismo las dejaría al descubierto. */
export function cifrarCopia(contenido: Uint8Array, llave: Uint8Array, sal: Uint8Array, coste = COSTE): Buffer {
  if (!esLlave(llave) || !esSal(sal)) throw new Error("llave o sal con un tamaño que no es");
  const vector = randomBytes(VECTOR);
  const cabecera = Buffer.concat([MARCA, Buffer.from([VERSION, coste.logN, coste.r, coste.p]), sal, vector]);
  const cifrador = createCipheriv(CIFRADO, llave, vector).setAAD(cabecera);
  const fichero = Buffer.alloc(CABECERA + SELLO + contenido.length);
  fichero.set(cabecera);
  pasarPor(cifrador, contenido, fichero.subarray(CABECERA + SELLO));
  fichero.set(cifrador.getAuthTag(), CABECERA);
  return fichero;
}

/** Mira la cabecera antes de nada: lo que cuesta probar una frase lo dice el propio fichero. */
export function leerCopiaCifrada(fichero: Uint8Array): CopiaCifrada {
  if (fichero.length < CABECERA + SELLO || !esCopiaCifrada(fichero)) {
    throw new ErrorDeUso("Ese fichero no es una copia cifrada de ORVELA.");
  }
  if (fichero[MARCA.length] !== VERSION) {
    throw new ErrorDeUso("Esa copia está cifrada con una versión de ORVELA más nueva. Actualiza primero.");
  }
  const [logN = 0, r = 0, p = 0] = fichero.subarray(SITIO_DEL_COSTE, SITIO_DE_LA_SAL);
  if (logN < 14 || logN > 17 || r !== 8 || p !== 1) {
    throw new ErrorDeUso("Esa copia cifrada está dañada: su cabecera no tiene sentido.");
  }
  return {
    sal: Buffer.from(fichero.subarray(SITIO_DE_LA_SAL, SITIO_DE_LA_SAL + SAL)),
    coste: { logN, r, p },
    abrir: (llave) => descifrar(fichero, llave),
  };
}

function descifrar(fichero: Uint8Array, llave: Uint8Array): Buffer {
  const vector = fichero.subarray(CABECERA - VECTOR, CABECERA);
  const descifrador = createDecipheriv(CIFRADO, llave, vector, { authTagLength: SELLO })
    .setAAD(fichero.subarray(0, CABECERA))
    .setAuthTag(fichero.subarray(CABECERA, CABECERA + SELLO));
  const contenido = Buffer.alloc(fichero.length - CABECERA - SELLO);
  try {
    pasarPor(descifrador, fichero.subarray(CABECERA + SELLO), contenido);
    return contenido;
  } catch {
    contenido.fill(0);
    throw new ErrorDeUso(
      "Esa frase no abre esta copia. O no es la frase con la que se cifró, o el fichero se ha modificado o dañado: con " +
        "este cifrado las dos cosas se ven igual.",
    );
  }
}

function pasarPor(
  cifrador: { update(trozo: Uint8Array): Buffer; final(): Buffer },
  entrada: Uint8Array,
  salida: Buffer,
): void {
  for (let i = 0; i < entrada.length; i += TROZO) salida.set(cifrador.update(entrada.subarray(i, i + TROZO)), i);
  cifrador.final();
}

/** Con la llave ya hecha, sin volver a pedir la frase. */
export const abrirCopiaConLlave = (fichero: Uint8Array, llave: Uint8Array): Buffer =>
  leerCopiaCifrada(fichero).abrir(llave);

export async function descifrarCopia(fichero: Uint8Array, frase: string): Promise<Buffer> {
  const { sal, coste, abrir } = leerCopiaCifrada(fichero);
  const llave = await derivarLlaveDeLaCopia(frase, sal, coste);
  try {
    return abrir(llave);
  } finally {
    llave.fill(0);
  }
}

const derivar = promisify<string, Uint8Array, number, ScryptOptions, Buffer>(scrypt);

export const derivarLlaveDeLaCopia = (frase: string, sal: Uint8Array, coste = COSTE): Promise<Buffer> =>
  derivar(frase.normalize("NFKC"), sal, LLAVE, opcionesDe(coste));

/** La misma, para quien no puede dejar que pase nada entre medias. */
export const derivarLlaveDeUnaVez = (frase: string, sal: Uint8Array, coste = COSTE): Buffer =>
  scryptSync(frase.normalize("NFKC"), sal, LLAVE, opcionesDe(coste));

const opcionesDe = ({ logN, r, p }: CosteDeLaLlave): ScryptOptions => {
  const N = 2 ** logN;
  return { N, r, p, maxmem: 128 * N * r * 2 };
};
