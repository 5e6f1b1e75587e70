import { randomBytes, scryptSync, timingSafeEqual } from "node:crypto";
import { ErrorDeUso } from "../../../comun/errores.ts";

/** Sin I, L, O ni U, que se confunden al copiar el código a mano. */
const SIMBOLOS_DEL_CODIGO = "23456789ABCDEFGHJKMNPQRSTVWXYZ";

/** La sal entra como el texto de sus 32 cifras, no como los bytes que escribe. */
const derivarClave = (texto: string, sal: string): Buffer =>
  scryptSync(texto.normalize("NFKC"), sal, 32, { N: 16384, r: 8, p: 1 });

export function calcularHuella(texto: string): string {
  const sal = randomBytes(16).toString("hex");
  return `${sal}:${derivarClave(texto, sal).toString("hex")}`;
}

export function calcularHuellaDePin(pin: string): string {
  const cifras = pin.trim();
  if (!/^[0-9]{4,12}$/.test(cifras)) throw new ErrorDeUso("El PIN son de cuatro a doce cifras.");
  return calcularHuella(cifras);
}

export function comprobarHuella(texto: string, huella: string | null): boolean {
  const [sal, clave] = (huella ?? "").trim().split(":");
  return Boolean(sal && clave) && sonIguales(derivarClave(texto.trim(), sal!), Buffer.from(clave!, "hex"));
}

export const compararSeguro = (uno: string, otro: string): boolean => sonIguales(Buffer.from(uno), Buffer.from(otro));

const sonIguales = (uno: Buffer, otro: Buffer) => uno.length === otro.length && timingSafeEqual(uno, otro);

export function generarCodigoDeRecuperacion(): string {
  const simbolos = [...randomBytes(16)].map((byte) => SIMBOLOS_DEL_CODIGO[byte % SIMBOLOS_DEL_CODIGO.length]);
  return simbolos.join("").replace(/.{4}(?=.)/g, "$&-");
}

/** El código se copia a mano: valen minúsculas, espacios y guiones de más. */
export const normalizarCodigo = (texto: string): string => texto.toUpperCase().replace(/[^0-9A-Z]/g, "");
