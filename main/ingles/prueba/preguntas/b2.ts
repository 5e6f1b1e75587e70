import type { PreguntasDeUnNivel } from "./tipos.ts";

export const B2: PreguntasDeUnNivel = {
  gramatica: [
    {
      enunciado: "She missed the train. If she had left earlier, she ___ it.",
      opciones: ["had caught", "would catch", "would have caught", "would had caught"],
      correcta: 2,
      porque:
        "Lo que habría pasado y no pasó es “would have” y el participio: “would have caught”. En español vale “lo hubiera cogido”; en inglés, “had caught” no.",
    },
    {
      enunciado: "I wish I ___ more languages. I only know one.",
      opciones: ["spoke", "speak", "would speak", "have spoken"],
      correcta: 0,
      porque:
        "Detrás de “I wish”, lo que querrías que fuera verdad ahora va en pasado: “I wish I spoke”. “Would” se usa para lo que querrías que hiciera otro.",
    },
    {
      enunciado: "The castle ___ to be more than a thousand years old.",
      opciones: ["says", "is told", "is saying", "is said"],
      correcta: 3,
      porque:
        "“Is said to be” es “se dice que es”. “Says” sería que habla el castillo; con “is told”, alguien se lo cuenta a él.",
    },
  ],
  vocabulario: [
    {
      enunciado: "We drove around for hours, but we ___ found the house.",
      opciones: ["occasionally", "eventually", "casually", "currently"],
      correcta: 1,
      porque:
        "“Eventually” es “al final, después de mucho”, no “eventualmente”, que sería “possibly” u “occasionally”.",
    },
    {
      enunciado: "The match was ___ because of the snow, so we all went home.",
      opciones: ["put out", "turned down", "set off", "called off"],
      correcta: 3,
      porque: "“Call off” es suspender algo previsto. “Put out” es apagar un fuego, y “turn down”, rechazar o bajar.",
    },
    {
      enunciado: "He passed the exam, but he was ___: he had expected a better mark.",
      opciones: ["disappointed", "deceived", "disguised", "dismissed"],
      correcta: 0,
      porque: "Decepcionado es “disappointed”. “Deceived” es engañado, aunque se parezca a “decepcionado”.",
    },
  ],
  lectura: [
    {
      texto:
        "Working from home saves time, yet many people miss the short chats that used to solve small problems. A message takes longer, and it is easy to read anger where there is none.",
      enunciado: "What does the writer say about messages?",
      opciones: [
        "They are quicker than a chat.",
        "They are often written in anger.",
        "They solve most small problems.",
        "They may sound angry by mistake.",
      ],
      correcta: 3,
      porque:
        "“Read anger where there is none” es ver enfado donde no lo hay: quien escribe no está enfadado, pero lo parece.",
    },
    {
      texto:
        "The town promised that the new bridge would be free. Drivers will now have to pay, though only until the cost has been covered. Few people believe that day will ever come.",
      enunciado: "What do most people think?",
      opciones: [
        "The bridge will soon be free.",
        "Drivers will always have to pay.",
        "The bridge will never be finished.",
        "Drivers will stop using the bridge.",
      ],
      correcta: 1,
      porque:
        "“Few people believe” es que casi nadie lo cree: piensan que el día en que sea gratis no llegará, y que se pagará siempre.",
    },
    {
      texto:
        "Noise in cities is nothing new. Two thousand years ago, a Roman writer complained that only the rich could sleep, since their bedrooms were a long way from the street.",
      enunciado: "According to the Roman writer, why did poor people sleep badly?",
      opciones: [
        "They had to work at night.",
        "They shared their bedrooms.",
        "They lived close to the street.",
        "They were afraid of thieves.",
      ],
      correcta: 2,
      porque:
        "Los ricos dormían porque sus cuartos estaban lejos de la calle. Los pobres la tenían al lado, con todo su ruido.",
    },
  ],
};
