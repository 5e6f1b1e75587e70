import { resolverColorDeAsignatura } from "./colorDeAsignatura.ts";
import estilos from "./BarraDeProgreso.module.css";

interface PropsDeBarraDeProgreso {
  readonly valor: number;
  readonly total: number;
  readonly etiqueta?: string | undefined;
  readonly cifra?: string | undefined;
  /** Lo que se dice a quien no la ve, si la etiqueta no basta. */
  readonly nombre?: string | undefined;
  readonly color?: string | null | undefined;
}

export function BarraDeProgreso({ valor, total, etiqueta, cifra, nombre, color }: PropsDeBarraDeProgreso) {
  const porcentaje = total > 0 ? Math.round((valor / total) * 100) : 0;
  return (
    <div className={estilos.barra}>
      <div className={estilos.linea}>
        <span>{etiqueta}</span>
        <span className="cifra">{cifra ?? `${valor}/${total} · ${porcentaje}\u00a0%`}</span>
      </div>
      <div
        role="progressbar"
        className={estilos.carril}
        aria-label={nombre ?? etiqueta ?? "Progreso"}
        aria-valuenow={valor}
        aria-valuemin={0}
        aria-valuemax={Math.max(total, 1)}
        aria-valuetext={cifra}
      >
        <div
          className={estilos.lleno}
          style={{ width: `${porcentaje}%`, backgroundColor: resolverColorDeAsignatura(color) }}
        />
      </div>
    </div>
  );
}
