import type { EntradaParaGuardar } from "../../bridge/contrato/diario.ts";
import { LARGO_MAXIMO_DEL_DIA } from "../../comun/cuaderno/limites.ts";
import { ErrorDeUso } from "../../comun/errores.ts";
import { hoy } from "../../comun/tiempo/fechas.ts";
import { entradaDelDia, guardarDia } from "./dias.ts";
import { devolverLoVaciado, vaciarDia } from "./vaciarDia.ts";

const DIA_LLENO =
  "Hoy tu Diario ya está lleno: no cabe más texto en este día. Ábrelo y recorta lo que quieras antes de seguir añadiendo.";

/** Contesta el número del día, o 0 si se ha quedado sin nada y ya no está. */
export async function guardarLoEscrito(entrada: EntradaParaGuardar): Promise<number> {
  const { fecha, titulo, animo = null, energia = null, sueno_horas = null, etiquetas = [], guiada = null } = entrada;
  const texto = conLoAnadidoMientras(entrada);
  const enBlanco = texto === "" && animo === null && energia === null && sueno_horas === null;
  if (enBlanco && etiquetas.length === 0) {
    await vaciarDia(fecha);
    return 0;
  }
  const id = guardarDia({ fecha, titulo, texto, animo, energia, sueno_horas, etiquetas, guiada });
  await devolverLoVaciado(fecha);
  return id;
}

/** Lo que se apunta desde el teléfono mientras la hoja está abierta se queda detrás de lo que diga la hoja. */
function conLoAnadidoMientras({ fecha, texto, antes }: EntradaParaGuardar): string {
  const guardado = entradaDelDia(fecha)?.texto;
  if (antes == null || !guardado?.startsWith(antes) || texto.startsWith(guardado)) return texto;
  const anadido = guardado.slice(antes.length);
  if (antes !== "" && !anadido.startsWith("\n")) return texto;
  const junto = juntar(texto, anadido.trim());
  if (junto.length > LARGO_MAXIMO_DEL_DIA) {
    throw new ErrorDeUso(`Lo escrito: pasa de ${LARGO_MAXIMO_DEL_DIA} caracteres`);
  }
  return junto;
}

const juntar = (texto: string, linea: string): string => [texto.trimEnd(), linea].filter(Boolean).join("\n");

/** Pone una línea debajo de lo que haya hoy. Contesta si el día estaba sin empezar, y nada si ya no cabe. */
export function anadirAlDiarioDeHoy(linea: string, ahora = new Date()): { readonly creada: boolean } | null {
  const fecha = hoy(ahora);
  const dia = entradaDelDia(fecha);
  const texto = juntar(dia?.texto ?? "", linea.trim());
  if (texto.length > LARGO_MAXIMO_DEL_DIA) return null;
  const { animo = null, energia = null, sueno_horas = null, etiquetas = [] } = dia ?? {};
  guardarDia({ fecha, texto, animo, energia, sueno_horas, etiquetas });
  return { creada: dia === null };
}

export function anadirHoyDesdeLaPantalla(linea: string): { readonly creada: boolean } {
  const anadida = anadirAlDiarioDeHoy(linea);
  if (!anadida) throw new ErrorDeUso(DIA_LLENO);
  return anadida;
}
