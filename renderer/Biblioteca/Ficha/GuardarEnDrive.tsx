import { useState } from "react";
import { AlmacenDeAvisos, AlmacenDeNavegacion, limpiarError, pedirConAviso } from "../../almacenes/index.ts";
import { Boton } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";

const IR_A_CONECTARLA = {
  etiqueta: "Ir a Ajustes",
  hacer: () => AlmacenDeNavegacion.getState().ir("ajustes", { pestana: "conexiones", ancla: "ajuste-google" }),
};

/** Pone el fichero en la carpeta de su asignatura, dentro del Drive del estudiante. */
export function GuardarEnDrive({ fuente }: { readonly fuente: number }) {
  const [subiendo, ponerSubiendo] = useState(false);
  const guardar = async () => {
    const { mostrar } = AlmacenDeAvisos.getState();
    ponerSubiendo(true);
    try {
      const { yaEstaba, ruta } = await orvela.google.subirMaterial(fuente);
      mostrar(`${yaEstaba ? "Ya estaba" : "Guardado"} en tu Drive, en ORVELA/${ruta}.`);
    } catch (fallo) {
      // El botón está también antes de conectar Google: entonces el aviso lleva a donde se conecta.
      const estado = await pedirConAviso(() => orvela.google.estado());
      mostrar(limpiarError(fallo), "error", estado?.conectada === false ? IR_A_CONECTARLA : undefined);
    }
    ponerSubiendo(false);
  };
  return (
    <Boton tamano="sm" icono="nube" cargando={subiendo} onClick={() => void guardar()}>
      Guardar en Drive
    </Boton>
  );
}
