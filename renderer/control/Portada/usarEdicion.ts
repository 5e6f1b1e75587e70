import { useRef, useState } from "react";
import { AlmacenDelAspecto, type Encuadre, leerEncuadre } from "../../kit/index.ts";
import { darPorVistaLaPista } from "./MandosDePortada.tsx";

/** Lo que hay abierto para cambiar la portada: su panel, el de los relojes o el encuadre de la foto. */
export function usarEdicion() {
  const [panel, ponerPanel] = useState<"portada" | "reloj" | null>(null);
  const [estrenada, ponerEstrenada] = useState(false);
  const [pendiente, ponerPendiente] = useState<Encuadre | null>(null);
  const botonDeEditar = useRef<HTMLButtonElement>(null);
  const botonDelReloj = useRef<HTMLButtonElement>(null);
  const anclaDelReloj = useRef<HTMLButtonElement>(null);
  const volverAlBoton = () => requestAnimationFrame(() => botonDeEditar.current?.focus());

  return {
    panel,
    /** Ya se ha editado alguna vez: su panel recuerda el último ambiente que puso. */
    estrenada,
    /** El encuadre que se está eligiendo, sin guardar todavía. */
    pendiente,
    ponerPendiente,
    botonDeEditar,
    botonDelReloj,
    anclaDelReloj,
    editar: () => {
      ponerEstrenada(true);
      ponerPanel("portada");
      darPorVistaLaPista();
    },
    elegirReloj: () => {
      anclaDelReloj.current = botonDelReloj.current ?? botonDeEditar.current;
      ponerPanel("reloj");
    },
    cerrar: () => {
      ponerPanel(null);
      // Al elegir «Sin reloj» desaparece el botón que abrió el panel, y el foco no tendría adónde volver.
      if (panel === "reloj" && !botonDelReloj.current) volverAlBoton();
    },
    encuadrar: () => {
      ponerPanel(null);
      ponerPendiente(leerEncuadre(AlmacenDelAspecto.getState().aspecto));
    },
    acabarDeEncuadrar: (guardar: boolean) => {
      if (guardar && pendiente) void AlmacenDelAspecto.getState().ponerEncuadre(pendiente);
      ponerPendiente(null);
      volverAlBoton();
    },
  };
}
