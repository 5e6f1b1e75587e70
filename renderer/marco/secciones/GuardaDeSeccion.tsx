import { Component, type ErrorInfo, type ReactNode } from "react";
import { Boton, Losa } from "../../kit/index.ts";
import estilos from "./GuardaDeSeccion.module.css";

interface Props {
  readonly children: ReactNode;
}
interface Estado {
  readonly roto: boolean;
}

/** Una sección que falla al dibujarse se queda en su sitio: la barra, la cabecera y las demás siguen funcionando. */
export class GuardaDeSeccion extends Component<Props, Estado> {
  override state: Estado = { roto: false };

  static getDerivedStateFromError(): Estado {
    return { roto: true };
  }

  override componentDidCatch(fallo: unknown, { componentStack }: ErrorInfo): void {
    console.error("[pantalla] se ha roto una sección:", fallo, componentStack);
  }

  override render(): ReactNode {
    return this.state.roto ? <SeccionRota /> : this.props.children;
  }
}

const SeccionRota = () => (
  <Losa titulo="Esta pantalla no ha podido abrirse" nivel={3}>
    <div className={estilos.rota}>
      <p>
        El resto de ORVELA sigue funcionando: puedes ir a otra sección por la barra de la izquierda. Tus datos no se han
        tocado.
      </p>
      <p className={estilos.menor}>Si vuelve a pasar al reintentar, cierra ORVELA y ábrela otra vez.</p>
      <Boton onClick={() => window.location.reload()}>Volver a intentarlo</Boton>
    </div>
  </Losa>
);
