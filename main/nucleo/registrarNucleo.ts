import { registrarAjustes } from "./ajustes/registrarAjustes.ts";
import { registrarBloqueo } from "./bloqueo/registrarBloqueo.ts";
import { registrarBorradores } from "./registrarBorradores.ts";
import { registrarSistema } from "./registrarSistema.ts";

/** Los canales propios del núcleo, que van antes que los de cualquier dominio. */
export function registrarNucleo(): void {
  registrarSistema();
  registrarAjustes();
  registrarBloqueo();
  registrarBorradores();
}
