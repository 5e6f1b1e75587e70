import { create } from "zustand";
import type { ProgresoDeTranscripcion } from "../../../bridge/contrato/fuentes.ts";
import { orvela } from "../../puente.ts";
import { escucharMientrasAlguienMire } from "../../almacenes/index.ts";

interface Progreso {
  /** Por dónde va cada grabación que se está transcribiendo, por el número de su fuente. */
  readonly porFuente: ReadonlyMap<number, ProgresoDeTranscripcion>;
  readonly escuchar: () => () => void;
}

export const AlmacenDelProgreso = create<Progreso>()((set) => {
  const poner = (lista: readonly ProgresoDeTranscripcion[]) =>
    set({ porFuente: new Map(lista.map((progreso) => [progreso.fuenteId, progreso])) });

  return {
    porFuente: new Map(),
    escuchar: escucharMientrasAlguienMire(() => {
      // Lo que se sabía al empezar no puede pisar un avance que haya llegado antes que ello.
      let haAvanzado = false;
      orvela.fuentes.progreso().then(
        (lista) => haAvanzado || poner(lista),
        () => {},
      );
      return orvela.fuentes.alAvanzar((lista) => {
        haAvanzado = true;
        poner(lista);
      });
    }),
  };
});
