import {
  ESTABILIDAD_MADURA,
  MINUTOS_DEL_REPASO_CORTO,
  rangoDelTopeDiario,
  REPASOS_PARA_RETENCION,
  TARJETAS_PARA_RITMO,
} from "../../memoria.ts";
import type { TextosDeAyuda } from "../entrada.ts";

export const repaso: TextosDeAyuda<"repaso"> = {
  repaso: {
    donde: "Barra lateral → Repaso",
    atajo: "⌘5",
    que: "Tarjetas con una pregunta por delante y la respuesta por detrás, que vuelven justo antes de que se te olviden. Nacen de lo que fallas en los exámenes, de tus apuntes, de las palabras que guardas y de las que escribes a mano.",
    como: [
      "Pulsa «Empezar» en «Lo que toca hoy».",
      "Contesta de cabeza antes de dar la vuelta.",
      "Di cómo te ha ido: eso decide cuándo vuelve.",
    ],
    porque:
      "Repasar cuando ya casi no te acuerdas cuesta más y fija mucho más. Unos minutos al día ganan a una tarde entera la víspera.",
    claves: ["repaso", "repasar", "tarjetas", "flashcards", "memorizar", "no olvidar", "repeticion espaciada"],
    relacionado: ["repaso-sesion", "repaso-intervalos", "repaso-tope", "repaso-cinco-minutos"],
  },
  "repaso-sesion": {
    donde: "Repaso → Lo que toca hoy",
    atajo: "Espacio y 1-4",
    que: "La sesión del día: salen las tarjetas que vencen, algunas nuevas y las de inglés, todas mezcladas. Cada respuesta se guarda en el momento; puedes dejarlo cuando quieras.",
    como: [
      "Piensa la respuesta y pulsa espacio para darle la vuelta.",
      "1, «Otra vez»: no te sonaba. 2, «Difícil»: te ha costado.",
      "3, «Bien»: la sabías. 4, «Fácil»: ni lo has pensado.",
      "Al lado de cada botón pone cuándo volvería a salir.",
      "Si te equivocas de botón no se puede deshacer, pero la tarjeta vuelve: contéstala entonces como es, y se corrige sola.",
    ],
    porque:
      "Ser sincero te ahorra trabajo: un «Bien» que no lo era hace que vuelva tarde, cuando ya se te ha ido. Y mezclar asignaturas cuesta más, pero enseña a distinguirlas.",
    claves: [
      "le he dado a facil sin querer",
      "me he equivocado de boton en una tarjeta",
      "sesion de hoy",
      "que boton pulso",
      "otra vez dificil bien facil",
      "dar la vuelta",
      "teclas del repaso",
      "quitar una tarjeta",
      "parar el repaso",
    ],
    relacionado: ["repaso-intervalos", "repaso-tope", "tipos-de-tarjeta-idioma", "atajos"],
  },
  "repaso-intervalos": {
    donde: "En los botones de cada tarjeta",
    que: "Las fechas las pone un algoritmo, FSRS, que calcula cuánto te va a durar cada cosa según cómo la has ido contestando. Si la aciertas, tarda más en volver; si la fallas, vuelve enseguida.",
    porque:
      "El objetivo no es que no falles nunca, sino que vuelva cuando aún la recuerdas pero ya te cuesta. Por eso una tarjeta fácil puede tardar meses, y por eso adelantar repasos apenas ayuda.",
    claves: [
      "por que vuelve",
      "cuando vuelve una tarjeta",
      "intervalos",
      "fsrs",
      "algoritmo",
      "cada cuanto se repasa",
      "tarda mucho en salir",
      "curva del olvido",
    ],
    relacionado: ["repaso-sesion", "repaso-estadisticas", "ajustes-estudio"],
  },
  "repaso-tope": {
    donde: "Repaso → Tope diario",
    que: `Cuántas tarjetas de tus asignaturas salen como mucho en un día, entre ${rangoDelTopeDiario.minimo} y ${rangoDelTopeDiario.maximo}. Primero van las que vencen; las nuevas ocupan el hueco que quede, hasta una cuarta parte. El día acaba a las cuatro de la mañana.`,
    como: [
      "En Repaso, busca «Tope diario».",
      "Escribe un número que puedas cumplir también un día malo y guárdalo.",
      "Lo que no es de tus asignaturas, como el inglés, tiene su propio tope, en Ajustes.",
    ],
    porque:
      "Una montaña de trescientas tarjetas es la forma más rápida de dejarlo. Lo que no cabe hoy espera a mañana: no se pierde, y no hay que «ponerse al día».",
    claves: [
      "he estado tres semanas sin entrar",
      "llevo dias sin repasar",
      "se me han acumulado las tarjetas",
      "tope diario",
      "cuantas tarjetas al dia",
      "salen demasiadas",
      "salen pocas",
      "limite de tarjetas",
      "se me acumulan",
      "tarjetas nuevas",
    ],
    relacionado: ["ajustes-estudio", "tope-vocabulario", "repaso-sesion"],
  },
  "repaso-cinco-minutos": {
    donde: "Repaso → Cinco minutos",
    que: `Un repaso de ${MINUTOS_DEL_REPASO_CORTO} minutos que se para solo, cuando contestas la tarjeta que tengas delante. Cuando ya llevas ${TARJETAS_PARA_RITMO} tarjetas cronometradas, calcula cuántas te suelen caber. Y para lo que no sale de ningún examen, puedes escribir una tarjeta a mano.`,
    como: [
      "Pulsa «Cinco minutos» y contesta hasta que pare. Lo contestado queda guardado.",
      "Para añadir una tuya, pulsa «Escribir una».",
      "Pon la pregunta delante y la respuesta detrás, como te gustaría leerla.",
    ],
    porque:
      "Cinco minutos en el autobús son cinco minutos que no habrías hecho. Y una tarjeta escrita por ti, con tus palabras, se recuerda mejor que cualquier otra.",
    claves: [
      "cinco minutos",
      "repaso corto",
      "tengo poco tiempo",
      "escribir una tarjeta",
      "crear una tarjeta",
      "tarjeta a mano",
      "añadir una tarjeta",
    ],
    relacionado: ["repaso-sesion", "audio-repaso", "repaso"],
  },
  "repaso-estadisticas": {
    donde: "Repaso → Cómo va tu memoria",
    que: "Qué parte de lo aprendido recuerdas, cuántas tarjetas se sostienen ya solas y cuántas vencen cada día del próximo mes.",
    como: [
      `«Maduras» son las que aguantan ${ESTABILIDAD_MADURA} días o más; «Jóvenes», las vistas que aún no.`,
      `«Retención» es la parte de repasos en los que no pulsaste «Otra vez». Se da a partir de ${REPASOS_PARA_RETENCION}.`,
      "En «Lo que se te resiste» está lo que se te ha escapado tres veces o más. «Repasar esto» lo ataca junto.",
    ],
    porque:
      "No hay rachas: descansar un día no cambia ninguna de estas cifras. Lo que dicen es si el método funciona, no si te portas bien.",
    claves: [
      "como va mi memoria",
      "estadisticas del repaso",
      "retencion",
      "tarjetas maduras",
      "cuantas me tocan mañana",
      "lo que se me resiste",
      "siempre fallo la misma",
    ],
    relacionado: ["repaso-intervalos", "examinacion-dominado", "repaso-tope"],
  },
  vocabulario: {
    donde: "Repaso → Tus palabras",
    que: "Las palabras y expresiones que has guardado al traducir. Cada una tiene varias tarjetas y salen en el repaso de siempre, mezcladas con las de tus asignaturas.",
    como: [
      "Para añadir una, subráyala donde la encuentres y pulsa Ctrl+T.",
      "En «Tus palabras» las buscas en inglés o en español y las filtras por tipo.",
      "«Quitarla» la saca del repaso.",
    ],
    porque:
      "Son tuyas, no de un curso: cuando cierres éste, seguirán viniendo contigo. Y guardadas con su frase se recuerdan mejor que en una lista.",
    claves: [
      "vocabulario",
      "mis palabras",
      "palabras guardadas",
      "lista de palabras",
      "palabras en ingles",
      "guardar palabras",
      "aprender palabras",
      "phrasal verbs",
      "quitar una palabra",
      "glosario bilingue",
    ],
    relacionado: ["traducir", "tipos-de-tarjeta-idioma", "tope-vocabulario"],
  },
  "tipos-de-tarjeta-idioma": {
    donde: "En las tarjetas de inglés del repaso",
    que: "Una palabra se puede saber de cinco maneras, y cada una tiene su tarjeta: reconocerla al leerla, producirla desde el español, entenderla de oído, completarla en la frase donde la guardaste y decirla en voz alta.",
    como: [
      "La de decirla sale con las palabras que guardes cuando ya tengas puesta la voz, en Ajustes → Conexiones → Voz.",
      "Si te pilla donde no puedes hablar, pulsa «Ahora no puedo hablar»: las de decir quedan para otro rato.",
    ],
    porque:
      "Entender una palabra escrita y no reconocerla cuando te la dicen es lo más normal del mundo. Si sólo se repasara de una forma, creerías que ya la sabes.",
    claves: [
      "modos de las tarjetas",
      "tarjeta de oido",
      "escuchar la palabra",
      "pronunciar",
      "por que sale repetida",
      "tipos de tarjeta",
      "listening",
    ],
    relacionado: ["vocabulario", "repaso-sesion", "voz"],
  },
  "audio-repaso": {
    donde: "Repaso → Escúchalo en el metro",
    que: "Un tema convertido en seis o diez minutos para el oído: repite lo que hace falta, pregunta y deja pausas para contestar. Lo lee la voz de tu ordenador.",
    como: [
      "Elige la asignatura y el tema, y pulsa «Escribir el guion». Cuesta unos céntimos.",
      "Pulsa «Escucharlo». Sigue sonando aunque cambies de sección.",
      "Para llevártelo, guárdalo como fichero de audio.",
    ],
    porque:
      "Leer un apunte en voz alta no funciona: está escrito para los ojos. Por eso se escribe un guion aparte. Contesta en las pausas, aunque sea por dentro.",
    claves: [
      "escuchar un tema",
      "audio del tema",
      "podcast",
      "estudiar en el metro",
      "estudiar andando",
      "que me lo lea",
      "guardar el audio",
    ],
    relacionado: ["voz", "repaso-cinco-minutos", "biblioteca-oir-la-clase"],
  },
};
