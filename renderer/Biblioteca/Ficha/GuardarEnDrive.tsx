import { useState } from "react";
import { AlmacenDeAvisos, pedirConAviso } from "../../almacenes/index.ts";
import { Boton } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";

/** Pone el fichero en la carpeta de su asignatura, dentro del Drive del estudiante. */
export function GuardarEnDrive({ fuente }: { readonly fuente: number }) {
  const [subiendo, ponerSubiendo] = useState(false);
  const guardar = async () => {
    ponerSubiendo(true);
    const subido = await pedirConAviso(() => orvela.google.subirMaterial(fuente));
    ponerSubiendo(false);
    if (!subido) return;
    const hecho = subido.yaEstaba ? "Ya estaba" : "Guardado";
    AlmacenDeAvisos.getState().mostrar(`${hecho} en tu Drive, en ORVELA/${subido.ruta}.`);
  };
  return (
    <Boton tamano="sm" icono="nube" cargando={subiendo} onClick={() => void guardar()}>
      Guardar en Drive
    </Boton>
  );
}
