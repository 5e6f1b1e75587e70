import { type KeyboardEvent, useRef } from "react";
import { editarEnElCuadro } from "./editarEnElCuadro.ts";
import { type CambioDeTexto, marcaDeTecla, marcarSeleccion, quitarLaRepetida, seguirLaLinea } from "./marcas.ts";

/** El cuadro donde se escribe el día: sus teclas, y cómo ponerle algo desde fuera. */
export function usarHoja(texto: string, escribir: (texto: string) => void) {
  const cuadro = useRef<HTMLTextAreaElement>(null);

  const editar = (cambio: CambioDeTexto) => {
    if (!cuadro.current) return;
    editarEnElCuadro(cuadro.current, cambio);
    escribir(cuadro.current.value);
  };

  const alPulsarTecla = (suceso: KeyboardEvent<HTMLTextAreaElement>) => {
    // Al componer una letra, Intro la acepta: no es un salto de línea.
    if (suceso.nativeEvent.isComposing) return;
    const { value, selectionStart: desde, selectionEnd: hasta } = suceso.currentTarget;
    const cambio = cambioDeLaTecla(suceso, value, desde, hasta);
    if (!cambio) return;
    suceso.preventDefault();
    editar(cambio);
  };

  return {
    propiedades: {
      ref: cuadro,
      value: texto,
      onChange: ({ target }: { readonly target: { readonly value: string } }) => escribir(target.value),
      onKeyDown: alPulsarTecla,
    },
    /** En el sitio del cursor, o de lo seleccionado. */
    meter: (con: string) => {
      const { selectionStart: desde = 0, selectionEnd: hasta = 0 } = cuadro.current ?? {};
      const cursor = desde + con.length;
      editar({ desde, hasta, con, seleccion: { desde: cursor, hasta: cursor } });
    },
    /** Sólo si sigue en blanco: entretanto se ha podido escribir, o dictar. */
    llenar: (con: string) => {
      const hay = cuadro.current?.value ?? "";
      if (hay.trim() !== "") return cuadro.current?.focus();
      const cursor = con.indexOf("\n\n") + 1 || con.indexOf("\n"); // el primer hueco que se va a llenar
      editar({ desde: 0, hasta: hay.length, con, seleccion: { desde: cursor, hasta: cursor } });
    },
    enfocar: () => cuadro.current?.focus(),
  };
}

function cambioDeLaTecla(
  { key, ctrlKey, metaKey, altKey, shiftKey }: KeyboardEvent,
  texto: string,
  desde: number,
  hasta: number,
): CambioDeTexto | null {
  const conComando = ctrlKey || metaKey;
  if (key === "Enter") {
    return conComando || altKey || shiftKey || desde !== hasta ? null : seguirLaLinea(texto, desde);
  }
  if (key === " " && !conComando && desde === hasta) return quitarLaRepetida(texto, desde);
  const marca = conComando && !altKey ? marcaDeTecla(key, shiftKey) : null;
  return marca && marcarSeleccion(texto, desde, hasta, marca);
}
