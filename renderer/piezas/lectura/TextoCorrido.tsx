import { memo, type ReactNode, useMemo } from "react";
import { usarFuncionEstable } from "../usarFuncionEstable.ts";
import { IrAlMinuto } from "./contexto.ts";
import { TextoConMinutos } from "./enLinea.tsx";
import estilos from "./lectura.module.css";
import { trocearMarkdown } from "./trocear.ts";
import { usarTramosPintados } from "./usarTramosPintados.ts";

interface Props {
  readonly texto: string;
  readonly alMinuto?: ((segundos: number) => void) | undefined;
  /** Lo que se dice mientras queda texto por pintar. */
  readonly mientras?: ReactNode;
}

/** Un texto tal como está, con sus saltos de línea. Uno de cuatro millones de caracteres tampoco atasca la ventana. */
export function TextoCorrido({ texto, alMinuto, mientras }: Props) {
  const tramos = useMemo(() => trocearMarkdown(texto), [texto]);
  const pintados = usarTramosPintados(tramos, false);
  return (
    <IrAlMinuto value={usarFuncionEstable(alMinuto)}>
      <div className={estilos.lectura} data-larga={tramos.length > 3 || undefined}>
        {tramos.slice(0, pintados).map((tramo, i) => (
          <Tramo key={i} texto={tramo} />
        ))}
      </div>
      {pintados < tramos.length && mientras}
    </IrAlMinuto>
  );
}

const Tramo = memo(({ texto }: { readonly texto: string }) => (
  <p className={`${estilos.tramo} ${estilos.corrido}`}>
    <TextoConMinutos texto={texto} />
  </p>
));
