/*
 * Connects the three settings channels to the data layer. Writes pass through comprobarAjuste
 * before anything is stored, singly or as a group, and reading returns the subset of settings that
 * the lock state allows.
 */
import {
  type Ajustes,
  ajustes,
  AJUSTES_DE_LA_INTERFAZ,
  type ClaveDeAjuste,
  comprobarAjuste,
} from "../../../bridge/contrato/ajustes.ts";
import { ErrorDeUso } from "../../../comun/errores.ts";
import { escribirAjuste, escribirAjustes, leerAjuste } from "../../datos/index.ts";
import { estaBloqueada } from "../bloqueo/estado.ts";
import { registrarCanal } from "../canales.ts";

/** Lo justo para que la pantalla de bloqueo se vea como siempre. */
const AJUSTES_CON_BLOQUEO: readonly ClaveDeAjuste[] = [
  "tema",
  "tema_paleta",
  "tema_modo",
  "intensidad_relieve",
  "animaciones",
  "aspecto_letra",
  "aspecto_densidad",
];

export function registrarAjustes(): void {
  // The check returns the key and value as a pair, spread into the write; if it throws, nothing is
  // written.
  registrarCanal(ajustes.escribir, (_emisor, clave, valor) => escribirAjuste(...comprobarAjuste(clave, valor)));
  registrarCanal(ajustes.escribirVarios, (_emisor, grupo) => escribirAjustes(comprobarGrupo(grupo)));
  // The lock is consulted on each request, not once at registration.
  registrarCanal(ajustes.todos, () => leerVisibles(estaBloqueada() ? AJUSTES_CON_BLOQUEO : AJUSTES_DE_LA_INTERFAZ));
}

function comprobarGrupo(grupo: unknown): [string, string][] {
  if (typeof grupo !== "object" || grupo === null || Array.isArray(grupo)) {
    throw new ErrorDeUso("Eso no es un grupo de ajustes.");
  }
  const pares = Object.entries(grupo);
  if (pares.length === 0) throw new ErrorDeUso("No hay nada que guardar.");
  if (pares.length > 20) throw new ErrorDeUso("Demasiados ajustes de una vez.");
  // The whole list is checked before escribirAjustes receives it, so one bad entry stops the
  // entire group.
  return pares.map(([clave, valor]) => comprobarAjuste(clave, valor));
}

function leerVisibles(claves: readonly ClaveDeAjuste[]): Ajustes {
  const visibles: Ajustes = {};
  for (const clave of claves) {
    const valor = leerAjuste(clave);
    // An unset key is left out, while an empty string is kept.
    if (valor !== null) visibles[clave] = valor;
  }
  return visibles;
}
