import type { ClaveDeMateria } from "../materias/catalogo.ts";
import type { ClaveDeJuegoDeMateria, FichaDelJuego } from "./claves.ts";

export type JuegoDeMateria = FichaDelJuego<ClaveDeJuegoDeMateria>;

/** En el orden en que se ofrecen. */
const catalogoDeJuegosDeMateria: Readonly<Partial<Record<ClaveDeMateria, readonly JuegoDeMateria[]>>> = {
  biologia: [
    {
      clave: "definiciones",
      titulo: "Definiciones",
      pie: "Los términos que se piden en los exámenes, en los dos sentidos: del término a la definición, que escribes y juzgas tú con la solución delante, y de la definición al término.",
      mecanica: "Definir con tus palabras, y reconocer un término por su definición.",
      corrige:
        "Del término a la definición, tú, con la solución delante; se te dice qué palabras de las que resalta están en lo que has escrito, y nada más. De la definición al término, la solución.",
    },
    {
      clave: "cruces",
      titulo: "Cruces",
      pie: "Problemas de genética: dos progenitores, y qué probabilidad hay de un hijo con un carácter. Al corregir sale el cuadro de Punnett.",
      mecanica: "Calcular: escribir una probabilidad o un número de descendientes.",
      corrige: "El motor de cruces, con el cuadro de Punnett (leyes de Mendel, §7.5–§7.7).",
    },
    {
      clave: "arboles",
      titulo: "Árboles genealógicos",
      pie: "Una familia dibujada: ¿autosómica o ligada al X, dominante o recesiva?, o qué tipos puedes descartar y por qué. Cuando se pregunta el tipo, sólo salen árboles con una sola respuesta según las reglas del temario.",
      mecanica: "Leer un árbol y deducir el tipo de herencia descartando los demás.",
      corrige: "Las reglas del temario (§7.5 y §7.7), una a una, con el motivo de cada descarte.",
    },
    {
      clave: "codigo",
      titulo: "Código genético",
      pie: "Del ADN al ARNm y a los aminoácidos con la tabla del código genético, y qué le hace una mutación a la proteína.",
      mecanica: "Transcribir y traducir secuencias con la tabla, y ver el efecto de una mutación.",
      corrige: "El motor del código genético, codón a codón.",
    },
    {
      clave: "orden",
      titulo: "Ordenar procesos",
      pie: "Los pasos de un proceso del temario, desordenados: mitosis, meiosis, respiración celular, los ciclos vitales… Sólo los que el temario da en un orden que no se discute.",
      mecanica: "Poner una secuencia en su orden.",
      corrige: "El orden del temario, paso a paso.",
    },
    {
      clave: "redes",
      titulo: "Redes tróficas",
      pie: "El nivel trófico de cada organismo de una red, y qué pasa si una población aumenta o disminuye, justificado.",
      mecanica: "Razonar sobre una red: niveles, y efectos con su justificación.",
      corrige: "El nivel, el temario; el efecto, la solución; la justificación, tú, con la solución delante.",
    },
    {
      clave: "relaciones",
      titulo: "Relaciones entre organismos",
      pie: "Casos como los de los exámenes: ¿qué signo tiene la relación para cada uno, +, − o 0?",
      mecanica: "Clasificar una relación por el signo que tiene para cada organismo.",
      corrige: "Los signos de la tabla de §4.4 para esa relación.",
    },
  ],
  estadistica: [
    {
      clave: "tablas",
      titulo: "Tablas de frecuencias",
      pie: "Una tabla de datos, con valores o con intervalos: completas la tabla de cálculo (marca de clase, frecuencias acumuladas, xi·ni, xi²·ni) y sacas de ella la media, la varianza y la desviación, como en el problema 1 del examen.",
      mecanica:
        "Construir la tabla de cálculo casilla a casilla y sacar de ella la media, la varianza y la desviación.",
      corrige:
        "El motor de Estadística, casilla a casilla, con la cifra como la daría la corrección (con la media redondeada a dos decimales) y la exacta.",
    },
    {
      clave: "posicion",
      titulo: "Moda, mediana y cuartiles",
      pie: "La trampa de las cuestiones: ¿ese número es el valor, la frecuencia o la posición? Dices si una afirmación es cierta y tocas en la tabla la fila de la moda, la mediana o un cuartil; con intervalos, además la calculas.",
      mecanica: "Juzgar una afirmación sobre una tabla y señalar la fila de la moda, la mediana o un cuartil.",
      corrige:
        "El motor de Estadística, con el criterio del examen: la primera frecuencia acumulada que supera N/2 o N/4, y su fórmula de la moda con intervalos.",
    },
    {
      clave: "cambios",
      titulo: "Cambios de variable",
      pie: "Y = a + b·X: qué les pasa a la media, a la varianza y a la desviación cuando se suma una constante o se multiplica por otra, como en la cuestión 5 del examen.",
      mecanica: "Aplicar un cambio Y = a + b·X a la media, la varianza y la desviación, sin datos.",
      corrige:
        "El motor de Estadística, con las reglas de §1.6: la media sigue al cambio y la varianza se multiplica por b².",
    },
    {
      clave: "relacion",
      titulo: "Dos variables",
      pie: "Parejas de datos o una tabla de doble entrada: productos cruzados, covarianza, correlación, la recta de regresión y R², y las frecuencias condicionadas, como en el problema 2 del examen.",
      mecanica:
        "Medir la relación entre dos variables: productos cruzados, covarianza, r, la recta, R² y las condicionadas.",
      corrige:
        "El motor de Estadística, con la cifra como la daría la corrección (la pendiente redondeada antes de la ordenada) y la exacta.",
    },
    {
      clave: "probabilidad",
      titulo: "Árboles de probabilidad",
      pie: "Extracciones sin reposición y el teorema de Bayes: completas las ramas que faltan del árbol y calculas con él, como en el problema 3 del examen.",
      mecanica: "Completar las ramas de un árbol de probabilidades y calcular con él.",
      corrige: "El motor de Estadística, con fracciones exactas: las ramas, la probabilidad total y Bayes.",
    },
    {
      clave: "aleatoria",
      titulo: "Variables aleatorias",
      pie: "Una función de distribución F(x) o una función de cuantía: probabilidades de un valor o de un intervalo y la esperanza, como en el problema 3 del examen.",
      mecanica: "Sacar probabilidades y la esperanza de una función de distribución o de cuantía.",
      corrige: "El motor de Estadística, con fracciones exactas.",
    },
    {
      clave: "graficos",
      titulo: "Gráficos y tipos de variable",
      pie: "Una situación: ¿es una variable cualitativa, una cuantitativa o dos a la vez?, y qué gráficos sirven para ella, como en las cuestiones de gráficos del examen.",
      mecanica: "Clasificar una variable y marcar los gráficos que sirven para representarla.",
      corrige: "Las tablas de §1.1 (tipos de variable) y §1.4 (qué gráfico sirve para cada tipo).",
    },
  ],
};

export const juegosDeLaMateria = (materia: ClaveDeMateria): readonly JuegoDeMateria[] =>
  catalogoDeJuegosDeMateria[materia] ?? [];

const MINIMOS_DE_RESPUESTA = { caracteres: 20, palabras: 3 };

export const AYUDA_PARA_VER_LA_SOLUCION = `Antes de ver la solución, escribe una frase: ${MINIMOS_DE_RESPUESTA.palabras} palabras y ${MINIMOS_DE_RESPUESTA.caracteres} letras como poco.`;

/** Antes de ver la solución de algo que se juzga uno mismo hay que haberlo intentado. */
export const respuestaSuficiente = (texto: string): boolean =>
  texto.trim().length >= MINIMOS_DE_RESPUESTA.caracteres &&
  texto.split(/\s+/).filter((pieza) => /[\p{L}\d]/u.test(pieza)).length >= MINIMOS_DE_RESPUESTA.palabras;
