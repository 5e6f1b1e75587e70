import { Boton, Losa } from "../../kit/index.ts";
import { usarTarjetaDelSitio } from "../../piezas/index.ts";
import estilos from "./enJuego.module.css";

interface Props {
  readonly clave: string;
  readonly titulo: string;
  readonly pie: string;
  readonly ayudaDe: string;
  /** Cómo se juega, en dos palabras. */
  readonly nota: string;
  readonly boton?: string;
  readonly cargando?: boolean;
  readonly alElegir: () => void;
}

/** Un juego en la lista de los que hay. */
export const TarjetaDeJuego = ({ clave, titulo, pie, ayudaDe, nota, boton = "Jugar", cargando, alElegir }: Props) => (
  <Losa titulo={titulo} nivel={3} ayudaDe={ayudaDe} className={estilos.tarjeta}>
    <p className={estilos.pieDeTarjeta}>{pie}</p>
    <div className={estilos.abajo}>
      <Boton
        ref={usarTarjetaDelSitio(clave)}
        data-tarjeta={clave}
        cargando={cargando}
        aria-label={`${boton}: ${titulo}`}
        onClick={alElegir}
      >
        {boton}
      </Boton>
      <p className={estilos.nota}>{nota}</p>
    </div>
  </Losa>
);
