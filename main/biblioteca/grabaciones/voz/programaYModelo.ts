import { existsSync } from "node:fs";
import type { EstadoDeLaTranscripcion } from "../../../../bridge/contrato/voz.ts";
import { ErrorDeUso } from "../../../../comun/errores.ts";
import { escribirAjuste, leerAjuste } from "../../../datos/index.ts";

/** Un programa de la red podría cambiar sin que nadie se entere: sólo se usan los de este ordenador. */
export const esDeLaRed = (ruta: string): boolean => /^[\\/]{2}/.test(ruta);

const leerRuta = (clave: string) => {
  const ruta = leerAjuste(clave) ?? "";
  return esDeLaRed(ruta) ? "" : ruta;
};

export const rutaDelProgramaDeVoz = (): string => leerRuta("stt.binario");
export const rutaDelModeloDeVoz = (): string => leerRuta("stt.modelo");

/** Sin ruta se quita el que haya. */
export function ponerProgramaDeVoz(ruta: string): void {
  ponerRuta("stt.binario", ruta, "El programa", "Ahí no hay ningún programa. Comprueba la ruta.");
}

export function ponerModeloDeVoz(ruta: string): void {
  ponerRuta("stt.modelo", ruta, "El modelo", "Ahí no hay ningún fichero. Comprueba la ruta.");
}

function ponerRuta(clave: string, dada: string, que: string, noEsta: string): void {
  const ruta = dada.trim();
  if (esDeLaRed(ruta)) throw new ErrorDeUso(`${que} tiene que estar en este ordenador.`);
  if (ruta && !existsSync(ruta)) throw new ErrorDeUso(noEsta);
  escribirAjuste(clave, ruta);
}

export function estadoDeLaTranscripcion(): EstadoDeLaTranscripcion {
  const binario = rutaDelProgramaDeVoz();
  const modelo = rutaDelModeloDeVoz();
  const falta = queFalta(binario, modelo);
  return { listo: falta === "", binario, modelo, falta };
}

function queFalta(binario: string, modelo: string): string {
  if (!binario && !modelo) return "Falta el programa y el modelo.";
  if (!binario) return "Falta el programa de transcripción.";
  if (!modelo) return "Falta el modelo de voz.";
  if (!existsSync(binario)) return "El programa ya no está donde estaba.";
  return existsSync(modelo) ? "" : "El modelo ya no está donde estaba.";
}
