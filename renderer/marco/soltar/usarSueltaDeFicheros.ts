import { useEffect, useState } from "react";
import { type DestinoDeSuelta, textoAlSoltar } from "../../../comun/soltar.ts";
import {
  AlmacenDeAvisos,
  AlmacenDeBiblioteca,
  AlmacenDelContexto,
  AlmacenDelCurso,
  AlmacenDeNavegacion,
} from "../../almacenes/index.ts";
import { decidirDestinoDeSuelta } from "./decidirDestinoDeSuelta.ts";

const traeFicheros = (suceso: DragEvent) => suceso.dataTransfer?.types.includes("Files") ?? false;

/** Las fotos del Diario o la portada recogen lo suyo ellas mismas. */
const tieneQuienLoRecoja = ({ target }: DragEvent) =>
  target instanceof Element && target.closest("[data-suelta-propia]") !== null;

function destinoAhora(): DestinoDeSuelta {
  const { vista, asignaturaAbierta } = AlmacenDelCurso.getState();
  return decidirDestinoDeSuelta({
    seccion: AlmacenDeNavegacion.getState().actual,
    asignaturaDeEstudios: vista === "curso" ? asignaturaAbierta : null,
    asignaturaDeFeynman: AlmacenDelContexto.getState().asignaturaId,
  });
}

function decirDestino(): string | null {
  const destino = destinoAhora();
  const id = destino.que === "a-la-biblioteca" ? destino.asignaturaId : null;
  const asignatura = AlmacenDelCurso.getState().asignaturas.find((una) => una.id === id);
  return textoAlSoltar(destino, asignatura?.nombre ?? null);
}

function alPasarPorEncima(suceso: DragEvent): void {
  if (!suceso.dataTransfer || !traeFicheros(suceso)) return;
  suceso.preventDefault();
  if (!tieneQuienLoRecoja(suceso) && destinoAhora().que === "a-la-biblioteca") suceso.dataTransfer.dropEffect = "copy";
}

function recoger(suceso: DragEvent): void {
  if (!traeFicheros(suceso)) return;
  suceso.preventDefault();
  if (tieneQuienLoRecoja(suceso)) return;
  const destino = destinoAhora();
  if (destino.que === "nada") return AlmacenDeAvisos.getState().mostrar(destino.frase, "error");
  if (destino.que === "lo-recoge-la-biblioteca") return;
  const testigos = [...(suceso.dataTransfer?.files ?? [])].map(window.rutaDeFichero).filter(Boolean);
  void AlmacenDeBiblioteca.getState().soltarDesdeFuera(testigos, destino.asignaturaId);
}

/** Recoge los ficheros que se sueltan en cualquier parte de la ventana. Devuelve lo que hay que decir mientras tanto. */
export function usarSueltaDeFicheros(): string | null {
  const [pista, ponerPista] = useState<string | null>(null);

  useEffect(() => {
    const alEntrar = (suceso: DragEvent) => {
      if (traeFicheros(suceso)) ponerPista(tieneQuienLoRecoja(suceso) ? null : decirDestino());
    };
    // Sólo al salir de la ventana no se entra en ningún otro elemento.
    const alSalir = (suceso: DragEvent) => {
      if (suceso.relatedTarget === null) ponerPista(null);
    };
    const alSoltar = (suceso: DragEvent) => {
      ponerPista(null);
      recoger(suceso);
    };
    window.addEventListener("dragenter", alEntrar);
    window.addEventListener("dragleave", alSalir);
    window.addEventListener("dragover", alPasarPorEncima);
    window.addEventListener("drop", alSoltar);
    return () => {
      window.removeEventListener("dragenter", alEntrar);
      window.removeEventListener("dragleave", alSalir);
      window.removeEventListener("dragover", alPasarPorEncima);
      window.removeEventListener("drop", alSoltar);
    };
  }, []);

  return pista;
}
