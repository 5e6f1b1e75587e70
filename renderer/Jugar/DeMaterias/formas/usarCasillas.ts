import type { CorreccionDeJuegoDeMateria } from "../../../../bridge/contrato/juegosDeMaterias.ts";
import { usarTextosDeCasillas } from "../partidaEnMarcha.ts";

interface ConCasillas {
  readonly clave: string;
  readonly casillas: readonly { readonly etiqueta: string }[];
}

/** Lo escrito en cada una. Lo que sólo tiene espacios se manda vacío: si no, se rechazaría la tabla entera. */
export function usarCasillas({ clave, casillas }: ConCasillas, correccion: CorreccionDeJuegoDeMateria | null) {
  const [textos, ponerTextos] = usarTextosDeCasillas(clave, casillas.length);
  return {
    casilla: (cual: number) => ({
      etiqueta: casillas[cual]?.etiqueta ?? "",
      texto: textos[cual] ?? "",
      corregida: correccion?.casillas?.[cual],
      hecha: correccion !== null,
      alEscribir: (texto: string) => ponerTextos(textos.with(cual, texto)),
    }),
    numeros: textos.map((texto) => texto.trim()),
    hayAlguna: textos.some((texto) => texto.trim() !== ""),
    estanTodas: textos.every((texto) => texto.trim() !== ""),
  };
}
