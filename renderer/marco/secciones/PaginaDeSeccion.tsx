import { type ComponentType, lazy, Suspense, useState } from "react";
import type { ClaveDeSeccion } from "../../../comun/secciones.ts";
import { paginas } from "./paginas.ts";

const yaCargadas = new Map<ClaveDeSeccion, ComponentType>();

/** Cada visita la pide de nuevo hasta que llega: `lazy` recuerda para siempre una carga que falló. */
const pedir = (clave: ClaveDeSeccion, cargar: () => Promise<ComponentType>) =>
  lazy(async () => {
    const pagina = await cargar();
    yaCargadas.set(clave, pagina);
    return { default: pagina };
  });

export function PaginaDeSeccion({ clave }: { readonly clave: ClaveDeSeccion }) {
  const [Pagina] = useState(() => yaCargadas.get(clave) ?? pedir(clave, paginas[clave] ?? paginaQueLlegara));
  return (
    <Suspense fallback={<div aria-busy data-cargando-seccion />}>
      <Pagina />
    </Suspense>
  );
}

const paginaQueLlegara = async () => SeccionQueLlegara;

const SeccionQueLlegara = () => <p>Esta sección todavía no está hecha. Llegará en una de las próximas versiones.</p>;
