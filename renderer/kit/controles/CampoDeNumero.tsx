import type { ComponentProps, ReactNode } from "react";
import { conComa, leerDecimal } from "../../../comun/texto/numeros.ts";
import { CampoDeTexto } from "./CampoDeTexto.tsx";

interface Props extends Omit<ComponentProps<"input">, "ref" | "type" | "min" | "max"> {
  readonly etiqueta: ReactNode;
  readonly etiquetaOculta?: boolean;
  readonly ayuda?: ReactNode;
  readonly value: string;
  readonly minimo?: number;
  readonly maximo: number;
  /** Sin decimales. */
  readonly entero?: boolean;
}

/** Un número como se escribe en español. Quien lo guarda lo lee con `leerDecimal(texto, maximo)`. */
export const CampoDeNumero = ({ minimo = 0, maximo, entero = false, ...resto }: Props) => (
  <CampoDeTexto
    inputMode={entero ? "numeric" : "decimal"}
    ref={(campo) => campo?.setCustomValidity(explicar(resto.value, minimo, maximo, entero))}
    {...resto}
  />
);

function explicar(texto: string, minimo: number, maximo: number, entero: boolean): string {
  if (texto.trim() === "") return "";
  const numero = leerDecimal(texto, maximo);
  if (numero === undefined) return `Aquí va un número, como ${entero ? "6" : "6,5"}.`;
  if (entero && !Number.isInteger(numero)) return "Aquí va un número entero, sin decimales.";
  if (numero >= minimo && numero <= maximo) return "";
  return `Tiene que estar entre ${conComa(minimo)} y ${maximo.toLocaleString("es")}.`;
}
