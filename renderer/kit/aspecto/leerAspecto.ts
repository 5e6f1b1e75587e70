import { aspectoPorDefecto, type ClaveDeAspecto } from "../../../comun/aspecto/aspecto.ts";
import { leerEncuadre } from "./encuadre.ts";
import { type AjustesGuardados, type Aspecto, validarAjusteDeAspecto } from "./valoresDeAspecto.ts";

const CLAVES = Object.keys(aspectoPorDefecto) as ClaveDeAspecto[];

export function leerAspecto(ajustes: AjustesGuardados): Aspecto {
  const leidos = CLAVES.map((clave) => [clave, validarAjusteDeAspecto(ajustes, clave)]);
  return {
    ...(Object.fromEntries(leidos) as Aspecto),
    portada_foco_y: String(Math.round(leerEncuadre(ajustes).y * 100)),
  };
}
