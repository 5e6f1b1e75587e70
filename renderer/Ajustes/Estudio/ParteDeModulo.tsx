import type { ReactNode } from "react";
import type { AtaduraDeModulo, EstadoDeModulo } from "../../../bridge/contrato/modulos.ts";
import { CampoDeSeleccion, Icono, Interruptor } from "../../kit/index.ts";
import comunes from "../losas.module.css";
import estilos from "./Estudio.module.css";
import { fraseDeAsignaturaDelTiempo } from "./fraseDeAsignaturaDelTiempo.ts";

interface Props {
  readonly nombre: string;
  readonly pie: ReactNode;
  readonly activa: boolean;
  readonly disabled?: boolean;
  readonly alCambiar: (activa: boolean) => unknown;
  readonly modulo: EstadoDeModulo;
  /** Nada si de ella no se puede estudiar, y no hay rato que contar. */
  readonly atadura: AtaduraDeModulo | null;
  readonly alAtar: (asignatura: number | null) => unknown;
  /** Adónde va el rato se dice en la primera que esté encendida: en las demás sería la misma frase. */
  readonly explicada?: boolean;
  readonly children?: ReactNode;
}

/** Una lengua, una materia o una oposición: se enciende, y entonces se elige en qué asignatura cuenta su rato. */
export function ParteDeModulo(props: Props) {
  const { nombre, pie, activa, disabled, alCambiar, modulo, atadura, alAtar, explicada = true, children } = props;
  return (
    <div role="group" aria-label={nombre} className={comunes.grupo}>
      <Interruptor etiqueta={nombre} pie={pie} encendido={activa} disabled={disabled} alCambiar={alCambiar} />
      {activa && atadura && (
        <CuentaEnLaAsignatura modulo={modulo} atadura={atadura} alAtar={alAtar} explicada={explicada} />
      )}
      {children && <div className={`${estilos.atadura} ${estilos.suyo}`}>{children}</div>}
    </div>
  );
}

interface PropsDeLaAtadura extends Pick<Props, "modulo" | "alAtar"> {
  readonly atadura: AtaduraDeModulo;
  readonly explicada: boolean;
}

function CuentaEnLaAsignatura({ modulo, atadura, alAtar, explicada }: PropsDeLaAtadura) {
  const { desplegable, frase } = fraseDeAsignaturaDelTiempo(modulo);
  const asignaturas = modulo.asignaturas.map(({ id, nombre }) => ({ valor: String(id), titulo: nombre }));
  return (
    <div className={estilos.atadura}>
      {desplegable ? (
        <CampoDeSeleccion
          etiqueta="Cuenta en la asignatura"
          opciones={[{ valor: "", titulo: "En ninguna" }, ...asignaturas]}
          value={atadura.asignatura?.id ?? ""}
          onChange={({ target }) => alAtar(target.value === "" ? null : Number(target.value))}
          ayuda={explicada && frase}
        />
      ) : (
        explicada && <p className={comunes.nota}>{frase}</p>
      )}
      {atadura.atadaFuera && (
        <p className={estilos.suelta}>
          <Icono nombre="aviso" /> {atadura.atadaFuera}
        </p>
      )}
    </div>
  );
}
