import { useEffect, useEffectEvent } from "react";
import type { Apunte } from "../../../../bridge/contrato/apuntes.ts";
import type { LecturaEnIngles } from "../../../../bridge/contrato/ingles.ts";
import { type Redaccion, redactar, usarInteligencia, usarRedaccion } from "../../../piezas/redaccion/index.ts";
import { orvela } from "../../../puente.ts";
import { decirLaLectura, type RecadoDelApunte } from "./frasesDeApuntes.ts";

const PARA_LEERLO = ["lectura_graduada"] as const;

interface LecturaDeUnApunte {
  readonly redaccion: Redaccion<"lectura"> | null;
  /** Nada si este apunte no se puede pasar al inglés. */
  readonly pedir: (() => void) | null;
}

/** Pasar un apunte al inglés. Lo escrito se entrega con lo que hay que saber de él. */
export function usarLecturaEnIngles(
  apunte: Apunte,
  alEscribirse: (apunte: number, recado: RecadoDelApunte) => void,
): LecturaDeUnApunte {
  const redaccion = usarRedaccion("lectura", apunte);
  const inteligencia = usarInteligencia(PARA_LEERLO);
  const escrita = redaccion?.resultado ?? null;
  const entregar = useEffectEvent((lectura: LecturaEnIngles) =>
    alEscribirse(lectura.apunteId, decirLaLectura(lectura)),
  );
  useEffect(() => {
    if (escrita) entregar(escrita);
  }, [escrita]);
  const sePuede = apunte.idioma === "es" && apunte.formato === "markdown" && inteligencia.estado === "lista";
  return {
    redaccion,
    pedir: sePuede ? () => void redactar("lectura", apunte, () => orvela.ingles.lectura(apunte.id)) : null,
  };
}
