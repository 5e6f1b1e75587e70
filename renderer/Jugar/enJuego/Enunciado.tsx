import { VistaDeLectura } from "../../piezas/lectura/index.ts";
import estilos from "./enJuego.module.css";

export const Enunciado = ({ texto }: { readonly texto: string }) => (
  <div className={estilos.enunciado}>
    <VistaDeLectura texto={texto} desde={4} />
  </div>
);

/** La situación o los datos de los que se pregunta. */
export const Contexto = ({ texto }: { readonly texto: string }) => (
  <div className={estilos.contexto}>
    <VistaDeLectura texto={texto} desde={4} />
  </div>
);
