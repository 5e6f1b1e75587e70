import type { Meta } from "../../bridge/contrato/metas.ts";

type LoQueCuenta = Pick<Meta, "conseguida_en" | "archivada_en" | "seMideSola">;

/** Lo que se pierde con una meta, y lo que se puede hacer en vez de borrarla. */
export function avisarDeBorrarMeta({ conseguida_en, archivada_en, seMideSola }: LoQueCuenta): string {
  if (conseguida_en !== null) return "Se pierde la meta y la fecha en que la conseguiste. No se puede recuperar.";
  const sePierde = seMideSola
    ? "Lo que has estudiado sigue contado en el resto de ORVELA; sólo desaparece esta meta con su barra."
    : "Se pierde la meta con lo que llevabas apuntado.";
  const tambien =
    archivada_en === null
      ? "Si sólo quieres quitarla de En marcha, «Guardarla» la deja en su pestaña sin perder nada."
      : "Ya no podrás volver a ponerla desde Guardadas.";
  return `${sePierde} ${tambien}`;
}
