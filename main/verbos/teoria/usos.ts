import type { ApartadoDeVerbos, UsoDelTiempo } from "../../../bridge/contrato/verbos.ts";
import { leerTablas } from "../../../comun/texto/tablas.ts";
import type { LenguaDeVerbos } from "../../../comun/verbos/lenguas.ts";
import { rotuloDeApartado } from "../../../comun/texto/apartados.ts";
import { lineasDe } from "../../../comun/texto/lineas.ts";
import { apartadosDelTemario } from "./apartados.ts";
import { APARTADO_DE_CADA_TIEMPO } from "./apartadoDeCadaTiempo.ts";

/** Acepta detrás una fuente, dos puntos y el primer error. */
const ERRORES_TIPICOS = /^\*\*(?:Errores típicos|Errors típics|Typical errors)\*\*(?:\s*\[[^\][]*\])?\s*:?\s*(.*)$/;
const COLUMNA_DE_EJEMPLO = /^(?:ejemplo|exemple|example)$/i;

/** Sin negritas, cursivas ni tachados, pero con sus palabras. */
export const limpiarMarcas = (texto: string): string =>
  texto
    .replace(/~~|\*\*|\*/g, "")
    .replace(/\s+/g, " ")
    .trim();

export const esRotuloDeErrores = (linea: string): boolean => ERRORES_TIPICOS.test(linea.trim());

export function erroresTipicos(texto: string): string[] {
  const errores: string[] = [];
  let leyendo = false;
  for (const linea of lineasDe(texto)) {
    const rotulo = ERRORES_TIPICOS.exec(linea.trim());
    if (rotulo) {
      leyendo = true;
      if (rotulo[1]) errores.push(limpiarMarcas(rotulo[1]));
    } else if (leyendo && linea.startsWith("- ")) errores.push(limpiarMarcas(linea.slice(2)));
    else if (linea.trim() !== "" || errores.length > 0) leyendo = false;
  }
  return errores;
}

function usoDesdeApartado(apartado: ApartadoDeVerbos): UsoDelTiempo {
  const { numero, titulo, texto, fuentes } = apartado;
  const errores = erroresTipicos(texto);
  const { reglas, ejemplos } = usosDeLasTablas(texto);
  return {
    resumen: resumir(texto),
    reglas: reglas.length > 0 ? reglas : reglasDeLaLista(texto, errores),
    ejemplos,
    fuentes,
    apartado: rotuloDeApartado(numero, limpiarMarcas(titulo)),
    texto,
    errores,
  };
}

function resumir(texto: string): string {
  const parrafo = texto.split(/\n\s*\n/).find((bloque) => bloque.trim() !== "" && !/^(?:\||- )/.test(bloque.trim()));
  return limpiarMarcas(parrafo?.trim().split("\n")[0] ?? "");
}

function usosDeLasTablas(texto: string): Pick<UsoDelTiempo, "reglas" | "ejemplos"> {
  const reglas: string[] = [];
  const ejemplos: { frase: string; nota?: string }[] = [];
  for (const { cabecera, filas } of leerTablas(texto)) {
    const columna = cabecera.findIndex((celda) => COLUMNA_DE_EJEMPLO.test(limpiarMarcas(celda)));
    if (columna < 0) continue;
    for (const fila of filas) {
      const nota = columna === 0 ? "" : limpiarMarcas(fila[0] ?? "");
      const frase = limpiarMarcas(fila[columna] ?? "");
      if (nota) reglas.push(nota);
      if (frase) ejemplos.push(columna === 0 ? { frase } : { frase, nota });
    }
  }
  return { reglas, ejemplos };
}

const reglasDeLaLista = (texto: string, errores: readonly string[]): string[] =>
  lineasDe(texto)
    .map((linea) => linea.trim())
    .filter((linea) => linea.startsWith("- "))
    .map((linea) => limpiarMarcas(linea.slice(2)))
    .filter((regla) => !errores.includes(regla));

/** Lo que el temario enseña de cada tiempo. De dos apartados con el mismo número, vale el último. */
export function usosDelTemario(lengua: LenguaDeVerbos, texto: string): Map<string, UsoDelTiempo> {
  const apartados = new Map(apartadosDelTemario(texto).map((apartado) => [apartado.numero, apartado]));
  const usos = new Map<string, UsoDelTiempo>();
  for (const [tiempo, numero] of Object.entries(APARTADO_DE_CADA_TIEMPO[lengua])) {
    const apartado = apartados.get(numero);
    if (apartado) usos.set(tiempo, usoDesdeApartado(apartado));
  }
  return usos;
}
