import { useState } from "react";
import { partesDeIngles } from "../../../comun/idioma.ts";
import { usarLectura } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";

/** Qué parte de las prácticas sale en inglés. Se guarda al elegirla, y vale para las siguientes. */
export function usarParteEnIngles(abierto: boolean): [parte: number, elegir: (parte: number) => void] {
  const { datos: guardada } = usarLectura(abierto ? leerParte : null);
  const [elegida, ponerElegida] = useState<number | null>(null);
  if (!abierto && elegida !== null) ponerElegida(null);
  const elegir = (parte: number) => {
    ponerElegida(parte);
    // Si no se guarda, en este examen sale igual la elegida.
    void orvela.ajustes.escribir("ingles_examen_porcentaje", String(parte)).catch(() => {});
  };
  return [elegida ?? guardada ?? 0, elegir];
}

async function leerParte(): Promise<number> {
  const { ingles_examen_porcentaje: guardada } = await orvela.ajustes.todos();
  return partesDeIngles.find(({ valor }) => String(valor) === guardada)?.valor ?? 0;
}
