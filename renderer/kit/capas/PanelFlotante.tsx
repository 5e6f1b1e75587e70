import { type ReactNode, type RefObject, useEffect, useEffectEvent, useId, useLayoutEffect } from "react";
import { createPortal } from "react-dom";
import { BotonDeCerrar } from "../controles/BotonDeCerrar.tsx";
import { usarPresencia } from "../usarPresencia.ts";
import { colocarJuntoA } from "./colocar.ts";
import { devolverFoco, listarEnfocables, retenerElTabulador } from "./foco.ts";
import { elFocoSeHaPerdido } from "./focoPerdido.ts";
import estilos from "./PanelFlotante.module.css";
import { abrirCapa, cerrarCapa, esLaDeArriba } from "./pilaDeCapas.ts";

export interface PropsDePanelFlotante {
  readonly abierto: boolean;
  /** El control que lo abre: el panel se coloca junto a él y le devuelve el foco. */
  readonly ancla: RefObject<HTMLElement | null>;
  readonly titulo: string;
  readonly alCerrar: () => void;
  /** Si pulsar ahí también lo abre y lo cierra, como el ancla. */
  readonly loMueve?: ((apretado: Element) => boolean) | undefined;
  readonly id?: string | undefined;
  readonly ancho?: number;
  /** Lo que se cambia está detrás del ancla, y hay que verlo: si no cabe debajo, encoge en vez de ponerse encima. */
  readonly encoge?: boolean;
  /** Selector de lo que recibe el foco al abrir; si no, lo primero que lo admita. */
  readonly enfocarAlAbrir?: string | undefined;
  readonly children?: ReactNode;
}

export function PanelFlotante({
  abierto,
  ancla,
  titulo,
  alCerrar,
  loMueve,
  id,
  ancho = 340,
  encoge = false,
  enfocarAlAbrir,
  children,
}: PropsDePanelFlotante) {
  const idDelTitulo = useId();
  const { presencia, pieza: caja } = usarPresencia<HTMLDivElement>(abierto);
  const cerrar = useEffectEvent(alCerrar);
  const esUnAncla = useEffectEvent((apretado: Element) => loMueve?.(apretado) ?? false);
  const elegirPrimero = useEffectEvent(
    (panel: HTMLElement) =>
      (enfocarAlAbrir ? panel.querySelector<HTMLElement>(enfocarAlAbrir) : null) ?? listarEnfocables(panel)[0] ?? panel,
  );

  useLayoutEffect(() => {
    const panel = caja.current;
    if (!abierto || !panel) return;
    const colocar = () => {
      if (ancla.current?.isConnected) colocarJuntoA(panel, ancla.current, ancho, encoge);
    };
    colocar();
    const cuadro = requestAnimationFrame(colocar);
    const alCrecer = new ResizeObserver(colocar);
    alCrecer.observe(panel);
    window.addEventListener("resize", colocar);
    document.addEventListener("scroll", colocar, true);
    return () => {
      cancelAnimationFrame(cuadro);
      alCrecer.disconnect();
      window.removeEventListener("resize", colocar);
      document.removeEventListener("scroll", colocar, true);
    };
  }, [abierto, ancla, ancho, encoge, caja]);

  useEffect(() => {
    const panel = caja.current;
    if (!abierto || !panel) return;
    const abridor = ancla.current;
    const capa = abrirCapa("panel-flotante");
    elegirPrimero(panel).focus({ preventScroll: true });

    const alPulsarTecla = (suceso: KeyboardEvent) => {
      if (!esLaDeArriba(capa)) return;
      const objetivo = suceso.target instanceof Element ? suceso.target : null;
      if (suceso.key === "Escape" && !objetivo?.closest("[data-escape-propio]")) {
        suceso.preventDefault();
        suceso.stopPropagation();
        cerrar();
      } else if (suceso.key === "Tab") {
        retenerElTabulador(suceso, panel);
      }
    };
    const alApretar = (suceso: PointerEvent) => {
      const objetivo = suceso.target instanceof Element ? suceso.target : null;
      if (!objetivo || !esLaDeArriba(capa)) return;
      // Apretar el ancla no cierra desde aquí: lo decide su propio clic, o se cerraría para abrirse otra vez.
      if (abridor?.contains(objetivo) || esUnAncla(objetivo)) return;
      if (panel.contains(objetivo) || objetivo.closest("[data-encima]")) return;
      cerrar();
      // El navegador mueve el foco después de este aviso; si lo deja en ninguna parte, vuelve al ancla.
      requestAnimationFrame(() => {
        if (elFocoSeHaPerdido()) devolverFoco(abridor, panel);
      });
    };
    document.addEventListener("keydown", alPulsarTecla, true);
    document.addEventListener("pointerdown", alApretar, true);
    return () => {
      document.removeEventListener("keydown", alPulsarTecla, true);
      document.removeEventListener("pointerdown", alApretar, true);
      cerrarCapa(capa);
      devolverFoco(abridor, panel);
    };
  }, [abierto, ancla, caja]);

  if (presencia === "fuera") return null;
  return createPortal(
    <div
      ref={caja}
      id={id}
      role="dialog"
      aria-modal="false"
      aria-labelledby={idDelTitulo}
      tabIndex={-1}
      data-foco-tecnico
      data-presencia={presencia}
      className={`panel-flotante flotante ${estilos.panel}`}
    >
      <div className={estilos.cabecera}>
        <h2 id={idDelTitulo} className={estilos.titulo}>
          {titulo}
        </h2>
        <BotonDeCerrar alCerrar={alCerrar} />
      </div>
      <div className={estilos.cuerpo}>{children}</div>
    </div>,
    document.body,
  );
}
