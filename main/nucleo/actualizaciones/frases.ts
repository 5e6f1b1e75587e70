export const MENSAJES_DE_ACTUALIZACION = {
  desdeElCodigo: "ORVELA se ha abierto desde su código fuente: aquí no hay nada que actualizar.",
  sinConfigurar: "Esta copia no lleva configurado de dónde bajar las versiones nuevas.",
  apagado: "Tienes apagado el comprobar sola. Puedes buscar ahora mismo con el botón.",
  hayQueBajarlaAMano:
    "En el Mac la instalación automática no funciona: ORVELA no va firmada, y macOS rechaza actualizar una aplicación sin firma. Se descarga de la página y se sustituye a mano.",
  noSeDescargaSola: "Aquí no se puede descargar la actualización. Se baja de la página.",
  sinPaquete: "Todavía no hay descarga para el Mac de esta versión. Se publica en unos días.",
  nadaDescargado: "Todavía no hay ninguna versión descargada.",
  primeroBuscar: "Primero busca si hay una versión nueva.",
  descargada: "Descargada. Se instalará al reiniciar.",
  instalando: "Cerrando para instalar. ORVELA se abrirá sola cuando termine.",
} as const;

export const mensajeDeVersionNueva = (nueva: string, actual: string): string =>
  `Hay una versión nueva: la ${nueva}. Tú tienes la ${actual}.`;
export const mensajeDeUltimaVersion = (actual: string): string => `Ya tienes la última versión (${actual}).`;

/** Se miran en orden. */
const CAUSAS: readonly (readonly [RegExp, string])[] = [
  [
    /ENOTFOUND|EAI_AGAIN|ETIMEDOUT|ECONNREFUSED|ECONNRESET|ENETUNREACH|network|fetch failed|timeout/i,
    "No he podido conectar para comprobarlo. Mira la conexión y vuelve a intentarlo.",
  ],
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
