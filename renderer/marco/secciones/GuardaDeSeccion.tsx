import { Component, type ErrorInfo, type ReactNode } from "react";
import { Boton, Losa } from "../../kit/index.ts";
import estilos from "./GuardaDeSeccion.module.css";

interface Props {
  readonly children: ReactNode;
}
interface Estado {
  readonly roto: Error | null;
}

/** Una sección que falla al dibujarse se queda en su sitio: la barra, la cabecera y las demás siguen funcionando. */
export class GuardaDeSeccion extends Component<Props, Estado> {
  override state: Estado = { roto: null };

  static getDerivedStateFromError(fallo: unknown): Estado {
    return { roto: fallo instanceof Error ? fallo : new Error(String(fallo)) };
  }

  override componentDidCatch(fallo: unknown, { componentStack }: ErrorInfo): void {
    console.error("[pantalla] se ha roto una sección:", fallo, componentStack);
  }

  override render(): ReactNode {
    const { roto } = this.state;
    return roto ? <SeccionRota fallo={roto} /> : this.props.children;
  }
}

const SeccionRota = ({ fallo }: { readonly fallo: Error }) => (
  <Losa titulo="Esta pantalla no ha podido abrirse" nivel={3}>
    <div className={estilos.rota}>
      <p>
        El resto de ORVELA sigue funcionando: puedes ir a otra sección por la barra de la izquierda. Tus datos no se han
        tocado.
      </p>
      <p className={estilos.menor}>Si vuelve a pasar al reintentar, cierra ORVELA y ábrela otra vez.</p>
      <Boton onClick={() => window.location.reload()}>Volver a intentarlo</Boton>
      <p className={estilos.menor}>{fallo.message}</p>
    </div>
  </Losa>
);
