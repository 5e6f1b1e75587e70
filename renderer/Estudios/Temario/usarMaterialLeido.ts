import { useCallback, useEffect } from "react";
import { AlmacenDelCurso } from "../../almacenes/index.ts";
import { type Opcion, usarLectura } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";

const SON_GRABACIONES: readonly string[] = ["audio", "plaud"];

/** El material con texto del que se puede sacar un índice: el de la asignatura y, detrás, el que no es de ninguna. */
async function buscarMaterial(curso: number | null, asignaturaId: number): Promise<Opcion[]> {
  if (curso === null) return [];
  const listas = await Promise.all([
    orvela.fuentes.listar(curso, { asignaturaId, estado: "lista" }),
    orvela.fuentes.listar(curso, { sinClasificar: true, estado: "lista" }),
  ]);
  return listas
    .flat()
    .filter(({ tipo, tiene_texto }) => tiene_texto === 1 && !SON_GRABACIONES.includes(tipo))
    .map(({ id, titulo, nombre_original }) => ({
      valor: String(id),
      titulo: titulo || nombre_original || `Material ${id}`,
    }));
}

/** Nada mientras se busca. Si no se puede leer, como si no hubiera: pegar el texto sigue valiendo. */
export function usarMaterialLeido(abierto: boolean, asignatura: number): readonly Opcion[] | null {
  const curso = AlmacenDelCurso(({ activo }) => activo?.id ?? null);
  const buscar = useCallback(() => buscarMaterial(curso, asignatura).catch(() => []), [curso, asignatura]);
  const { datos, recargar } = usarLectura(abierto ? buscar : null);
  // El programa de la asignatura puede soltarse con el diálogo abierto: en cuanto se lee, ya se puede elegir.
  useEffect(() => (abierto ? orvela.trabajos.alCambiar(recargar) : undefined), [abierto, recargar]);
  return datos;
}
