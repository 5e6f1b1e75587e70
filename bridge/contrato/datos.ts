import { canal, consulta } from "../canal.ts";
import { leerSiEsTexto, soloVerdadero } from "../comprobadores.ts";

export interface ResultadoDeExportar {
  readonly ruta: string;
  readonly ficheros: number;
  readonly tamano: number;
  readonly conDiario: boolean;
  /** Lo que el programa no sabe sacar. */
  readonly olvidadas: readonly string[];
  /** Lo que ya no estaba en el disco. */
  readonly perdidas: readonly string[];
}

interface LoQueOcupa {
  readonly ficheros: number;
  readonly bytes: number;
}

export interface ResumenDeBorrarTodo {
  readonly carpeta: string;
  readonly destinoDeLaCopia: string;
  /** Los que se guarda la copia de antes de borrar. */
  readonly dias: number;
  readonly baseBytes: number;
  readonly medios: LoQueOcupa;
  readonly copias: LoQueOcupa;
  readonly oposiciones: LoQueOcupa;
  /** Días escritos. */
  readonly diario: number;
  /** La de la última vez que se borró todo. */
  readonly copiaFinalAnterior: { readonly ruta: string; readonly hasta: string } | null;
}

export interface ResultadoDeBorrarTodo {
  readonly copiaFinal: string;
  readonly hasta: string;
  readonly noSeHaPodido: readonly string[];
  /** Si Google ha retirado el permiso; nada si no estaba conectado. */
  readonly googleRevocado: boolean | null;
}

export const datos = {
  /** Abre el diálogo. Nada si se cancela. */
  exportar: canal<(conDiario: boolean) => ResultadoDeExportar | null>("datos:exportar", soloVerdadero),
  queSeBorra: consulta<() => ResumenDeBorrarTodo>("datos:que-se-borra"),
  /** Pide la frase exacta. Al poco de contestar, ORVELA vuelve a empezar. */
  borrarTodo: canal<(frase: string) => ResultadoDeBorrarTodo>("datos:borrar-todo", leerSiEsTexto),
};
