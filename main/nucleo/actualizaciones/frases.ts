export const mensajeDeVersionNueva = (nueva: string, actual: string): string =>
  `Hay una versión nueva: la ${nueva}. Tú tienes la ${actual}.`;
export const mensajeDeUltimaVersion = (actual: string): string => `Ya tienes la última versión (${actual}).`;

/** Se miran en orden. */
const CAUSAS: readonly (readonly [RegExp, string])[] = [
  [
    /ENOTFOUND|EAI_AGAIN|ETIMEDOUT|ECONNREFUSED|ECONNRESET|ENETUNREACH|network|fetch failed|timeout/i,
    "No he podido conectar para comprobarlo. Mira la conexión y vuelve a intentarlo.",
  ],
  // Lo que dice quien descarga cuando el servidor se va a mitad.
  [/^terminated$|aborted|other side closed/i, "La descarga se ha cortado. Mira la conexión y vuelve a intentarlo."],
  [/ENOSPC/, "No queda sitio en el disco para bajarla. Haz hueco y vuelve a intentarlo."],
  [/\b404\b|not found/i, "En el servidor no hay ninguna versión publicada todavía."],
  [
    /sha512|sha256|checksum|signature/i,
    "El fichero descargado no cuadra con su huella: NO se ha instalado nada. Vuelve a intentarlo.",
  ],
  [/\b50\d\b/, "El servidor de las descargas no contesta bien ahora mismo. Prueba más tarde."],
];

export function explicarFalloDeActualizacion(fallo: unknown): string {
  const mensaje = fallo instanceof Error ? fallo.message : String(fallo);
  return CAUSAS.find(([patron]) => patron.test(mensaje))?.[1] ?? mensaje.slice(0, 300);
}
