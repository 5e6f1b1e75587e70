import type { ProveedorIa } from "../../bridge/contrato/ia.ts";
import { ErrorDeUso, ErrorPasajero } from "../../comun/errores.ts";
import type { ClaveDeProveedor } from "../../comun/inteligencia/niveles.ts";
import { borrarSecreto, guardarSecreto, haySecreto, leerSecreto } from "../nucleo/index.ts";
import { trabajoActual } from "./contexto.ts";
import { dejaSalir, exigirNube, proveedorActual, proveedorPorClave, PROVEEDORES_IA } from "./proveedores.ts";

/** La de siempre se quedó con el nombre de cuando sólo había un proveedor. */
const secretoDe = (clave: ClaveDeProveedor) => (clave === "anthropic" ? "ia.clave" : `ia.clave.${clave}`);

export const tieneClave = ({ clave, formato }: ProveedorIa): boolean =>
  formato === null || haySecreto(secretoDe(clave));

/** Vacía si no hay. Un trabajo de la cola no abre la ventana del llavero del sistema: nadie la espera. */
export async function leerClave({ clave, formato, nombre }: ProveedorIa): Promise<string> {
  if (formato === null) return "";
  try {
    return await leerSecreto(secretoDe(clave), { deFondo: trabajoActual() !== null });
  } catch (fallo) {
    if (fallo instanceof ErrorPasajero || !(fallo instanceof ErrorDeUso)) throw fallo;
    // Se lee en la ficha de un documento, y «esto está cifrado para otro ordenador» parecería del documento.
    throw new ErrorDeUso(
      `Tu clave de ${nombre} se guardó en otro ordenador o con otro usuario, y aquí no se puede abrir. Vuelve a ponerla ` +
        "en Ajustes, en «Inteligencia».",
    );
  }
}

export async function guardarClave(cual: ClaveDeProveedor, clave: string): Promise<void> {
  const proveedor = proveedorPorClave(cual);
  const { nombre, formato } = proveedor;
  if (formato === null) throw new ErrorDeUso("Ollama corre en tu ordenador y no lleva clave.");
  if (!esClaveDe(proveedor, clave.trim())) {
    throw new ErrorDeUso(`Esa no parece una clave de ${nombre}. Las suyas empiezan por «${formato.empiezaPor}».`);
  }
  await guardarSecreto(secretoDe(cual), clave);
}

export function borrarClave(cual: ClaveDeProveedor): void {
  if (proveedorPorClave(cual).formato !== null) borrarSecreto(secretoDe(cual));
}

/** Todas las de OpenRouter y Anthropic empiezan también como las de OpenAI: manda el principio más largo. */
function esClaveDe(proveedor: ProveedorIa, clave: string): boolean {
  const suyos = PROVEEDORES_IA.filter(({ formato }) => formato && new RegExp(formato.patron).test(clave));
  const largo = ({ formato }: ProveedorIa) => formato?.empiezaPor.length ?? 0;
  return suyos.includes(proveedor) && suyos.every((otro) => largo(otro) <= largo(proveedor));
}

export async function exigirClave(proveedor: ProveedorIa): Promise<string> {
  const clave = await leerClave(proveedor);
  if (proveedor.formato !== null && clave === "") throw faltaLaClave(proveedor);
  return clave;
}

export const faltaLaClave = ({ nombre }: ProveedorIa): ErrorDeUso =>
  new ErrorDeUso(`Todavía no has puesto tu clave de ${nombre}. Está en Ajustes, en «Inteligencia».`);

/** Para no ofrecer lo que no se va a poder hacer. */
export function hayInteligencia(): boolean {
  const proveedor = proveedorActual();
  return tieneClave(proveedor) && dejaSalir(proveedor);
}

/** Antes de preparar algo largo: cada llamada lo vuelve a comprobar, y su clave la pone ella. */
export function exigirInteligencia(): void {
  const proveedor = proveedorActual();
  exigirNube(proveedor);
  if (!tieneClave(proveedor)) throw faltaLaClave(proveedor);
}
