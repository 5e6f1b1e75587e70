import { type PointerEvent, type RefObject, useRef } from "react";
import { type Encuadre, moverEncuadre } from "../../../kit/index.ts";

interface Foto {
  readonly encuadre: Encuadre;
  readonly imagen: HTMLImageElement;
  readonly caja: RefObject<HTMLElement | null>;
  readonly alCambiar: (encuadre: Encuadre) => void;
}

/** La foto va con el puntero. Se cuenta desde donde se apretó: sumando pasos redondeados acabaría en otro sitio. */
export function usarArrastreDeLaFoto({ encuadre, imagen, caja, alCambiar }: Foto) {
  const desde = useRef<{ readonly x: number; readonly y: number; readonly encuadre: Encuadre } | null>(null);
  const soltar = () => {
    desde.current = null;
  };
  return {
    onPointerDown({ button, clientX, clientY, pointerId, currentTarget }: PointerEvent) {
      if (button !== 0) return;
      currentTarget.setPointerCapture(pointerId);
      desde.current = { x: clientX, y: clientY, encuadre };
    },
    onPointerMove({ clientX, clientY }: PointerEvent) {
      if (!desde.current || !caja.current) return;
      const { x, y, encuadre: alApretar } = desde.current;
      const medidas = { ancho: caja.current.offsetWidth, alto: caja.current.offsetHeight };
      const foto = { ancho: imagen.naturalWidth, alto: imagen.naturalHeight };
      alCambiar(moverEncuadre({ ...alApretar, zoom: encuadre.zoom }, clientX - x, clientY - y, foto, medidas));
    },
    onPointerUp: soltar,
    onPointerCancel: soltar,
  };
}
