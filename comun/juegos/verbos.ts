import type { ClaveDeJuegoDeVerbos, FichaDelJuego } from "./claves.ts";

/** En el orden en que se ofrecen. */
export const catalogoDeJuegosDeVerbos: readonly FichaDelJuego<ClaveDeJuegoDeVerbos>[] = [
  {
    clave: "del_temario",
    titulo: "Del temario",
    pie: "Las preguntas del propio temario —su banco de examen, sus cuadros, sus definiciones y sus errores tachados—, con la fuente a la vista al corregir.",
    mecanica:
      "Teoría del temario: decir qué uso, qué término o qué norma, y contestar las preguntas de su banco, algunas de conjugar.",
    corrige: "Las de elegir, el temario; las de contestar con tus palabras, tú, con la solución y su fuente delante.",
  },
  {
    clave: "tabla_con_agujeros",
    titulo: "La tabla con agujeros",
    pie: "Un tiempo entero de un verbo, con casillas vacías. Se rellenan viendo el resto de la fila, que es como se aprende un paradigma.",
    mecanica: "Completar un paradigma: varias personas del mismo tiempo a la vez.",
    corrige: "El motor, casilla a casilla.",
  },
  {
    clave: "que_forma_es",
    titulo: "¿Qué forma es?",
    pie: "Una forma suelta: di de qué verbo es, en qué tiempo y en qué persona. Si tiene más de una lectura, basta con una.",
    mecanica: "Analizar: de la forma al verbo, el tiempo y la persona.",
    corrige: "El motor, con todas las lecturas de la forma.",
  },
  {
    clave: "la_intrusa",
    titulo: "La intrusa",
    pie: "Cuatro formas de verbos distintos: tres son del mismo tiempo y una de otro que se le parece. Hay que encontrarla.",
    mecanica: "Distinguir dos tiempos que se confunden, sin escribir nada.",
    corrige: "El motor: la intrusa no tiene ninguna lectura en ese tiempo, y las otras tres sí.",
  },
  {
    clave: "que_tiempo_pide",
    titulo: "Qué tiempo pide la frase",
    pie: "Frases del banco del temario con un hueco. Primero se elige el tiempo, y después se escribe la forma.",
    mecanica: "Decidir el tiempo por el contexto, y después conjugarlo.",
    corrige: "El tiempo, la solución del temario con su fuente; la forma, el motor.",
  },
  {
    clave: "de_una_lengua_a_otra",
    titulo: "De una lengua a otra",
    pie: "Un tiempo en una lengua: ¿cuál le corresponde en la otra? Sólo los que exigen saber qué forma es cuál, con los matices que dicen los cuadros de nomenclatura de los temarios.",
    mecanica: "La equivalencia entre lenguas, que ningún otro juego pregunta.",
    corrige:
      "Los cuadros de nomenclatura, con su nota: el catalán y el inglés, cada uno con el castellano; entre los dos, pasando por el castellano.",
  },
];

/** Se ofrece detrás de los juegos, y pregunta con todos ellos. */
export const EXAMEN_DE_TIEMPOS = {
  titulo: "Examen de tiempos",
  pie: "El temario entero mezclado: una pregunta de cada apartado. Al final no hay nota: se dice qué apartados has fallado en esta pasada, primero y con su teoría a mano, y después lo demás.",
} as const;

export const tituloDeJuegoDeVerbos = (juego: ClaveDeJuegoDeVerbos | "examen"): string =>
  catalogoDeJuegosDeVerbos.find(({ clave }) => clave === juego)?.titulo ?? EXAMEN_DE_TIEMPOS.titulo;
