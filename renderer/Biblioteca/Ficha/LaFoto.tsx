import { useCallback } from "react";
import { Esqueleto } from "../../kit/index.ts";
import { usarImagen } from "../../piezas/index.ts";
import { orvela } from "../../puente.ts";
import estilos from "./FichaDeFuente.module.css";

/** La que no se puede enseñar aquí se abre con «Abrir el original». */
export function LaFoto({ fuente, titulo }: { readonly fuente: number; readonly titulo: string | null }) {
  const imagen = usarImagen(useCallback(() => orvela.fuentes.foto(fuente), [fuente]));
  if (imagen === undefined) return <Esqueleto alto={240} rotulo="Abriendo la foto" />;
  return imagen && <img className={estilos.foto} src={imagen} alt={titulo || "La foto"} />;
}
