import { celdasDeFila, ES_SEPARADOR, esFila } from "../../comun/texto/tablas.ts";

/** Algo que el programa no leería, o leería mal. Un aviso no es un fallo: se lee, pero quizá no como se espera. */
export interface Hallazgo {
  readonly linea: number;
  readonly frase: string;
  readonly aviso?: true;
}

export interface Revision {
  readonly hallazgos: readonly Hallazgo[];
  /** Lo que falta para que el texto esté entero. */
  readonly porEscribir: readonly string[];
  /** Lo que el programa saca de él. */
  readonly sale: string;
}

const CUENTAS = /\$\$?[^$]+\$\$?|`[^`]*`/g;
/** «(10, 20]» o «[10, 20)»: la pareja de cada signo es el otro. */
const INTERVALOS_A_MEDIAS = /\([−\d., ]+\]|\[[−\d., ]+\)/g;

/** Lo que se escribe por descuido dentro de una línea, y ningún lector entiende. */
export function revisarMarcas(linea: string): string[] {
  const texto = linea.replace(CUENTAS, "").replace(/^\s*\* /, "");
  const sinNegritas = texto.replaceAll("**", "");
  const pares = (marca: string, donde: string) => donde.split(marca).length % 2 === 1;
  const fallos = [
    !pares("**", texto) && "hay una negrita sin cerrar",
    !pares("*", sinNegritas) && "hay una cursiva sin cerrar",
    !pares("~~", texto) && "hay algo tachado sin cerrar",
    /(?<![\p{L}\d_])_[^_\s](?:[^_]*[^_\s])?_(?![\p{L}\d_])/u.test(texto) && "la cursiva va con *asteriscos*",
    texto
      .replaceAll(INTERVALOS_A_MEDIAS, "")
      .replaceAll(/\[[^\][]*\]|\[\[.*?\]\]/g, "")
      .match(/[[\]]/) && "hay un corchete sin su pareja en la misma línea",
    /^#+[^#\s]/.test(texto) && "al encabezado le falta un espacio detrás de la almohadilla",
  ];
  return fallos.filter((fallo) => typeof fallo === "string");
}

/** Las tablas se parten por «|» y acaban en la primera línea que no lo lleva. */
export function revisarTablas(lineas: readonly string[]): Hallazgo[] {
  const hallazgos: Hallazgo[] = [];
  let columnas = 0;
  for (const [i, linea] of lineas.entries()) {
    if (!esFila(linea)) continue;
    const casillas = celdasDeFila(linea).length;
    if (!esFila(lineas[i - 1])) {
      columnas = casillas;
      if (!ES_SEPARADOR.test(lineas[i + 1] ?? "")) {
        hallazgos.push({
          linea: i + 1,
          frase: "aquí empieza una tabla sin su línea de guiones («|---|---|»), y no se lee",
        });
      }
    } else if (casillas !== columnas) {
      hallazgos.push({ linea: i + 1, frase: `esta fila tiene ${casillas} casillas y la cabecera ${columnas}` });
    }
  }
  return hallazgos;
}
