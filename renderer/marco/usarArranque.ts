import { useEffect } from "react";
import { AlmacenDelProveedorDeIA, recogerDegradadosPendientes } from "../almacenes/index.ts";
import { AlmacenDelAspecto } from "../kit/index.ts";

/** Lo que el marco pide al abrirse y puede llegar cuando ya está a la vista. */
export function usarArranque(): void {
  useEffect(() => {
    void AlmacenDelProveedorDeIA.getState().cargar();
    void recogerDegradadosPendientes();

    const oscuro = matchMedia("(prefers-color-scheme: dark)");
    const { seguirAlSistema } = AlmacenDelAspecto.getState();
    oscuro.addEventListener("change", seguirAlSistema);
    return () => oscuro.removeEventListener("change", seguirAlSistema);
  }, []);
}
