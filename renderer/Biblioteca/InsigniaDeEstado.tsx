import type { FilaDeFuente } from "../../bridge/contrato/fuentes.ts";
import { Insignia } from "../kit/index.ts";
import { decirEstado } from "./datosDeFuente.ts";

export function InsigniaDeEstado({ fuente }: { readonly fuente: Pick<FilaDeFuente, "estado" | "tipo"> }) {
  const dicho = decirEstado(fuente);
  return dicho && <Insignia tono={dicho.tono}>{dicho.titulo}</Insignia>;
}
