import type { ReactNode } from "react";
import { Icono, unir } from "../kit/index.ts";
import estilos from "./PasoDeInicio.module.css";

interface Props {
  readonly numero: number;
  readonly titulo: string;
  readonly texto: string;
  readonly hecho?: boolean;
  /** Un paso para más adelante. */
  readonly despues?: boolean;
  readonly opcional?: boolean;
  readonly children?: ReactNode;
}

export const PasoDeInicio = ({
  numero,
  titulo,
  texto,
  hecho = false,
  despues = false,
  opcional = false,
  children,
}: Props) => (
  <li className={estilos.paso} data-hecho={hecho || undefined} data-despues={despues || undefined}>
    <span className={estilos.numero} aria-hidden="true">
      {hecho ? <Icono nombre="comprobado" tam={15} /> : numero}
    </span>
    <div className={estilos.cuerpo}>
      <h3 className={estilos.titulo}>
        <span className="solo-lector">Paso {numero}: </span>
        {titulo}
        {hecho && <small>Hecho</small>}
        {opcional && !hecho && <small>Opcional</small>}
      </h3>
      <p className={estilos.texto}>{texto}</p>
      {children && <div className={estilos.acciones}>{children}</div>}
    </div>
  </li>
);

export const INTELIGENCIA_CONECTADA = "Conectada. Antes de gastar, cada botón te dice cuánto cuesta.";

export const QUE_HACE_LA_INTELIGENCIA =
  "Hace apuntes y preguntas con tu material. Con Google puede salir gratis; con los demás cuesta dinero, y te dice cuánto antes de gastarlo. Sin ella, los apuntes y las tarjetas los escribes tú, y el repaso, el calendario y el diario funcionan igual.";

interface PropsDeLaLista {
  /** Uno al lado de otro mientras quepan. */
  readonly enFila?: boolean;
  readonly children: ReactNode;
}

export const ListaDePasos = ({ enFila = false, children }: PropsDeLaLista) => (
  <ol className={unir("columna-12", enFila && estilos.enFila)}>{children}</ol>
);
