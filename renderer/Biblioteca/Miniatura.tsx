import { useCallback, useState } from "react";
import { unir } from "../kit/index.ts";
import { usarImagen } from "../piezas/index.ts";
import { orvela } from "../puente.ts";
import estilos from "./Miniatura.module.css";

interface Props {
  readonly fuente: number;
  readonly className?: string | undefined;
}

const SIN_PEDIR = new Promise<null>(() => {});

/**
 * El principio de una foto: el nombre que le puso la cámara no dice de qué son los apuntes. No se pide hasta que está
 * cerca de verse, porque con un curso entero de fotos el núcleo no haría otra cosa.
 */
export function Miniatura({ fuente, className }: Props) {
  const [cerca, acercar] = useState(false);
  const imagen = usarImagen(useCallback(() => (cerca ? orvela.fuentes.miniatura(fuente) : SIN_PEDIR), [cerca, fuente]));
  const vigilar = useCallback((hueco: HTMLElement) => {
    const vigia = new IntersectionObserver(([entrada]) => entrada?.isIntersecting && acercar(true), {
      root: hueco.closest("#contenido"),
      rootMargin: "800px 0px",
    });
    vigia.observe(hueco);
    return () => vigia.disconnect();
  }, []);
  if (imagen === null) return null;
  return (
    <span ref={vigilar} className={unir(estilos.miniatura, className)}>
      {imagen && <img src={imagen} alt="" />}
    </span>
  );
}
