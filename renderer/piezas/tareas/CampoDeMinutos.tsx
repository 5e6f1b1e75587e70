import { type ReactNode, useState } from "react";
import { MINUTOS_DE_UN_DIA } from "../../../comun/tiempo/horas.ts";
import { CampoDeTexto } from "../../kit/index.ts";
import { leerMinutos } from "./leerMinutos.ts";

interface Props {
  readonly etiqueta: string;
  readonly ayuda?: ReactNode;
  readonly minutos: number | null;
  readonly alGuardar: (minutos: number | null) => unknown;
}

/** Se guarda al salir. Lo que no cabe en un día vuelve a lo que había; lo que no se entiende se queda, y se dice. */
export function CampoDeMinutos({ etiqueta, ayuda, minutos, alGuardar }: Props) {
  const guardado = String(minutos ?? "");
  const [texto, poner] = useState(guardado);
  const [noSeEntiende, ponerNoSeEntiende] = useState(false);
  const salir = () => {
    const nuevos = texto.trim() === "" ? null : leerMinutos(texto);
    if (nuevos === null && texto.trim() !== "") return ponerNoSeEntiende(true);
    const valen = nuevos === null || (nuevos >= 1 && nuevos <= MINUTOS_DE_UN_DIA);
    poner(valen ? String(nuevos ?? "") : guardado);
    if (valen && nuevos !== minutos) void alGuardar(nuevos);
  };
  return (
    <CampoDeTexto
      etiqueta={etiqueta}
      ayuda={ayuda}
      error={noSeEntiende && "Eso no lo entiendo. Pon los minutos, como 90, o las horas, como 1 h 30."}
      value={texto}
      onChange={({ target }) => {
        poner(target.value);
        ponerNoSeEntiende(false);
      }}
      onBlur={salir}
    />
  );
}
