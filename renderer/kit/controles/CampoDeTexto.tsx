import { type ComponentProps, type ReactNode, useId } from "react";
import { Icono } from "../iconos/Icono.tsx";
import { unir } from "../unir.ts";
import estilos from "./campos.module.css";

interface Rotulos {
  readonly etiqueta: ReactNode;
  readonly etiquetaOculta?: boolean | undefined;
  readonly ayuda?: ReactNode;
  readonly error?: ReactNode;
}
type DeUnaLinea = Rotulos & { readonly multilinea?: false | undefined } & ComponentProps<"input">;
type DeVarias = Rotulos & { readonly multilinea: true } & ComponentProps<"textarea">;
export type PropsDeCampoDeTexto = DeUnaLinea | DeVarias;

export function CampoDeTexto({
  etiqueta,
  etiquetaOculta = false,
  ayuda,
  error,
  id: idPedido,
  className,
  ...resto
}: PropsDeCampoDeTexto) {
  const idPropio = useId();
  const id = idPedido ?? idPropio;
  const comunes = {
    id,
    className: unir(estilos.control, className),
    "aria-invalid": error ? true : undefined,
    "aria-describedby": error ? `${id}-error` : ayuda ? `${id}-ayuda` : undefined,
  } as const;
  return (
    <div className={estilos.campo}>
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
          <p id={`${id}-ayuda`} className={estilos.ayuda}>
            {ayuda}
          </p>
        )
      )}
    </div>
  );
}

type PropsDeControl =
  | ({ readonly multilinea?: false | undefined } & ComponentProps<"input">)
  | ({ readonly multilinea: true } & ComponentProps<"textarea">);

function Control(props: PropsDeControl) {
  if (props.multilinea) {
    const { multilinea: _, rows = 4, ...resto } = props;
    return <textarea rows={rows} {...resto} />;
  }
  const { multilinea: _, type = "text", ...resto } = props;
  // El orden de una fecha se decide al crear el campo, antes de que esté en la página y herede su idioma.
  return <input lang="es" type={type} {...resto} />;
}
