/** En qué orden van las losas y cuáles no se pintan. Las ocultas conservan su sitio. */
export interface Colocacion {
  readonly orden: readonly string[];
  readonly ocultas: readonly string[];
}

const listaDeIds = (valor: unknown): readonly string[] =>
  Array.isArray(valor) ? valor.filter((id) => typeof id === "string") : [];

/**
 * Lo guardado puede ser de otra versión: las losas que ya no existen se olvidan y las nuevas van detrás, en su orden de
 * fábrica.
 */
export function normalizarColocacion(guardada: unknown, deFabrica: readonly string[]): Colocacion {
  const { orden, ocultas } = (guardada ?? {}) as { readonly [Campo in keyof Colocacion]?: unknown };
  const todas = [...new Set([...listaDeIds(orden), ...deFabrica])].filter((id) => deFabrica.includes(id));
  return { orden: todas, ocultas: todas.filter((id) => listaDeIds(ocultas).includes(id)) };
}

/** Un puesto más arriba (−1) o más abajo (1); las ocultas también son puestos. */
export function desplazar({ orden, ocultas }: Colocacion, id: string, paso: 1 | -1): Colocacion | null {
  const desde = orden.indexOf(id);
  const hasta = desde + paso;
  if (desde === -1 || hasta < 0 || hasta >= orden.length) return null;
  return { orden: orden.with(desde, orden[hasta]!).with(hasta, id), ocultas };
}

/** La arrastrada toma el puesto de la otra, y las de en medio le hacen sitio. */
export function soltarSobre({ orden, ocultas }: Colocacion, arrastrada: string, destino: string): Colocacion | null {
  const puesto = orden.indexOf(destino);
  if (arrastrada === destino || puesto === -1 || !orden.includes(arrastrada)) return null;
  return { orden: orden.filter((id) => id !== arrastrada).toSpliced(puesto, 0, arrastrada), ocultas };
}
