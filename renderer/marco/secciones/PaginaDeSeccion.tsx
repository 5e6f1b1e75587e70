import { type ComponentType, lazy, Suspense, useState } from "react";
import type { ClaveDeSeccion } from "../../../comun/secciones.ts";
import { CentroDeControl } from "../../control/CentroDeControl.tsx";
import { Esqueleto } from "../../kit/index.ts";
import { GuardaDeSeccion } from "./GuardaDeSeccion.tsx";
import { paginas } from "./paginas.ts";

/** El Centro de Control viene con el programa: es lo primero que se ve. */
const yaCargadas = new Map<ClaveDeSeccion, ComponentType>([["control", CentroDeControl]]);

async function cargar(clave: ClaveDeSeccion): Promise<ComponentType> {
  const pagina = clave === "control" ? CentroDeControl : (yaCargadas.get(clave) ?? (await paginas[clave]()));
  yaCargadas.set(clave, pagina);
  return pagina;
}

/** Empieza a traer la página mientras se va la anterior. Si falla, lo dirá la guarda cuando toque dibujarla. */
export const adelantarPagina = (clave: ClaveDeSeccion): void => void cargar(clave).catch(() => {});

/** Cada visita la pide de nuevo hasta que llega: `lazy` recuerda para siempre una carga que falló. */
const pedir = (clave: ClaveDeSeccion) => lazy(async () => ({ default: await cargar(clave) }));

export const mostrarSeccion = (clave: ClaveDeSeccion) => (
  <GuardaDeSeccion key={clave}>
    <PaginaDeSeccion clave={clave} />
  </GuardaDeSeccion>
);

function PaginaDeSeccion({ clave }: { readonly clave: ClaveDeSeccion }) {
  const [Pagina] = useState(() => yaCargadas.get(clave) ?? pedir(clave));
  return (
    <Suspense fallback={<SeccionCargando />}>
      <Pagina />
    </Suspense>
  );
}

const SeccionCargando = () => (
  <div className="columna-24" aria-busy data-cargando-seccion>
    <Esqueleto alto={52} estilo={{ width: 280 }} />
    <Esqueleto alto={180} />
    <Esqueleto alto={180} />
  </div>
);
