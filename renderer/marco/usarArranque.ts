import { useEffect } from "react";
import { AlmacenDelCurso, AlmacenDelProveedorDeIA, recogerDegradadosPendientes } from "../almacenes/index.ts";
import { AlmacenDelAspecto } from "../kit/index.ts";

/** Lo que el marco pide al abrirse. */
export function usarArranque(): void {
  useEffect(() => {
    // También después de desbloquear: con ORVELA bloqueada, el núcleo sólo da los ajustes de color y letra.
    void AlmacenDelAspecto.getState().cargar();
    void AlmacenDelCurso.getState().cargar();
    void AlmacenDelProveedorDeIA.getState().cargar();
    void recogerDegradadosPendientes();

    const oscuro = matchMedia("(prefers-color-scheme: dark)");
    const { seguirAlSistema } = AlmacenDelAspecto.getState();
    oscuro.addEventListener("change", seguirAlSistema);
    return () => oscuro.removeEventListener("change", seguirAlSistema);
  }, []);
}
