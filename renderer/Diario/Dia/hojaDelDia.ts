import type { EntradaDelDiario, EntradaParaGuardar } from "../../../bridge/contrato/diario.ts";
import { LARGO_MAXIMO_DEL_DIA } from "../../../comun/cuaderno/limites.ts";

/** Un día tal como está en la pantalla: las horas de sueño, a medio escribir, todavía no son un número. */
export interface HojaDelDia {
  readonly texto: string;
  readonly animo: number | null;
  readonly energia: number | null;
  readonly sueno: string;
  readonly etiquetas: readonly string[];
}

export const EN_BLANCO: HojaDelDia = { texto: "", animo: null, energia: null, sueno: "", etiquetas: [] };

export const hojaDe = (entrada: EntradaDelDiario | null): HojaDelDia =>
  entrada === null
    ? EN_BLANCO
    : {
        texto: entrada.texto,
        animo: entrada.animo,
        energia: entrada.energia,
        sueno: entrada.sueno_horas === null ? "" : String(entrada.sueno_horas),
        etiquetas: entrada.etiquetas,
      };

export const estaEnBlanco = ({ texto, animo, energia, sueno, etiquetas }: HojaDelDia): boolean =>
  texto.trim() === "" && animo === null && energia === null && sueno === "" && etiquetas.length === 0;

/** Si guardar una sobre la otra no cambiaría nada. */
export const esLaMisma = (una: HojaDelDia, otra: HojaDelDia): boolean =>
  (estaEnBlanco(una) && estaEnBlanco(otra)) ||
  (una.texto === otra.texto &&
    una.animo === otra.animo &&
    una.energia === otra.energia &&
    una.sueno === otra.sueno &&
    una.etiquetas.join("\n") === otra.etiquetas.join("\n"));

/** Lo que no es un número va como está escrito: convertido llegaría vacío, y borraría las horas que hubiera. */
function leerHoras(sueno: string): number | string | null {
  if (sueno === "") return null;
  const horas = Number(sueno);
  return Number.isNaN(horas) ? sueno : horas;
}

export const paraGuardar = ({ sueno, ...hoja }: HojaDelDia): Omit<EntradaParaGuardar, "fecha"> => ({
  ...hoja,
  sueno_horas: leerHoras(sueno),
});

/** Lo que le ha llegado al día por otro lado, como una línea desde el teléfono, desde que se mandó `enviado`. */
export function loAnadidoDetras(guardado: string, enviado: string): string {
  const propio = enviado.trim();
  return guardado.startsWith(propio) ? guardado.slice(propio.length) : "";
}

/** Lo que entra de una hoja demasiado larga, sin partir un emoji. */
export const loQueCabe = (texto: string): string =>
  texto.slice(0, LARGO_MAXIMO_DEL_DIA).replace(/[\uD800-\uDBFF]$/, "");
