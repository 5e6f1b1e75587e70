import { useEffect, useRef, useState } from "react";

const TANDA = 40;
/** Lo que se adelanta a quien va bajando, para que nunca llegue a un hueco. */
const ANTICIPO = "1000px";

/**
 * Cuántas piezas de una lista se pintan: una tanda de entrada y más según se va bajando, y siempre hasta `alMenos`. Con
 * miles de piezas, pintarlas todas tardaría segundos y cada letra del filtro costaría lo mismo.
 */
export function usarTandas<Marca extends HTMLElement = HTMLDivElement>(cuantas: number, alMenos = 0) {
  const [pedidas, pedir] = useState(TANDA);
  if (alMenos >= pedidas) pedir(alMenos + TANDA);
  const pintadas = Math.min(cuantas, pedidas);
  const faltan = pintadas < cuantas;
  const centinela = useRef<Marca>(null);

  useEffect(() => {
    const marca = centinela.current;
    if (!faltan || !marca) return;
    const vigia = new IntersectionObserver(([entrada]) => entrada?.isIntersecting && pedir(pintadas + 3 * TANDA), {
      root: marca.closest("#contenido"),
      scrollMargin: `0px 0px ${ANTICIPO}`, // y no `rootMargin`, que no cuenta en una lista con su propia caja
    });
    vigia.observe(marca);
    return () => vigia.disconnect();
  }, [pintadas, faltan]);

  return { pintadas, centinela };
}
