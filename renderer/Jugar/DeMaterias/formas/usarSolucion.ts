import { useState } from "react";
import type { SolucionParaJuzgar } from "../../../../bridge/contrato/juegosDeMaterias.ts";
import type { ClaveDeMateria } from "../../../../comun/materias/catalogo.ts";
import { usarPeticion } from "../../../almacenes/index.ts";
import { orvela } from "../../../puente.ts";

/** La solución de algo que se juzga uno mismo. Sólo se da con la respuesta ya escrita. */
export function usarSolucion(materia: ClaveDeMateria, clave: string) {
  const [solucion, ponerSolucion] = useState<SolucionParaJuzgar | null>(null);
  const [pidiendo, pedir] = usarPeticion();
  const pedirla = async (escrito: string, indice: number | null = null) => {
    const dada = await pedir(() => orvela.juegosDeMaterias.solucion({ materia, clave, escrito, indice }));
    if (dada) ponerSolucion(dada);
    return dada;
  };
  return { solucion, pidiendo, pedir: pedirla };
}
