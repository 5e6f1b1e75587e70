import type { PaqueteDeOposicion } from "../../../bridge/contrato/paqueteDeOposicion.ts";
import { esObjeto, valorDeJson } from "../../../comun/objetos.ts";
import { contar } from "../../../comun/texto/textos.ts";
import { citar } from "./comprobador.ts";
import { revisarPaquete } from "./revisarPaquete.ts";

export const TAMANO_MAXIMO_DEL_PAQUETE = 64 * 1024 ** 2;
const TOPE_DE_PROBLEMAS = 200;
/** Un paquete bueno tiene veinte niveles como mucho. */
const NIVELES_MAXIMOS = 64;
const CORCHETES_MAXIMOS = 5_000_000;

export interface LecturaDeOposicion {
  readonly paquete: PaqueteDeOposicion | null;
  readonly problemas: readonly string[];
  /** Lo ha hecho una ORVELA más nueva. */
  readonly deOtraVersion?: true;
}

export const AVISO_DE_PAQUETE_DANADO =
  "Este fichero de oposición está incompleto o dañado. Pide uno nuevo a quien te lo mandó.";
const AVISO_DE_OTRA_VERSION =
  "Este fichero de oposición es de una versión más nueva del programa. Actualiza el programa y vuelve a añadirlo.";

const noSirve = (...problemas: string[]): LecturaDeOposicion => ({ paquete: null, problemas });

export function leerPaqueteDeOposicion(texto: string): LecturaDeOposicion {
  const documento = leerJson(texto);
  if (documento === undefined) return noSirve("El fichero no se puede leer: no es un paquete de oposición.");
  if (!esObjeto(documento) || documento["formato"] !== "fichero-oposicion-orvela") {
    return noSirve("No es un paquete de oposición de ORVELA.");
  }
  if (documento["version"] !== 1) {
    const version = citar(documento["version"]);
    const frase = `El paquete es de una versión que este ORVELA no sabe leer (${version}). Actualiza ORVELA.`;
    return { ...noSirve(frase), deOtraVersion: true };
  }
  const { manifest, temas, supuestos, examenes, glosario } = documento;
  const paquete = { manifest, temas, supuestos, examenes, glosario };
  const problemas = problemasDelPaquete(paquete);
  return problemas.length > 0
    ? noSirve(...problemas)
    : { paquete: paquete as unknown as PaqueteDeOposicion, problemas };
}

/** Uno que ya se ha comprobado entero: comprobarlo cuesta diez veces más que abrirlo. */
export const abrirPaqueteComprobado = (texto: string): PaqueteDeOposicion =>
  JSON.parse(sinMarcaDeOrden(texto)) as PaqueteDeOposicion;

const sinMarcaDeOrden = (texto: string) => texto.replace(/^\uFEFF/, "");

/** Con millones de corchetes, leerlo como JSON pararía el programa medio minuto y se llevaría toda la memoria. */
const leerJson = (texto: string): unknown => (sePuedeAbrir(texto) ? valorDeJson(sinMarcaDeOrden(texto)) : undefined);

function sePuedeAbrir(texto: string): boolean {
  let nivel = 0;
  let cuantos = 0;
  for (let i = 0; i < texto.length; i++) {
    const letra = texto.charCodeAt(i);
    if (letra === 0x22) {
      do {
        i = texto.indexOf('"', i + 1);
        if (i < 0) return false;
      } while (estaEscapada(texto, i));
    } else if (letra === 0x5b || letra === 0x7b) {
      nivel += 1;
      cuantos += 1;
      if (nivel > NIVELES_MAXIMOS || cuantos > CORCHETES_MAXIMOS) return false;
    } else if (letra === 0x5d || letra === 0x7d) nivel -= 1;
  }
  return true;
}

function estaEscapada(texto: string, comilla: number): boolean {
  let barras = 0;
  while (texto.charCodeAt(comilla - 1 - barras) === 0x5c) barras += 1;
  return barras % 2 === 1;
}

export function problemasDelPaquete(documento: unknown): string[] {
  const problemas: string[] = [];
  let deMas = 0;
  try {
    revisarPaquete(documento, (donde, que) => {
      if (problemas.length < TOPE_DE_PROBLEMAS) problemas.push(`${donde}: ${que}`);
      else deMas += 1;
    });
  } catch (fallo) {
    problemas.push(`No se ha podido revisar entero (${fallo instanceof Error ? fallo.message : String(fallo)}).`);
  }
  if (deMas > 0) problemas.push(`Y ${contar(deMas, "problema", "problemas")} más.`);
  return problemas;
}

export function avisoDelPaquete({ paquete, problemas, deOtraVersion }: LecturaDeOposicion): string | null {
  if (deOtraVersion) return AVISO_DE_OTRA_VERSION;
  return paquete && problemas.length === 0 ? null : AVISO_DE_PAQUETE_DANADO;
}
