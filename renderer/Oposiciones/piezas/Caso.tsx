import type { EscenarioDePrueba } from "../../../bridge/contrato/oposiciones.ts";
import { type LenguaDeOposicion, lenguaDelTexto, textoEnLengua } from "../../../comun/oposiciones/paquete.ts";
import { Plegable } from "../../piezas/index.ts";
import { VistaDeLectura } from "../../piezas/lectura/index.ts";

interface Props {
  readonly caso: EscenarioDePrueba;
  readonly lengua: LenguaDeOposicion;
}

export function TextoDelCaso({ caso: { texto }, lengua }: Props) {
  const suya = lenguaDelTexto(texto, lengua);
  return (
    <div lang={suya}>
      <VistaDeLectura texto={texto[suya]} />
    </div>
  );
}

/** Va con cada pregunta suya que no está debajo de él: sin el caso no se entiende. */
export const CasoPlegado = ({ caso, lengua }: Props) => (
  <Plegable titulo={["El caso", textoEnLengua(caso.titulo, lengua)].filter(Boolean).join(": ")}>
    <TextoDelCaso caso={caso} lengua={lengua} />
  </Plegable>
);
