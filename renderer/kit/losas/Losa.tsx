import { type ComponentProps, createContext, type ReactNode, useContext, useEffect } from "react";
import { AlmacenDelAspecto } from "../aspecto/almacenDelAspecto.ts";
import { TituloConAyuda } from "../ayuda/TituloConAyuda.tsx";
import { seguirDesde } from "../capas/foco.ts";
import { unir } from "../unir.ts";
import estilos from "./Losa.module.css";

type RelieveDeLosa = "fuera" | "dentro" | "sutil" | "plana";
type NivelDeTitulo = 1 | 2 | 3 | 4 | 5 | 6;

const relievesDeLosa: Record<RelieveDeLosa, string> = {
  fuera: "relieve",
  dentro: "relieve-dentro",
  sutil: "relieve-sutil",
  plana: "relieve-nulo",
};

/** La losa que hay que señalar: la pone el buscador de los ajustes. */
export const AnclaSenalada = createContext<{ readonly ancla: string } | null>(null);

interface PropsDeLosa extends Omit<ComponentProps<"section">, "title"> {
  readonly titulo?: ReactNode;
  /** Línea debajo del título. */
  readonly pie?: ReactNode;
  readonly accion?: ReactNode;
  readonly nivel?: NivelDeTitulo | undefined;
  readonly ayudaDe?: string | undefined;
  readonly ayuda?: string | undefined;
  readonly relieve?: RelieveDeLosa | undefined;
  readonly alta?: boolean | undefined;
  readonly brillo?: boolean | undefined;
  readonly ancla?: string | undefined;
}

export function Losa({
  titulo,
  pie,
  accion,
  nivel = 2,
  ayudaDe,
  ayuda,
  relieve = "fuera",
  alta = false,
  brillo = false,
  ancla,
  className,
  children,
  ...resto
}: PropsDeLosa) {
  const senalada = useContext(AnclaSenalada);
  const esEsta = ancla !== undefined && ancla === senalada?.ancla;
  // Hay losas que no salen hasta que el núcleo contesta: cada una lleva a ella cuando ya está.
  useEffect(() => (esEsta ? llevarA(ancla) : undefined), [esEsta, ancla, senalada]);
  return (
    <section
      id={ancla}
      {...resto}
      className={unir(
        estilos.losa,
        relievesDeLosa[relieve],
        alta && estilos.alta,
        brillo && "brillo",
        esEsta && "senalada",
        className,
      )}
    >
      {(titulo || accion) && (
        <header className={estilos.cabecera}>
          {titulo && (
            <div className={estilos.rotulo}>
              <TituloConAyuda
                nivel={nivel}
                de={ayudaDe}
                texto={ayuda}
                sobre={typeof titulo === "string" ? titulo : undefined}
              >
                {titulo}
              </TituloConAyuda>
              {pie && <p className={estilos.pie}>{pie}</p>}
            </div>
          )}
          {accion && <div className={estilos.accion}>{accion}</div>}
        </header>
      )}
      {children}
    </section>
  );
}

/**
 * El foco va con la vista: quien sigue con el teclado entra en la losa y no vuelve al principio de la página.
 * Devuelve cómo dejar de seguirla.
 */
function llevarA(ancla: string): (() => void) | undefined {
  const losa = document.getElementById(ancla);
  if (!losa?.parentElement) return undefined;
  const quieto =
    AlmacenDelAspecto.getState().animaciones !== "completas" || matchMedia("(prefers-reduced-motion: reduce)").matches;
  seguirDesde(losa);
  // Las losas de encima crecen cuando llegan sus datos y la echarían de la vista: se la sigue hasta que se toque algo.
  const seguimiento = new ResizeObserver(() =>
    losa.scrollIntoView({ block: "start", behavior: quieto ? "auto" : "smooth" }),
  );
  seguimiento.observe(losa.parentElement);
  const dejarlo = () => seguimiento.disconnect();
  // Al bajar por el árbol, o la tecla que ha traído hasta aquí ya contaría como tocar algo.
  for (const gesto of ["wheel", "pointerdown", "keydown"]) {
    window.addEventListener(gesto, dejarlo, { once: true, passive: true, capture: true });
  }
  return dejarlo;
}
