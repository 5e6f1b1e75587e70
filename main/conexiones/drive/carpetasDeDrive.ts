import { NOMBRES_DERIVADOS } from "../../../comun/identidad.ts";
import { consultarUna, ejecutar, escribirAjuste, leerAjuste } from "../../datos/index.ts";
import { crearCarpeta, sigueViva } from "./clienteDeDrive.ts";

const RAIZ = "google.drive_carpeta";
const LARGO = 80;
// oxlint-disable-next-line no-control-regex
const DE_CONTROL = /[\u0000-\u001f\u007f]/g;

export const rutaDeCarpeta = (nombres: readonly string[]): string => nombres.join("/");

/** El nombre del estudiante, sin lo que partiría una ruta en dos. */
export const limpiarNombre = (texto: string, largo: number): string =>
  texto
    .replace(DE_CONTROL, " ")
    .replace(/[\\/]/g, "·")
    .replace(/\s+/g, " ")
    .trim()
    .slice(0, largo)
    .toWellFormed() // el corte puede haber partido un emoji
    .replace(/\uFFFD$/, "")
    .trim();

export function limpiarNombreDeCarpeta(texto: unknown, alternativa: string): string {
  if (typeof texto !== "string") return alternativa;
  return limpiarNombre(texto, LARGO).replace(/^\.+/, "").trim() || alternativa;
}

/** El sitio de esa carpeta dentro de la de ORVELA. Si el estudiante la ha tirado, se hace otra. */
export async function carpetaEnDrive(nombres: readonly string[]): Promise<string> {
  let carpeta = await carpetaRaizDeDrive();
  for (const [i, nombre] of nombres.entries()) {
    const ruta = rutaDeCarpeta(nombres.slice(0, i + 1));
    const conocida = consultarUna<{ id: string }>("SELECT drive_id AS id FROM drive_carpetas WHERE ruta = ?", ruta);
    carpeta = conocida && (await sigueAhi(conocida.id)) ? conocida.id : await crearSubcarpeta(ruta, nombre, carpeta);
  }
  return carpeta;
}

async function carpetaRaizDeDrive(): Promise<string> {
  const conocida = leerAjuste(RAIZ);
  if (conocida && (await sigueAhi(conocida))) return conocida;
  ejecutar("DELETE FROM drive_carpetas"); // colgaban de ella
  const nueva = await crearCarpeta(NOMBRES_DERIVADOS.carpetaDeDrive, null);
  escribirAjuste(RAIZ, nueva);
  return nueva;
}

async function crearSubcarpeta(ruta: string, nombre: string, padre: string): Promise<string> {
  const nueva = await crearCarpeta(nombre, padre);
  ejecutar(
    `INSERT INTO drive_carpetas (ruta, drive_id, vista_en) VALUES (?, ?, datetime('now'))
     ON CONFLICT (ruta) DO UPDATE SET drive_id = excluded.drive_id, vista_en = excluded.vista_en`,
    ruta,
    nueva,
  );
  return nueva;
}

/** Si no se puede preguntar se da por viva: lo siguiente que se pida ya dirá qué pasa, y no se hace otra de más. */
const sigueAhi = (id: string): Promise<boolean> => sigueViva(id).catch(() => true);
