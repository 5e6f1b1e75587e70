import type { CasillaCorregida } from "../../../../bridge/contrato/juegosDeMaterias.ts";
import { CampoDeTexto, unir } from "../../../kit/index.ts";
import estilos from "../DeMaterias.module.css";

interface Props {
  readonly etiqueta: string;
  readonly texto: string;
  readonly corregida: CasillaCorregida | undefined;
  readonly hecha: boolean;
  readonly alEscribir: (texto: string) => void;
}

const LARGO_DE_LA_CASILLA = 40;

/** Un resultado. Lo escrito se queda, con la cifra buena al lado. */
export const CasillaDeNumero = ({ etiqueta, texto, corregida, hecha, alEscribir }: Props) => (
  <div>
    <CampoDeTexto
      etiqueta={etiqueta}
      inputMode="decimal"
      autoComplete="off"
      maxLength={LARGO_DE_LA_CASILLA}
      value={texto}
      readOnly={hecha}
      onChange={({ target }) => alEscribir(target.value)}
    />
    {corregida && (
      <p className={unir(estilos.juicio, corregida.pasa ? estilos.pasa : estilos.noPasa)}>
        {corregida.pasa ? `✓ ${corregida.rotulo}` : `✗ ${corregida.rotulo}: es ${corregida.oficial}`}
      </p>
    )}
  </div>
);

/** La misma, dentro de una tabla o de una rama: su nombre sólo lo dice el lector. */
export const HuecoDeNumero = ({ etiqueta, texto, corregida, hecha, alEscribir }: Props) => (
  <span className={estilos.hueco}>
    <input
      aria-label={etiqueta}
      inputMode="decimal"
      autoComplete="off"
      maxLength={LARGO_DE_LA_CASILLA}
      className={unir(corregida && (corregida.pasa ? estilos.bien : estilos.mal))}
      value={texto}
      readOnly={hecha}
      onChange={({ target }) => alEscribir(target.value)}
    />
    {corregida && !corregida.pasa && <span className={estilos.noPasa}>es {corregida.oficial}</span>}
  </span>
);
