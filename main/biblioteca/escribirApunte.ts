import { esNombreDeCamara } from "../../comun/material/nombreDeCamara.ts";
import { enTransaccionDeLaBase } from "../datos/index.ts";
import { crearApunte, guardarApunte } from "./apuntes.ts";
import { cambiarFuente, exigirFuente } from "./cambiarFuente.ts";

/** Un apunte del estudiante. No hace falta que el material tenga texto: de una foto sólo está lo que él escriba. */
export const escribirApunte = (
  fuente: number,
  escrito: { readonly titulo: string; readonly contenido_md: string },
): number =>
  enTransaccionDeLaBase(() => {
    const { asignatura_id, estudio_id, tema_id, titulo } = exigirFuente(fuente);
    const sitio = { fuente_id: fuente, asignatura_id, estudio_id, tema_id };
    const id = crearApunte({ ...sitio, tipo: "manual", titulo: "", contenido_md: "" });
    guardarApunte(id, escrito); // con las mismas reglas que al editarlo, y marcado como suyo
    // Y así la foto se llama por lo que pone en ella.
    if (esNombreDeCamara(titulo ?? "")) cambiarFuente(fuente, { titulo: escrito.titulo });
    return id;
  });
