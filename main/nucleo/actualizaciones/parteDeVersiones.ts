import { leerObjeto, objetoDe } from "../../../comun/objetos.ts";

const MEGA = 1024 * 1024;

export interface Paquete {
  readonly version: string;
  readonly megas: number;
  /** Sólo los lleva lo que se instala solo: dónde está, respecto al parte, y su SHA-512 en hexadecimal. */
  readonly fichero: string;
  readonly huella: string;
}

/** Lo que publica el servidor sobre la última versión. */
export interface ParteDeVersiones {
  readonly version: string;
  readonly notas: string;
  readonly windows: Paquete | null;
  readonly mac: Paquete | null;
}

/** Nada cuando no se entiende, no dice versión o es de otro programa. */
export function leerParteDeVersiones(texto: string): ParteDeVersiones | null {
  const parte = leerObjeto(texto);
  const version = leerTexto(parte["version"], 40).trim();
  if (!version || leerTexto(parte["programa"], 40).trim().toLowerCase() !== "orvela") return null;
  const descargas = objetoDe(parte["descargas"]);
  return {
    version,
    notas: leerTexto(parte["notas"], 2000),
    windows: leerPaquete(descargas["windows"]),
    mac: leerPaquete(descargas["mac"]),
  };
}

function leerPaquete(valor: unknown): Paquete | null {
  const { version, tamano, fichero, sha512 } = objetoDe(valor);
  const corta = leerTexto(version, 40).trim();
  const bytes = typeof tamano === "string" || typeof tamano === "number" ? Number(tamano) : NaN;
  return corta
    ? {
        version: corta,
        megas: Number.isFinite(bytes) && bytes > 0 ? Math.round(bytes / MEGA) : 0,
        fichero: leerTexto(fichero, 200),
        huella: leerTexto(sha512, 128).toLowerCase(),
      }
    : null;
}

const leerTexto = (valor: unknown, largo: number) => (typeof valor === "string" ? valor.slice(0, largo) : "");
