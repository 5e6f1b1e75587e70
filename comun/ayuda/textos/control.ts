import { IDENTIDAD } from "../../identidad.ts";
import type { TextosDeAyuda } from "../entrada.ts";

const { nombre: app } = IDENTIDAD;

export const control: TextosDeAyuda<"control"> = {
  cronometro: {
    donde: "Centro de Control → Ponerte a estudiar",
    que: "Un reloj para lo que no se cuenta solo: leer, hacer esquemas, subrayar. Mientras corre, lo ves en la cabecera estés donde estés, y al pararlo el rato queda apuntado en su asignatura.",
    como: [
      "En «Ponerte a estudiar», elige la asignatura, o «Sin decir cuál».",
      "Pulsa «Empezar». Puedes cambiar de asignatura sin pararlo, y todo el rato contará en la última. Si pasas a estudiar otra, páralo y empieza de nuevo.",
      "Al acabar, pulsa «Parar» en la cabecera.",
    ],
    porque:
      "Si se te olvida puesto, no pasa nada: lo que pase de ocho horas seguidas no se apunta, y si el ordenador se duerme, el reloj se para en ese momento. Y si mientras corre repasas o haces un examen, ese rato se cuenta una sola vez. Un dato inflado es peor que no tenerlo.",
    claves: [
      "cronometro",
      "contar el tiempo",
      "horas de estudio",
      "cuanto he estudiado",
      "temporizador",
      "pomodoro",
      "apuntar las horas",
    ],
    relacionado: ["control", "metas", "widgets-barra"],
  },
  "la-fecha-que-importa": {
    donde: "Estudios → Editar → La fecha que importa",
    que: "El día por el que estás estudiando: el examen, la convocatoria, la entrega final. Si la pones, el Centro de Control enseña cuánto queda, cuánto temario llevas dado y a qué ritmo vas.",
    como: [
      "En Estudios, pulsa «Editar» en la cabecera del curso.",
      "Escribe cómo se llama y qué día es.",
      "Si la cuenta atrás de arriba te agobia, se oculta desde el Calendario.",
    ],
    porque:
      "Saber que faltan 40 días dice poco; saber que a tu ritmo te faltarían seis temas se puede arreglar hoy. Con muy pocos días por delante, el ritmo deja de decirse, porque ya no significa nada.",
    claves: [
      "cuenta atras",
      "cuantos dias quedan",
      "fecha del examen",
      "cuanto falta",
      "convocatoria",
      "llego a tiempo",
      "a que ritmo voy",
      "quitar la cuenta atras",
    ],
    relacionado: ["control", "calendario", "widgets-barra"],
  },
  control: {
    donde: "Barra lateral → Centro de Control",
    atajo: "⌘1",
    que: "Tu mesa de estudio por la mañana. Arriba, una sola cosa: qué haría ahora mismo. Debajo, los recuadros con el repaso, las tareas, los exámenes, lo que llevas y lo último que entró.",
    como: [
      "Mira «Ahora mismo» y empieza por ahí.",
      "Si tienes un rato concreto, en «Qué hago hoy» dices cuánto y te propone un orden.",
      "Con «Ordenar» cambias los recuadros de sitio u ocultas los que no uses.",
    ],
    porque:
      "Decidir por dónde empezar gasta las mismas ganas que empezar. Ocultar un recuadro no borra nada: se queda en «Ordenar» y vuelve cuando lo enseñes.",
    claves: [
      "centro de control",
      "inicio",
      "pantalla principal",
      "que hago ahora",
      "que estudio hoy",
      "plan del dia",
      "colocar las losas",
      "ocultar una losa",
    ],
    relacionado: ["control-losas-del-dia", "portada", "primeros-pasos", "mensaje-del-dia"],
  },
  "control-losas-del-dia": {
    donde: "En los recuadros del Centro de Control",
    que: "Los recuadros que resumen cómo vas: lo que te queda de repaso, las tareas de la semana, los exámenes que vienen con su nota probable, tus horas y aciertos semana a semana, y tu última clase con lo que ha salido de ella.",
    porque:
      "Todos salen de lo que ya has hecho, con cuentas y sin inteligencia. Donde faltan datos lo dicen, en vez de pintar una cifra que no aguanta. Y no hay rachas ni medallas: descansar un día no rompe nada.",
    claves: [
      "losas",
      "tarjetas del inicio",
      "mi evolucion",
      "como voy",
      "horas por semana",
      "ultima clase",
      "donde fallo mas",
    ],
    relacionado: ["control", "repaso", "tareas", "examinacion-evolucion"],
  },
  "primeros-pasos": {
    donde: "Centro de Control → Para empezar",
    que: `Lo mínimo para que ${app} tenga algo que decirte: un curso, sus asignaturas y algo de material. Lo que ya está hecho sale marcado.`,
    como: [
      "Da de alta el curso en Estudios.",
      "Añádele sus asignaturas: con el nombre basta.",
      "Arrastra tu material a la Biblioteca. Se lee solo.",
      "Si quieres, conecta la inteligencia. Es opcional y dice lo que cuesta antes de gastar.",
    ],
    porque:
      "El recuadro se va solo cuando todo está en su sitio. Si no te hace falta, «No me hace falta» lo quita antes.",
    claves: [
      "para empezar",
      "primeros pasos",
      "empezar de cero",
      "por donde empiezo",
      "acabo de instalarlo",
      "configurar",
      "quitar para empezar",
    ],
    relacionado: ["estudios-nuevo-curso", "biblioteca-meter", "clave-ia", "curso-de-ejemplo"],
  },
};
