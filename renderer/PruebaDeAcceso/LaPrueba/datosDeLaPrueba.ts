import {
  type ClaveDeMateria,
  definicionDeMateria,
  type FaseDeLaPrueba,
  type OpcionDeLaPrueba,
} from "../../../comun/materias/catalogo.ts";
import { escribirSinCeros } from "../../../comun/texto/numeros.ts";

interface Fase {
  readonly nombre: string;
  readonly para: string;
  readonly examenes: readonly string[];
  /** Los que cuentan. */
  readonly cuantos: number;
}

export const FASES_DE_LA_PRUEBA: Readonly<Record<FaseDeLaPrueba, Fase>> = {
  general: {
    nombre: "Fase general",
    para: "Madurez, razonamiento y expresión escrita en las dos lenguas oficiales, y una lengua extranjera.",
    examenes: [
      "Comentario de texto (Comentari de Text)",
      "Lengua catalana (Llengua Catalana)",
      "Lengua castellana (Llengua Castellana)",
      "Lengua extranjera (Llengua estrangera): inglés, francés, alemán, italiano o portugués",
    ],
    cuantos: 4,
  },
  especifica: {
    nombre: "Fase específica",
    para: "Aptitud para la rama elegida. En Ciencias de la Salud (opción C) se eligen 2 de estas 5.",
    examenes: ["Biología (Biologia)", "Estadística", "Física", "Matemáticas (Matemàtiques)", "Química"],
    cuantos: 2,
  },
};

export const REGLAS_DE_LA_PRUEBA = [
  "Puedes presentarte si cumples 25 años o más en el año de la prueba y no tienes otro título que abra la universidad.",
  "La nota de cada fase es la media aritmética de sus exámenes, de 0 a 10.",
  "La nota final es la media de las dos fases, con tres decimales.",
  "Sólo se hace la media si cada fase tiene al menos un 4.",
  "Se aprueba con un 5 o más en la nota final.",
  "Preséntate a todos los exámenes: si falta uno, su fase puede quedarse sin nota.",
  "Las materias de la fase específica se contestan en catalán o en castellano, como prefieras.",
  "Si te vuelves a presentar, la nota nueva sólo cuenta si es mejor.",
] as const;

const RAMAS: Readonly<Record<OpcionDeLaPrueba, string>> = {
  A: "Artes y Humanidades",
  B: "Ciencias",
  C: "Ciencias de la Salud",
  D: "Ciencias Sociales y Jurídicas",
  E: "Ingeniería y Arquitectura",
};

/** Lo que pesa cada examen de una fase en la nota final: la mitad es de cada fase, a partes iguales. */
export const pesoDelExamen = (fase: FaseDeLaPrueba): string =>
  `${escribirSinCeros(100 / Object.keys(FASES_DE_LA_PRUEBA).length / FASES_DE_LA_PRUEBA[fase].cuantos)} %`;

const LISTA = new Intl.ListFormat("es", { type: "conjunction" });

/** «Biología: fase específica, en las opciones B (Ciencias) y C (…); pesa el 25 % de la nota final.» */
export function describirMateria(clave: ClaveDeMateria): string {
  const { nombre, fase, opciones } = definicionDeMateria(clave);
  const ramas = LISTA.format(opciones.map((letra) => `${letra} (${RAMAS[letra]})`));
  const donde = fase === "general" ? "fase general" : `fase específica, en las opciones ${ramas}`;
  return `${nombre}: ${donde}; pesa el ${pesoDelExamen(fase)} de la nota final.`;
}

interface Fuente {
  readonly titulo: string;
  readonly direccion?: string;
}

const WEB = "https://universitats.gencat.cat";

export const FUENTES = {
  pagina: {
    titulo: "Generalitat de Catalunya, Canal Universitats: «Prova d'accés a la universitat per a més grans de 25 anys»",
    direccion: `${WEB}/ca/proves-majors/25-anys/`,
  },
  realDecreto: {
    titulo: "Real Decreto 534/2024, de 11 de junio (BOE núm. 142, de 12 de junio de 2024), artículos 27 a 31",
    direccion: "https://www.boe.es/buscar/act.php?id=BOE-A-2024-11858",
  },
  notasDeCorte: {
    titulo:
      "Generalitat de Catalunya, Canal Universitats: cuadro de las notas de corte de la vía de mayores de 25 años, de 2021 a 2025",
    direccion: `${WEB}/web/.content/02_preinscripcio/enllac-documents/notes-de-tall/Notes-de-tall-via-MES-GRANS-25-ANYS_2021_2025.pdf`,
  },
  calendario: { titulo: "Resolució REU/4624/2025, d’11 de desembre (DOGC núm. 9566, de 18.12.2025)" },
} as const satisfies Readonly<Record<string, Fuente>>;

export type ClaveDeFuente = keyof typeof FUENTES;

export const CALENDARIO_DE_2026 = [
  ["Matrícula", "del 19 al 26 de febrero"],
  ["Fase general", "sábado 18 de abril"],
  ["Fase específica", "sábado 25 de abril"],
  ["Notas", "19 de mayo"],
] as const;
