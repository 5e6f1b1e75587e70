import { useEffect } from "react";
import {
  AlmacenDelCurso,
  AlmacenDelProveedorDeIA,
  AlmacenDeMaterias,
  AlmacenDeOposiciones,
  AlmacenDeVerbos,
  recogerDegradadosPendientes,
} from "../almacenes/index.ts";
import { AlmacenDelAspecto } from "../kit/index.ts";

/** Lo que el marco pide al abrirse, y lo que vuelve a pedir al cambiar de curso. */
export function usarArranque(): void {
  const curso = AlmacenDelCurso(({ activo }) => activo?.id);

  useEffect(() => {
    // También después de desbloquear: con ORVELA bloqueada, el núcleo sólo da los ajustes de color y letra.
    void AlmacenDelAspecto.getState().cargar();
    void AlmacenDelProveedorDeIA.getState().cargar();
    void AlmacenDelCurso.getState().cargar();
    void recogerDegradadosPendientes();

    const oscuro = matchMedia("(prefers-color-scheme: dark)");
    const { seguirAlSistema } = AlmacenDelAspecto.getState();
    oscuro.addEventListener("change", seguirAlSistema);
    return () => oscuro.removeEventListener("change", seguirAlSistema);
  }, []);

  useEffect(() => {
    for (const modulo of [AlmacenDeVerbos, AlmacenDeMaterias, AlmacenDeOposiciones]) void modulo.getState().cargar();
  }, [curso]);
}
