import { useState } from "react";
import type { DocumentoEnIngles, ParteTraducida } from "../../../../bridge/contrato/ingles.ts";
import { limpiarError } from "../../../almacenes/index.ts";
import { orvela } from "../../../puente.ts";

interface Traducciones {
  readonly traducidas: ReadonlyMap<number, ParteTraducida>;
  /** Las que se están traduciendo. */
  readonly enMarcha: ReadonlySet<number>;
  /** En céntimos, con lo de las partes que se han pedido más de una vez. */
  readonly gastado: number;
  readonly fallo: string | null;
  readonly traducir: (parte: number) => Promise<void>;
}

/** Lo que se ha traducido de un documento mientras se tiene delante. Cada parte se paga, así que nunca va dos veces a la vez. */
export function usarTraducciones(documento: DocumentoEnIngles): Traducciones {
  const [traducidas, ponerTraducidas] = useState<ReadonlyMap<number, ParteTraducida>>(new Map());
  const [enMarcha, ponerEnMarcha] = useState<ReadonlySet<number>>(new Set());
  const [gastado, ponerGastado] = useState(0);
  const [fallo, ponerFallo] = useState<string | null>(null);

  const traducir = async (parte: number) => {
    if (enMarcha.has(parte)) return;
    ponerFallo(null);
    ponerEnMarcha((antes) => new Set(antes).add(parte));
    try {
      const traducida = await orvela.ingles.documentoParte({ ...documento, parte });
      ponerTraducidas((antes) => new Map(antes).set(traducida.parte, traducida));
      ponerGastado((antes) => antes + traducida.costeCentimos);
    } catch (error) {
      ponerFallo(limpiarError(error));
    }
    ponerEnMarcha((antes) => new Set([...antes].filter((otra) => otra !== parte)));
  };
  return { traducidas, enMarcha, gastado, fallo, traducir };
}
