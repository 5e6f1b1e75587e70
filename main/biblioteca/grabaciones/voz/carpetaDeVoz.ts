import { existsSync, statSync } from "node:fs";
import { join } from "node:path";
import {
  type ClaveDeModelo,
  type DescargasDeVoz,
  VERSION_DEL_PROGRAMA_DE_VOZ,
} from "../../../../comun/sonido/descargasDeVoz.ts";
import { obtenerCarpetaDeDatos } from "../../../datos/index.ts";
import { EJECUTABLE, FICHEROS_DEL_PROGRAMA } from "./sacarDelZip.ts";

// Dónde queda lo que se instala desde aquí, y qué hay ya.

export const carpetaDeVoz = (): string => join(obtenerCarpetaDeDatos(), "voz");
export const carpetaDelPrograma = (): string => join(carpetaDeVoz(), `whisper-${VERSION_DEL_PROGRAMA_DE_VOZ}`);
export const programaBajado = (): string => join(carpetaDelPrograma(), EJECUTABLE);

export const estaElPrograma = (): boolean =>
  FICHEROS_DEL_PROGRAMA.every((nombre) => existsSync(join(carpetaDelPrograma(), nombre)));

export const rutaDelModelo = ({ modelos }: DescargasDeVoz, clave: ClaveDeModelo): string =>
  join(carpetaDeVoz(), "modelos", modelos[clave].nombre);

/** Uno cortado a mitad no pesa lo suyo. */
export const estaElModelo = (ficheros: DescargasDeVoz, clave: ClaveDeModelo): boolean =>
  statSync(rutaDelModelo(ficheros, clave), { throwIfNoEntry: false })?.size === ficheros.modelos[clave].bytes;
