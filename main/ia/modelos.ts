import type { ModelosPorNivel, ProveedorIa } from "../../bridge/contrato/ia.ts";
import type { ClaveDeProveedor, EsfuerzoIa, NivelIa } from "../../comun/inteligencia/niveles.ts";
import { escribirAjuste, leerAjuste } from "../datos/index.ts";

const ajusteDelModelo = (proveedor: ClaveDeProveedor, nivel: NivelIa) => `ia.modelo.${proveedor}.${nivel}`;

/** El que haya escrito el estudiante para ese nivel, o el de fábrica. */
export const modeloDe = ({ clave, modelos }: ProveedorIa, nivel: NivelIa): string =>
  leerAjuste(ajusteDelModelo(clave, nivel))?.trim() || modelos[nivel];

export const modelosDe = (proveedor: ProveedorIa): ModelosPorNivel => ({
  potente: modeloDe(proveedor, "potente"),
  medio: modeloDe(proveedor, "medio"),
  rapido: modeloDe(proveedor, "rapido"),
});

export const guardarModelo = (proveedor: ClaveDeProveedor, nivel: NivelIa, modelo: string): void =>
  escribirAjuste(ajusteDelModelo(proveedor, nivel), modelo);

/** «anthropic/Claude-Opus-4.6-20260115» es «claude-opus-4-6». */
const nombreCanonico = (modelo: string): string =>
  modelo
    .toLowerCase()
    .split("/")
    .at(-1)!
    .replace(/-\d{8}$/, "")
    .replaceAll(".", "-");

const SIN_ESFUERZO = /haiku|claude-3|claude-2|instant|sonnet-4(-0|-5)?$|opus-4(-0|-1)?$/;

interface Capacidades {
  readonly esfuerzo: boolean;
  /** Decide él cuánto piensa, y el esfuerzo sólo lo orienta. */
  readonly pensamientoAdaptativo: boolean;
}

export function capacidadesDelModelo({ protocolo }: ProveedorIa, modelo: string): Capacidades {
  const nombre = nombreCanonico(modelo);
  const esfuerzo = protocolo === "anthropic" && !SIN_ESFUERZO.test(nombre);
  return { esfuerzo, pensamientoAdaptativo: esfuerzo && !nombre.endsWith("opus-4-5") };
}

/** El más parecido de los que admite ese modelo. */
export function ajustarEsfuerzo(modelo: string, esfuerzo: EsfuerzoIa): EsfuerzoIa {
  const nombre = nombreCanonico(modelo);
  if (nombre.endsWith("opus-4-5")) return esfuerzo === "low" || esfuerzo === "medium" ? esfuerzo : "high";
  return /(opus|sonnet)-4-6$/.test(nombre) && esfuerzo === "xhigh" ? "high" : esfuerzo;
}

export function explicarEsfuerzo(proveedor: ProveedorIa, modelo: string): string {
  const { clave, nombre, protocolo } = proveedor;
  if (clave === "ollama") return "El modelo de tu ordenador no recibe esfuerzo ni pensamiento: contesta a su manera.";
  if (protocolo === "gemini") {
    return `Con ${nombre} no se manda esfuerzo: el modelo decide cuánto piensa, y lo que piensa se cobra como salida.`;
  }
  if (protocolo === "openai") return `Con ${nombre} no se manda esfuerzo: el modelo decide cuánto piensa.`;
  const { esfuerzo, pensamientoAdaptativo } = capacidadesDelModelo(proveedor, modelo);
  if (pensamientoAdaptativo) {
    return "Piensa lo que haga falta antes de contestar (pensamiento adaptativo); el esfuerzo marca cuánto.";
  }
  return esfuerzo
    ? "Admite el esfuerzo, pero no el pensamiento adaptativo."
    : "Este modelo no admite esfuerzo ni pensamiento adaptativo: contesta sin más.";
}
