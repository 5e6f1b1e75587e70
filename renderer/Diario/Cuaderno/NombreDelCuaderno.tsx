import { type KeyboardEvent, useState } from "react";
import { LARGO_DEL_NOMBRE_DEL_CUADERNO } from "../../../comun/aspecto/cuaderno.ts";
import { CampoDeTexto } from "../../kit/index.ts";

interface Props {
  readonly nombre: string;
  readonly etiqueta: string;
  readonly etiquetaVisible?: boolean;
  readonly nota: string;
  readonly alPoner: (nombre: string) => void;
}

export function NombreDelCuaderno({ nombre, etiqueta, etiquetaVisible = false, nota, alPoner }: Props) {
  const [escrito, escribir] = useState(nombre);
  // El mismo nombre está en dos sitios: al cambiarlo en uno, el otro lo sigue.
  const [puesto, ponerPuesto] = useState(nombre);
  if (puesto !== nombre) {
    ponerPuesto(nombre);
    escribir(nombre);
  }
  const guardar = () => {
    if (escrito.trim() !== nombre) alPoner(escrito);
  };
  const alPulsarTecla = (suceso: KeyboardEvent) => {
    if (suceso.nativeEvent.isComposing) return;
    if (suceso.key === "Enter") guardar();
    if (suceso.key === "Escape") escribir(nombre);
  };
  return (
    <div data-escape-propio>
      <CampoDeTexto
        etiqueta={etiqueta}
        etiquetaOculta={!etiquetaVisible}
        ayuda={nota}
        placeholder="Sin nombre"
        maxLength={LARGO_DEL_NOMBRE_DEL_CUADERNO}
        autoComplete="off"
        value={escrito}
        onChange={({ target }) => escribir(target.value)}
        onKeyDown={alPulsarTecla}
        onBlur={guardar}
      />
    </div>
  );
}
