/** Lo que cambia de un fabricante a otro. Sin web, la copia no sabe de dónde bajar versiones nuevas y lo dice. */
const FABRICANTE = {
  soporte: "soporte@orvela.example",
  web: "",
} as const;

export const IDENTIDAD = Object.freeze({
  nombre: "ORVELA",
  nombreAsistente: "Orvela",
  lema: "El sitio donde estudias",
  version: "1.0.6",
  soporte: FABRICANTE.soporte,
});

/** Cierra las frases de fallo: «si sigue pasando, escribe a …». */
export const TEXTO_DE_SOPORTE = `escribe a ${IDENTIDAD.soporte}`;

/** Cada uno está ya en disco, en Drive o en calendarios de alguien: cambiarlos deja sin reconocer lo que hay. */
export const NOMBRES_DERIVADOS = Object.freeze({
  esquemaDeClases: "orvela-clase",
  ficheroDeLaBase: "orvela.db",
  magiaDeLaCopiaCifrada: "ORVELA-CIFRADA",
  carpetaDeDrive: "ORVELA",
  prefijoDeEventosDeGoogle: "orvela",
  prefijoDelEntorno: "--orvela-entorno=",
});

export const DIRECCIONES_DE_ACTUALIZACION = Object.freeze({
  configuradas: FABRICANTE.web !== "",
  pagina: `${FABRICANTE.web}/proyectos/orvela`,
  parte: `${FABRICANTE.web}/descargas/orvela/version.json`,
});
