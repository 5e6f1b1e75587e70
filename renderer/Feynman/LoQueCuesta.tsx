import { useCallback } from "react";
import { describirCoste } from "../../comun/texto/numeros.ts";
import { AlmacenDelProveedorDeIA } from "../almacenes/index.ts";
import { usarLectura } from "../kit/index.ts";
import { orvela } from "../puente.ts";

/** Lo que se manda y lo que vale, antes de pulsar. Si no se puede saber, no se dice nada. */
export function LoQueCuesta({ tema }: { readonly tema: number | null }) {
  const estimar = useCallback(() => orvela.feynman.estimar(tema), [tema]);
  const { datos: centimos } = usarLectura(estimar);
  const { nombre, esLocal } = AlmacenDelProveedorDeIA();
  if (centimos === null) return null;
  return (
    <p className="nota">
      Al terminar {esLocal ? "se leen en tu propio ordenador" : `se mandan a ${nombre}`} tu explicación
      {tema !== null && " y tus apuntes de este tema"}. {describirCoste(centimos, esLocal)}
    </p>
  );
}

/** Nada mientras no se haya pedido: depende de lo que se explique. */
export function LoQueCuestaEnIngles({ centimos }: { readonly centimos: number | null }) {
  const { esLocal } = AlmacenDelProveedorDeIA();
  if (centimos === null) return null;
  return (
    <p role="status" className="nota">
      Se pasa tu explicación al español sin arreglar el contenido, y esa versión se evalúa como cualquier otra: son dos
      llamadas. {describirCoste(centimos, esLocal)}
    </p>
  );
}
