import { IDENTIDAD } from "../identidad.ts";
import { DIAS_DE_PAPELERA } from "../limites.ts";
import type { TextoDeAyuda } from "./entrada.ts";
import type { GrupoDeAyuda, INDICE_DE_AYUDA } from "./indice.ts";

const { nombre: app } = IDENTIDAD;

type Cambios = Partial<Pick<TextoDeAyuda, "donde" | "atajo" | "que" | "como" | "porque">>;
export type DeMomento = "llega" | { readonly [id: string]: "llega" | Cambios };

/**
 * Los textos de la guía cuentan el programa entero. Lo que aún no está hecho se marca aquí, y lo que está a medias dice
 * aquí lo que ya se puede hacer. Quien termina una cosa quita su línea, y la guía pasa a contarla entera.
 */
export const DE_MOMENTO: {
  readonly [G in GrupoDeAyuda]?: "llega" | { readonly [Id in keyof (typeof INDICE_DE_AYUDA)[G]]?: "llega" | Cambios };
} = {
  general: {
    "que-es": {
      que: `${app} es el sitio donde estudias. Guardas en él tu curso, tus asignaturas y tu material, y lo encuentras todo con una palabra. Los apuntes, las preguntas, los exámenes y el repaso van llegando: en esta guía, lo que falta está marcado.`,
      como: [
        "Da de alta tu curso en Estudios, con sus asignaturas.",
        "Arrastra tu material a la Biblioteca: los PDF, los documentos, las presentaciones.",
        "Busca lo que necesites con ⌘K.",
      ],
      porque: undefined,
    },
    "donde-estan-mis-datos": {
      donde: "En una carpeta de tu ordenador",
      como: [
        `En Windows es «AppData\\Roaming\\${app}»; en el Mac, «Biblioteca/Application Support/${app}», y en Linux, «.config/${app}», dentro de tu carpeta personal.`,
        `Si la copias o la mueves, hazlo con ${app} cerrado.`,
      ],
    },
    "quien-lo-ha-hecho": {
      donde: "Al pie de la ventana",
      que: `Quién hay detrás de ${app}: su estudio y su autora.`,
    },
    "llevarte-tus-datos": "llega",
    "que-sale-a-internet": {
      donde: "Todo el programa",
      que: "De momento, nada: todo lo que metes y escribes se queda en este ordenador. Cuando algo pueda salir, lo encenderás tú, y aquí pondrá qué es y a quién va.",
      como: undefined,
      porque: "Lo que estudias, lo que fallas y lo que escribes es tuyo.",
    },
    atajos: {
      atajo: "⌘1 … ⌘0, ⌘, ⌘B y ⌘K",
      que: "Las teclas para ir rápido. Con ⌘1 a ⌘0 cambias de sección, ⌘, abre Ajustes, ⌘B pliega la barra y ⌘K busca.",
      como: [
        "Pasa el ratón por una sección de la barra y verás la suya.",
        "Escape cierra lo que esté abierto encima, y sólo eso.",
      ],
    },
    "widgets-barra": {
      que: "Cosas pequeñas que puedes tener siempre a la vista debajo de las secciones: la hora, el próximo examen y las tareas de la semana. En el Mac, también lo que suena.",
    },
    guia: { porque: "No hace falta conexión para leerla." },
    borrar: {
      que: `Casi todo lo que borras se guarda ${DIAS_DE_PAPELERA} días en la papelera: cursos, asignaturas, temas y material. Abrirla para recuperarlo llegará en una próxima versión.`,
      como: undefined,
      porque: "Antes de borrar, lee lo que pone debajo de la pregunta: dice qué se va y qué se queda.",
    },
    ingles: "llega",
    traducir: "llega",
    "diario-traducir": "llega",
  },
  control: {
    cronometro: "llega",
    "la-fecha-que-importa": {
      como: ["En Estudios, pulsa «Editar» en la cabecera del curso.", "Escribe cómo se llama y qué día es."],
    },
    control: {
      que: "Lo primero que ves al abrir: la hora, la cuenta atrás si le has puesto fecha a tu curso y lo último que entró en la Biblioteca.",
      como: [
        "Pulsa lo último que entró para abrirlo.",
        "Con «Colocar» cambias las losas de sitio u ocultas las que no uses.",
      ],
      porque: "Ocultar una losa no borra nada: se queda en «Colocar» y vuelve cuando la enseñes.",
    },
    "control-losas-del-dia": "llega",
    "primeros-pasos": {
      como: [
        "Da de alta el curso en Estudios.",
        "Añádele sus asignaturas: con el nombre basta.",
        "Arrastra tu material a la Biblioteca. Se lee solo.",
      ],
    },
  },
  estudios: {
    estudios: {
      que: "Tu curso por dentro: el centro, las asignaturas, quién las da y el temario de cada una. También los cursos que ya cerraste, en el Histórico.",
      como: [
        "Pulsa una asignatura para abrir su ficha.",
        "«Editar» cambia el nombre, el centro, las fechas y el día que importa.",
      ],
    },
    "estudios-nuevo-curso": { porque: "Hasta el último paso no se guarda nada, así que puedes ir y volver sin miedo." },
    "estudios-asignatura": {
      que: "Todo lo de una asignatura en un sitio, por pestañas: el temario, su material, el cuaderno del profesor y tus notas.",
      como: [
        "En Estudios, pulsa la asignatura.",
        "Con «Editar» pones cuánto pesan el examen y las prácticas, la nota mínima y tu objetivo.",
      ],
      porque: "El material se mete y se lee en la Biblioteca; aquí lo ves ya filtrado, para no tener que buscarlo.",
    },
    "estudios-lo-que-va-a-caer": "llega",
    "estudios-prediccion": "llega",
    "estudios-temario": {
      que: "Los temas de la asignatura, con sus subtemas. De cada uno dices por dónde vas y si entra en el examen.",
      como: [
        "Pulsa «Pegar o traer el temario».",
        "Pega el índice del programa, o tráelo de un documento ya leído.",
        "Revisa cómo queda antes de añadirlo.",
        "Marca cada tema como «En curso», «Dado» o «Dominado» según avances.",
        "Si un tema no cae, ponlo en «No entra».",
      ],
      porque: "El temario es el mapa del resto: con él puesto, cada material puede ir a su tema.",
    },
    "estudios-profesor": {
      que: "Quién da la asignatura, cómo corrige y lo que ha ido avisando en clase.",
      porque: "Cómo corrige alguien cambia lo que hay que estudiar.",
    },
    "banco-en-cifras": "llega",
  },
  biblioteca: {
    biblioteca: {
      que: `Tu material de estudio: los PDF, los documentos y las presentaciones del curso. ${app} les saca el texto y los deja buscables.`,
      como: [
        "Arrastra ficheros a la ventana, o pulsa «Añadir material».",
        "Ábrelos para leer su texto y colocarlos en su asignatura y su tema.",
      ],
    },
    "biblioteca-meter": {
      como: [
        "Arrastra los ficheros a la ventana, estés en la sección que estés. También hay un botón, «Añadir material».",
        "Si lo sueltas en la ficha de una asignatura, va a ella; si no, entra sin clasificar.",
        "De una vez caben cincuenta; si tienes más, suéltalos en tandas.",
      ],
    },
    "biblioteca-por-la-ia": "llega",
    "biblioteca-al-lado": "llega",
    "biblioteca-apuntes": "llega",
    "biblioteca-paso-activo": "llega",
    "biblioteca-editar-apunte": "llega",
    "biblioteca-oir-la-clase": "llega",
    "biblioteca-avisos-con-cita": "llega",
    papel: "llega",
    "lectura-graduada": "llega",
  },
  examinacion: "llega",
  repaso: "llega",
  calendario: "llega",
  tareas: "llega",
  diario: "llega",
  orvela: "llega",
  feynman: "llega",
  verbos: "llega",
  prueba: "llega",
  oposiciones: "llega",
  jugar: "llega",
  metas: "llega",
  ajustes: {
    google: "llega",
    "examinacion-calidad": "llega",
    ajustes: {
      que: "De momento aquí está la guía. Los demás ajustes llegarán en las próximas versiones.",
    },
    "ajustes-verbos": "llega",
    "ajustes-prueba": "llega",
    "ajustes-oposiciones": "llega",
    perfil: "llega",
    aspecto: {
      donde: "Arriba, el botón del sol o la luna",
      que: "Claro u oscuro, con el botón de arriba. Los colores, la letra y el movimiento se podrán cambiar en una próxima versión.",
      como: undefined,
      porque: "De noche, una pantalla oscura cansa menos; con luz, se lee mejor en claro.",
    },
    portada: "llega",
    "que-suena": {
      donde: "Centro de Control → Qué suena",
      como: [
        "Pulsa «Conectar con Música y Spotify». La primera vez tu Mac te pide permiso.",
        "Los botones salen en la cabecera y, si lo pones, en la barra lateral.",
      ],
    },
    "clave-ia": "llega",
    gasto: "llega",
    modelos: "llega",
    "modos-rapidos": "llega",
    automatico: "llega",
    "automatico-noche": "llega",
    "automatico-lo-que-va-a-caer": "llega",
    plaud: "llega",
    telegram: "llega",
    "conexiones-caidas": "llega",
    "mensaje-del-dia": "llega",
    "historial-de-conversaciones": "llega",
    "lo-avanzado": "llega",
    diagnostico: "llega",
    papelera: "llega",
    "pin-de-la-aplicacion": "llega",
    "borrar-todo": "llega",
    "volver-atras": "llega",
    "copia-con-ficheros": "llega",
    "copia-cifrada": "llega",
    avisos: "llega",
    "tope-vocabulario": "llega",
    "ajustes-estudio": "llega",
    "curso-de-ejemplo": {
      donde: "Estudios → Ver antes un curso de ejemplo",
      que: "Mientras no tengas ningún curso, en Estudios puedes abrir uno inventado, con su temario y unos meses de uso. Tócalo sin miedo: una franja arriba te recuerda dónde estás y tiene el botón para salir.",
      porque: "Se entiende antes viéndolo lleno que leyéndolo. No se mezcla con lo tuyo.",
    },
    "dial-idioma": "llega",
    "nivel-ingles": "llega",
    voz: "llega",
  },
};
