import type { PreguntasDeUnNivel } from "./tipos.ts";

export const B1: PreguntasDeUnNivel = {
  gramatica: [
    {
      enunciado: "I have lived here ___ 2019.",
      opciones: ["for", "until", "during", "since"],
      correcta: 3,
      porque: "“Since” va con el momento en que empezó: “since 2019”. “For” mide cuánto dura: “for three years”.",
    },
    {
      enunciado: "If I ___ more time, I would learn to cook.",
      opciones: ["would have", "had", "have", "will have"],
      correcta: 1,
      porque:
        "Lo que imaginas va en pasado detrás de “if”, “if I had”, y el “would” se queda en la otra parte: “I would learn”.",
    },
    {
      enunciado: "The woman ___ lives next door is a nurse.",
      opciones: ["who", "which", "what", "whose"],
      correcta: 0,
      porque: "Para personas, “que” es “who”. “Which” es para cosas, y “what” no puede ir detrás de “the woman”.",
    },
  ],
  vocabulario: [
    {
      enunciado: "Everyone thinks she is Italian, but ___ she was born in Brazil.",
      opciones: ["actually", "currently", "nowadays", "lately"],
      correcta: 0,
      porque: "“Actually” es “en realidad”, no “actualmente”. Para “actualmente” se dice “currently” o “nowadays”.",
    },
    {
      enunciado: "Be ___ and take a coat. It gets very cold there at night.",
      opciones: ["sensitive", "jealous", "sensible", "shy"],
      correcta: 2,
      porque: "“Sensible” es sensato, quien piensa las cosas antes. “Sensitive” es sensible.",
    },
    {
      enunciado: "The hall was full: two hundred people ___ the meeting.",
      opciones: ["assisted", "arrived", "presented", "attended"],
      correcta: 3,
      porque: "Asistir a un sitio es “attend”: “they attended the meeting”. “Assist” es ayudar.",
    },
  ],
  lectura: [
    {
      texto:
        "The museum closed in March to repair the roof. The work finished last week, but the new front doors have not arrived. Visitors will have to wait another month.",
      enunciado: "Why is the museum still closed?",
      opciones: [
        "The roof is not ready.",
        "It has too few visitors.",
        "It is waiting for some doors.",
        "It always closes in spring.",
      ],
      correcta: 2,
      porque: "El tejado ya está: “the work finished last week”. Lo que falta son las puertas, que “have not arrived”.",
    },
    {
      texto:
        "I used to drive to work, but parking became so expensive that I bought a bike. Now I have to leave home earlier. But I sleep better and I feel stronger.",
      enunciado: "What is one bad thing about the bike, for the writer?",
      opciones: [
        "The journey takes longer.",
        "The bike was expensive.",
        "It is hard to park.",
        "It makes the writer tired.",
      ],
      correcta: 0,
      porque: "Tiene que salir antes de casa, “leave home earlier”, porque tarda más. Lo caro era aparcar el coche.",
    },
    {
      texto:
        "The hotel was further from the beach than we expected, and the rooms were small. But we would go back tomorrow: the staff learned our names and played with the children.",
      enunciado: "What did the writer like about the hotel?",
      opciones: ["The rooms", "The beach", "The price", "The workers"],
      correcta: 3,
      porque: "“The staff” es el personal, quienes trabajan allí: se aprendieron sus nombres y jugaron con los niños.",
    },
  ],
};
