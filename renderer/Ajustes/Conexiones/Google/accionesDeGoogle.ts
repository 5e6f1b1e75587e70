import type { Acciones } from "../usarAccion.ts";

export type AccionDeGoogle = "conectar" | "desconectar" | "sincronizar" | "copiar" | "traer";
export type AccionesDeGoogle = Acciones<AccionDeGoogle>;
