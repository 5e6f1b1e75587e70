import { Boton, Icono, Insignia, type NombreDeIcono } from "../kit/index.ts";
import { AlmacenDeLosas } from "./losasDelCentro.ts";
import estilos from "./RejillaDeLosas.module.css";

export type Accion = "subir" | "bajar" | "ocultar" | "ensenar";

/** La que queda a mano cuando la de antes ya no se puede repetir. */
export const accionContraria: Readonly<Record<Accion, Accion>> = {
  subir: "bajar",
  bajar: "subir",
  ocultar: "ensenar",
  ensenar: "ocultar",
};

interface Props {
  readonly id: string;
  readonly nombre: string;
  readonly oculta: boolean;
  readonly puesto: number;
  readonly puestos: number;
  readonly alPulsar: (id: string, accion: Accion) => void;
}

/** Los mandos de una losa mientras se coloca. */
export function CabeceraDeLosa({ id, nombre, oculta, puesto, puestos, alPulsar }: Props) {
  const { desplazar, ocultar, ensenar } = AlmacenDeLosas.getState();
  const boton = (accion: Accion, icono: NombreDeIcono, titulo: string, hacer: () => Promise<void>, apagado = false) => (
    <Boton
      variante="fantasma"
      tamano="sm"
      icono={icono}
      data-accion={accion}
      aria-label={titulo}
      title={titulo}
      disabled={apagado}
      onClick={() => {
        alPulsar(id, accion);
        void hacer();
      }}
    />
  );
  return (
    <header className={estilos.cabecera}>
      <Icono nombre="agarre" tam={16} />
      <h3 className={estilos.nombre}>{nombre}</h3>
      {oculta && <Insignia>Oculta</Insignia>}
      <span className={estilos.puesto}>
        {puesto} de {puestos}
      </span>
      {boton("subir", "arriba", `Subir «${nombre}»`, () => desplazar(id, -1), puesto === 1)}
      {boton("bajar", "abajo", `Bajar «${nombre}»`, () => desplazar(id, 1), puesto === puestos)}
      {oculta
        ? boton("ensenar", "comprobado", `Volver a enseñar «${nombre}»`, () => ensenar(id))
        : boton("ocultar", "cruz", `Ocultar «${nombre}»`, () => ocultar(id))}
    </header>
  );
}
