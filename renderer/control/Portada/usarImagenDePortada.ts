import { useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from "react";
import { type Encuadre, encajarImagen } from "../../kit/index.ts";
import { calcularVelo, type ResultadoDelVelo } from "./calcularVelo.ts";

/**
 * Mide cuánta luz hay en la foto debajo del texto, que va en `franja`, y dice con qué letra y qué velo se lee. Se sabe
 * antes de pintarla, también mientras se arrastra.
 */
export function usarImagenDePortada(imagen: HTMLImageElement | null, encuadre: Encuadre, forma: string) {
  const franja = useRef<HTMLDivElement>(null);
  const [velo, ponerVelo] = useState<ResultadoDelVelo | null>(null);
  const { x, y, zoom } = encuadre;

  const medir = useEffectEvent(() => {
    const pixeles = imagen && franja.current && muestrear(imagen, franja.current, encuadre);
    ponerVelo(pixeles && calcularVelo(pixeles));
  });
  useLayoutEffect(() => medir(), [imagen, x, y, zoom, forma]);

  useEffect(() => {
    if (!imagen || !franja.current) return;
    const alCambiarDeTamano = new ResizeObserver(() => medir());
    alCambiarDeTamano.observe(franja.current);
    return () => alCambiarDeTamano.disconnect();
  }, [imagen]);

  return { franja, velo };
}

const ladoMaximoDeMuestra = 200;

/** Los píxeles de la foto que quedan debajo de la franja, en pequeño; nada si no se pueden leer. */
function muestrear(imagen: HTMLImageElement, franja: HTMLElement, encuadre: Encuadre): Uint8ClampedArray | null {
  const [fuera, dentro] = [franja.parentElement!.getBoundingClientRect(), franja.getBoundingClientRect()];
  const visible = encajarImagen(
    { ancho: imagen.naturalWidth, alto: imagen.naturalHeight },
    { ancho: fuera.width, alto: fuera.height },
    encuadre,
  );
  const escala = visible.alto / fuera.height;
  const arriba = visible.y + (dentro.top - fuera.top) * escala;
  const alto = dentro.height * escala;
  if (!(visible.ancho > 0 && alto > 0)) return null;

  const reduccion = Math.min(1, ladoMaximoDeMuestra / Math.max(visible.ancho, alto));
  const enPequeno = (lado: number) => Math.max(1, Math.round(lado * reduccion));
  const lienzo = new OffscreenCanvas(enPequeno(visible.ancho), enPequeno(alto));
  const pincel = lienzo.getContext("2d", { willReadFrequently: true });
  if (!pincel) return null;
  pincel.imageSmoothingQuality = "high";
  pincel.drawImage(imagen, visible.x, arriba, visible.ancho, alto, 0, 0, lienzo.width, lienzo.height);
  return pincel.getImageData(0, 0, lienzo.width, lienzo.height).data;
}
