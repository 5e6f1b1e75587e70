import type { RangoDePalabras } from "../../../bridge/contrato/materias.ts";
import { contar } from "../../../comun/texto/textos.ts";

export function comprobarPalabras(
  cuantas: number,
  { minimo, maximo }: Pick<RangoDePalabras, "minimo" | "maximo">,
): { readonly estado: "vacia" | "corta" | "larga" | "bien"; readonly frase: string } {
  const llevas = contar(cuantas, "palabra", "palabras");
  const rango = `de ${minimo} a ${maximo}`;
  if (cuantas === 0) return { estado: "vacia", frase: `El examen pide ${rango} palabras.` };
  if (cuantas < minimo) {
    const frase = `${llevas}: te faltan ${minimo - cuantas} para las ${minimo} que pide el examen (${rango}).`;
    return { estado: "corta", frase };
  }
  if (cuantas > maximo) {
    const frase = `${llevas}: te pasas en ${cuantas - maximo} de las ${maximo} que pide el examen (${rango}).`;
    return { estado: "larga", frase };
  }
  return { estado: "bien", frase: `${llevas}: dentro de las ${rango} que pide el examen.` };
}
