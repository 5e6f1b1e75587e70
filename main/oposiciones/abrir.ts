import { readFileSync } from "node:fs";
import type { PaqueteDeOposicion } from "../../bridge/contrato/paqueteDeOposicion.ts";
import { ErrorDeUso } from "../../comun/errores.ts";
import { descodificarTexto } from "../disco/index.ts";
import { marcaDelFichero, rutaDeOposicion, tasarInstalada } from "./instaladas.ts";
import { estaEncendida, exigirInstalada } from "./modulo.ts";
import { abrirPaqueteComprobado } from "./paquete/leerPaquete.ts";

export interface OposicionAbierta {
  readonly clave: string;
  readonly paquete: PaqueteDeOposicion;
}

/** La última que se ha leído. Cada borrador la pide, y leer nueve megas cada vez se notaría al contestar. */
let abierta: { readonly marca: string; readonly paquete: PaqueteDeOposicion } | null = null;

/** Con la primera petición el fichero se comprueba en otro hilo; mientras no cambie, sale de la memoria. */
export async function abrirOposicion(clave: string): Promise<OposicionAbierta> {
  exigirInstalada(clave);
  const ruta = rutaDeOposicion(clave);
  const marca = marcaDelFichero(ruta);
  const { trae, aviso } = await tasarInstalada(clave);
  if (!estaEncendida(clave)) {
    const nombre = trae?.nombre.es ?? "Esa oposición";
    throw new ErrorDeUso(`${nombre} está apagada. Se enciende en Ajustes → Estudio → Oposiciones.`);
  }
  if (!trae) {
    throw new ErrorDeUso(aviso ?? "Esa oposición no se puede abrir. Mírala en Ajustes → Estudio → Oposiciones.");
  }
  if (abierta?.marca !== marca) {
    abierta = { marca, paquete: abrirPaqueteComprobado(descodificarTexto(readFileSync(ruta))) };
  }
  return { clave, paquete: abierta.paquete };
}

/** Al salir de su sección: una grande ocupa cientos de megas. */
export function soltarLaAbierta(): void {
  abierta = null;
}

/** Algo que se calcula una vez de cada paquete, como dónde está cada pregunta. */
export function unaVezPorPaquete<T>(calcular: (paquete: PaqueteDeOposicion) => T): (paquete: PaqueteDeOposicion) => T {
  const calculado = new WeakMap<PaqueteDeOposicion, { readonly valor: T }>();
  return (paquete) => {
    const sabido = calculado.get(paquete) ?? { valor: calcular(paquete) };
    calculado.set(paquete, sabido);
    return sabido.valor;
  };
}
