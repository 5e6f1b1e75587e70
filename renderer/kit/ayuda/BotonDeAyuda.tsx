import { useEffect, useEffectEvent, useId, useLayoutEffect, useRef, useState } from "react";
import { createPortal } from "react-dom";
import type { EntradaDeAyuda } from "../../../comun/ayuda/entrada.ts";
import { tituloDeAyuda } from "../../../comun/ayuda/indice.ts";
import { calcularSitioCentrado } from "../capas/colocar.ts";
import { abrirCapa, cerrarCapa, esLaDeArriba } from "../capas/pilaDeCapas.ts";
import { listarEnfocables } from "../capas/foco.ts";
import estilos from "./BotonDeAyuda.module.css";
import { EntradaEnElPanel } from "./EntradaEnElPanel.tsx";

export interface PropsDeBotonDeAyuda {
  /** La entrada de la guía que cuenta qué es. */
  readonly de?: string | undefined;
  /** Lo que se dice cuando no hay entrada. */
  readonly texto?: string | undefined;
  /** El nombre de lo que explica. */
  readonly sobre?: string | undefined;
  readonly tam?: "md" | "sm" | undefined;
}

/** Los textos de la guía pesan más que el resto de la primera pantalla: llegan cuando alguien se acerca a un «?». */
const traerGuia = () => import("../../../comun/ayuda/catalogo.ts");

export function BotonDeAyuda({ de, texto, sobre, tam = "md" }: PropsDeBotonDeAyuda) {
  const [abierto, ponerAbierto] = useState(false);
  const [entrada, ponerEntrada] = useState<EntradaDeAyuda | null>(null);
  const boton = useRef<HTMLButtonElement>(null);
  const tituloEnLaGuia = de === undefined ? null : tituloDeAyuda(de);
  if (tituloEnLaGuia === null && !texto?.trim()) return null;

  const titulo = tituloEnLaGuia ?? sobre ?? "Qué es esto";
  const cerrar = () => ponerAbierto(false);
  // El botón pulsado se va con el panel: si luego un diálogo pregunta algo, el foco tiene a dónde volver.
  const cerrarDesdeDentro = () => {
    cerrar();
    boton.current?.focus({ preventScroll: true });
  };
  const alternar = async () => {
    if (de !== undefined && tituloEnLaGuia !== null) ponerEntrada((await traerGuia()).entradaDeAyuda(de));
    ponerAbierto(!abierto);
  };
  const acercarse = () => void (tituloEnLaGuia !== null && traerGuia());
  return (
    <>
      <button
        ref={boton}
        type="button"
        className={estilos.boton}
        data-tam={tam}
        aria-label={`Qué es «${sobre ?? titulo}»`}
        aria-expanded={abierto}
        onPointerEnter={acercarse}
        onFocus={acercarse}
        onClick={() => void alternar()}
      >
        ?
      </button>
      {abierto && (
        <PanelDeAyuda boton={boton} titulo={titulo} alCerrar={cerrar}>
          {entrada ? <EntradaEnElPanel entrada={entrada} alCerrar={cerrarDesdeDentro} /> : <p>{texto}</p>}
        </PanelDeAyuda>
      )}
    </>
  );
}

interface PropsDelPanel {
  readonly boton: React.RefObject<HTMLButtonElement | null>;
  readonly titulo: string;
  readonly alCerrar: () => void;
  readonly children: React.ReactNode;
}

function PanelDeAyuda({ boton, titulo, alCerrar, children }: PropsDelPanel) {
  const caja = useRef<HTMLDivElement>(null);
  const idDelTitulo = useId();
  const cerrar = useEffectEvent(alCerrar);

  useLayoutEffect(() => {
    const panel = caja.current;
    if (!panel || !boton.current) return;
    const ventana = { ancho: window.innerWidth, alto: window.innerHeight };
    const sitio = calcularSitioCentrado(boton.current.getBoundingClientRect(), panel, ventana);
    panel.style.top = `${sitio.arriba}px`;
    panel.style.left = `${sitio.izquierda}px`;
    panel.style.visibility = "visible";
    panel.focus({ preventScroll: true });
  }, [boton]);

  useEffect(() => {
    const abridor = boton.current;
    const panel = caja.current;
    const capa = abrirCapa("ayuda");
    const esDeAqui = (nodo: EventTarget | null) =>
      nodo instanceof Node && (caja.current?.contains(nodo) || abridor?.contains(nodo));
    const alPulsarTecla = (suceso: KeyboardEvent) => {
      if (!esLaDeArriba(capa) || !(suceso.key === "Escape" || seSaleConElTabulador(suceso, panel))) return;
      suceso.preventDefault();
      suceso.stopImmediatePropagation();
      cerrar();
      abridor?.focus({ preventScroll: true });
    };
    const siEsFuera = (suceso: Event) => {
      if (!esDeAqui(suceso.target)) cerrar();
    };
    const alPerderFoco = (suceso: FocusEvent) => {
      if (!esDeAqui(suceso.relatedTarget)) cerrar();
    };
    const alCambiarVentana = () => cerrar();
    window.addEventListener("keydown", alPulsarTecla, true);
    document.addEventListener("pointerdown", siEsFuera, true);
    // Desplazar el propio panel no cuenta: si no, de una entrada larga nunca se leería el final.
    document.addEventListener("scroll", siEsFuera, true);
    window.addEventListener("resize", alCambiarVentana);
    panel?.addEventListener("focusout", alPerderFoco);
    return () => {
      window.removeEventListener("keydown", alPulsarTecla, true);
      document.removeEventListener("pointerdown", siEsFuera, true);
      document.removeEventListener("scroll", siEsFuera, true);
      window.removeEventListener("resize", alCambiarVentana);
      panel?.removeEventListener("focusout", alPerderFoco);
      cerrarCapa(capa);
    };
  }, [boton]);

  return createPortal(
    <div
      ref={caja}
      role="dialog"
      aria-label={`Ayuda: ${titulo}`}
      tabIndex={-1}
      data-encima
      data-foco-tecnico
      className={`panel-flotante flotante ${estilos.panel}`}
    >
      <h2 id={idDelTitulo} className={estilos.titulo}>
        {titulo}
      </h2>
      {children}
    </div>,
    document.body,
  );
}

/** El panel está al final del documento: pasado su último botón, el foco saldría de la página. */
function seSaleConElTabulador(suceso: KeyboardEvent, panel: HTMLElement | null): boolean {
  if (suceso.key !== "Tab" || !panel) return false;
  const enfocables = listarEnfocables(panel);
  const borde = suceso.shiftKey ? enfocables[0] : enfocables.at(-1);
  return (
    borde === undefined || document.activeElement === borde || (suceso.shiftKey && document.activeElement === panel)
  );
}
