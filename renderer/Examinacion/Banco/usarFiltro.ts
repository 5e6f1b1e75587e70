import { useEffect, useState } from "react";
import type { NivelBloom } from "../../../comun/examen/cuotaBloom.ts";
import { AlmacenDeNavegacion, usarEncargo } from "../../almacenes/index.ts";

/** Lo que está en uso, lo que el revisor tumbó o lo que el estudiante dio por malo. */
export type Apartado = "banco" | "cuarentena" | "reportadas";

export interface Filtro {
  readonly asignaturaId: number | null;
  readonly texto: string;
  readonly nivel: NivelBloom | null;
  readonly apartado: Apartado;
}

const SIN_FILTRAR: Filtro = { asignaturaId: null, texto: "", nivel: null, apartado: "banco" };
/** Lo más largo que admite la búsqueda: una pregunta encontrada desde fuera trae su enunciado entero. */
export const LARGO_DE_LO_BUSCADO = 200;

/** Lo que se busca en el banco, y lo que pidan buscar en él desde otra sección. */
export function usarFiltro(asignaturaFija: number | null): [Filtro, (cambios: Partial<Filtro>) => void] {
  const [filtro, ponerFiltro] = useState(SIN_FILTRAR);
  const encargo = usarEncargo("examinacion");
  const pedido = asignaturaFija === null && encargo && "banco" in encargo ? encargo.banco : null;

  // Al pintar y no después: así no se pide antes la lista entera para tirarla.
  const [atendido, ponerAtendido] = useState<typeof pedido>(null);
  if (pedido && pedido !== atendido) {
    ponerAtendido(pedido);
    const texto = pedido.texto.slice(0, LARGO_DE_LO_BUSCADO);
    ponerFiltro({ ...SIN_FILTRAR, asignaturaId: pedido.asignaturaId, texto });
  }
  useEffect(() => {
    if (pedido) AlmacenDeNavegacion.getState().atender("examinacion");
  }, [pedido]);

  return [filtro, (cambios) => ponerFiltro((antes) => ({ ...antes, ...cambios }))];
}
