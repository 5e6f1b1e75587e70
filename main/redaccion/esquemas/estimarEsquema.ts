import { obtenerApunte } from "../../biblioteca/index.ts";
import { contarCaracteres, costeSegunLoDeAntes, estimarCoste, estimarPorTamano, tokensDe } from "../../ia/index.ts";
import { bloqueDelTemario, enUnaPeticion } from "../contexto.ts";
import { peticionDeEsquema } from "./dibujarEsquema.ts";

/** Lo que suele costar, en céntimos; nada si el apunte ya no está. */
export function estimarEsquema(id: number): number | null {
  const apunte = obtenerApunte(id);
  return apunte && estimarEsquemaPorTamano(apunte.contenido_md.length);
}

export function estimarEsquemaPorTamano(caracteres: number): number {
  const largo = enUnaPeticion(caracteres);
  return costeSegunLoDeAntes("generar_esquema", tokensDe(largo), Math.ceil(largo / 8), 16_000);
}

/** Lo más que puede costar. */
export function cotaDeEsquema(id: number): number | null {
  const apunte = obtenerApunte(id);
  return apunte && estimarCoste(peticionDeEsquema(apunte.contenido_md, bloqueDelTemario(apunte.asignatura_id)));
}

export function cotaDeEsquemaPorTamano(caracteres: number): number {
  const vacia = peticionDeEsquema("");
  return estimarPorTamano({ ...vacia, caracteres: contarCaracteres(vacia) + enUnaPeticion(caracteres) });
}
