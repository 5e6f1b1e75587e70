import { valorDeJson } from "../../../comun/objetos.ts";

/** Las tablas que salen, con el nombre de su hoja. Una nueva va aquí o en la lista de abajo; si no, se da por olvidada. */
export const HOJAS: Readonly<Record<string, string>> = {
  estudios: "Cursos",
  centros: "Centros",
  asignaturas: "Asignaturas",
  profesores: "Profesores",
  temas: "Temario",
  temas_completados: "Temas completados",
  horario: "Horario",
  calificaciones: "Notas finales",
  fuentes: "Material",
  apuntes: "Apuntes",
  notas_sueltas: "Notas sueltas",
  preguntas: "Preguntas",
  lotes_preguntas: "Tandas de preguntas",
  examenes: "Exámenes",
  respuestas: "Respuestas de los exámenes",
  examenes_desarrollo: "Exámenes de desarrollo",
  modelos_examen: "Modelos de examen",
  previsiones_examen: "Lo que puede caer",
  predicciones: "Predicciones",
  feynman: "Explicaciones del Modo Feynman",
  tarjetas: "Tarjetas de repaso",
  repasos: "Repasos",
  eventos: "Calendario",
  tareas: "Tareas",
  metas: "Metas",
  sesiones_estudio: "Sesiones de estudio",
  rumbos: "Rumbo",
  hitos: "Paradas del rumbo",
  conversaciones: "Conversaciones",
  mensajes: "Mensajes de las conversaciones",
  partidas: "Partidas",
  respuestas_de_partida: "Respuestas de las partidas",
  vocabulario: "Vocabulario de inglés",
  ingles_errores: "Fallos de inglés",
  ingles_errores_casos: "Ejemplos de fallos de inglés",
  ingles_nivel: "Nivel de inglés",
  ingles_prueba: "Pruebas de nivel de inglés",
  ingles_prueba_items: "Respuestas de las pruebas de nivel",
  materia_respuestas: "Prueba de acceso",
  oposicion_intentos: "Oposiciones",
  oposicion_respuestas: "Respuestas de las oposiciones",
  gasto_ia: "Gasto en inteligencia",
};

export const SIN_HOJA: ReadonlySet<string> = new Set([
  "diario", // va en su carpeta, y sólo si se pide
  "diario_fotos",
  "ajustes", // llaves, candados y cómo está puesta la pantalla
  "drive_carpetas",
  "drive_medios",
  "drive_subidas",
  "migraciones",
  "trabajos",
  "papelera", // lo borrado, borrado está
  "papelera_numeros",
  "papelera_por_colgar",
  "busqueda", // índices de lo mismo que ya sale
  "busqueda_preguntas",
]);

/** Un texto más largo no cabe en la celda de una hoja de cálculo. */
export const LARGO_DE_CELDA = 32_000;
const LISTA_DE_TEXTOS = /^\s*\[/;

export type Celda = string | number | null;

/** Separado por puntos y comas y con coma decimal: así lo abre con dos clics una hoja de cálculo en español. */
export const lineaDeCsv = (celdas: readonly Celda[]): string => `${celdas.map(celdaDeCsv).join(";")}\r\n`;

function celdaDeCsv(valor: Celda): string {
  if (valor === null) return "";
  if (typeof valor === "number") return String(valor).replace(".", ",");
  const entero = deLista(valor);
  const texto =
    entero.length > LARGO_DE_CELDA ? `${entero.slice(0, LARGO_DE_CELDA)}… (sigue en «Textos largos»)` : entero;
  // Lo que empieza así, la hoja de cálculo lo ejecutaría como una fórmula.
  const seguro = /^[=+\-@\t\r]/.test(texto) ? ` ${texto}` : texto;
  return /[";\r\n]|^\s|\s$/.test(seguro) ? `"${seguro.replaceAll('"', '""')}"` : seguro;
}

/** Las opciones de una pregunta y otras listas se guardan como JSON: se leen mejor una debajo de otra. */
function deLista(texto: string): string {
  if (!LISTA_DE_TEXTOS.test(texto)) return texto;
  const lista = valorDeJson(texto);
  const valen = Array.isArray(lista) && lista.every((uno) => typeof uno === "string" || typeof uno === "number");
  return valen ? lista.join("\n") : texto;
}

/** Cómo se dice fuera lo que en la base no lleva tildes, o tiene un nombre más viejo que las pantallas. */
const PALABRAS: Readonly<Record<string, string>> = {
  estudio: "curso",
  fuente: "documento",
  fuentes: "documentos",
  snapshot: "en el examen",
  seg: "segundos",
  academico: "académico",
  ademas: "además",
  animo: "ánimo",
  automatico: "automático",
  categoria: "categoría",
  centimos: "céntimos",
  codigo: "código",
  creditos: "créditos",
  cuantas: "cuántas",
  dia: "día",
  dias: "días",
  fonetica: "fonética",
  formula: "fórmula",
  limite: "límite",
  manias: "manías",
  maximo: "máximo",
  minima: "mínima",
  numero: "número",
  patron: "patrón",
  practicas: "prácticas",
  termino: "término",
  titulo: "título",
  tutorias: "tutorías",
  ultima: "última",
  ultimo: "último",
};

/** «nota_minima» se lee «nota mínima». */
export const rotuloDeColumna = (columna: string): string =>
  columna
    .split("_")
    .map((palabra) => PALABRAS[palabra] ?? palabra.replace(/([cs])ion$/, "$1ión"))
    .join(" ");
