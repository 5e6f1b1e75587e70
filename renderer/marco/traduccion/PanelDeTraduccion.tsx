import { useEffect, useState } from "react";
import { maxCaracteresATraducir } from "../../../comun/idioma.ts";
import { AlmacenDeAvisos, AlmacenDeNavegacion } from "../../almacenes/index.ts";
import {
  abrirCapa,
  BotonDeCerrar,
  cerrarCapa,
  devolverFoco,
  esLaDeArriba,
  hayAlgoEncima,
  usarPresencia,
} from "../../kit/index.ts";
import { avisoDelDiarioSinModelo, usarTeclado } from "../../piezas/index.ts";
import { esDeComando } from "../esDeComando.ts";
import { leerSeleccion, type Seleccion } from "./leerSeleccion.ts";
import { LoTraducido } from "./LoTraducido.tsx";
import estilos from "./traduccion.module.css";

interface Abierta extends Seleccion {
  /** Cada apertura es otra: lo que conteste el núcleo a una anterior ya no se ve. */
  readonly vez: number;
  /** Por qué no se traduce. */
  readonly aviso: string | null;
}

/** Con algo subrayado en cualquier sitio, Ctrl+T lo traduce al lado. */
export function PanelDeTraduccion() {
  const [abierto, ponerAbierto] = useState(false);
  const [seleccion, ponerSeleccion] = useState<Abierta | null>(null);
  const { presencia, pieza: panel } = usarPresencia<HTMLElement>(abierto);

  usarTeclado((suceso) => {
    // Orvela está al lado de la página, no encima: lo que dice también se traduce.
    if (!esDeComando(suceso) || suceso.key.toLowerCase() !== "t" || hayAlgoEncima("orvela")) return;
    suceso.preventDefault();
    if (suceso.repeat) return;
    const leida = leerSeleccion();
    const porque = porQueNoSeAbre(leida);
    quitarLasQuejas();
    if (porque !== null) return AlmacenDeAvisos.getState().mostrar(porque, "error");
    ponerSeleccion({ ...leida!, vez: (seleccion?.vez ?? 0) + 1, aviso: avisoDelDiario(leida!) });
    ponerAbierto(true);
  });

  useEffect(() => {
    const caja = panel.current;
    if (!abierto || !caja) return;
    const antes = document.activeElement;
    const capa = abrirCapa("traduccion");
    caja.querySelector("button")?.focus();
    const alPulsarTecla = (suceso: KeyboardEvent) => {
      if (suceso.key !== "Escape" || !esLaDeArriba(capa)) return;
      suceso.preventDefault();
      suceso.stopPropagation(); // o cerraría también el panel de Orvela, que recupera el foco
      ponerAbierto(false);
    };
    document.addEventListener("keydown", alPulsarTecla, true);
    return () => {
      document.removeEventListener("keydown", alPulsarTecla, true);
      cerrarCapa(capa);
      devolverFoco(antes, caja);
    };
  }, [abierto, panel]);

  if (presencia === "fuera" || !seleccion) return null;
  const { vez, texto, contexto, aviso } = seleccion;
  return (
    <aside
      ref={panel}
      aria-label="Traducción"
      data-encima
      data-presencia={presencia}
      className={`flotante ${estilos.panel}`}
    >
      <header className={estilos.cabecera}>
        <div>
          <h2>Traducción</h2>
          <p className={estilos.subrayado}>«{texto}»</p>
        </div>
        <BotonDeCerrar etiqueta="Cerrar la traducción" tam="md" alCerrar={() => ponerAbierto(false)} />
      </header>
      {aviso === null ? (
        <LoTraducido key={vez} texto={texto} contexto={contexto} alCerrar={() => ponerAbierto(false)} />
      ) : (
        <p className={estilos.cuerpo}>{aviso}</p>
      )}
    </aside>
  );
}

const NADA_SUBRAYADO = "Subraya antes lo que quieras traducir.";
const DEMASIADO = "Has subrayado demasiado. Elige como mucho un párrafo.";

function porQueNoSeAbre(leida: Seleccion | null): string | null {
  if (!leida) return NADA_SUBRAYADO;
  return leida.texto.length > maxCaracteresATraducir ? DEMASIADO : null;
}

/** La de la vez anterior ya está atendida, y taparía el panel. */
function quitarLasQuejas(): void {
  const { avisos, quitar } = AlmacenDeAvisos.getState();
  for (const { id, texto } of avisos) if (texto === NADA_SUBRAYADO || texto === DEMASIADO) quitar(id);
}

const avisoDelDiario = ({ delDiario }: Seleccion): string | null =>
  avisoDelDiarioSinModelo(delDiario ? "diario" : AlmacenDeNavegacion.getState().actual);
