import { AlmacenDeLaPortada, AlmacenDelCurso, cargarModulos, recuperarBorradores } from "../almacenes/index.ts";
import { AlmacenDelAspecto, traerLetras } from "../kit/index.ts";
import { recuperarRedacciones } from "../piezas/redaccion/index.ts";

/**
 * Lo que el marco enseña desde el primer momento: si llegara con él ya a la vista, todo se movería de sitio. Con ORVELA
 * bloqueada el núcleo sólo da los ajustes de color y letra, así que se lee también después de abrirla.
 */
export async function prepararMarco(): Promise<void> {
  await Promise.all([
    AlmacenDelAspecto.getState().cargar().then(traerLetras),
    AlmacenDelCurso.getState().cargar(),
    AlmacenDeLaPortada.getState().cargar(),
    cargarModulos(), // las secciones de la barra
    recuperarRedacciones(),
    recuperarBorradores().catch(() => {}), // siguen en el disco: mejor abrir sin ellos que no abrir
  ]);
}
