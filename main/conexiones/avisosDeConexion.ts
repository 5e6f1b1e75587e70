import type { AvisoDeServicio } from "../../bridge/contrato/conexiones.ts";
import type { ClaveDeServicio } from "../../comun/servicios.ts";
import { leerAjuste } from "../datos/index.ts";

const SERVICIOS: readonly ClaveDeServicio[] = ["plaud", "telegram", "google"];
const CLASES: readonly unknown[] = ["sesion", "token", "permiso"] satisfies AvisoDeServicio["clase"][];

export const avisosDeConexion = (): AvisoDeServicio[] => SERVICIOS.flatMap((cual) => leerAvisoGuardado(cual) ?? []);

function leerAvisoGuardado(cual: ClaveDeServicio): AvisoDeServicio | null {
  try {
    return leerAvisoDeServicio(JSON.parse(leerAjuste(`conexiones.aviso.${cual}`) || "null"), cual);
  } catch {
    return null;
  }
}

function leerAvisoDeServicio(valor: unknown, cual: ClaveDeServicio): AvisoDeServicio | null {
  const { clase, motivo, desde, ultimo, intentos, visto } = (valor ?? {}) as Record<string, unknown>;
  if (!CLASES.includes(clase) || !esTexto(motivo) || !esTexto(desde)) return null;
  return {
    cual,
    clase: clase as AvisoDeServicio["clase"],
    motivo: motivo.slice(0, 400),
    desde,
    ultimo: esTexto(ultimo) ? ultimo : desde,
    intentos: typeof intentos === "number" && Number.isFinite(intentos) ? Math.max(1, Math.round(intentos)) : 1,
    visto: visto === true,
  };
}

const esTexto = (valor: unknown): valor is string => typeof valor === "string" && valor !== "";
