import { useCallback, useState } from "react";
import type { FormatoOficialDeTest } from "../../../bridge/contrato/examenes.ts";
import type { ModeloDeExamen } from "../../../bridge/contrato/modelos.ts";
import type { Tema } from "../../../bridge/contrato/temas.ts";
import { pedirConAviso } from "../../almacenes/index.ts";
import { usarLectura } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import { type Eleccion, ponerEnOrden } from "./eleccion.ts";

interface LoQueHay {
  /** Los de la asignatura elegida, cada uno seguido de los suyos. */
  readonly temas: readonly Tema[];
  /** Las preguntas que hay para lo elegido; nada mientras no se sabe. */
  readonly disponibles: number | null;
  readonly formato: FormatoOficialDeTest | null;
  /** Los exámenes de verdad del curso; nada mientras no se sabe. */
  readonly modelos: readonly ModeloDeExamen[] | null;
  readonly releerFormato: () => void;
}

/** Lo que el núcleo sabe de lo que se va eligiendo, mientras el diálogo está abierto. */
export function usarLoQueHay(abierto: boolean, { asignaturaId, marcados }: Eleccion): LoQueHay {
  const leerTemas = useCallback(
    async () => (asignaturaId === null ? [] : pedirConAviso(() => orvela.temas.listar(asignaturaId))),
    [asignaturaId],
  );
  const leerFormato = useCallback(
    () =>
      pedirConAviso(async () => ({
        formato: await orvela.examenes.formatoOficial(asignaturaId),
        modelos: await orvela.modelos.listar(),
      })),
    [asignaturaId],
  );
  const contarPreguntas = useCallback(
    () => pedirConAviso(() => orvela.preguntas.cuantasEnTemas({ asignaturaId, temas: marcados })),
    [asignaturaId, marcados],
  );
  const temas = usarLectura(abierto ? leerTemas : null).datos;
  const oficial = usarLectura(abierto ? leerFormato : null);
  const contadas = usarLectura(abierto ? contarPreguntas : null).datos;
  // Mientras llega la cuenta nueva se ve la de antes: al marcar temas, el aviso de que faltan no parpadea.
  const [disponibles, recordar] = useState<number | null>(null);
  if (contadas != null && contadas !== disponibles) recordar(contadas);

  return {
    temas: ponerEnOrden(temas ?? []),
    disponibles,
    formato: oficial.datos?.formato ?? null,
    modelos: oficial.datos?.modelos ?? null,
    releerFormato: oficial.recargar,
  };
}
