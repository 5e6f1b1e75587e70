import { Icono, type NombreDeIcono, unir } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import estilos from "./BarraDeTitulo.module.css";

/** La franja de arriba: por ella se arrastra la ventana, y lleva sus botones donde el sistema no los pone. */
export function BarraDeTitulo() {
  const { controlesVentanaPropios } = orvela.entorno;
  return (
    <div className={estilos.franja}>
      {controlesVentanaPropios && (
        <div className={estilos.botones}>
          <BotonDeVentana etiqueta="Minimizar" icono="raya" onClick={orvela.ventana.minimizar} />
          <BotonDeVentana etiqueta="Maximizar" icono="cuadro" onClick={orvela.ventana.maximizar} />
          <BotonDeVentana etiqueta="Cerrar" icono="cruz" onClick={orvela.ventana.cerrar} peligro />
        </div>
      )}
    </div>
  );
}

interface Props {
  readonly etiqueta: string;
  readonly icono: NombreDeIcono;
  readonly onClick: () => void;
  readonly peligro?: boolean;
}

const BotonDeVentana = ({ etiqueta, icono, onClick, peligro = false }: Props) => (
  <button
    type="button"
    className={unir(estilos.boton, peligro && estilos.peligro)}
    aria-label={etiqueta}
    title={etiqueta}
    onClick={() => onClick()}
  >
    <Icono nombre={icono} tam={14} />
  </button>
);
