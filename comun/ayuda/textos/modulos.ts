import { IDENTIDAD } from "../../identidad.ts";
import type { TextosDeAyuda } from "../entrada.ts";

const { nombre: app } = IDENTIDAD;

export const verbos: TextosDeAyuda<"verbos"> = {
  verbos: {
    donde: "Barra lateral → Tiempos verbales",
    que: "Conjuga cualquier verbo en castellano, catalán o inglés, dice de qué verbo es una forma que no reconoces, compara los tiempos de una lengua con los de otra y te pone ejercicios.",
    como: [
      "Elige la lengua y escribe el infinitivo en «Conjugar».",
      "En «Buscar una forma» escribe lo que has leído, como «anduviera», y sale de dónde viene.",
      "En «Practicar» eliges nivel y tipo de ejercicio.",
      "La tabla de un verbo se imprime con «Imprimir la tabla».",
    ],
    porque: `Las formas salen de tablas, no de un modelo, y cada una lleva una marca que dice cuánto te puedes fiar. Lo que ${app} no sabe conjugar lo dice, en vez de inventárselo.`,
    claves: [
      "verbos",
      "conjugar",
      "tiempos verbales",
      "conjugador",
      "verbos irregulares",
      "subjuntivo",
      "verbos en ingles",
      "verbos en catalan",
      "de que verbo es",
    ],
    relacionado: ["verbos-con-ia", "verbos-jugar", "ajustes-verbos", "papel"],
  },
  "verbos-con-ia": {
    donde: "Tiempos verbales → Con la inteligencia",
    que: "Dos cosas que las tablas no pueden hacer solas: revisar si los tiempos de un texto tuyo son los que pide cada frase, y sacar ejercicios de huecos de tus propios apuntes. «Ver lo que costaría» te lo dice antes de pedirlo.",
    porque:
      "Qué tiempo pide una frase es una opinión; cómo se escribe esa forma, no. Por eso el modelo sólo propone, las formas las escriben las tablas, y lo que no cuadra se descarta y se dice.",
    claves: [
      "revisar los tiempos de un texto",
      "corregir verbos",
      "ejercicios de huecos",
      "concordancia de tiempos",
      "verbos con inteligencia",
      "corregir una redaccion",
    ],
    relacionado: ["verbos", "verbos-jugar", "clave-ia"],
  },
  "verbos-jugar": {
    donde: "Jugar → Tiempos verbales",
    que: "Juegos con el temario de los tiempos verbales y un «Examen de tiempos» que pregunta una cosa de cada apartado y, al final, dice cuáles repasar primero. Se puede dejar a medias, y lo que falles pasa a tu repaso.",
    porque:
      "El examen no da nota a propósito: con una pregunta por apartado, una nota no significaría nada. Saber qué apartado releer, sí.",
    claves: [
      "jugar con los verbos",
      "examen de tiempos",
      "juegos de verbos",
      "practicar verbos jugando",
      "la intrusa",
      "que tiempo llevo peor",
    ],
    relacionado: ["verbos", "jugar", "repaso"],
  },
};

export const prueba: TextosDeAyuda<"prueba"> = {
  prueba: {
    donde: "Barra lateral → Prueba de acceso",
    que: "La prueba de acceso a la universidad para mayores de 25: cómo es, cuánto pesa cada parte y qué nota suele hacer falta. Y de tus materias, el temario explicado desde cero y exámenes para practicar.",
    como: [
      "Empieza por «La prueba», para saber qué hace falta para aprobar.",
      "Estudia en «Temario»: cada apartado acaba con preguntas para practicarlo.",
      "Haz un examen en «Exámenes». Las preguntas de opciones se corrigen solas; las de escribir te las puntúas tú, con la solución delante.",
    ],
    porque:
      "Los exámenes para practicar los ha escrito el programa, con los mismos ejercicios y los mismos puntos que el de la prueba. Los oficiales de otros años están enlazados al final, para hacerlos en papel.",
    claves: [
      "prueba de acceso",
      "mayores de 25",
      "acceso a la universidad",
      "examenes de otros años",
      "nota de corte",
      "cuanto pesa cada examen",
      "examenes reales",
      "selectividad para mayores",
      "pau",
    ],
    relacionado: ["prueba-con-ia", "prueba-jugar", "ajustes-prueba"],
  },
  "prueba-con-ia": {
    donde: "Prueba de acceso → Con la inteligencia",
    que: "Compara lo que has escrito con la solución de la pregunta, y dice qué está, qué está a medias y qué falta. No pone nota: léelo con la solución al lado y puntúate tú en «Exámenes». Antes de pedirlo ves lo que cuesta.",
    porque:
      "Todo lo que dice tiene que citar la solución, y lo que no la cita se descarta. La nota la pone un tribunal, no un modelo: acostumbrarte a puntuarte con la rúbrica es parte de prepararte.",
    claves: [
      "corregir una respuesta",
      "correccion orientativa",
      "corregir la prueba de acceso",
      "que me falta en la respuesta",
      "criterios de correccion",
      "comparar con la solucion",
    ],
    relacionado: ["prueba", "clave-ia", "examinacion-desarrollo-correccion"],
  },
  "prueba-jugar": {
    donde: "Jugar → Prueba de acceso",
    que: "Juegos hechos con el temario y los exámenes de cada materia, y ejercicios que se calculan al momento, como cruces de genética o medias y varianzas. También hay un simulacro con la estructura del examen. Lo que no salga entra en tu repaso.",
    porque:
      "Los problemas de números los inventa un cálculo, no un modelo, así que siempre cuadran, y las cuentas se hacen como en las correcciones oficiales.",
    claves: [
      "jugar con la prueba de acceso",
      "juegos de biologia",
      "juegos de estadistica",
      "simulacro de la prueba",
      "problemas de genetica",
      "practicar estadistica",
    ],
    relacionado: ["prueba", "jugar", "repaso"],
  },
};

export const oposiciones: TextosDeAyuda<"oposiciones"> = {
  oposiciones: {
    donde: "Barra lateral → Oposiciones",
    que: "Tu oposición entera: el temario con lo esencial y sus trampas, tests por tema, exámenes de otras convocatorias, simulacros, supuestos prácticos y el glosario.",
    como: [
      "Empieza por donde te dice arriba: el tema que menos has trabajado.",
      "Haz tests cortos de un tema, y «Practicar los fallos» cuando se te resista.",
      "Cada cierto tiempo, un simulacro: con tiempo y sin ver nada hasta entregar.",
      "Si sales a medias de una prueba con tiempo, se guarda donde la dejas.",
    ],
    porque:
      "Los exámenes de verdad se hacen tal como se publicaron y con su regla de corrección. Pausar el reloj se puede, pero se dice en el resultado: el día del examen no se para.",
    claves: [
      "oposicion",
      "oposiciones",
      "test de oposicion",
      "simulacro",
      "supuestos practicos",
      "examenes de otros años",
      "temario de la oposicion",
      "convocatoria",
      "cuanto restan los fallos",
    ],
    relacionado: ["ajustes-oposiciones", "repaso-tope", "examinacion-montar"],
  },
};

export const jugar: TextosDeAyuda<"jugar"> = {
  jugar: {
    donde: "Barra lateral → Jugar",
    que: "Nueve juegos con las preguntas de tu banco, para una persona o para dos: contrarreloj, sí o no, parejas, ordenar los pasos, cazar el fallo… En algunos alguien te pregunta, y no hace falta que sepa del tema: la pantalla le enseña la respuesta.",
    como: [
      "Elige un juego. Cada uno usa un tipo de pregunta, y salen los que ya tienen con qué jugar.",
      "Di de qué asignatura y cuántas preguntas.",
      "Pulsa «Empezar». Lo que no salga te espera en Repaso.",
    ],
    porque:
      "Hay tardes en las que no apetece estudiar y sí jugar un rato, y contestar deprisa o en voz alta también es practicar. No hay niveles ni premios: sólo lo que te has aprendido.",
    claves: [
      "jugar",
      "juegos",
      "aprender jugando",
      "estudiar con alguien",
      "que me pregunten",
      "duelo",
      "contrarreloj",
      "dos jugadores",
    ],
    relacionado: ["examinacion-banco", "repaso", "verbos-jugar", "prueba-jugar"],
  },
};
