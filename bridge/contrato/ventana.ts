import { mensaje } from "../canal.ts";

export const ventana = {
  minimizar: mensaje("ventana:minimizar"),
  maximizar: mensaje("ventana:maximizar"),
  cerrar: mensaje("ventana:cerrar"),
};
