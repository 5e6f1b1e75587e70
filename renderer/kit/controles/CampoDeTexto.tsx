import {
  type ClipboardEvent,
  type ComponentProps,
  type ReactNode,
  type SyntheticEvent,
  useId,
  useRef,
  useState,
} from "react";
import { Icono } from "../iconos/Icono.tsx";
import { unir } from "../unir.ts";
import estilos from "./campos.module.css";
import { ControlDeFecha } from "./ControlDeFecha.tsx";
import { CuadroDeTexto, type PropsDeCuadroDeTexto } from "./CuadroDeTexto.tsx";
import { type ControlDeTexto, enfocarElPrimeroMal, explicarLoEscrito, explicarLoQueNoCabe } from "./valeLoEscrito.ts";

interface Rotulos {
  readonly etiqueta: ReactNode;
  readonly etiquetaOculta?: boolean | undefined;
  readonly ayuda?: ReactNode;
  readonly error?: ReactNode;
}
type DeUnaLinea = Rotulos & { readonly multilinea?: false | undefined } & ComponentProps<"input">;
type DeVarias = Rotulos & { readonly multilinea: true } & PropsDeCuadroDeTexto;
type PropsDeCampoDeTexto = DeUnaLinea | DeVarias;

export function CampoDeTexto({
  etiqueta,
  etiquetaOculta = false,
  ayuda,
  error: errorPedido,
  id: idPedido,
  className,
  ...resto
}: PropsDeCampoDeTexto) {
  const idPropio = useId();
  const id = idPedido ?? idPropio;
  /** Por qué no vale lo escrito. Se dice al dejar el campo o al querer guardar, y se calla mientras se arregla. */
  const [reparo, ponerReparo] = useState("");
  const repasar = ({ target }: SyntheticEvent) => ponerReparo(explicarLoEscrito(target as ControlDeTexto));
  const noCabe = useRef("");
  const alPegar = (suceso: ClipboardEvent) => {
    if (suceso.defaultPrevented) return;
    noCabe.current = explicarLoQueNoCabe(suceso.target as ControlDeTexto, suceso.clipboardData.getData("text"));
    ponerReparo(noCabe.current);
  };
  const error = errorPedido || reparo;
  const comunes = {
    id,
    className: unir(estilos.control, className),
    "aria-invalid": error ? true : undefined,
    "aria-describedby": error ? `${id}-error` : ayuda ? `${id}-ayuda` : undefined,
  } as const;
  return (
    // oxlint-disable-next-line jsx-a11y/no-static-element-interactions -- oye a su control sin quitarle sus oyentes
    <div
      className={estilos.campo}
      onBlur={repasar}
      onPaste={alPegar}
      onChange={() => {
        ponerReparo(noCabe.current); // pegar también cambia el campo
        noCabe.current = "";
      }}
      onInvalid={(suceso) => {
        suceso.preventDefault(); // el globo del navegador
        repasar(suceso);
        enfocarElPrimeroMal((suceso.target as ControlDeTexto).form);
      }}
    >
      <label htmlFor={id} className={etiquetaOculta ? "solo-lector" : estilos.etiqueta}>
        {etiqueta}
      </label>
      <Control {...resto} {...comunes} />
      {error ? (
        <p id={`${id}-error`} role="alert" className={estilos.error}>
          <Icono nombre="aviso" tam={15} />
          {error}
        </p>
      ) : (
        ayuda && (
          <p id={`${id}-ayuda`} className="nota">
            {ayuda}
          </p>
        )
      )}
    </div>
  );
}

type PropsDeControl =
  | ({ readonly multilinea?: false | undefined } & ComponentProps<"input">)
  | ({ readonly multilinea: true } & PropsDeCuadroDeTexto);

function Control(props: PropsDeControl) {
  if (props.multilinea) {
    const { multilinea: _, rows = 4, ...resto } = props;
    return <CuadroDeTexto rows={rows} {...resto} />;
  }
  const { multilinea: _, type = "text", ...resto } = props;
  // El orden de una fecha se decide al crear el campo, antes de que esté en la página y herede su idioma.
  const Entrada = type === "date" || type === "datetime-local" ? ControlDeFecha : "input";
  return <Entrada lang="es" type={type} {...resto} />;
}
