import { useEffect, useLayoutEffect, useRef, useState } from "react";
import type { ClaveDeSeccion } from "../../../comun/secciones.ts";
import { AlmacenDeNavegacion } from "../../almacenes/index.ts";
import { AlmacenDelAspecto } from "../../kit/index.ts";
import { adelantarPagina, mostrarSeccion } from "./PaginaDeSeccion.tsx";

const DURA = 220;
const CURVA = "cubic-bezier(0.22, 1, 0.36, 1)";
const DESPLAZA = 24;

interface Props {
  /** Se llama cuando la sección nueva ya está en su sitio, menos la primera vez. */
  readonly alLlegar: () => void;
}

/** Enseña una sección cada vez: la de antes se va del todo antes de que entre la nueva. */
export function TransicionDeSeccion({ alLlegar }: Props) {
  const actual = AlmacenDeNavegacion((navegacion) => navegacion.actual);
  const sinAnimar = AlmacenDelAspecto(({ animaciones }) => animaciones === "ninguna");
  const [mostrada, ponerMostrada] = useState<ClaveDeSeccion>(actual);
  const [visita, ponerVisita] = useState(0);
  const hoja = useRef<HTMLDivElement>(null);
  const salida = useRef<Animation>(null);
  const yendose = useRef<ClaveDeSeccion>(null);
  const anterior = useRef<ClaveDeSeccion>(mostrada);
  if (sinAnimar && mostrada !== actual) ponerMostrada(actual);

  useEffect(() => {
    if (actual === mostrada) {
      // Quien vuelve antes de que termine de irse encuentra la página recién abierta, como quien vuelve más tarde.
      if (yendose.current === mostrada) ponerVisita((cuantas) => cuantas + 1);
      yendose.current = null;
      salida.current?.cancel();
      salida.current = null;
      return;
    }
    yendose.current = mostrada;
    adelantarPagina(actual);
    salida.current ??= mover(hoja.current, -1);
    let vigente = true;
    const cambiar = () => vigente && ponerMostrada(actual);
    // Si se cancela es que se ha vuelto a la de antes.
    Promise.resolve(salida.current?.finished).then(cambiar, () => {});
    return () => void (vigente = false);
  }, [actual, mostrada]);

  useLayoutEffect(() => {
    if (anterior.current === mostrada) return;
    anterior.current = mostrada;
    mover(hoja.current, 1);
    alLlegar();
  }, [mostrada, alLlegar]);

  return (
    <div key={`${mostrada}:${visita}`} ref={hoja}>
      {mostrarSeccion(mostrada)}
    </div>
  );
}

/** Entra (1) desde el lado al que se va, o sale (−1) por el contrario. Con menos movimiento, sólo se desvanece. */
function mover(hoja: HTMLElement | null, sentido: 1 | -1): Animation | null {
  const { animaciones } = AlmacenDelAspecto.getState();
  if (!hoja || animaciones === "ninguna") return null;
  const quieto = animaciones === "reducidas" || matchMedia("(prefers-reduced-motion: reduce)").matches;
  const lejos = quieto ? 0 : DESPLAZA * sentido * AlmacenDeNavegacion.getState().direccion;
  const fuera = { opacity: 0, transform: `translateX(${lejos}px)` };
  const dentro = { opacity: 1, transform: "none" };
  const pasos = sentido === 1 ? [fuera, dentro] : [dentro, fuera];
  return hoja.animate(pasos, { duration: DURA, easing: CURVA, fill: sentido === 1 ? "none" : "forwards" });
}
