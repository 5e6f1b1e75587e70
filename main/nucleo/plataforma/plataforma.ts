import { crearPerfilDeWindows } from "./windows.ts";
import { crearPerfilDelMac } from "./mac.ts";
import type { PerfilDePlataforma } from "./perfil.ts";

let perfil: PerfilDePlataforma | null = null;

/** El perfil de este ordenador; lo que no es un Mac se comporta como Windows. */
export function plataforma(): PerfilDePlataforma {
  if (!perfil) {
    perfil = process.platform === "darwin" ? crearPerfilDelMac() : crearPerfilDeWindows();
    console.log(`[plataforma] ${perfil.nombre}`);
  }
  return perfil;
}
