import { createRoot } from "react-dom/client";
import type { PeticionDeImpresion } from "../../../comun/papel.ts";
import { HojaDeDocumento, HojaFallida } from "./HojaDeDocumento.tsx";
import "./papel.css";

/** Dibuja una hoja en lugar del programa: siempre en claro, y sin leer los ajustes ni preguntar por el candado. */
export function imprimir(sitio: Element, peticion: PeticionDeImpresion): void {
  const { dataset } = document.documentElement;
  dataset["tema"] = "ciruela-claro";
  dataset["papel"] = "";
  createRoot(sitio).render(
    peticion.que === "verbo" ? (
      <HojaFallida>Las tablas de verbos todavía no se pueden imprimir.</HojaFallida>
    ) : (
      <HojaDeDocumento que={peticion.que} id={peticion.id} />
    ),
  );
}
