import { create } from "zustand";
import { orvela } from "../puente.ts";

interface ProveedorDeIA {
  readonly nombre: string;
  readonly esLocal: boolean;
  readonly clave: string | null;
  readonly cargar: () => Promise<void>;
}

const SIN_NOMBRE = "la inteligencia";

/** La inteligencia elegida, para poder nombrarla en las frases de las pantallas. */
export const AlmacenDelProveedorDeIA = create<ProveedorDeIA>()((set) => ({
  nombre: SIN_NOMBRE,
  esLocal: false,
  clave: null,
  async cargar() {
    try {
      const { lista, cual } = await orvela.ia.proveedores();
      const elegido = lista.find(({ clave }) => clave === cual);
      set({ nombre: elegido?.nombre ?? SIN_NOMBRE, esLocal: cual === "ollama", clave: cual });
    } catch {
      // Sólo cambia cómo se la nombra: se queda el nombre que hubiera.
    }
  },
}));
