import { ErrorDeUso } from "./errores.ts";

const CAUSAS_AL_ABRIR: readonly (readonly [RegExp, string])[] = [
  [
    /locked|busy/i,
    "Los datos están ocupados por otro programa. Suele ser otra ORVELA abierta, o la copia en la nube sincronizando esa carpeta. Ciérralos y vuelve a abrir.",
  ],
  [
    /malformed|not a database|corrupt|encrypted/i,
    "El fichero de datos está dañado. En la carpeta «copias» hay copias anteriores: la más reciente que abra sirve para recuperar el curso.",
  ],
  [
    /readonly|read-only|permission|EACCES|EPERM/i,
    "No hay permiso para escribir en la carpeta de datos. Comprueba que no esté en solo lectura ni bloqueada por el antivirus.",
  ],
  [/disk is full|ENOSPC|no space/i, "No queda sitio en el disco. Haz hueco y vuelve a abrir ORVELA."],
];

const CODIGOS_AL_LEER: Readonly<Record<string, string>> = {
  // Windows contesta EPERM cuando otro programa tiene el fichero cogido.
  EBUSY: "El fichero está abierto en otro programa. Ciérralo y vuelve a intentarlo.",
  EPERM: "El fichero está abierto en otro programa. Ciérralo y vuelve a intentarlo.",
  EACCES: "No hay permiso para leer ese fichero.",
  ENOENT: "Ese fichero ya no está donde estaba.",
  ENOSPC: "No queda sitio en el disco. Haz hueco y vuelve a intentarlo.",
  EISDIR: "Eso es una carpeta. Arrastra los ficheros que hay dentro.",
};

/** Se miran en orden: «invalid pdf» es también un «invalid». */
const CAUSAS_AL_LEER: readonly (readonly [RegExp, string])[] = [
  [/password/i, "Este PDF pide contraseña, así que no se puede leer."],
  [/invalid ?pdf|FormatError/i, "Este PDF está dañado y no se ha podido abrir."],
  [
    /invalid|corrupt|end of central directory|end of data/i,
    "El fichero está dañado o no es del tipo que dice su extensión.",
  ],
];

const mensajeDe = (fallo: unknown): string => (fallo instanceof Error ? fallo.message : String(fallo));
const buscarCausa = (causas: readonly (readonly [RegExp, string])[], mensaje: string) =>
  causas.find(([patron]) => patron.test(mensaje))?.[1];

/** Por qué no se han podido abrir los datos, con el detalle técnico para quien ayude al estudiante. */
export function textoDeErrorConDetalle(fallo: unknown): string {
  if (fallo instanceof ErrorDeUso) return fallo.detalle ? conDetalle(fallo.message, fallo.detalle) : fallo.message;
  return conDetalle(
    causaAlAbrir(fallo) ?? "Algo ha fallado al abrir los datos, y no se ha tocado nada.",
    mensajeDe(fallo),
  );
}

/** La frase de un fallo del disco o del fichero, si se reconoce por su mensaje. */
export const causaAlAbrir = (fallo: unknown): string | undefined => buscarCausa(CAUSAS_AL_ABRIR, mensajeDe(fallo));

/** La misma, con ORVELA ya abierta: cerrarla costaría lo que se está escribiendo. */
export const causaAlTrabajar = (fallo: unknown): string | undefined =>
  causaAlAbrir(fallo)?.replace(/vuelve a abrir(?: ORVELA)?\.$/, "vuelve a intentarlo.");

const conDetalle = (frase: string, detalle: string) => `${frase}\n\nDetalle técnico, para quien te ayude: ${detalle}`;

/** La frase que se enseña o se guarda cuando falla leer un fichero. Nunca lanza ni sale vacía. */
export function textoDeErrorDeLectura(fallo: unknown): string {
  if (fallo instanceof ErrorDeUso) return fallo.message;
  // En `details`, el lector de PDF dice si es que está mal escrito.
  const { code, name, details } = Object(fallo) as Partial<Record<"code" | "name" | "details", string>>;
  const frase = CODIGOS_AL_LEER[String(code)] ?? buscarCausa(CAUSAS_AL_LEER, `${name} ${details} ${mensajeDe(fallo)}`);
  if (frase) return frase;
  console.error("[error sin traducir]", fallo);
  return "No se ha podido leer este fichero.";
}
