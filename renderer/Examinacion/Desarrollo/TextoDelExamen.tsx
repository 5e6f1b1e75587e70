import { Losa } from "../../kit/index.ts";
import estilos from "./TextoDelExamen.module.css";

/** El texto que hay que comentar, si el examen parte de uno. */
export const TextoDelExamen = ({ texto }: { readonly texto: string }) => (
  <Losa titulo="Texto" nivel={3}>
    <p className={estilos.texto}>{texto}</p>
  </Losa>
);
